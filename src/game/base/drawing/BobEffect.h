#pragma once
#include "game/base/core/Settings.h"

namespace quillmarn {

// Something that bobs up and down. Its owner adds `y` where it draws.
class BobEffect {
public:
    explicit BobEffect(float speed = 4) : BobEffect(5 * Settings::scale, speed) {}
    BobEffect(float distance, float speed); // speed in radians per second
    void update();                          // once a frame

    float y = 0;

private:
    float distance, speed, phase;
};

} // namespace quillmarn
