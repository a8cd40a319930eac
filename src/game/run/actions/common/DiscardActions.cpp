#include "game/base/core/Random.h"
#include "game/base/core/Settings.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/actions/player.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/screens/select/HandCardSelectScreen.h"

namespace quillmarn {

namespace {

CardGroup& hand() { return player().hand; }

const std::string& promptOf(const char* action) { return LocalizedStrings::getUIStrings(action).TEXT[0]; }

Ref<AbstractCard> randomOfHand() { return hand().randomCardWithRng(*AbstractDungeon::cardRandomRng); }

} // namespace

// ---- discarding

DiscardAction::DiscardAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount,
                             bool isRandom, bool endTurn)
    : AbstractGameAction(ActionType::DISCARD, 0.1f, target, source, amount), isRandom(isRandom),
      endTurn(endTurn) {}

void DiscardAction::act() {
    isDone = AbstractDungeon::monstersInRoom()->allNearlyDead();
    if (isDone || hand().isEmpty()) return;
    if (amount >= hand().cardCount()) {
        for (int left = hand().cardCount(); left > 0 && !hand().isEmpty(); --left)
            discard(*hand().topCard(), !endTurn);
    } else if (isRandom) {
        for (int i = 0; i < amount; ++i) discard(*randomOfHand());
    } else {
        const bool anyNumber = amount < 0;
        AbstractDungeon::handCardSelectScreen->open(
            {.prompt = promptOf("DiscardAction"),
             .count = anyNumber ? HandCardSelectScreen::ALL : amount,
             .orFewer = anyNumber,
             .orNone = anyNumber},
            [self = Ref<DiscardAction>(this)](const CardList& chosen) {
                for (const auto& card : chosen) self->discard(*card);
            });
    }
    hand().refreshAllValues();
}

void DiscardAction::discard(AbstractCard& card, bool tellCard) {
    const Ref<AbstractCard> hold(&card);
    hand().sendToDiscard(&card);
    if (tellCard) card.onManualDiscardSelf();
    GameActionManager::countDiscard(endTurn);
}

// Everything is queued in front, so the last to be queued runs first: ethereal cards exhaust, the rest of the
// hand is discarded, and the retained cards come back.
DiscardAtEndOfTurnAction::DiscardAtEndOfTurnAction()
    : CallAction([] {
          walk(hand().cards, [](AbstractCard& card) {
              if (!card.retain && !card.selfRetain) return;
              player().limbo.putOnTop(&card);
              hand().takeOut(card);
          });
          queueFirst<RestoreRetainedCardsAction>();
          const int count = hand().cardCount();
          if (!player().keepsHand()) {
              for (int i = 0; i < count; ++i)
                  queueFirst<DiscardAction>(&player(), nullptr, count, true, true);
          }
          walk(hand().cards, [](AbstractCard& card) { card.endOfTurnEthereal(); });
      }) {}

MillAction::MillAction(int amount)
    : CallAction(ActionType::CARD_MANIPULATION, Settings::ACTION_DURATION_MEDIUM, [amount] {
          CardGroup& pile = player().drawPile;
          for (int left = amount; left > 0 && !pile.isEmpty(); --left) pile.sendToDiscard(pile.topCard());
      }) {}

DiscardSpecificCardAction::DiscardSpecificCardAction(Ref<AbstractCard> card)
    : CallAction(ActionType::DISCARD, 0.25f, [card] {
          if (!hand().holdsCard(card.get())) return;
          hand().sendToDiscard(card);
          GameActionManager::countDiscard(false);
          card->onManualDiscardSelf();
      }) {}

// ---- exhausting

ExhaustAction::ExhaustAction(bool isRandom, bool anyNumber, bool canPickZero)
    : ExhaustAction(HandCardSelectScreen::ALL, isRandom, anyNumber, canPickZero) {}
ExhaustAction::ExhaustAction(int amount, bool isRandom, bool anyNumber, bool canPickZero, float seconds)
    : AbstractGameAction(ActionType::EXHAUST, seconds, nullptr, nullptr, amount), isRandom(isRandom),
      anyNumber(anyNumber), canPickZero(canPickZero) {}

void ExhaustAction::act() {
    isDone = hand().isEmpty();
    if (isDone) return;
    const bool takesAll = !anyNumber && amount >= hand().cardCount();
    if (!takesAll && !isRandom) {
        AbstractDungeon::handCardSelectScreen->open({.prompt = promptOf("ExhaustAction"),
                                                     .count = amount,
                                                     .orFewer = anyNumber,
                                                     .orNone = canPickZero},
                                                    [](const CardList& chosen) {
                                                        for (const auto& card : chosen)
                                                            hand().sendToExhaust(card);
                                                        AbstractDungeon::checkPactAchievement();
                                                    });
        return;
    }
    for (int left = std::min(amount, hand().cardCount()); left > 0 && !hand().isEmpty(); --left)
        hand().sendToExhaust(takesAll ? hand().topCard() : randomOfHand());
    AbstractDungeon::checkPactAchievement();
}

ExhaustSpecificCardAction::ExhaustSpecificCardAction(Ref<AbstractCard> card, CardGroup& group)
    : CallAction(ActionType::EXHAUST, 0.25f, [card, &group] {
          if (!group.holdsCard(card.get())) return;
          group.sendToExhaust(card);
          AbstractDungeon::checkPactAchievement();
          card->exhaustOnUseOnce = card->freeToPlayOnce = false;
      }) {}

ExhaustAllEtherealAction::ExhaustAllEtherealAction()
    : CallAction(ActionType::WAIT, 0, [] {
          for (const auto& card : hand().cards)
              if (card->isEthereal) queueFirst<ExhaustSpecificCardAction>(card, hand());
      }) {}

} // namespace quillmarn
