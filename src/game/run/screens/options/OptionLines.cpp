#include "game/run/screens/options/OptionLines.h"

#include <algorithm>
#include <cmath>

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/base/widgets/stepFocus.h"

namespace quillmarn {

namespace {

constexpr float MARGIN = 14, CONTROL_WIDTH = 330, BOX_WIDTH = 64;
constexpr float SLIDER_LENGTH = 232, SLIDER_STEPS = 20;

} // namespace

void drawLineGlow(SpriteBatch& batch, const Hitbox& line, float alpha) {
    if (!line.hovered) return;
    batch.setTint({1, 0.9f, 0.7f, 0.12f * alpha});
    batch.drawTextureRect(Images::WHITE_SQUARE_32, line.x, line.y, line.width, line.height);
}

void drawOptionText(SpriteBatch& batch, std::string_view text, float x, float y, float room, float side,
                    const Color& color) {
    BitmapFont& font = FontHelper::cardDescFont_L;
    const float width = std::max(FontHelper::measureTextWidth(font, text), 1.f),
                shown = std::min(width, room);
    FontHelper::drawTextCenteredAtScale(batch, font, text, x + (0.5f - side) * shown, y, color,
                                        shown / width);
}

// ---- any line

OptionLine::OptionLine(std::string label, float controlWidth)
    : label(std::move(label)), hitbox(scaled(WIDTH), scaled(HEIGHT)), controlWidth(controlWidth) {}

float OptionLine::fromRight(float distance) const { return hitbox.x + scaled(WIDTH - distance); }

void OptionLine::render(SpriteBatch& batch) const {
    drawLineGlow(batch, hitbox);
    drawOptionText(batch, label, hitbox.x + scaled(MARGIN), hitbox.cY, scaled(WIDTH - MARGIN - controlWidth),
                   0, hitbox.hovered ? Settings::GOLD_COLOR : Settings::CREAM_COLOR);
    batch.setTint(Color::WHITE);
    renderControl(batch);
    hitbox.render(batch);
}

// ---- on or off

ToggleLine::ToggleLine(std::string label, std::function<bool()> isOn, Deed flip)
    : OptionLine(std::move(label), BOX_WIDTH), isOn(std::move(isOn)), flip(std::move(flip)) {}

void ToggleLine::update(bool) {
    if (updateFocusedButton(hitbox)) flip();
}

void ToggleLine::renderControl(SpriteBatch& batch) const {
    const float x = fromRight(BOX_WIDTH / 2);
    drawButtonPicture(batch, Images::OPTION_TOGGLE_BUTTON_BASE, x, hitbox.cY, 0.9f);
    if (isOn()) drawButtonPicture(batch, Images::OPTION_TOGGLE_BUTTON_OVERLAY_2, x, hitbox.cY, 0.9f);
}

// ---- more or less

SliderLine::SliderLine(std::string label, float& value, Deed whenSet)
    : OptionLine(std::move(label), CONTROL_WIDTH + 20), value(value), whenSet(std::move(whenSet)) {}

float SliderLine::xOf(float share) const { return fromRight(CONTROL_WIDTH - share * SLIDER_LENGTH); }

void SliderLine::update(bool hasFocus) {
    hitbox.update();
    const auto pointer = float(InputHelper::mX);
    const bool isOnSlider = pointer > xOf(-0.15f) && pointer < xOf(1.15f); // neither on label nor number
    if (hitbox.hovered && InputHelper::justClickedLeft && isOnSlider) isHeld = true;
    if (isHeld && InputHelper::isMouseDown) {
        value = std::clamp(std::round(100 * (pointer - xOf(0)) / scaled(SLIDER_LENGTH)) / 100, 0.f, 1.f);
    } else if (std::exchange(isHeld, false)) {
        whenSet();
    } else if (const int step = hasFocus ? stepSideways() : 0) {
        value = std::clamp((std::round(value * SLIDER_STEPS) + float(step)) / SLIDER_STEPS, 0.f, 1.f);
        whenSet();
    }
}

void SliderLine::renderControl(SpriteBatch& batch) const {
    drawButtonPicture(batch, Images::OPTION_SLIDER_BG, xOf(0.5f), hitbox.cY);
    batch.setTint(withAlpha(Settings::GOLD_COLOR, 0.7f));
    batch.drawTextureRect(Images::WHITE_SQUARE_32, xOf(0), hitbox.cY - scaled(5), xOf(value) - xOf(0),
                          scaled(10));
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, Images::OPTION_SLIDER, xOf(value), hitbox.cY, isHeld ? 1 : 0.85f);
    drawOptionText(batch, std::to_string(std::lround(value * 100)), fromRight(MARGIN), hitbox.cY, scaled(60),
                   1, Settings::BLUE_TEXT_COLOR);
}

// ---- this or that

ChoiceLine::ChoiceLine(std::string label, std::vector<std::string> names, std::function<int()> chosen,
                       std::function<void(int)> choose)
    : OptionLine(std::move(label), CONTROL_WIDTH + 20), names(std::move(names)), chosen(std::move(chosen)),
      choose(std::move(choose)) {}

void ChoiceLine::update(bool hasFocus) {
    int step = hasFocus ? stepSideways() : 0;
    if (updateFocusedButton(hitbox))
        step = !hasFocus && float(InputHelper::mX) < fromRight(CONTROL_WIDTH - 100) ? -1 : 1;
    const int count = int(names.size()), current = chosen();
    if (step != 0 && count > 1 && current != NO_CHOICE) choose((current + step + count) % count);
}

void ChoiceLine::renderControl(SpriteBatch& batch) const {
    const float left = fromRight(CONTROL_WIDTH - 6), right = fromRight(BOX_WIDTH / 2);
    const int current = chosen();
    if (current == NO_CHOICE)
        return drawOptionText(batch, "-", (left + right) / 2, hitbox.cY, right - left, 0.5f, Color::GRAY);
    if (names.size() > 1) {
        drawButtonPicture(batch, Images::CHAR_SELECT_TINY_LEFT_ARROW, left, hitbox.cY);
        drawButtonPicture(batch, Images::CHAR_SELECT_TINY_RIGHT_ARROW, right, hitbox.cY);
    }
    drawOptionText(batch, names.at(size_t(current)), (left + right) / 2, hitbox.cY, right - left - scaled(56),
                   0.5f, Settings::BLUE_TEXT_COLOR);
}

} // namespace quillmarn
