// The hand as a fan, and piles on the screen.
#include <algorithm>
#include <cmath>

#include "compat/LogManager.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/math/Vector2.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardGroup.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/powers/MarkerPowers.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/screens/select/HandCardSelectScreen.h"
#include "game/run/ui/buttons/PeekButton.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

// Where a card of the hand stands: sideways from the middle, in units of HITBOX_WIDTH, and how much higher
// than on the plain arc.
struct Seat {
    float x, rise;
};
// clang-format off
const std::vector<Seat> FANS[] = {
    {},
    {{0, 0}},
    {{-0.47f, 0}, {0.53f, 0}},
    {{-0.9f, 20}, {0, 0}, {0.9f, 20}},
    {{-1.36f, 0}, {-0.46f, -10}, {0.46f, -10}, {1.36f, 0}},
    {{-1.7f, 25}, {-0.9f, 0}, {0, -10}, {0.9f, 0}, {1.7f, 25}},
    {{-2.1f, 10}, {-1.3f, 0}, {-0.43f, 0}, {0.43f, 0}, {1.3f, 0}, {2.1f, 10}},
    {{-2.4f, 25}, {-1.7f, 18}, {-0.9f, 0}, {0, -6}, {0.9f, 0}, {1.7f, 18}, {2.4f, 25}},
    {{-2.5f, 0}, {-1.82f, 10}, {-1.1f, 0}, {-0.38f, 0}, {0.38f, 0}, {1.1f, 0}, {1.77f, 10}, {2.5f, 0}},
    {{-2.8f, 0}, {-2.2f, 22}, {-1.53f, 18}, {-0.8f, 12}, {0, 0}, {0.8f, 12}, {1.53f, 18}, {2.2f, 22}, {2.8f, 0}},
    {{-2.9f, 0}, {-2.4f, 20}, {-1.8f, 17}, {-1.1f, 12}, {-0.4f, 5}, {0.4f, 5}, {1.1f, 12}, {1.8f, 17}, {2.4f, 20}, {2.9f, 0}},
};
// clang-format on

float handScale(int count) {
    constexpr float OF_FULL_HANDS[] = {0.95f, 0.9f, 0.85f}; // of 8, 9 and 10 cards
    return 0.75f * (count < 8 ? 1 : OF_FULL_HANDS[std::min(count, 10) - 8]);
}

// The highest point of the hand's arc is its middle card, or the middle two.
float arcHeight(int index, int count) {
    const int stepsFromTop = std::abs(2 * index - (count - 1)) / 2;
    return 80 - std::trunc(float(stepsFromTop) * 1.7f) * (300 / float(count)) / 2;
}

// Takes the card's angle into account: the outer ones lean far over.
bool isPointerOnFace(const AbstractCard& card) {
    const engine::Vector2 fromMiddle =
        engine::Vector2{float(InputHelper::mX) - card.currentX, float(InputHelper::mY) - card.currentY}
            .rotate(-card.angle);
    return card.isPointerOver(1) &&
           std::abs(fromMiddle.x) < card.drawScale * AbstractCard::CARD_WIDTH() / 2 &&
           std::abs(fromMiddle.y) < card.drawScale * AbstractCard::CARD_HEIGHT() / 2;
}

// How far the room to the right of the climber is free: up to the next monster or the edge of the screen.
float endOfFreeRoom() {
    const float climber = AbstractDungeon::player->hitbox.cX;
    auto end = float(Settings::screenWidth);
    if (const MonsterGroup* monsters = AbstractDungeon::monstersInRoom())
        for (const auto& monster : monsters->monsters)
            if (!monster->isGoneFromFight() && monster->hitbox.cX > climber)
                end = std::min(end, monster->hitbox.x);
    return end;
}

