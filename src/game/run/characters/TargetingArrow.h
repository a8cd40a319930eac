#pragma once
#include "game/base/core/Types.h"

namespace quillmarn {

// The dotted curve from a card or a potion to the pointer, and its head.
class TargetingArrow {
public:
    void startAt(float newX, float newY) { x = newX, y = newY; }
    void draw(SpriteBatch& batch, float fromX, float fromY, bool onTarget); // the tip follows the pointer

private:
    float x = 0, y = 0;     // the tip
    float targetedTime = 0; // seconds on a target, up to 1
};

} // namespace quillmarn
