#pragma once
// Fits a world of a fixed size into a screen of any size.
#include "engine/math/Vector2.h"

#include <cstdint>
#include <string_view>

namespace engine {

class OrthographicCamera;

// `fit` shows all of the source, `fill` covers all of the target.
enum class Scaling { fit, fill, fillX, fillY, stretch, stretchX, stretchY, none };
std::string_view toString(Scaling rule);
Vector2 scaleTo(Scaling rule, float sourceWidth, float sourceHeight, float targetWidth, float targetHeight);

class Viewport {
public:
    // Until the first `update` the screen is taken to be as large as the world.
    Viewport(Scaling scaling, float worldWidth, float worldHeight, OrthographicCamera& camera);

    void updateSize(int32_t screenWidth, int32_t screenHeight) { update(screenWidth, screenHeight, false); }
    void update(int32_t screenWidth, int32_t screenHeight, bool centerCamera);
    void place(int32_t x, int32_t y, int32_t width, int32_t height); // on the screen, whatever the scaling
    void apply(bool centerCamera = false);

    float getWorldWidth() const { return worldWidth; }
    float getWorldHeight() const { return worldHeight; }
    OrthographicCamera& getCamera() const { return *camera; }
    // The new size shows with the next `apply`.
    void setWorldSize(float newWidth, float newHeight) { worldWidth = newWidth, worldHeight = newHeight; }
    void setCamera(OrthographicCamera& newCamera) { camera = &newCamera; }

private:
    Scaling scaling;
    float worldWidth, worldHeight;
    OrthographicCamera* camera;
    int32_t x = 0, y = 0, width, height; // on the screen, from its lower left corner
};

class FitViewport : public Viewport {
public:
    FitViewport(float worldWidth, float worldHeight, OrthographicCamera& camera)
        : Viewport(Scaling::fit, worldWidth, worldHeight, camera) {}
};

} // namespace engine
