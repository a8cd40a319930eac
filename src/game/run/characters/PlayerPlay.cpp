// Cards on their way from the draw pile through the hand into play, and the energy they cost.
#include <algorithm>

#include "compat/LogManager.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/powers/MarkerPowers.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/ui/panels/EnergyPanel.h"
#include "game/run/vfx/speech/ThoughtBubble.h"

namespace quillmarn {

static bool standsMidScreen(const AbstractCreature& creature) {
    return std::abs(creature.hitbox.cX - onScreenX(0.5f)) <
           (creature.hitbox.width + 0.75f * AbstractCard::CARD_WIDTH()) / 2;
}

// Shows a played card in mid-screen, or below the fighters' feet where it would hide one of them.
static void putOnShow(AbstractCard& card) {
    card.targetX = onScreenX(0.5f);
    card.targetY = onScreenY(0.5f);
    const auto isInTheWay = [](const auto& monster) {
        return !monster->isGoneFromFight() && standsMidScreen(*monster);
    };
    if (!standsMidScreen(*AbstractDungeon::player) &&
        std::ranges::none_of(AbstractDungeon::monstersInRoom()->monsters, isInTheWay))
        return;
    card.targetY = AbstractDungeon::floorY() - scaled(170);
    card.targetDrawScale = 0.55f;
}

void AbstractPlayer::playQueuedCard(AbstractCard* card, AbstractMonster* target, int energyOnUse) {
    const Ref<AbstractCard> played = card; // keeps the card alive while it leaves the hand
    if (card->type == CardType::ATTACK) animateAttackFast();
    card->computeValuesAgainst(target);
    const bool costsX = card->cost == CardRow::X;
    if (costsX && !card->ignoreEnergyOnUse)
        card->energyOnUse = std::min(energyOnUse, EnergyPanel::totalCount);
    if (costsX && card->isInAutoplay) card->freeToPlayOnce = true;

    // The card's own actions stand before the one that puts it away.
    card->playEffect(this, target);
    queueLast<UseCardAction>(card, target);
    if (!card->dontTriggerOnUseCard) hand.notifyCardPlayed(*card);
    hand.takeOut(*card);
    card->stopGlow();
    cardInUse = card;
    putOnShow(*card);

    if (card->costForTurn > 0 && !card->playsForFree() && !card->isInAutoplay)
        energy.consume(card->costForTurn);
}

void AbstractPlayer::refreshHandAfterChange() {
    walk(powers, [](AbstractPower& power) { power.whenHandChanges(); });
    walk(relics, [](AbstractRelic& relic) { relic.reactToHandChanged(); });
    if (holds<CorruptionPower>()) {
        for (const auto& card : hand.cards)
            if (card->type == CardType::SKILL && card->costForTurn != 0) card->adjustCost(-9);
    }
    hand.refreshAllValues();
    hand.refreshGlow();
}

void AbstractPlayer::drawCards(int count) {
    for (; count > 0; --count) {
        const Ref<AbstractCard> card = drawPile.topCard();
        if (!card) {
            compat::LogManager::obtainLogger().logError(
                "How did this happen? No cards in draw pile?? Player");
            continue;
        }
        card->currentX = CardGroup::drawPileSpotX();
        card->currentY = CardGroup::drawPileSpotY();
        card->setAngle(0, true);
        card->resetRenderState(); // may reset the cost, so it comes before onDrawn()
        card->drawScale = 0.12f;
        card->targetDrawScale = 0.75f;
        card->onDrawn();
        hand.addClearingHover(card);
        drawPile.removeTopCard();
        walk(powers, [&](AbstractPower& power) { power.whenCardDrawn(*card); });
        walk(relics, [&](AbstractRelic& relic) { relic.reactToCardDrawn(*card); });
    }
}

int AbstractPlayer::nextHandSize() const {
    const bool isReductionOver = amountOf<DrawReductionPower>() == 1; // it ends with this round
    int cards = gameHandSize + isReductionOver;
    for (const auto& power : powers) cards += power->cardsDrawnThen();
    for (const auto& relic : relics) cards += relic->cardsDrawnThen();
    return std::min(cards, FULL_HAND);
}

bool AbstractPlayer::keepsHand() const { return holdsRelic("Runic Pyramid") || holds<EquilibriumPower>(); }

void AbstractPlayer::drawCardWithSound() {
    if (isHandFull()) {
        showHandFullThought();
        return;
    }
    Services::sound->playWithPitchAndVolume("CARD_DRAW_8", -0.12f, 0.25f);
    drawCards(1);
    refreshHandAfterChange();
}

void AbstractPlayer::showHandFullThought() { think(tipText(2)); }

void AbstractPlayer::think(std::string text) {
    show<ThoughtBubble>(speechX, speechY, 3.0f, std::move(text), true);
}

void AbstractPlayer::turnTo(const AbstractMonster& target) {
    if (holds<SurroundedPower>()) flipX = target.drawX < drawX;
}

const std::string& AbstractPlayer::tipText(int index) {
    return LocalizedStrings::getTutorialStrings("Player Tips").TEXT[index];
}

void AbstractPlayer::addEnergyNow(int amount) {
    EnergyPanel::addEnergyCount(amount);
    hand.refreshGlow();
}

void AbstractPlayer::deductEnergy(int amount) { EnergyPanel::spendEnergyCount(amount); }

} // namespace quillmarn
