#pragma once
// Turns world coordinates into the screen's. Change the fields, then call update.
#include "engine/math/Matrix4.h"
#include "engine/math/Vector3.h"

namespace engine {

class OrthographicCamera {
public:
    OrthographicCamera(float viewportWidth, float viewportHeight);

    void update();
    void translate2D(float x, float y);

    Vector3 position{0, 0, 0}, direction{0, 0, -1}, up{0, 1, 0};
    Matrix4 projection, view, combined;
    float near = 0, far = 100;
    float viewportWidth, viewportHeight;
    float zoom = 1; // 2 shows twice as much
};

} // namespace engine
