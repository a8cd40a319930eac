#include "game/base/widgets/ScrollBar.h"

#include <algorithm>

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"

namespace quillmarn {

namespace {

constexpr float GRIP_INSET = 15, INSET_IN_PANEL = 22;

} // namespace

float ScrollBar::TRACK_W() { return scaled(54); }

ScrollBar::ScrollBar()
    : ScrollBar(onScreenX(1) - scaled(150) - TRACK_W() / 2, onScreenY(0.5f), onScreenY(1) - scaled(256)) {}

ScrollBar::ScrollBar(float centerX, float centerY, float length, bool isHorizontal)
    : isHorizontal(isHorizontal),
      track(isHorizontal ? length : TRACK_W(), isHorizontal ? TRACK_W() : length) {
    setCenter(centerX, centerY);
}

void ScrollBar::setCenter(float x, float y) {
    track.moveCenter(x, y);
    reset();
}

void ScrollBar::changeHeight(float height) {
    track.resize(track.width, height);
    setCenter(track.cX, track.cY);
}

void ScrollBar::positionWithinOnRight(float rightX, float topY, float bottomY) {
    changeHeight(topY - bottomY - 2 * scaled(INSET_IN_PANEL));
    setCenter(rightX - TRACK_W() / 2, (topY + bottomY) / 2);
}

float ScrollBar::along(float place, float inset) const {
    return isHorizontal ? track.x + inset + place * (track.width - 2 * inset)
                        : track.y + track.height - inset - place * (track.height - 2 * inset);
}

std::optional<float> ScrollBar::update() {
    track.update();
    if (track.hovered && InputHelper::justClickedLeft) {
        InputHelper::justClickedLeft = false;
        isDragging = true;
    }
    if (!InputHelper::isMouseDown) isDragging = false;
    if (!isDragging) return std::nullopt;
    const float inset = scaled(GRIP_INSET), pointer = float(isHorizontal ? InputHelper::mX : InputHelper::mY);
    return std::clamp(MathHelper::fractionBetween(along(0, inset), along(1, inset), pointer), 0.0f, 1.0f);
}

void ScrollBar::render(SpriteBatch& batch, float place) {
    batch.setTint(Color::WHITE);
    if (isBackgroundVisible) renderTrack(batch);
    const float wanted = along(std::clamp(place, 0.0f, 1.0f), scaled(GRIP_INSET));
    gripPlace = MathHelper::easeScroll(gripPlace.value_or(wanted), wanted);
    const float length = scaled(60), breadth = scaled(38), start = *gripPlace - length / 2;
    if (isHorizontal)
        batch.drawTextureRect(Images::MAIN_MENU_SCROLL_BAR_SCROLL_BAR_HORIZONTAL_TRAIN, start,
                              track.cY - breadth / 2, length, breadth);
    else
        batch.drawTextureRect(Images::MAIN_MENU_SCROLL_BAR_SCROLL_BAR_TRAIN, track.cX - breadth / 2, start,
                              breadth, length);
    track.render(batch);
}

void ScrollBar::renderTrack(SpriteBatch& batch) const {
    const float cap = TRACK_W();
    const auto drawMiddle = [&](const TextureRef& picture) {
        batch.drawTextureRect(picture, track.x, track.y, track.width, track.height);
    };
    const auto drawCap = [&](const TextureRef& picture, float dx, float dy) {
        batch.drawTextureRect(picture, track.x + dx, track.y + dy, cap, cap);
    };
    if (isHorizontal) {
        drawMiddle(Images::MAIN_MENU_SCROLL_BAR_SCROLL_BAR_TRACK_HORIZONTAL_MID);
        drawCap(Images::MAIN_MENU_SCROLL_BAR_SCROLL_BAR_TRACK_LEFT, -cap, 0);
        drawCap(Images::MAIN_MENU_SCROLL_BAR_SCROLL_BAR_TRACK_RIGHT, track.width, 0);
    } else {
        drawMiddle(Images::MAIN_MENU_SCROLL_BAR_SCROLL_BAR_TRACK_MID);
        drawCap(Images::MAIN_MENU_SCROLL_BAR_SCROLL_BAR_TRACK_TOP, 0, track.height);
        drawCap(Images::MAIN_MENU_SCROLL_BAR_SCROLL_BAR_TRACK_BOTTOM, 0, -cap);
    }
}

} // namespace quillmarn
