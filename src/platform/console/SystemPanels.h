#pragma once
// What the platform itself puts over a frame: the text box while it is open, and an alert.
#include "engine/graphics/g2d/BitmapFont.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/math/Rectangle.h"
#include "platform/console/ControllerPresses.h"

namespace platform {

struct Alert;

class SystemPanels {
public:
    // The game lends its fonts, made for this screen: one for our words, one for whatever the player types.
    static inline engine::BitmapFont *textFont = nullptr, *typedFont = nullptr;

    static bool isNeeded();
    SystemPanels();
    void runFrame(); // takes the player's input and draws

private:
    void runTextBox();
    void spellWithController();
    void runAlert(const Alert& alert);
    bool runButton(const engine::Rectangle& box, std::string_view label, bool hasFocus);
    bool isPressed(int key, ControllerPresses::Code button) const;

    // A box about a point of the screen. Its size is given for a screen of 1920 x 1080.
    engine::Rectangle around(float x, float y, float boxWidth, float boxHeight) const;
    void drawPlate(const engine::Rectangle& box, const engine::Color& rim, const engine::Color& face);
    void drawRounded(const engine::Rectangle& box, float radius, const engine::Color& color);
    void drawCentered(std::string_view text, const engine::Rectangle& box, const engine::Color& color);
    bool isHovered(const engine::Rectangle& box) const;

    const float width, height, unit;
    engine::SpriteBatch batch{200};
    std::shared_ptr<engine::Texture> disc;
    engine::BitmapFont noFont;

    ControllerPresses pad;
    float pointerX = 0, pointerY = 0;
    bool isDown, wentDown = false, wentUp = false;
    std::optional<engine::Rectangle> pressed; // the button on which the finger came down
    std::optional<size_t> focus;              // the button that Enter takes: none until an arrow key chooses
    float time = 0;
};

} // namespace platform
