#include "game/run/ui/CardGrid.h"

#include <algorithm>
#include <cmath>

#include "engine/math/MathUtils.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/run/cards/AbstractCard.h"

namespace quillmarn {

namespace {

constexpr int COLUMNS = 5;
constexpr float CARD_SCALE = 0.75f;
constexpr float GAP = 40, WHEEL_STEP = 75, TAP_DISTANCE = 30, BAR_FROM = 500; // at a screen height of 1080

float columnStep() { return CARD_SCALE * AbstractCard::CARD_WIDTH() + GAP * Settings::scale; }
float rowStep() { return CARD_SCALE * AbstractCard::CARD_HEIGHT() + GAP * Settings::scale; }
float slack() { return 50 * Settings::yScale; } // both ends give way a little

} // namespace

void CardGrid::show(const CardGroup& group) {
    clear();
    cards.cards = group.cards;
    offset = -slack();
    for (const auto& card : cards.cards) {
        card->setAngle(0, true);
        card->lighten(true);
        card->drawScale = card->targetDrawScale = CARD_SCALE;
    }
    placeCards(true);
}

void CardGrid::clear() {
    cards.cards.clear();
    hovered = pressed = focused = nullptr;
    isDragging = false;
}

AbstractCard* CardGrid::update() {
    moveFocus();
    scroll();
    placeCards(false);
    raiseCardUnderPointer();
    return readTap();
}

// ---- rows

float CardGrid::end() const {
    const int rows = (cards.cardCount() + COLUMNS - 1) / COLUMNS;
    return slack() + float(std::max(rows - 2, 0)) * rowStep();
}

bool CardGrid::hasBar() const { return end() > BAR_FROM * Settings::scale; }

void CardGrid::scroll() {
    const auto pointerY = float(InputHelper::mY);
    if (const auto wanted = hasBar() ? bar.update() : std::nullopt) {
        offset = MathHelper::interpolateLinear(-slack(), end(), *wanted);
        return;
    }
    if (InputHelper::justClickedLeft) {
        isDragging = true;
        dragAnchor = pointerY - offset;
    }
    isDragging = isDragging && InputHelper::isMouseDown;
    if (isDragging) offset = pointerY - dragAnchor;
    offset += WHEEL_STEP * Settings::scale * float(InputHelper::scrolledDown - InputHelper::scrolledUp);
    if (!isDragging) offset = MathHelper::easeScroll(offset, std::clamp(offset, -slack(), end()));
}

void CardGrid::placeCards(bool atOnce) {
    const float top = float(Settings::screenHeight) * (cards.cardCount() > COLUMNS ? 0.66f : 0.5f) + offset;
    for (int i = 0; const auto& card : cards.cards) {
        card->targetX = float(Settings::screenWidth) / 2 + float(i % COLUMNS - COLUMNS / 2) * columnStep();
        card->targetY = top - float(i / COLUMNS) * rowStep();
        if (atOnce) {
            card->currentX = card->targetX;
            card->currentY =
                card->targetY - engine::MathUtils::randomFloatBetween(100, 200) * Settings::scale;
        }
        card->frameUpdate();
        ++i;
    }
}

// ---- pointer and controller

void CardGrid::raiseCardUnderPointer() {
    hovered = nullptr;
    for (const auto& card : cards.cards) {
        card->updateHitboxHover();
        if (card->hitbox.hovered) hovered = card;
    }
}

AbstractCard* CardGrid::readTap() {
    if (hovered && CInputActionSet::select.wasJustPressed()) {
        CInputActionSet::select.clearPress();
        return hovered.get();
    }
    const auto pointerY = float(InputHelper::mY);
    if (InputHelper::justClickedLeft) {
        pressed = hovered;
        pressedAt = pointerY;
    }
    if (std::abs(pointerY - pressedAt) > TAP_DISTANCE * Settings::scale) pressed = nullptr;
    if (!InputHelper::justReleasedClickLeft) return nullptr;
    const Ref<AbstractCard> tapped = std::exchange(pressed, nullptr);
    return tapped == hovered ? hovered.get() : nullptr;
}

// The focus runs round within its row and its column.
void CardGrid::moveFocus() {
    const int count = cards.cardCount();
    if (!Settings::isControllerMode || CInputHelper::isPileViewBlocked() || count == 0) return;
    const auto place = std::ranges::find(cards.cards, focused);
    int index = place == cards.cards.end() ? 0 : int(place - cards.cards.begin());
    const int column = index % COLUMNS, row = index / COLUMNS;
    const int rows = (count - 1 - column) / COLUMNS + 1, columns = std::min(count - row * COLUMNS, COLUMNS);
    if (focused) {
        const int down = int(CInputHelper::downPressed()) - int(CInputHelper::upPressed()),
                  right = int(CInputHelper::rightPressed()) - int(CInputHelper::leftPressed());
        index = down != 0 ? (row + down + rows) % rows * COLUMNS + column
                          : row * COLUMNS + (column + right + columns) % columns;
    }
    focused = cards.cards[index];
    const float margin = 0.3f * float(Settings::screenHeight);
    if (focused->targetY < margin) offset += WHEEL_STEP * Settings::scale;
    if (focused->targetY > float(Settings::screenHeight) - margin) offset -= WHEEL_STEP * Settings::scale;
    CInputHelper::moveCursorToHitbox(&focused->hitbox);
}

// ---- drawing

void CardGrid::render(SpriteBatch& batch) {
    if (hasBar()) bar.render(batch, MathHelper::fractionBetween(-slack(), end(), offset));
    cards.renderExceptMarkingBottles(batch, hovered.get());
    if (!hovered) return;
    hovered->renderShadow(batch);
    hovered->renderPlain(batch);
    hovered->renderHoverTips(batch);
}

} // namespace quillmarn
