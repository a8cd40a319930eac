#include "game/run/actions/common/PileActions.h"

#include <algorithm>

#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/base/core/Settings.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/actions/player.h"
#include "game/run/cards/GetAllInBattleInstances.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"

namespace quillmarn {

namespace {

// The card comes out of a pile small, and grows on its way.
void startSmall(AbstractCard& card) {
    card.drawScale = 0.12f;
    card.targetDrawScale = 0.75f;
}

// Lets the player pick `count` cards on the grid or, with `upTo`, at most that many.
void askForHand(const CardList& cards, int count, bool upTo, const CardAnswer& then) {
    const Texts& texts = LocalizedStrings::getUIStrings("BetterToHandAction").TEXT;
    AbstractDungeon::gridSelectScreen->open({.prompt = fillIn(texts[count == 1 ? 0 : 1], {{"n", count}}),
                                             .cards = cards,
                                             .count = count,
                                             .orFewer = upTo,
                                             .orNone = upTo},
                                            [=](const CardList& chosen) {
                                                then(chosen);
                                                player().hand.layoutHand();
                                            });
}

void reduceCost(AbstractCard& card) { card.adjustCost(-1); }

} // namespace

// ---- into the hand

void fetchFromDrawPile(AbstractCard& card) {
    if (player().isHandFull()) {
        player().drawPile.sendToDiscard(&card);
        player().showHandFullThought();
    } else {
        player().hand.sendToHand(&card, player().drawPile);
    }
}

BetterDiscardPileToHandAction::BetterDiscardPileToHandAction(int numberOfCards, bool optional)
    : AbstractGameAction(ActionType::CARD_MANIPULATION, 0.25f, nullptr, nullptr, numberOfCards),
      optional(optional) {}

Ref<BetterDiscardPileToHandAction> BetterDiscardPileToHandAction::atCost(int numberOfCards, int newCost) {
    auto action = make<BetterDiscardPileToHandAction>(numberOfCards);
    action->newCost = newCost;
    return action;
}

void BetterDiscardPileToHandAction::act() {
    const CardGroup& pile = player().discardPile;
    isDone = pile.isEmpty() || amount <= 0 || (pile.cardCount() <= amount && !optional);
    if (isDone) {
        if (amount > 0) walk(pile.cards, [this](AbstractCard& card) { bringBack(card); });
        return;
    }
    askForHand(pile.cards, amount, optional,
               [self = Ref<BetterDiscardPileToHandAction>(this)](const CardList& chosen) {
                   for (const auto& card : chosen) self->bringBack(*card);
               });
}

void BetterDiscardPileToHandAction::bringBack(AbstractCard& card) {
    if (player().isHandFull()) {
        player().showHandFullThought();
    } else {
        card.resetValues();
        player().hand.addClearingHover(&card);
        if (newCost) card.setTurnCost(*newCost);
        player().discardPile.takeOut(card);
        player().hand.layoutHand();
    }
    card.unhoverScaleDown();
    card.computeOutgoingValues();
}

BetterDrawPileToHandAction::BetterDrawPileToHandAction(int numberOfCards, bool optional)
    : AbstractGameAction(ActionType::CARD_MANIPULATION, 0.25f, nullptr, nullptr, numberOfCards),
      optional(optional) {}

void BetterDrawPileToHandAction::act() {
    const CardGroup& pile = player().drawPile;
    isDone = pile.isEmpty() || amount <= 0 || (pile.cardCount() <= amount && !optional);
    if (isDone) {
        if (amount > 0) walk(pile.cards, fetchFromDrawPile);
        return;
    }
    CardGroup shown(CardGroupType::UNSPECIFIED); // sorted, so that the order of the draw pile stays a secret
    shown.cards = pile.cards;
    shown.sortByName(true);
    shown.sortByRarityStatusLast(false);
    askForHand(shown.cards, amount, optional, [](const CardList& chosen) {
        for (const auto& card : chosen) fetchFromDrawPile(*card);
    });
}

DiscardToHandAction::DiscardToHandAction(Ref<AbstractCard> card)
    : CallAction(ActionType::CARD_MANIPULATION, 0, [card] {
          CardGroup& hand = player().hand;
          const bool isThere = player().discardPile.holdsCard(card.get());
          if (isThere && player().isHandFull()) {
              player().showHandFullThought();
          } else if (isThere) {
              hand.addClearingHover(card);
              card->unhoverScaleDown();
              card->snapToPileSpot(); // a grid may have shown it elsewhere
              card->setAngle(0, true);
              startSmall(*card);
              card->computeOutgoingValues();
              player().discardPile.takeOut(*card);
          }
          hand.layoutHand();
          hand.refreshGlow();
      }) {}

DrawPileToHandAction::DrawPileToHandAction(int amount, CardType type)
    : CallAction(ActionType::CARD_MANIPULATION, 0, [=] {
          CardGroup candidates(CardGroupType::UNSPECIFIED);
          for (const auto& card : player().drawPile.cards)
              if (card->type == type) candidates.putAtRandomSpot(card);
          for (int left = amount; left > 0 && !candidates.isEmpty(); --left) {
              candidates.shuffleWithDungeonRng();
              const Ref<AbstractCard> card = candidates.bottomCard();
              candidates.takeOut(*card);
              fetchFromDrawPile(*card);
          }
      }) {}

ConditionalDrawAction::ConditionalDrawAction(int amount, CardType absentType)
    : CallAction(ActionType::WAIT, 0, [=] {
          const auto isOfType = [=](const auto& card) { return card->type == absentType; };
          if (std::ranges::none_of(player().hand.cards, isOfType))
              queueFirst<DrawCardAction>(&player(), amount);
      }) {}

// ---- onto the draw pile and out of it

PutOnDeckAction::PutOnDeckAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount,
                                 bool isRandom)
    : AbstractGameAction(ActionType::CARD_MANIPULATION, 0.5f, target, source, amount), isRandom(isRandom) {}

