#include "game/run/ui/CardGrid.h"

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/ui/panels/TopPanel.h"

namespace quillmarn {

namespace {

// A card that is pointed at grows, and even then clears the planks in the corners.
constexpr float CARD_SCALE = 0.75f, GAP_X = 18, GAP_Y = 40;
constexpr float GROWTH = 60; // how far the card in focus rises above its row
constexpr float STRIP_HEIGHT = 100;

float columnStep() { return CARD_SCALE * AbstractCard::CARD_WIDTH() + scaled(GAP_X); }
float rowStep() { return CARD_SCALE * AbstractCard::CARD_HEIGHT() + scaled(GAP_Y); }

bool isFarOff(float y) { return y < -rowStep() || y > onScreenY(1) + rowStep(); }

} // namespace

CardGrid::CardGrid(const CardGridLayout& layout)
    : layout(layout), scroller({.from = onScreenY(1) - scaled(layout.top),
                                .to = scaled(130),
                                .barFrom = scaled(GAP_Y / 2)}, // no bar for the bare gap below the last row
                               ScrollBar(onScreenX(1) - scaled(177), onScreenY(0.5f) + scaled(40),
                                         onScreenY(1) - scaled(560))) {}

void CardGrid::show(const CardList& list, Entrance entrance) {
    clear();
    rearrange(list, true);
    for (const auto& card : cards.cards) {
        if (entrance == RISING) card->currentY -= scaled(between(100, 200));
        card->drawScale = entrance == GROWING ? between(0.6f, 0.65f) : CARD_SCALE;
    }
}

void CardGrid::rearrange(const CardList& list, bool atOnce) {
    cards.cards = list;
    aimCards();
    for (const auto& card : cards.cards) {
        card->resetRenderState();
        card->setAngle(0, true);
        card->lighten(true);
        card->unhoverScaleDown();
        card->targetDrawScale = CARD_SCALE;
        card->hitbox.guard = layout.guard;
        if (!atOnce) continue;
        card->currentX = card->targetX;
        card->currentY = card->targetY;
    }
}

void CardGrid::clear() {
    if (hovered) hovered->unhoverScaleDown();
    cards.cards.clear();
    hovered = nullptr;
    focus = NO_FOCUS;
    scroller.jumpTo(0);
}

float CardGrid::depthOf(float row) const { return scaled(layout.headroom) + row * rowStep(); }
float CardGrid::top() const { return scroller.onScreen(depthOf(0)); }

// True if the pointer is on the top panel or the caption: cards that have scrolled behind are out of reach.
bool CardGrid::isCovered() const {
    return TopPanel::isPointedAt() || (layout.hasCaption && float(InputHelper::mY) < scaled(STRIP_HEIGHT));
}

AbstractCard* CardGrid::update(bool hasFocus) {
    if (hasFocus) {
        moveFocus();
    } else {
        focus = NO_FOCUS;
        scroller.glideTo(0);
    }
    const float before = scroller.offset();
    const float scrolled =
        scroller.update(depthOf(float((cards.cardCount() + layout.columns - 1) / layout.columns))) - before;
    aimCards();
    hovered = nullptr;
    const bool isOutOfReach = isCovered();
    for (const auto& card : cards.cards) {
        card->currentY += scrolled; // the cards keep up with the header
        if (isFarOff(card->currentY) && isFarOff(card->targetY) && !card->isHovered) {
            card->currentX = card->targetX;
            card->currentY = card->targetY;
            continue;
        }
        card->frameUpdate();
        if (isOutOfReach) {
            card->hitbox.unhover();
            card->unhoverScaleDown();
            continue;
        }
        card->updateHitboxHover();
        if (card->hitbox.hovered) hovered = card;
    }
    return hovered && (scroller.isTap() || takePress(CInputActionSet::select)) ? hovered.get() : nullptr;
}

bool CardGrid::isOneRow() const { return cards.cardCount() <= layout.columns && !layout.hasHeader; }

void CardGrid::aimCards() {
    const int count = cards.cardCount(), columns = layout.columns;
    for (int i = 0; const auto& card : cards.cards) {
        const float column = float(i % columns) - float((isOneRow() ? count : columns) - 1) / 2;
        card->targetX = onScreenX(0.5f) + column * columnStep();
        card->targetY = isOneRow() ? onScreenY(0.5f) : scroller.onScreen(depthOf(float(i / columns) + 0.5f));
        ++i;
    }
}

void CardGrid::moveFocus() {
    focus = stepFocus(focus, {.count = cards.cardCount(), .columns = layout.columns});
    if (focus == NO_FOCUS) return;
    const auto row = float(focus / layout.columns);
    scroller.reveal(row == 0 ? 0 : depthOf(row) - scaled(GROWTH), depthOf(row + 1));
    AbstractCard& card = *cards.cards[focus];
    card.hitbox.moveCenter(card.currentX, card.currentY);
    pointAt(card.hitbox);
}

void CardGrid::render(SpriteBatch& batch, const std::string& caption, const std::string& note) {
    scroller.render(batch);
    cards.renderExceptMarkingBottles(batch, hovered.get());
    if (!caption.empty()) coverEdge(batch, 0, scaled(STRIP_HEIGHT));
    if (layout.hasCaption && scroller.offset() > 0)
        coverEdge(batch, onScreenY(1), -scaled(TopPanel::DEPTH),
                  std::min(scroller.offset() / scaled(50), 1.f));
    if (hovered) {
        hovered->renderShadow(batch);
        hovered->renderCard(batch);
        CardGroup::markBottle(batch, *hovered);
        const float row = float(cards.cardCount() - 1) * columnStep() + AbstractCard::CARD_WIDTH();
        isOneRow() ? hovered->renderTipsBesideRow(batch, row) : hovered->renderHoverTips(batch);
    }
    if (caption.empty()) return;
    coverEdge(batch, 0, scaled(40)); // covers the lower end of the card that is pointed at
    FontHelper::drawScreenHint(batch, caption, scaled(note.empty() ? 56 : 66), Settings::CREAM_COLOR);
    if (!note.empty()) FontHelper::drawScreenHint(batch, note, scaled(30), Settings::GOLD_COLOR);
}

} // namespace quillmarn
