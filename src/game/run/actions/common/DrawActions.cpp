#include "compat/LogManager.h"
#include "engine/Engine.h"
#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/base/core/Settings.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/actions/player.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/vfx/cardManip/countShown.h"
#include "game/run/vfx/hud/TurnEffects.h"

namespace quillmarn {

namespace {

float pauseBeforeCard() { return Settings::fastMode ? 0.1f : 0.2f; }

void tellOfShuffle() {
    walk(player().relics, [](AbstractRelic& relic) { relic.reactToDrawPileShuffled(); });
}

} // namespace

std::vector<Ref<AbstractCard>> DrawCardAction::drawnCards;

DrawCardAction::DrawCardAction(Ref<AbstractCreature> source, int amount, bool endTurnDraw)
    : AbstractGameAction(ActionType::DRAW, pauseBeforeCard(), &player(), source, amount) {
    if (endTurnDraw) showTopEffect(make<PlayerTurnEffect>());
}

DrawCardAction::DrawCardAction(int amount, bool clearHistory)
    : DrawCardAction(amount, nullptr, clearHistory) {}

DrawCardAction::DrawCardAction(int amount, Ref<AbstractGameAction> followUp, bool clearHistory)
    : DrawCardAction(nullptr, amount, false) {
    clearDrawHistory = clearHistory;
    followUpAction = std::move(followUp);
}

void DrawCardAction::frameUpdate() {
    if (std::exchange(clearDrawHistory, false)) drawnCards.clear();
    if (AbstractPower* forbids = player().find<NoDrawPower>()) {
        forbids->flashIcon();
        return end();
    }
    if (amount <= 0) return end();
    if (SoulGroup::anySoulInFlight()) return; // cards in flight may be on their way into the draw pile
    if (player().drawPile.isEmpty() && player().discardPile.isEmpty()) return end();
    if (player().isHandFull()) {
        player().showHandFullThought();
        return end();
    }
    if (!std::exchange(isPrepared, true)) {
        if (amount > player().roomInHand()) {
            amount = player().roomInHand();
            player().showHandFullThought();
        }
        if (amount > player().drawPile.cardCount()) return splitForShuffle();
    }

    duration -= engine::Engine::graphics->frameDelta();
    if (duration > 0) return;
    duration = pauseBeforeCard();
    --amount;
    if (player().drawPile.isEmpty()) { // something else took its cards meanwhile
        std::string deck;
        for (const std::string& id : player().masterDeck.idList()) deck += " " + id;
        compat::LogManager::obtainLogger().logWarning(
            "Player attempted to draw from an empty drawpile mid-DrawAction?MASTER DECK: " + deck);
        return end();
    }
    drawnCards.emplace_back(player().drawPile.topCard());
    player().drawCardWithSound();
    player().hand.layoutHand();
    if (amount == 0) end();
}

void DrawCardAction::end() {
    isDone = true;
    if (followUpAction) enqueueFirst(followUpAction);
}

// Splits the draw into what the pile still holds, the shuffle, and the rest.
void DrawCardAction::splitForShuffle() {
    const int left = player().drawPile.cardCount();
    queueFirst<DrawCardAction>(amount - left, followUpAction, false);
    queueFirst<EmptyDeckShuffleAction>();
    if (left > 0) queueFirst<DrawCardAction>(left, false);
    isDone = true;
}

EmptyDeckShuffleAction::EmptyDeckShuffleAction() : AbstractGameAction(ActionType::SHUFFLE) {
    tellOfShuffle();
}

static void openShuffleTip() {
    const TutorialStrings& tip = LocalizedStrings::getTutorialStrings("Shuffle Tip");
    FtueTip::open(FtueTip::TipType::SHUFFLE, tip.LABEL[0], tip.TEXT[0], float(Settings::screenWidth) / 2,
                  float(Settings::screenHeight) / 2);
    TipTracker::retireTip("SHUFFLE_TIP");
}

// One card a frame, so that they fly one after the other. After the tenth only their trails are seen.
void EmptyDeckShuffleAction::frameUpdate() {
    if (!TipTracker::isRetired("SHUFFLE_TIP")) {
        if (countShown<TurnBanner>(AbstractDungeon::topLevelEffects) == 0) openShuffleTip();
        return;
    }
    CardGroup& pile = player().discardPile;
    if (firstUpdate()) pile.shuffleWithRng(*AbstractDungeon::shuffleRng);
    isDone = pile.isEmpty();
    if (isDone) return;
    const Ref<AbstractCard> card = pile.bottomCard();
    pile.takeOut(*card);
    SoulGroup::ofRoom().shuffle(card, ++count > 10);
}

ShuffleAction::ShuffleAction(CardGroup& group, bool triggerRelics)
    : CallAction(ActionType::SHUFFLE, 0, [&group, triggerRelics] {
          if (triggerRelics) tellOfShuffle();
          group.shuffleWithDungeonRng();
      }) {}

} // namespace quillmarn
