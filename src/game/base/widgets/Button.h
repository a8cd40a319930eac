#pragma once
// Something to press, with the pointer or with its key. A button is a row of data:
//
//     Button skip{{.anchor = MIDDLE, .y = -340, .key = &Pad::cancel}, "Skip"};
//     skip.showButton();            // it slides or fades in; `.isShown = true` is there from the start
//     if (skip.update()) leave();   // with its sounds; never while it is hidden or disabled
//     skip.render(batch);           // a plank with the label, or the row's picture
//
// A button that looks otherwise derives from Button and draws its face at `x()`,
// `y()` (see ConfirmButton.h). A button in a list follows the list with `moveTo`
// and is updated after the Scroller. Its press counts unless `scroller.isDrag()`.
#include <string>

#include "game/base/input/CInputActionSet.h"
#include "game/base/input/Hitbox.h"
#include "game/base/widgets/buttonParts.h"

namespace quillmarn {

using Pad = CInputActionSet;

struct Anchor { // shares of the screen
    float x = 0, y = 0;
};
inline constexpr Anchor LOWER_LEFT{0, 0}, LOWER_MIDDLE{0.5f, 0}, LOWER_RIGHT{1, 0}, MIDDLE{0.5f, 0.5f};

struct ButtonRow { // lengths in pixels of a screen 1920 wide
    Anchor anchor = LOWER_LEFT;
    float x = 0, y = 0; // the button's middle, from the anchor
    float width = 260, height = 80;
    float labelSize = 1; // times the usual size
    float slide = 0;     // how far to the right the button hides; 0: it fades
    CInputAction* key = nullptr;
    const TextureRef* picture = nullptr; // null: a plank
    bool isShown = false;
    ButtonSounds sounds{};
};

class Button {
public:
    explicit Button(const ButtonRow& row, std::string label = {});

    void setLabel(std::string text) { label = std::move(text); }
    void showButton() { isHidden = false; }
    void hideButton() { isHidden = true; }
    void showAtOnce();
    void hideAtOnce();
    // Shows it as a new button, even if it is there. By default the second press of a double click does not
    // reach it.
    void slideIn(Hitbox::Guard guard = Hitbox::Guard::BUTTON);
    void moveTo(float screenX, float screenY) { hitbox.moveCenter(screenX, screenY); }

    bool update(); // true in the frame in which the button is let go or its key is pressed
    void render(SpriteBatch& batch) const;

    Hitbox hitbox; // stays where the shown button is
    bool isHidden = true, isDisabled = false;

protected:
    void updateMotion(); // in place of `update`: the button slides and glows, but nobody can press it
    float x() const { return hitbox.cX + shift; }
    float y() const { return hitbox.cY; }
    bool isGone() const { return isHidden && shift == hiddenShift() && alpha == hiddenAlpha(); }
    bool isLit() const { return hitbox.hovered && !hitbox.clickStarted; }
    // Draws the picture: darker while the button is pressed or disabled, lit while it is pointed at.
    void drawFace(SpriteBatch& batch, const TextureRef& picture, float faceX, float faceY,
                  float scale = 1) const;
    void drawLabel(SpriteBatch& batch, float scale = 1) const; // with its key; a long label is drawn smaller

    const ButtonRow row;
    std::string label;
    float shift = 0, alpha = 1; // of the button on its way in or out
    float pulse = 0;            // an angle, for what glows

private:
    void move();
    float hiddenShift() const;
    float hiddenAlpha() const { return row.slide == 0 ? 0 : 1; }
};

} // namespace quillmarn