// Tips stand over the raised card: in a fight between the climber and the monsters, and where cards are
// chosen out of the hand to the side of Confirm and of those chosen. A column that is too tall for that
// stands beside the raised card.
CardTipSpot tipSpotOf(AbstractCard& card) {
    const float unit = Settings::scale, width = TipHelper::boxWidth();
    float end = endOfFreeRoom();
    const float height = TipHelper::columnHeight(card.tipKeywords()), overCard = 432 * unit + height;
    if (overCard < float(Settings::screenHeight) - 64 * unit) {
        const float x = card.currentX - width / 2;
        const Hitbox& climber = AbstractDungeon::player->hitbox;
        if (PeekButton::isFightInView())
            return {std::min(std::max(x, climber.x + climber.width), end - width), overCard};
        const float middle = float(Settings::screenWidth) / 2,
                    chosen = float(AbstractDungeon::handCardSelectScreen->pickedCards.cardCount()),
                    aside = std::min(std::max(300.0f, 103 * chosen) * unit, middle - width);
        return {card.currentX < middle ? std::min(x, middle - aside - width) : std::max(x, middle + aside),
                overCard};
    }
    const float apart = AbstractCard::CARD_WIDTH() / 2 + 12 * unit;
    const float left = card.currentX - apart - width, right = card.currentX + apart;
    const auto at = [&](float x) { return CardTipSpot{x, 250 * unit + height}; };
    if (!PeekButton::isFightInView()) // Confirm and the chosen cards are in the middle
        end = left > 0 && card.currentX < float(Settings::screenWidth) / 2 ? 0 : float(Settings::screenWidth);
    if (!card.row.preview) return at(right + width < end ? right : left);
    // The card stands between its preview and the tips. If the screen ends there, they go past the preview.
    const float preview = 0.8f * AbstractCard::CARD_WIDTH() + 16;
    if (card.hasPreviewOnTheRight()) return at(left > 0 ? left : right + preview);
    return at(right + width < float(Settings::screenWidth) ? right : left - preview);
}

} // namespace

void CardGroup::layoutHand() {
    AbstractPlayer& player = *AbstractDungeon::player;
    MonsterGroup* monsters = AbstractDungeon::monstersInRoom();
    const AbstractRoom& room = *AbstractDungeon::roomOfCurrentNode();
    // The player's last choice may give cards back to the hand when the fight is already over.
    if (monsters && room.battleOver) return lowerHand();
    if (monsters && monsters->allNearlyDead() && !room.holdCombatOpen) return;
    if (monsters && player.holds<SurroundedPower>()) {
        for (const auto& monster : monsters->monsters) {
            monster->refreshDamage(); // also applies BackAttackPower, where it is due
            if (!monster->attackedFromBehind()) monster->removeBackAttack();
        }
    }
    for (const auto& orb : player.orbs) orb->hideEvokeValue();
    if (cardCount() + player.drawPile.cardCount() + player.discardPile.cardCount() <= 3 && monsters &&
        AbstractDungeon::inCombat() && AbstractDungeon::floorNum > 3)
        UnlockTracker::grantAchievement("PURITY");
    walk(player.relics, [](AbstractRelic& relic) { relic.reactToHandChecked(); });

    const int count = cardCount();
    if (count == 0) return;
    const bool fits = count < int(std::size(FANS));
    if (!fits) compat::LogManager::obtainLogger().logWarning("WTF MATE, why so many cards");
    for (int i = 0; i < count; ++i) {
        AbstractCard& card = *cards[i];
        card.setTargetAngle(2.5f * float(count) - 5 * float(i) - 2.5f);
        card.targetY = arcHeight(i, count) * Settings::scale;
        card.targetDrawScale = handScale(count);
        if (!fits) continue;
        const Seat& place = FANS[count][i];
        card.targetX = float(Settings::screenWidth) / 2 + place.x * AbstractCard::HITBOX_WIDTH();
        card.targetY += place.rise * Settings::scale;
    }

    // A held card stays with the pointer, those waiting to be played where they are.
    if (AbstractCard* held = player.hoveredCard.get()) {
        held->setTargetAngle(0);
        if (player.isDraggingCard || !Settings::isControllerMode) // by keys the pointer goes with it
            held->targetX = (held->currentX + held->targetX) / 2;
        held->targetY = held->currentY;
        if (!player.isDraggingCard) spreadAroundHovered(held);
    }
    for (const CardQueueItem& item : AbstractDungeon::actionManager->cardQueue) {
        if (!item.card || !item.card->waitsAside()) continue;
        if (item.card->currentY < item.card->targetY) continue; // a card below its place rises to it
        item.card->setTargetAngle(0);
        item.card->targetX = item.card->currentX;
        item.card->targetY = item.card->currentY;
    }
}

