#include "game/run/ui/DynamicBanner.h"

#include <algorithm>

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"

namespace quillmarn {

namespace {

constexpr float RISE_TIME = 0.5f, RISE = 50, TEXT_SCALE = 1.2f, TEXT_ROOM = 620;

} // namespace

float DynamicBanner::DEFAULT_Y() { return onScreenY(0.5f) + scaled(260); }

DynamicBanner::DynamicBanner() {
    tint.color.a = 0;
    hide();
}

void DynamicBanner::appearAt(std::string title, float height) {
    appearInstantlyAt(std::move(title), height);
    animTimer = RISE_TIME;
}

void DynamicBanner::appearInstantlyAt(std::string title, float height) {
    label = std::move(title);
    targetY = height;
    animTimer = 0;
    isShown = true;
    tint.changeColor(Color::WHITE, 9);
}

void DynamicBanner::hide() {
    isShown = false;
    tint.changeColor({1, 1, 1, 0}, 18);
}

void DynamicBanner::update() {
    tint.update();
    if (isShown) animTimer = std::max(animTimer - frameTime(), 0.0f);
}

void DynamicBanner::render(SpriteBatch& batch) const {
    if (tint.color.a < 0.01f) return;
    const float risen = Interpolation::swingOut.ease(1 - animTimer / RISE_TIME);
    const float x = onScreenX(0.5f), y = targetY - scaled(RISE) * (1 - risen);
    batch.setTint(tint.color);
    drawCentered(batch, Images::SELECT_BANNER, x, y, scaled(1));
    BitmapFont& font = FontHelper::losePowerFont;
    const float fullSize =
        std::min(TEXT_SCALE, scaled(TEXT_ROOM) / FontHelper::measureTextWidth(font, label));
    FontHelper::drawTextCenteredAtScale(batch, font, label, x, y + scaled(10),
                                        withAlpha(Settings::CREAM_COLOR, tint.color.a),
                                        std::max(fullSize * risen, 0.01f));
}

} // namespace quillmarn
