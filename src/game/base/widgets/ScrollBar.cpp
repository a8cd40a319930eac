#include "game/base/widgets/ScrollBar.h"

#include <algorithm>

#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/input/InputHelper.h"

namespace quillmarn {

namespace {

constexpr float WIDTH = 54, GRIP_WIDTH = 38, GRIP_HEIGHT = 60, OVERLAP = 15; // at a screen height of 1080

} // namespace

ScrollBar::ScrollBar()
    : ScrollBar(float(Settings::screenWidth) - (150 + WIDTH / 2) * Settings::scale,
                float(Settings::screenHeight) / 2, float(Settings::screenHeight) - 256 * Settings::scale) {}

ScrollBar::ScrollBar(float centerX, float centerY, float height) : track(WIDTH * Settings::scale, height) {
    track.moveCenter(centerX, centerY);
}

std::optional<float> ScrollBar::update() {
    track.update();
    if (track.hovered && InputHelper::justClickedLeft) {
        InputHelper::justClickedLeft = false;
        isDragging = true;
    }
    if (!InputHelper::isMouseDown) isDragging = false;
    if (!isDragging) return std::nullopt;
    const float reach = OVERLAP * Settings::scale;
    const float place =
        MathHelper::fractionBetween(track.y + track.height - reach, track.y + reach, float(InputHelper::mY));
    return std::clamp(place, 0.0f, 1.0f);
}

void ScrollBar::render(SpriteBatch& batch, float place) {
    const float scale = Settings::scale, cap = WIDTH * scale;
    batch.setTint(Color::WHITE);
    batch.drawTextureRect(ImageMaster::MAIN_MENU_SCROLL_BAR_SCROLL_BAR_TRACK_MID, track.x, track.y,
                          track.width, track.height);
    batch.drawTextureRect(ImageMaster::MAIN_MENU_SCROLL_BAR_SCROLL_BAR_TRACK_TOP, track.x,
                          track.y + track.height, track.width, cap);
    batch.drawTextureRect(ImageMaster::MAIN_MENU_SCROLL_BAR_SCROLL_BAR_TRACK_BOTTOM, track.x, track.y - cap,
                          track.width, cap);

    const float top = track.y + track.height + (OVERLAP - GRIP_HEIGHT) * scale,
                bottom = track.y - OVERLAP * scale;
    const float wanted = MathHelper::interpolateLinear(top, bottom, std::clamp(place, 0.0f, 1.0f));
    gripY = gripY < 0 ? wanted : MathHelper::easeScroll(gripY, wanted);
    batch.drawTextureRect(ImageMaster::MAIN_MENU_SCROLL_BAR_SCROLL_BAR_TRAIN,
                          track.cX - GRIP_WIDTH / 2 * scale, gripY, GRIP_WIDTH * scale, GRIP_HEIGHT * scale);
    track.render(batch);
}

} // namespace quillmarn
