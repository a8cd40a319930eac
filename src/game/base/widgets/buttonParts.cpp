#include "game/base/widgets/buttonParts.h"

#include <algorithm>
#include <utility>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/Hitbox.h"
#include "game/base/input/InputHelper.h"
#include "platform/host/TextBox.h"

namespace quillmarn {

static constexpr Color KEY_PLATE{0x241A2EFF};

static void playClick(const ButtonSounds& sounds) {
    if (sounds.clicks) Services::sound->playWithPitchOffset("UI_CLICK_1", sounds.clickPitch);
}

void updateHover(Hitbox& hitbox, const ButtonSounds& sounds) {
    hitbox.update();
    if (hitbox.justHovered)
        Services::sound->playWithPitchAndVolume("UI_HOVER", sounds.hoverPitch, sounds.hoverVolume);
}

bool updateButton(Hitbox& hitbox, CInputAction* key, const ButtonSounds& sounds) {
    updateHover(hitbox, sounds);
    if (hitbox.hovered && InputHelper::justClickedLeft) {
        InputHelper::justClickedLeft = false; // what lies below is not pressed
        hitbox.clickStarted = true;
        playClick(sounds);
    }
    const bool wasClicked = std::exchange(hitbox.clicked, false);
    return (key && takePress(*key, hitbox)) || wasClicked;
}

bool updateFocusedButton(Hitbox& hitbox, const ButtonSounds& sounds) {
    if (updateButton(hitbox, nullptr, sounds)) return true;
    if (!hitbox.hovered || !takePress(CInputActionSet::select)) return false;
    playClick(sounds);
    return true;
}

bool takePress(CInputAction& key) { return std::exchange(key.justPressed, false); }

bool takePress(CInputAction& key, const Hitbox& button) {
    if (key.wasJustPressed() && button.isPressedTooSoon()) InputHelper::ignorePress();
    return takePress(key);
}

void drawButtonPicture(SpriteBatch& batch, const TextureRef& picture, float x, float y, float scale) {
    drawCentered(batch, picture, x, y, scale * Settings::scale);
}

void drawButtonGlow(SpriteBatch& batch, const TextureRef& picture, float x, float y, const Color& color,
                    float scale) {
    batch.setTint(color);
    drawGlowing(batch, [&] { drawButtonPicture(batch, picture, x, y, scale); });
}

void drawButtonKey(SpriteBatch& batch, const CInputAction& key, float x, float y, float size) {
    drawKeyCap(batch, CInputHelper::captionOf(key), x, y, size);
}

void drawKeyCap(SpriteBatch& batch, const std::string& caption, float x, float y, float size) {
    const bool keysAreLetters = CInputHelper::isPlayedWithKeys() && platform::TextBox::isEditing();
    const bool hasSlidAway = x < 0 || x > float(Settings::screenWidth);
    if (!Settings::isControllerMode || keysAreLetters || hasSlidAway) return;
    const float unit = size * Settings::scale, height = 34 * unit;
    const float width =
        std::max(FontHelper::measureTextWidth(FontHelper::tipHeaderFont, caption, size) + 18 * unit, height);
    const float edge = width / 2 + 6 * unit;
    x = std::clamp(x, edge, float(Settings::screenWidth) - edge);
    const auto drawPlate = [&](const Color& color, float rim) {
        batch.setTint(color);
        batch.drawTextureRect(ImageMaster::WHITE_SQUARE_32, x - width / 2 - rim, y - height / 2 - rim,
                              width + 2 * rim, height + 2 * rim);
    };
    drawPlate(Settings::CREAM_COLOR, std::max(2 * unit, 1.f)); // a rim thinner than a pixel may vanish
    drawPlate(KEY_PLATE, 0);
    FontHelper::drawTextCenteredAtScale(batch, FontHelper::tipHeaderFont, caption, x, y,
                                        Settings::CREAM_COLOR, size);
}

void drawFocusCorners(SpriteBatch& batch, const Hitbox& box, float shown) {
    if (Settings::isControllerMode && box.hovered) drawCorners(batch, box, shown);
}

void drawCorners(SpriteBatch& batch, const Hitbox& box, float shown) {
    const float inset = scaled(Interpolation::fade.easeBetween(-6, 6, shown));
    batch.setTint({1, 1, 1, shown});
    const struct { float x, y, rotation; } CORNERS[] = {{-1, 1, 0}, {-1, -1, 90}, {1, -1, 180}, {1, 1, 270}};
    for (const auto& [x, y, rotation] : CORNERS)
        drawCentered(batch, Images::COMBAT_RETICLE_CORNER, box.cX + x * (box.width / 2 - inset),
                     box.cY + y * (box.height / 2 - inset), scaled(1), rotation);
}

} // namespace quillmarn
