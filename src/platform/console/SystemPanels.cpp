#include "platform/console/SystemPanels.h"

#include "compat/escapeMarkup.h"
#include "engine/Engine.h"
#include "engine/Input_Keys.h"
#include "engine/graphics/Pixmap.h"
#include "platform/host/Alert.h"
#include "platform/host/TextBox.h"

#include <cmath>
#include <utility>

namespace platform {

using engine::Color;
using engine::Engine;
using engine::Input_Keys;
using engine::Rectangle;
using Pad = ControllerPresses;

namespace {

constexpr Color INK(0x15121DFF), NIGHT(0x262233FF), DUSK(0x3D3752FF), PAPER(0xF6EEDAFF), GOLD(0xE2B857FF),
    FAINT(0x8C8498FF);
constexpr int DISC = 32; // pixels across

std::shared_ptr<engine::Texture> makeDisc() {
    engine::Pixmap image(DISC, DISC, engine::Format::RGBA8888);
    image.fill(Color::WHITE);
    for (int i = 0; i < DISC * DISC; ++i) {
        const float fromMiddle = std::hypot(i % DISC + 0.5f - DISC / 2, i / DISC + 0.5f - DISC / 2);
        image.getPixels()[i * 4 + 3] = uint8_t(255 * std::clamp(DISC / 2 + 0.5f - fromMiddle, 0.0f, 1.0f));
    }
    auto disc = std::make_shared<engine::Texture>(image);
    disc->setFilter(engine::TextureFilter::Linear, engine::TextureFilter::Linear);
    return disc;
}

} // namespace

bool SystemPanels::isNeeded() { return TextBox::isEditing() || Alert::shown(); }

// The press that opened a panel is not meant for it.
SystemPanels::SystemPanels()
    : width(float(Engine::graphics->getWidth())), height(float(Engine::graphics->getHeight())),
      unit(std::min(width / 1920, height / 1080)), disc(makeDisc()), isDown(Engine::input->buttonDown(0)) {}

void SystemPanels::runFrame() {
    time += Engine::graphics->frameDelta();
    pointerX = float(Engine::input->pointerX());
    pointerY = height - float(Engine::input->pointerY());
    const bool wasDown = std::exchange(isDown, Engine::input->buttonDown(0));
    wentDown = isDown && !wasDown;
    wentUp = wasDown && !isDown;

    batch.begin();
    if (TextBox::isEditing()) runTextBox();
    if (const auto alert = Alert::shown()) runAlert(*alert);
    batch.end();
    if (!isDown) pressed.reset();
    pad.clear();
}

bool SystemPanels::isPressed(int key, Pad::Code button) const {
    return Engine::input->keyJustDown(key) || pad.has(button);
}

// Right adds a letter, up and down turn it like the wheel of a lock, left takes it away.
void SystemPanels::spellWithController() {
    if (pad.has(Pad::RIGHT)) TextBox::addLetter();
    if (pad.has(Pad::LEFT)) TextBox::backspace();
    if (const int step = pad.has(Pad::DOWN) - pad.has(Pad::UP)) TextBox::turnLastLetter(step);
}

void SystemPanels::runTextBox() {
    const auto place =
        TextBox::place().value_or(TextBox::Place{width / 2, height * 2 / 3 - 30 * unit, 560 * unit});
    const Rectangle field = around(place.x, place.y, place.width / unit, 60);
    const float middle = field.y + field.height / 2, left = field.x + 18 * unit;
    const Rectangle clearButton = around(field.x + field.width - 30 * unit, middle, 60, 60);
    spellWithController();
    if (wentDown && isHovered(clearButton)) TextBox::clear();
    if (wentDown && !isHovered(field)) TextBox::finish();

    drawPlate(field, GOLD, PAPER);
    engine::BitmapFont& font = typedFont ? *typedFont : noFont;
    const auto plain = [&](std::string_view typed) {
        return font.getData().markupEnabled ? compat::escapeMarkup(typed) : std::string(typed);
    };
    const std::string typed = plain(TextBox::text()), text = typed + plain(TextBox::composition());
    const float room = clearButton.x - left;
    const engine::ScaledFont narrowed(font, room / std::max(room, font.layOut(text).width));
    font.setColor(INK);
    const float end = left + font.draw(batch, text, left, middle + font.getCapHeight() / 2).width;
    const float composed = left + font.layOut(typed).width;
    const float below = middle - font.getCapHeight() / 2 - 10 * unit;
    drawRounded({composed, below, end - composed, 2 * unit}, 0, INK);
    if (std::fmod(time, 1.0f) < 0.6f) drawRounded(around(end + 3 * unit, middle, 3, 34), 1, INK);

    if (text.empty()) return;
    const float crossX = clearButton.x + clearButton.width / 2;
    drawRounded(around(crossX, middle, 28, 28), 14, isHovered(clearButton) ? DUSK : FAINT);
    const Rectangle stroke = around(crossX, middle, 16, 3);
    batch.setTint(PAPER);
    for (const float turn : {45.0f, -45.0f})
        batch.drawTextureFull(disc, stroke.x, stroke.y, stroke.width / 2, stroke.height / 2, stroke.width,
                              stroke.height, 1, 1, turn, DISC / 2 - 1, 0, 2, DISC, false, false);
}

void SystemPanels::runAlert(const Alert& alert) {
    drawRounded({0, 0, width, height}, 0, {0, 0, 0, 0.6f});
    const float x = width / 2, y = height / 2;
    drawPlate(around(x, y, 1000, 540), GOLD, NIGHT);
    drawCentered(alert.title, around(x, y + 205 * unit, 920, 0), GOLD);
    drawCentered(alert.message, around(x, y + 22 * unit, 920, 0), PAPER);

    if (wentDown || Engine::input->pointerDeltaX() || Engine::input->pointerDeltaY()) focus.reset();
    const size_t count = alert.buttons.size();
    if (isPressed(Input_Keys::RIGHT, Pad::RIGHT)) focus = focus ? (*focus + 1) % count : 0;
    if (isPressed(Input_Keys::LEFT, Pad::LEFT)) focus = (focus.value_or(0) + count - 1) % count;
    if (isPressed(Input_Keys::ESCAPE, Pad::B)) Alert::answer(count - 1);
    for (size_t i = 0; i < count; ++i) {
        const Rectangle box = around(x + (i - (count - 1) / 2.0f) * 290 * unit, y - 190 * unit, 250, 76);
        if (runButton(box, alert.buttons[i], focus == i)) Alert::answer(i);
    }
}

bool SystemPanels::runButton(const Rectangle& box, std::string_view label, bool hasFocus) {
    const bool isLit = focus ? hasFocus : isHovered(box);
    drawPlate(box, isLit ? GOLD : FAINT, DUSK);
    drawCentered(label, box, isLit ? GOLD : PAPER);
    if (wentDown && isHovered(box)) pressed = box;
    return (wentUp && isHovered(box) && pressed == box) || (hasFocus && isPressed(Input_Keys::ENTER, Pad::A));
}

bool SystemPanels::isHovered(const Rectangle& box) const { return box.contains({pointerX, pointerY, 0, 0}); }

Rectangle SystemPanels::around(float x, float y, float boxWidth, float boxHeight) const {
    return {x - boxWidth * unit / 2, y - boxHeight * unit / 2, boxWidth * unit, boxHeight * unit};
}

void SystemPanels::drawPlate(const Rectangle& box, const Color& rim, const Color& face) {
    const float inset = 3 * unit;
    drawRounded(box, 14, rim);
    drawRounded({box.x + inset, box.y + inset, box.width - 2 * inset, box.height - 2 * inset}, 11, face);
}

// Draws a box with round corners: the quarters of the disc, and its middle stretched between them.
void SystemPanels::drawRounded(const Rectangle& box, float radius, const Color& color) {
    const float r = radius * unit;
    const float xs[] = {box.x, box.x + r, box.x + box.width - r, box.x + box.width};
    const float ys[] = {box.y + box.height, box.y + box.height - r, box.y + r, box.y};
    constexpr int CUTS[] = {0, DISC / 2, DISC / 2, DISC};
    batch.setTint(color);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            batch.drawTextureSourceRect(disc, xs[column], ys[row + 1], xs[column + 1] - xs[column],
                                        ys[row] - ys[row + 1], CUTS[column], CUTS[row],
                                        CUTS[column + 1] - CUTS[column], CUTS[row + 1] - CUTS[row], false,
                                        false);
}

void SystemPanels::drawCentered(std::string_view text, const Rectangle& box, const Color& color) {
    engine::BitmapFont& font = textFont ? *textFont : noFont;
    // A font that is too large is scaled down to fit.
    const engine::ScaledFont fitted(font, std::min(1.0f, 46 * unit / font.getLineHeight()));
    font.setColor(color);
    const engine::GlyphLayout& layout = font.layOut(text, {box.width, engine::Align::center, true});
    font.drawLayout(batch, layout, box.x, box.y + (box.height + layout.height) / 2);
}

} // namespace platform
