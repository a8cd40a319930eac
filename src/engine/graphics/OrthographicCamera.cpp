#include "engine/graphics/OrthographicCamera.h"

namespace engine {

OrthographicCamera::OrthographicCamera(float viewportWidth, float viewportHeight)
    : viewportWidth(viewportWidth), viewportHeight(viewportHeight) {
    update();
}

void OrthographicCamera::update() {
    const float halfWidth = zoom * viewportWidth / 2, halfHeight = zoom * viewportHeight / 2;
    projection.setToOrtho(-halfWidth, halfWidth, -halfHeight, halfHeight, near, far);
    view.setToLookAt(position, position.cpy().add(direction), up);
    combined.set(projection).mul(view);
}

void OrthographicCamera::translate2D(float x, float y) { position.add(x, y, 0); }

} // namespace engine
