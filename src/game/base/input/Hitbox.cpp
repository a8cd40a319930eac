#include "game/base/input/Hitbox.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"

namespace quillmarn {

void Hitbox::update() {
    updateAt(x, y);
    stay();
    if (hovered && InputHelper::isPressAimed() && isPressedTooSoon()) InputHelper::ignorePress();
    if (clickStarted && InputHelper::justReleasedClickLeft) {
        clicked = clicked || hovered;
        clickStarted = false;
    }
}

void Hitbox::stay() {
    if (InputHelper::isSwallowed || lastSeen == InputHelper::frame) return;
    const float middleX = x + width / 2, middleY = y + height / 2;
    const bool hasMoved =
        std::abs(middleX - arrivalX) > width / 2 || std::abs(middleY - arrivalY) > height / 2;
    // Something over this box took the press and may be gone by the next one, so the box counts as new.
    const bool isCovered = hovered && InputHelper::isPressed && !InputHelper::isPressUntaken();
    if (lastSeen < InputHelper::frame - 1 || hasMoved || isCovered) {
        arrival = InputHelper::seconds;
        arrivalX = middleX;
        arrivalY = middleY;
    }
    lastSeen = InputHelper::frame;
}

bool Hitbox::isPressedTooSoon() const {
    if (guard == Guard::REFUSAL) return InputHelper::isTooSoonToRefuse(arrival);
    const double came = CInputActionSet::select.wasJustPressed() ? std::max(arrival, focusArrival) : arrival;
    return guard != Guard::NONE && InputHelper::isTooSoonFor(came, guard == Guard::OFFER);
}

void Hitbox::comeAnew(Guard newGuard) {
    guard = newGuard;
    lastSeen = 0;
}

void Hitbox::updateAt(float newX, float newY) {
    if (isFrozen && isFrozen()) return;
    x = newX;
    y = newY;
    const bool inside = isPointedAt();
    justHovered = inside && !hovered;
    hovered = inside;
}

bool Hitbox::isPointedAt() const {
    const auto pointerX = float(InputHelper::mX), pointerY = float(InputHelper::mY);
    return x < pointerX && pointerX < x + width && y < pointerY && pointerY < y + height;
}

void Hitbox::updateWithListener(HitboxListener& listener) {
    update();
    if (justHovered) listener.hoverStarted(*this);
    if (hovered && InputHelper::justClickedLeft) {
        clickStarted = true;
        listener.startClicking(*this);
    } else if (clicked || (hovered && CInputActionSet::select.wasJustPressed())) {
        CInputActionSet::select.clearPress();
        clicked = false;
        listener.clicked(*this);
    }
}

void Hitbox::moveCenter(float centerX, float centerY) {
    cX = centerX;
    cY = centerY;
    x = cX - width / 2;
    y = cY - height / 2;
}

void Hitbox::moveCorner(float cornerX, float cornerY) {
    x = cornerX;
    y = cornerY;
    cX = x + width / 2;
    cY = y + height / 2;
}

void Hitbox::render(SpriteBatch& sb) const {
    if (!Settings::isDebug && !Settings::isInfo) return;
    const Color& color = clickStarted ? Color::CHARTREUSE : Color::RED;
    sb.setTint({color.r, color.g, color.b, 0.3f});
    sb.drawTextureRect(ImageMaster::WHITE_SQUARE_32, x, y, width, height);
}

} // namespace quillmarn
