// Cards on their way from pile to pile. The piles change at once; the flights only show it.
#include <algorithm>

#include "game/base/core/Settings.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardGroup.h"
#include "game/run/cards/SoulGroup.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

// The card will come out of the lower left corner, growing.
void placeForHand(AbstractCard& card) {
    card.unhoverScaleDown();
    card.lighten(true);
    card.setTargetAngle(0);
    card.shrinkNow();
    card.targetDrawScale = 0.75f;
    card.currentX = CardGroup::drawPileSpotX();
    card.currentY = CardGroup::drawPileSpotY();
}

void addToHand(Ref<AbstractCard> card) {
    CardGroup& hand = AbstractDungeon::player->hand;
    hand.putOnTop(std::move(card));
    hand.layoutHand();
    hand.refreshAllValues();
}

} // namespace

float CardGroup::drawPileSpotX() { return 0.04f * float(Settings::screenWidth); }
float CardGroup::drawPileSpotY() { return 50 * Settings::scale; }
float CardGroup::discardPileSpotX() { // beyond the right edge
    return AbstractCard::HITBOX_WIDTH() / 2 + float(Settings::screenWidth) + 100 * Settings::scale;
}

// Lets go of the card: nobody holds, points at or waits to play it any more.
void CardGroup::detachCard(AbstractCard& card) {
    if (AbstractDungeon::player->hoveredCard == &card) AbstractDungeon::player->releaseCard();
    AbstractDungeon::actionManager->dropQueuedCard(card);
    card.unhoverScaleDown();
    card.clearHoverFlags();
    card.stopGlow();
    removeCard(card);
}

void CardGroup::launch(AbstractCard& card) {
    detachCard(card);
    card.shrinkTarget();
}

void CardGroup::sendToDiscard(Ref<AbstractCard> card) {
    launch(*card);
    card->darken(false);
    SoulGroup::ofRoom().discard(std::move(card));
    AbstractDungeon::player->refreshHandAfterChange();
}

void CardGroup::sendAsPower(Ref<AbstractCard> card) {
    launch(*card);
    SoulGroup::ofRoom().empower(std::move(card));
}

// The hooks run while the card is still in its old pile.
void CardGroup::sendToExhaust(Ref<AbstractCard> card) {
    AbstractPlayer& player = *AbstractDungeon::player;
    walk(player.relics, [&](AbstractRelic& relic) { relic.reactToCardExhausted(*card); });
    walk(player.powers, [&](AbstractPower& power) { power.whenCardExhausted(*card); });
    card->onExhausted();
    detachCard(*card);
    show<ExhaustCardEffect>(card);
    player.exhaustPile.putOnTop(std::move(card));
    player.refreshHandAfterChange();
}

void CardGroup::sendToHand(Ref<AbstractCard> card, CardGroup& source) {
    placeForHand(*card);
    source.takeOut(*card);
    addToHand(std::move(card));
}

void CardGroup::sendToHandReset(Ref<AbstractCard> card) {
    detachCard(*card);
    placeForHand(*card);
    addToHand(std::move(card));
}

void CardGroup::sendToDrawPile(Ref<AbstractCard> card, bool randomSpot) {
    launch(*card);
    SoulGroup::ofRoom().onToDeck(std::move(card), randomSpot);
}

void CardGroup::sendToDrawPileBottom(Ref<AbstractCard> card) {
    launch(*card);
    SoulGroup::ofRoom().onToBottomOfDeck(std::move(card));
}

void CardGroup::takeOut(AbstractCard& card) {
    const Ref<AbstractCard> hold(&card); // the pile may have held the last reference
    removeCard(card);
    if (groupType != CardGroupType::MASTER_DECK) return;
    card.onLeaveDeck();
    walk(AbstractDungeon::player->relics, [](AbstractRelic& relic) { relic.reactToDeckChanged(); });
}

// Innate and bottled cards come out on top. The first turn draws as many of them as the hand holds.
void CardGroup::buildDrawPile(const CardGroup& masterDeck) {
    CardGroup deck(masterDeck, CardGroupType::DRAW_PILE);
    deck.shuffleWithRng(*AbstractDungeon::shuffleRng);
    cards = std::move(deck.cards);
    const auto first = std::stable_partition(
        cards.begin(), cards.end(), [](const auto& card) { return !card->isInnate && !card->isBottled(); });
    for (auto card = cards.begin(); card != first; ++card) {
        (*card)->currentX = (*card)->targetX = drawPileSpotX();
        (*card)->currentY = (*card)->targetY = drawPileSpotY();
    }
    AbstractPlayer* player = AbstractDungeon::player;
    const int extra = int(cards.end() - first) - player->gameHandSize;
    if (extra > 0) AbstractDungeon::actionManager->enqueueFirstSecondary(make<DrawCardAction>(player, extra));
}

void CardGroup::notifyCardPlayed(AbstractCard& played) {
    walk(cards, [&](AbstractCard& card) {
        if (&card != &played) card.otherCardPlayedInHand(played);
    });
    walk(AbstractDungeon::player->powers, [&](AbstractPower& power) { power.afterAnyCardPlayed(played); });
}

} // namespace quillmarn
