#include "game/base/widgets/Button.h"

#include <algorithm>
#include <cmath>

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"

namespace quillmarn {

namespace {

constexpr Color PRESSED_LABEL{0xC9B48AFF}, DISABLED_LABEL{0xA89FB4FF}, HOVER_GLOW{1, 1, 1, 0.3f};
constexpr float LABEL_MARGIN = 24;

} // namespace

Button::Button(const ButtonRow& row, std::string label)
    : hitbox(scaled(row.width), scaled(row.height)), row(row), label(std::move(label)) {
    moveTo(onScreenX(row.anchor.x) + scaled(row.x), onScreenY(row.anchor.y) + scaled(row.y));
    row.isShown ? showAtOnce() : hideAtOnce();
}

float Button::hiddenShift() const { return scaled(row.slide); }

void Button::showAtOnce() {
    isHidden = false;
    shift = 0;
    alpha = 1;
}

void Button::hideAtOnce() {
    isHidden = true;
    shift = hiddenShift();
    alpha = hiddenAlpha();
    hitbox.hovered = hitbox.clickStarted = hitbox.clicked = false;
}

void Button::slideIn(Hitbox::Guard guard) {
    hideAtOnce();
    hitbox.comeAnew(guard);
    showButton();
}

bool Button::update() {
    if (isHidden || isDisabled) {
        if (!isHidden) hitbox.stay();
        updateMotion();
        return false;
    }
    move();
    return updateButton(hitbox, row.key, row.sounds);
}

void Button::updateMotion() {
    move();
    hitbox.hovered = hitbox.justHovered = hitbox.clickStarted = hitbox.clicked = false;
}

void Button::move() {
    shift = MathHelper::easePosition(shift, isHidden ? hiddenShift() : 0);
    alpha = MathHelper::easeFade(alpha, isHidden ? hiddenAlpha() : 1);
    pulse = std::fmod(pulse + 3 * frameTime(), MathUtils::TWO_PI);
}

void Button::render(SpriteBatch& batch) const {
    if (isGone()) return;
    const TextureRef& plank = isDisabled ? Images::REWARD_TAKE_ALL_USED : Images::REWARD_TAKE_ALL;
    drawFace(batch, row.picture ? *row.picture : plank, x(), y());
    drawLabel(batch);
}

void Button::drawFace(SpriteBatch& batch, const TextureRef& picture, float faceX, float faceY,
                      float scale) const {
    const float light = isDisabled || hitbox.clickStarted ? 0.75f : 1;
    batch.setTint({light, light, light, alpha});
    drawButtonPicture(batch, picture, faceX, faceY, scale);
    if (isLit()) drawButtonGlow(batch, picture, faceX, faceY, HOVER_GLOW, scale);
}

void Button::drawLabel(SpriteBatch& batch, float scale) const {
    BitmapFont& font = FontHelper::buttonLabelFont;
    const float room = hitbox.width - 2 * scaled(LABEL_MARGIN);
    const float width = FontHelper::measureTextWidth(font, label, row.labelSize);
    scale *= row.labelSize * std::min(1.f, room / std::max(width, 1.f));
    const Color& color = isDisabled            ? DISABLED_LABEL
                         : hitbox.clickStarted ? PRESSED_LABEL
                         : hitbox.hovered      ? Color::WHITE
                                               : Settings::CREAM_COLOR;
    FontHelper::drawTextCenteredAtScale(batch, font, label, x(), y(), withAlpha(color, alpha), scale);
    if (isHidden) return;
    // The key stands on the button's upper edge, where even a long name covers no label.
    if (row.key && !isDisabled)
        drawButtonKey(batch, *row.key, x(), y() + scaled(std::min(row.height / 2, 52.f)));
    hitbox.render(batch);
}

} // namespace quillmarn
