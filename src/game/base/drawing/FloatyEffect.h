#pragma once

namespace quillmarn {

// Something that drifts about within a small square. Its owner adds `x` and `y` where it draws.
class FloatyEffect {
public:
    FloatyEffect(float amplitude, float speedFactor);
    void update(); // once a frame

    float x = 0, y = 0;

private:
    float newSpeed() const;

    float amplitude, speedFactor, vX, vY;
};

} // namespace quillmarn
