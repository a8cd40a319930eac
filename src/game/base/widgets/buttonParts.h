#pragma once
// What the buttons have in common.
#include "game/base/core/Types.h"

namespace quillmarn {

class CInputAction;

// The button ticks when it is pointed at and clicks when it is pressed. True in the frame in which it is let
// go or its key is pressed.
bool updateButton(Hitbox& hitbox, CInputAction* key = nullptr);
// One of a list, which `select` presses while it has the focus.
bool updateFocusedButton(Hitbox& hitbox);
// A press of a key counts for whoever takes it first.
bool takePress(CInputAction& key);

// The middle of the picture on the point.
void drawButtonPicture(SpriteBatch& batch, const TextureRef& picture, float x, float y, float scale = 1);
// Once more, so that it lights up.
void drawButtonGlow(SpriteBatch& batch, const TextureRef& picture, float x, float y, const Color& color,
                    float scale = 1);
// Without a pointer, the key that presses the button.
void drawButtonKey(SpriteBatch& batch, const CInputAction& key, float x, float y, float size = 1);

} // namespace quillmarn
