#pragma once
// A line of the settings: a label on the left, and on the right what changes the setting. It reads the
// setting itself and keeps no copy.
#include <functional>
#include <string>
#include <vector>

#include "game/base/widgets/Button.h"

namespace quillmarn {

class OptionLine {
public:
    using Deed = std::function<void()>;
    static constexpr float WIDTH = 570, HEIGHT = 62;

    virtual ~OptionLine() = default;
    virtual void update(bool hasFocus) = 0;
    virtual bool takesSideways() const { return true; } // left and right change the setting
    void render(SpriteBatch& batch) const;

    const std::string label;
    Hitbox hitbox;

protected:
    OptionLine(std::string label, float controlWidth);
    float fromRight(float distance) const;

private:
    virtual void renderControl(SpriteBatch& batch) const = 0;

    const float controlWidth;
};

class ToggleLine final : public OptionLine {
public:
    ToggleLine(std::string label, std::function<bool()> isOn, Deed flip);
    void update(bool hasFocus) override;
    bool takesSideways() const override { return false; }

private:
    void renderControl(SpriteBatch& batch) const override;

    const std::function<bool()> isOn;
    const Deed flip;
};

// Sets a value from 0 to 1.
class SliderLine final : public OptionLine {
public:
    SliderLine(std::string label, float& value, Deed whenSet); // whenSet: after a release or a step
    void update(bool hasFocus) override;
    float xOf(float share) const;

private:
    void renderControl(SpriteBatch& batch) const override;

    float& value;
    const Deed whenSet;
    bool isHeld = false;
};

// Shows one of a few values, between two arrows that change it.
class ChoiceLine final : public OptionLine {
public:
    static constexpr int NO_CHOICE = -1; // shows "-": another setting decides for now

    ChoiceLine(std::string label, std::vector<std::string> names, std::function<int()> chosen,
               std::function<void(int)> choose);
    void update(bool hasFocus) override;

private:
    void renderControl(SpriteBatch& batch) const override;

    const std::vector<std::string> names;
    const std::function<int()> chosen;
    const std::function<void(int)> choose;
};

// Lights up the line if it is pointed at.
void drawLineGlow(SpriteBatch& batch, const Hitbox& line, float alpha = 1);
// Draws text in the font of the settings, smaller where there is no room. With `side` 0 it starts at x, with
// 0.5 it is centred on x, and with 1 it ends there.
void drawOptionText(SpriteBatch& batch, std::string_view text, float x, float y, float room, float side,
                    const Color& color);

} // namespace quillmarn