void PutOnDeckAction::act() {
    CardGroup& hand = player().hand;
    if (!isRandom && amount > 0 && amount < hand.cardCount()) {
        AbstractDungeon::handCardSelectScreen->open(
            {.prompt = LocalizedStrings::getUIStrings("PutOnDeckAction").TEXT[0], .count = amount},
            [](const CardList& chosen) {
                for (const auto& card : chosen) player().hand.sendToDrawPile(card, false);
                player().hand.layoutHand();
            });
        return;
    }
    for (int left = std::min(amount, hand.cardCount()); left > 0; --left)
        hand.sendToDrawPile(hand.randomCardWithRng(*AbstractDungeon::cardRandomRng), false);
}

ScryAction::ScryAction(int amount)
    : AbstractGameAction(ActionType::CARD_MANIPULATION, 0.25f, nullptr, nullptr, amount) {
    AbstractRelic* const eye = player().findRelic("GoldenEye");
    if (!eye) return;
    eye->startLongGlow();
    if (amount >= 0) this->amount += 2;
}

void ScryAction::act() {
    isDone = AbstractDungeon::monstersInRoom()->allNearlyDead();
    if (isDone) return;
    walk(player().powers, [](AbstractPower& power) { power.whenScried(); });
    const auto& pile = player().drawPile.cards;
    isDone = pile.empty();
    if (isDone) return;
    const int count = amount < 0 ? int(pile.size()) : std::min(amount, int(pile.size()));
    AbstractDungeon::gridSelectScreen->open(
        {.prompt = LocalizedStrings::getUIStrings("ReprogramAction").TEXT[0],
         .cards = CardList(pile.rbegin(), pile.rbegin() + count), // top card first
         .count = count,
         .orFewer = true,
         .orNone = true},
        [](const CardList& chosen) {
            for (const auto& card : chosen) player().drawPile.sendToDiscard(card);
            walk(player().discardPile.cards, [](AbstractCard& card) { card.afterScry(); });
        });
}

// The card is shown first, then played. Meanwhile it is in limbo.
PlayTopCardAction::PlayTopCardAction(Ref<AbstractCreature> target, bool exhaustCards)
    : CallAction(ActionType::WAIT, 0, [target, exhaustCards] {
          CardGroup& pile = player().drawPile;
          if (pile.isEmpty()) {
              if (player().discardPile.isEmpty()) return;
              queueFirst<PlayTopCardAction>(target, exhaustCards);
              queueFirst<EmptyDeckShuffleAction>();
              return;
          }
          const Ref<AbstractCard> card = pile.topCard();
          pile.removeTopCard();
          card->resetRenderState();
          card->exhaustOnUseOnce = exhaustCards;
          player().limbo.putOnTop(card);
          card->currentY = -200 * Settings::scale;
          card->targetX = float(Settings::screenWidth) / 2 + 200 * Settings::xScale;
          card->targetY = float(Settings::screenHeight) / 2;
          card->setTargetAngle(0);
          startSmall(*card);
          card->computeOutgoingValues();
          queueFirst<NewQueueCardAction>(card, target, false, true);
          queueFirst<UnlimboAction>(card);
          queueFirst<WaitAction>(Settings::fastMode ? 0.2f : 0.5f);
      }) {}

UnlimboAction::UnlimboAction(Ref<AbstractCard> card)
    : CallAction([card] { player().limbo.takeOut(*card); }) {}

// ---- cards where they are

HandCheckAction::HandCheckAction()
    : CallAction([] {
          player().hand.refreshAllValues();
          player().hand.refreshGlow();
      }) {}

ReduceCostAction::ReduceCostAction(Ref<AbstractCard> card) : CallAction([card] { reduceCost(*card); }) {}
ReduceCostAction::ReduceCostAction(const InstanceId& id)
    : CallAction([id] { walk(GetAllInBattleInstances::cardsWithUuid(id), reduceCost); }) {}

UpgradeRandomCardAction::UpgradeRandomCardAction()
    : CallAction(ActionType::CARD_MANIPULATION, 0, [] {
          CardGroup candidates = player().hand.upgradableCopy();
          std::erase_if(candidates.cards, [](const auto& card) { return card->type == CardType::STATUS; });
          if (candidates.isEmpty()) return;
          candidates.shuffleWithDungeonRng();
          AbstractCard& card = *candidates.bottomCard();
          card.applyUpgrade();
          card.flashSuperGold();
          card.computeOutgoingValues();
      }) {}

} // namespace quillmarn
