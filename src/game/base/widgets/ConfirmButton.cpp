#include "game/base/widgets/ConfirmButton.h"

#include <cmath>

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/buttonParts.h"

namespace quillmarn {

namespace {

const std::string& confirmLabel() { return LocalizedStrings::getUIStrings("Confirm Button").TEXT[0]; }

// The scale of the pictures, which must not reach what stands in the middle of a screen.
constexpr float SIZE = 0.88f;

float inwards(CornerButton::Side side) { return side == CornerButton::LEFT ? 1 : -1; }

} // namespace

CornerButton::CornerButton(Side side, std::string label, CInputAction& key)
    : Button({.anchor = side == LEFT ? LOWER_LEFT : LOWER_RIGHT,
              .x = 148 * inwards(side),
              .y = 186,
              .width = 280 * SIZE,
              .height = 100 * SIZE,
              .slide = -400 * inwards(side),
              .key = &key},
             std::move(label)),
      side(side) {}

void CornerButton::render(SpriteBatch& batch) const {
    if (isGone()) return;
    const bool isLeft = side == LEFT;
    // The plank lies in an upper corner of its pictures.
    const float pictureX = x() + scaled(106 * SIZE) * inwards(side), pictureY = y() - scaled(60 * SIZE);
    const auto draw = [&](const Color& tint, const TextureRef& picture) {
        batch.setTint(tint);
        drawButtonPicture(batch, picture, pictureX, pictureY, SIZE);
    };
    const float glow = isDisabled ? 0 : 0.3f + 0.5f * std::abs(std::cos(pulse));
    draw(Color::WHITE,
         isLeft ? Images::TOP_PANEL_CANCEL_BUTTON_SHADOW : Images::TOP_PANEL_CONFIRM_BUTTON_SHADOW);
    draw(withAlpha(isLeft ? Settings::GOLD_COLOR : Color::WHITE, glow),
         isLeft ? Images::TOP_PANEL_CANCEL_BUTTON_OUTLINE : Images::TOP_PANEL_CONFIRM_BUTTON_OUTLINE);
    drawFace(batch, isLeft ? Images::TOP_PANEL_CANCEL_BUTTON : Images::TOP_PANEL_CONFIRM_BUTTON, pictureX,
             pictureY, SIZE);
    drawLabel(batch);
}

void MenuCancelButton::show(std::string text) {
    setLabel(std::move(text));
    slideIn();
}

void MenuCancelButton::showInstantly(std::string text) {
    setLabel(std::move(text));
    showAtOnce();
}

bool MenuCancelButton::update() {
    if (!Button::update()) return false;
    InputHelper::pressedEscape = false;
    return true;
}

ConfirmButton::ConfirmButton(CInputAction& key) : ConfirmButton(confirmLabel(), key) {}

CardSelectConfirmButton::CardSelectConfirmButton()
    : Button({.anchor = LOWER_MIDDLE, .y = 475, .key = &Pad::proceed}, confirmLabel()) {}

} // namespace quillmarn