void CardGroup::lowerHand() {
    for (const auto& card : cards)
        if (!card->waitsAside()) card->targetY = -AbstractCard::CARD_HEIGHT();
}

void CardGroup::refreshGlow() {
    for (const auto& card : cards) {
        if (card->checkUsable(AbstractDungeon::player, nullptr) && !AbstractDungeon::isScreenUp)
            card->startGlow();
        else
            card->stopGlow();
        card->refreshConditionalGlow();
    }
}

void CardGroup::stopAllGlow() {
    for (const auto& card : cards) card->stopGlow();
}

// Neighbours make room, each a quarter as much as the one before it.
void CardGroup::spreadAroundHovered(AbstractCard* hovered) {
    const int count = cardCount();
    if (count < 2) return;
    const auto place = std::ranges::find_if(cards, [=](const auto& card) { return card == hovered; });
    const int index = place == cards.end() ? -1 : int(place - cards.begin());
    const float step = (count == 2 ? 0.2f : count < 5 ? 0.27f : 0.4f) * AbstractCard::HITBOX_WIDTH();
    float push = step;
    for (int i = index + 1; i < count; ++i, push /= 4) cards[i]->targetX += push;
    push = step;
    for (int i = index - 1; i >= 0; --i, push /= 4) cards[i]->targetX -= push;
}

// Later cards lie over earlier ones.
AbstractCard* CardGroup::hoveredCard() const {
    for (auto card = cards.rbegin(); card != cards.rend(); ++card)
        if (isPointerOnFace(**card) && !(*card)->waitsAside()) return card->get();
    return nullptr;
}

void CardGroup::updateAll() {
    for (const auto& card : cards) card->frameUpdate();
}

void CardGroup::renderAllExcept(SpriteBatch& batch, const AbstractCard* except) {
    for (const auto& card : cards)
        if (card != except) card->renderPlain(batch);
}

void CardGroup::renderAllFull(SpriteBatch& batch) {
    for (const auto& card : cards) card->renderCard(batch);
}

void CardGroup::renderAllHoverTips(SpriteBatch& batch) {
    for (const auto& card : cards) {
        if (!card->renderTip) continue;
        const CardTipSpot spot = tipSpotOf(*card);
        card->renderHoverTips(batch, &spot);
    }
}

// Cards that wait to be played lie over the others.
void CardGroup::renderHandExcept(SpriteBatch& batch, const AbstractCard* held) {
    for (bool queued : {false, true})
        for (const auto& card : cards)
            if (card != held && card->waitsAside() == queued) card->renderPlain(batch);
}

// Bottled cards bear the picture of their relic over the upper right corner.
void CardGroup::renderExceptMarkingBottles(SpriteBatch& batch, const AbstractCard* except) {
    for (const auto& card : cards) {
        if (card == except) continue;
        card->renderCard(batch);
        markBottle(batch, *card);
    }
}

void CardGroup::markBottle(SpriteBatch& batch, const AbstractCard& card) {
    if (!card.isBottled()) return;
    const float unit = card.drawScale * Settings::scale, size = 192 * unit;
    batch.setTint({1, 1, 1, card.transparency});
    batch.drawTextureRect(ImageMaster::getRelicImage(card.inBottleFlame       ? "Bottled Flame"
                                                     : card.inBottleLightning ? "Bottled Lightning"
                                                                              : "Bottled Tornado"),
                          card.currentX + 130 * unit - size / 2, card.currentY + 182 * unit - size / 2, size,
                          size);
}

} // namespace quillmarn
