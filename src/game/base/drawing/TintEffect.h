#pragma once
#include "engine/graphics/Color.h"

namespace quillmarn {

// A colour on its way to another one. Its owner draws with it.
class TintEffect {
public:
    void changeColor(const engine::Color& newTarget, float newSpeed = 3) {
        target = newTarget;
        speed = newSpeed;
    }
    void fadeOut() { changeColor({color.r, color.g, color.b, 0}); }
    void update(); // once a frame

    engine::Color color{1, 1, 1, 1};

private:
    engine::Color target{1, 1, 1, 1};
    float speed = 3; // shares of the way per second
};

} // namespace quillmarn
