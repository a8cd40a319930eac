#pragma once
// What the buttons have in common.
#include <string>

#include "game/base/core/Types.h"

namespace quillmarn {

class CInputAction;

struct ButtonSounds { // pitches are offsets
    float hoverVolume = 1, hoverPitch = 0, clickPitch = 0;
    bool clicks = true;
};
// For the buttons above a list of cards.
inline constexpr ButtonSounds HEADER_SOUNDS{.hoverPitch = -0.3f, .clickPitch = -0.2f};

// The button ticks when it is pointed at and clicks when it is pressed. True in the frame in which it is let
// go or its key is pressed.
bool updateButton(Hitbox& hitbox, CInputAction* key = nullptr, const ButtonSounds& sounds = {});
// For a button of a list, which `select` presses while it has the focus.
bool updateFocusedButton(Hitbox& hitbox, const ButtonSounds& sounds = {});
void updateHover(Hitbox& hitbox, const ButtonSounds& sounds); // for what cannot be pressed
// A press of a key counts for whoever takes it first.
bool takePress(CInputAction& key);
bool takePress(CInputAction& key, const Hitbox& button); // unless it comes too soon for the button

// Draws the picture with its middle on the point.
void drawButtonPicture(SpriteBatch& batch, const TextureRef& picture, float x, float y, float scale = 1);
// Draws the picture once more, so that it lights up.
void drawButtonGlow(SpriteBatch& batch, const TextureRef& picture, float x, float y, const Color& color,
                    float scale = 1);
// Draws the key that presses the button, unless the player uses a pointer.
void drawButtonKey(SpriteBatch& batch, const CInputAction& key, float x, float y, float size = 1);
void drawKeyCap(SpriteBatch& batch, const std::string& caption, float x, float y, float size = 1);
// Draws corners around what has the focus, unless the player uses a pointer. They close in as `shown` grows.
void drawFocusCorners(SpriteBatch& batch, const Hitbox& box, float shown = 1);
void drawCorners(SpriteBatch& batch, const Hitbox& box, float shown); // whatever the player uses

} // namespace quillmarn
