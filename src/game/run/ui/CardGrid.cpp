#include "game/run/ui/CardGrid.h"

#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/cards/AbstractCard.h"

namespace quillmarn {

namespace {

constexpr int COLUMNS = 5;
constexpr float CARD_SCALE = 0.75f, GAP = 40;

float columnStep() { return CARD_SCALE * AbstractCard::CARD_WIDTH() + scaled(GAP); }
float rowStep() { return CARD_SCALE * AbstractCard::CARD_HEIGHT() + scaled(GAP); }
int rowsOf(int cards) { return (cards + COLUMNS - 1) / COLUMNS; }

} // namespace

CardGrid::CardGrid()
    : scroller(
          {.from = onScreenY(1) - scaled(230), .to = scaled(130)},
          ScrollBar(onScreenX(1) - scaled(177), onScreenY(0.5f) + scaled(40), onScreenY(1) - scaled(560))) {}

void CardGrid::show(const CardGroup& group, float above) {
    clear();
    headroom = above;
    cards.cards = group.cards;
    for (const auto& card : cards.cards) {
        card->setAngle(0, true);
        card->lighten(true);
        card->drawScale = card->targetDrawScale = CARD_SCALE;
    }
    placeCards(true);
}

void CardGrid::clear() {
    cards.cards.clear();
    hovered = nullptr;
    focus = NO_FOCUS;
    scroller.jumpTo(0);
}

AbstractCard* CardGrid::update() {
    moveFocus();
    scroller.update(headroom + float(rowsOf(cards.cardCount())) * rowStep());
    placeCards(false);
    hovered = nullptr;
    for (const auto& card : cards.cards) {
        card->updateHitboxHover();
        if (card->hitbox.hovered) hovered = card;
    }
    return hovered && (scroller.isTap() || takePress(CInputActionSet::select)) ? hovered.get() : nullptr;
}

void CardGrid::placeCards(bool atOnce) {
    const int count = cards.cardCount();
    const bool isOneRow = count <= COLUMNS; // which stands in the middle
    for (int i = 0; const auto& card : cards.cards) {
        const float column = float(i % COLUMNS) - float((isOneRow ? count : COLUMNS) - 1) / 2;
        card->targetX = onScreenX(0.5f) + column * columnStep();
        card->targetY = isOneRow ? onScreenY(0.5f)
                                 : scroller.onScreen(headroom + (float(i / COLUMNS) + 0.5f) * rowStep());
        if (atOnce) {
            card->currentX = card->targetX;
            card->currentY = card->targetY - scaled(between(100, 200));
        }
        card->frameUpdate();
        ++i;
    }
}

void CardGrid::moveFocus() {
    focus = stepFocus(focus, {.count = cards.cardCount(), .columns = COLUMNS});
    if (focus == NO_FOCUS) return;
    const auto row = float(focus / COLUMNS);
    scroller.reveal(row * rowStep(), headroom + (row + 1) * rowStep());
    pointAt(cards.cards[focus]->hitbox);
}

void CardGrid::render(SpriteBatch& batch) {
    scroller.render(batch);
    cards.renderExceptMarkingBottles(batch, hovered.get());
    if (!hovered) return;
    hovered->renderShadow(batch);
    hovered->renderPlain(batch);
    hovered->renderHoverTips(batch);
}

} // namespace quillmarn
