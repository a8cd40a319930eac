#include "game/run/actions/common/CardPlayActions.h"

#include <algorithm>

#include "compat/LogManager.h"
#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/base/core/Settings.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/actions/player.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "game/run/ui/panels/EnergyPanel.h"
#include "game/run/vfx/hud/TurnEffects.h"

namespace quillmarn {

namespace {

// Calls the hook of each listener in turn. One may silence those behind it by setting dontTriggerOnUseCard.
template <class Listener, class Tell>
void tell(const AbstractCard& card, const std::vector<Ref<Listener>>& listeners, const Tell& hook) {
    walk(listeners, [&](Listener& listener) {
        if (!card.dontTriggerOnUseCard) hook(listener);
    });
}

template <class Tell> void tellMonstersPowers(const AbstractCard& card, const Tell& hook) {
    if (const MonsterGroup* monsters = AbstractDungeon::monstersInRoom())
        walk(monsters->monsters, [&](AbstractMonster& monster) { tell(card, monster.powers, hook); });
}

} // namespace

// ---- a card that was played

UseCardAction::UseCardAction(Ref<AbstractCard> card, Ref<AbstractCreature> target)
    : AbstractGameAction(ActionType::USE, 0.15f, &player(), nullptr, 1), targetCard(card), playTarget(target),
      exhaustCard(card->exhaustOnUseOnce || card->exhaust) {
    const auto tellPower = [this](AbstractPower& power) { power.whenCardPlayed(*targetCard, *this); };
    tell(*card, player().powers, tellPower);
    tell(*card, player().relics, [this](AbstractRelic& relic) { relic.reactToCardUsed(*targetCard, *this); });
    for (const CardGroup* pile : {&player().hand, &player().discardPile, &player().drawPile})
        tell(*card, pile->cards, [card](AbstractCard& each) { each.cardPlayedNotice(*card); });
    tellMonstersPowers(*card, tellPower);
    if (exhaustCard) actionType = ActionType::EXHAUST;
}

void UseCardAction::act() {
    AbstractCard& card = *targetCard;
    const auto tellPower = [this](AbstractPower& power) { power.afterCardPlayed(*targetCard, *this); };
    tell(card, player().powers, tellPower);
    tellMonstersPowers(card, tellPower);

    card.freeToPlayOnce = card.isInAutoplay = false;
    player().cardInUse = nullptr;
    if (card.purgeOnUse) {
        queueFirst<ShowCardAction>(&card, true);
        isDone = true;
    } else if (card.type == CardType::POWER && !card.dontTriggerOnUseCard) {
        // A played Power card leaves the fight. One that is put away unplayed goes to a pile.
        queueFirst<ShowCardAction>(&card);
        queueFirst<WaitAction>(Settings::fastMode ? 0.1f : 0.7f);
        player().hand.sendAsPower(&card);
        player().hand.refreshAllValues();
        player().hand.refreshGlow();
        isDone = true;
    } else {
        moveToItsPile();
        card.exhaustOnUseOnce = card.dontTriggerOnUseCard = false;
        queueLast<HandCheckAction>();
    }
}

void UseCardAction::moveToItsPile() {
    AbstractCard* const card = targetCard.get();
    CardGroup& hand = player().hand;
    if (exhaustCard) {
        AbstractRelic* const spoon = player().findRelic("Strange Spoon");
        if (!spoon || !AbstractDungeon::cardRandomRng->randomBoolean()) {
            hand.sendToExhaust(card);
            AbstractDungeon::checkPactAchievement();
            return;
        }
        spoon->startLongGlow();
    }
    if (reboundCard) {
        hand.sendToDrawPile(card, false);
    } else if (card->shuffleBackIntoDrawPile) {
        hand.sendToDrawPile(card, true);
    } else if (card->returnToHand) {
        hand.sendToHandReset(card);
        player().refreshHandAfterChange();
    } else {
        hand.sendToDiscard(card);
    }
}

void playAgain(const AbstractCard& card, const UseCardAction& use) {
    const Ref<AbstractCard> copy = card.copySameInstance();
    auto* const target = dynamic_cast<AbstractMonster*>(use.playTarget.get());
    player().limbo.putAtBottom(copy);
    copy->currentX = card.currentX;
    copy->currentY = card.currentY;
    copy->targetX = float(Settings::screenWidth) / 2 - 300 * Settings::scale;
    copy->targetY = float(Settings::screenHeight) / 2;
    if (target) copy->computeValuesAgainst(target);
    copy->purgeOnUse = true;
    AbstractDungeon::actionManager->enqueueCardPlay({copy, target, card.energyOnUse, true, true}, true);
}

// ---- plays to come

NewQueueCardAction::NewQueueCardAction(Ref<AbstractCard> card, Ref<AbstractCreature> target, bool inFront,
                                       bool autoplay)
    : card(card), inFront(inFront), autoplay(autoplay) {
    this->target = target;
}

Ref<NewQueueCardAction> NewQueueCardAction::atRandomTarget(Ref<AbstractCard> card, bool inFront,
                                                           bool autoplay) {
    auto action = make<NewQueueCardAction>(card, nullptr, inFront, autoplay);
    action->randomTarget = true;
    return action;
}

void NewQueueCardAction::act() {
    GameActionManager& actions = *AbstractDungeon::actionManager;
    if (std::ranges::any_of(actions.cardQueue, [&](const auto& item) { return item.card == card; })) return;
    const int energy = EnergyPanel::readEnergyCount();
    auto* const monster = dynamic_cast<AbstractMonster*>(target.get());
    if (!card) {
        actions.cardQueue.emplace_back();
    } else if (randomTarget) {
        actions.enqueueCardPlay(CardQueueItem::atRandomTarget(card, energy, false, autoplay), inFront);
    } else if (target && !monster) {
        compat::LogManager::obtainLogger().logWarning(
            "NewQueueCardAction does not contain an AbstractMonster!");
    } else {
        actions.enqueueCardPlay({card, monster, energy, false, autoplay}, inFront);
    }
}

SetDontTriggerAction::SetDontTriggerAction(Ref<AbstractCard> card, bool value)
    : CallAction([card, value] { card->dontTriggerOnUseCard = value; }) {}

ClearCardQueueAction::ClearCardQueueAction()
    : CallAction([] { AbstractDungeon::actionManager->abandonCardPlays(); }) {}

// ---- end and beginning of turns

TriggerEndOfTurnOrbsAction::TriggerEndOfTurnOrbsAction()
    : CallAction([] {
          walk(player().orbs, [](AbstractOrb& orb) { orb.reactToTurnEnd(); });
          if (player().holdsRelic("Cables") && player().hasFrontOrb())
              player().orbs.front()->reactToTurnEnd();
      }) {}

RestoreRetainedCardsAction::RestoreRetainedCardsAction()
    : CallAction([] {
          walk(player().limbo.cards, [](AbstractCard& card) {
              if (!card.retain && !card.selfRetain) return;
              card.onRetainedInHand();
              player().hand.putOnTop(&card);
              card.retain = false;
              player().limbo.takeOut(card);
          });
          player().hand.layoutHand();
      }) {}

EndTurnAction::EndTurnAction()
    : CallAction([] {
          AbstractDungeon::actionManager->finishPlayerTurn();
          const AbstractRoom& room = *AbstractDungeon::roomOfCurrentNode();
          if (!room.skipEnemyTurn && !room.isBattleOver()) showTopEffect(make<EnemyTurnEffect>());
      }) {}

EnableEndTurnButtonAction::EnableEndTurnButtonAction()
    : CallAction([] { AbstractDungeon::overlayMenu->endTurnButton->enableButton(); }) {}

} // namespace quillmarn
