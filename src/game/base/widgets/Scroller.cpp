#include "game/base/widgets/Scroller.h"

#include <algorithm>
#include <cmath>

#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "platform/host/TouchScreen.h"

namespace quillmarn {

namespace {

constexpr float TAP_DISTANCE = 30, WHEEL_STEPS_PER_PUSH = 4, WHEEL_STEPS_PER_PAGE = 10;
constexpr float GIVE = 0.4f; // the share of the pointer's way that the list follows past an end

} // namespace

float Scroller::window() const { return std::abs(row.to - row.from); }

float Scroller::onScreen(float inList) const {
    return row.isHorizontal ? row.from + (inList - current) : row.from - (inList - current);
}

float Scroller::inList(float xOrY) const {
    return current + (row.isHorizontal ? xOrY - row.from : row.from - xOrY);
}

float Scroller::update(float listLength) {
    overhang = std::max(listLength - window(), 0.0f);
    if (const auto place = hasBar() ? bar->update() : std::nullopt) current = wanted = *place * overhang;
    followPointer();
    if (isPressed) return current;
    wanted = std::clamp(wanted + stepsAsked() * Settings::scrollSpeed, 0.0f, overhang);
    return current = MathHelper::easeScroll(current, wanted);
}

void Scroller::followPointer() {
    const auto x = float(InputHelper::mX), y = float(InputHelper::mY);
    const float pointer = inList(row.isHorizontal ? x : y);
    if (InputHelper::justClickedLeft) {
        isPressed = true;
        grip = pointer;
        pressedX = x;
        pressedY = y;
    }
    hasMoved = isPressed && (hasMoved || std::hypot(x - pressedX, y - pressedY) > scaled(TAP_DISTANCE));
    wasReleased = isPressed && InputHelper::justReleasedClickLeft;
    isPressed = isPressed && InputHelper::isMouseDown;
    // Otherwise what a finger lifts from would stay large, over its neighbours.
    if (wasReleased && hasMoved && platform::TouchScreen::isFinger) InputHelper::moveCursorAside();
    if (!isPressed || overhang == 0) return;
    const float dragged = current + grip - pointer;
    wanted = std::clamp(dragged, 0.0f, overhang);
    current = wanted + GIVE * (dragged - wanted);
}

float Scroller::stepsAsked() const {
    using Pad = CInputActionSet;
    int pushes = int(Pad::rsYNegative.wasJustPressed()) - int(Pad::rsYPositive.wasJustPressed());
    if (row.followsPad && !CInputHelper::isPileViewBlocked())
        pushes += int(CInputHelper::downPressed()) - int(CInputHelper::upPressed());
    const int pages = row.hasPages ? Pad::discardPile.wasJustPressed() - Pad::drawPile.wasJustPressed() : 0;
    return float(InputHelper::scrolledDown - InputHelper::scrolledUp) + WHEEL_STEPS_PER_PUSH * float(pushes) +
           WHEEL_STEPS_PER_PAGE * float(pages);
}

bool Scroller::isTap() const { return wasReleased && !hasMoved; }

void Scroller::jumpTo(float newOffset) {
    current = wanted = newOffset;
    overhang = 0; // until `update` gets the new list's length
    isPressed = wasReleased = hasMoved = false;
    if (bar) bar->reset();
}

void Scroller::reveal(float start, float stop) {
    wanted = std::min(std::max(wanted, stop - window()), start);
}

void Scroller::reveal(const Hitbox& box) {
    const float start = inList(row.isHorizontal ? box.x : box.y + box.height);
    reveal(start, start + (row.isHorizontal ? box.width : box.height));
}

void Scroller::render(SpriteBatch& batch) {
    if (hasBar()) bar->render(batch, current / overhang);
}

} // namespace quillmarn
