#include "game/base/widgets/ConfirmButton.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/buttonParts.h"

namespace quillmarn {

namespace {

constexpr float FROM_EDGE = 256, Y = 128, LABEL_X = 136, LABEL_Y = 57; // at a screen height of 1080
constexpr float TAKE_Y = 475;
constexpr Color PRESSED_LABEL{0xBFBFBFFF}, DISABLED_LABEL{0.6f, 0.6f, 0.6f, 1}, HOVER_GLOW{1, 1, 1, 0.3f};

float shownX() { return float(Settings::screenWidth) - FROM_EDGE * Settings::scale; }
float middleX() { return float(Settings::screenWidth) / 2; }

const Color& labelColor(const Hitbox& hitbox, bool isDisabled) {
    return isDisabled ? DISABLED_LABEL : hitbox.clickStarted ? PRESSED_LABEL : Settings::LIGHT_YELLOW_COLOR;
}

} // namespace

// ---- ConfirmButton

ConfirmButton::ConfirmButton(CInputAction& key)
    : ConfirmButton(LocalizedStrings::getUIStrings("Confirm Button").TEXT[0], key) {}

ConfirmButton::ConfirmButton(std::string label, CInputAction& key)
    : label(std::move(label)), key(key), hitbox(300 * Settings::scale, 100 * Settings::scale) {
    hitbox.moveCenter(shownX() + 106 * Settings::scale, (Y + 60) * Settings::scale);
}

float ConfirmButton::hiddenX() { return shownX() + 400 * Settings::scale; }

void ConfirmButton::hideAtOnce() {
    hideButton();
    x = hiddenX();
}

bool ConfirmButton::update() {
    x = MathHelper::easePosition(x, isHidden ? hiddenX() : shownX());
    glowTimer += 3 * engine::Engine::graphics->frameDelta();
    if (isHidden || isDisabled) {
        hitbox.clickStarted = hitbox.clicked = hitbox.hovered = false;
        return false;
    }
    return updateButton(hitbox, key);
}

void ConfirmButton::render(SpriteBatch& batch) {
    if (x == hiddenX()) return;
    const float y = Y * Settings::scale, labelY = y + LABEL_Y * Settings::scale;
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, ImageMaster::TOP_PANEL_CONFIRM_BUTTON_SHADOW, x, y);
    batch.setTint({1, 1, 1, 0.3f + 0.5f * std::abs(std::cos(glowTimer))});
    drawButtonPicture(batch, ImageMaster::TOP_PANEL_CONFIRM_BUTTON_OUTLINE, x, y);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, ImageMaster::TOP_PANEL_CONFIRM_BUTTON, x, y);
    if (hitbox.hovered && !hitbox.clickStarted)
        drawButtonGlow(batch, ImageMaster::TOP_PANEL_CONFIRM_BUTTON, x, y, HOVER_GLOW);

    const float labelX = x + LABEL_X * Settings::scale;
    FontHelper::drawTextCentered(batch, FontHelper::buttonLabelFont, label, labelX, labelY,
                                 labelColor(hitbox, isDisabled));
    const float halfWidth = FontHelper::measureTextWidth(FontHelper::buttonLabelFont, label) / 2;
    drawButtonKey(batch, key, labelX - halfWidth - 40 * Settings::scale, labelY);
    hitbox.render(batch);
}

// ---- CardSelectConfirmButton

CardSelectConfirmButton::CardSelectConfirmButton() : hitbox(260 * Settings::scale, 80 * Settings::scale) {
    hitbox.moveCenter(middleX(), TAKE_Y * Settings::scale);
}

bool CardSelectConfirmButton::update() {
    alpha = MathHelper::easeFade(alpha, isHidden ? 0 : 1);
    if (isHidden || isDisabled) {
        hitbox.clickStarted = hitbox.clicked = hitbox.hovered = false;
        return false;
    }
    return updateButton(hitbox, CInputActionSet::proceed);
}

void CardSelectConfirmButton::render(SpriteBatch& batch) {
    if (isHidden) return;
    const TextureRef& picture = isDisabled ? ImageMaster::REWARD_TAKE_ALL_USED : ImageMaster::REWARD_TAKE_ALL;
    const float light = isDisabled ? 0.5f : hitbox.clickStarted ? 0.75f : 1;
    batch.setTint({light, light, light, alpha});
    drawButtonPicture(batch, picture, hitbox.cX, hitbox.cY);
    if (hitbox.hovered && !hitbox.clickStarted)
        drawButtonGlow(batch, picture, hitbox.cX, hitbox.cY, HOVER_GLOW);
    drawButtonKey(batch, CInputActionSet::proceed, hitbox.cX - 100 * Settings::scale, hitbox.cY);

    Color color = labelColor(hitbox, isDisabled);
    color.a = alpha;
    FontHelper::drawTextCentered(batch, FontHelper::buttonLabelFont,
                                 LocalizedStrings::getUIStrings("Confirm Button").TEXT[0], hitbox.cX,
                                 hitbox.cY, color);
    hitbox.render(batch);
}

} // namespace quillmarn
