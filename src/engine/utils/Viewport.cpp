#include "engine/utils/Viewport.h"

#include "engine/graphics/HdpiUtils.h"
#include "engine/graphics/OrthographicCamera.h"

namespace engine {

std::string_view toString(Scaling rule) {
    constexpr std::string_view NAMES[] = {"fit",     "fill",     "fillX",    "fillY",
                                          "stretch", "stretchX", "stretchY", "none"};
    return NAMES[int(rule)];
}

Vector2 scaleTo(Scaling rule, float sourceWidth, float sourceHeight, float targetWidth, float targetHeight) {
    const float byWidth = targetWidth / sourceWidth, byHeight = targetHeight / sourceHeight;
    const float targetRatio = targetHeight / targetWidth, sourceRatio = sourceHeight / sourceWidth;
    const Vector2 source{sourceWidth, sourceHeight};
    switch (rule) {
    case Scaling::fit: return source.cpy().scl(targetRatio > sourceRatio ? byWidth : byHeight);
    case Scaling::fill: return source.cpy().scl(targetRatio < sourceRatio ? byWidth : byHeight);
    case Scaling::fillX: return source.cpy().scl(byWidth);
    case Scaling::fillY: return source.cpy().scl(byHeight);
    case Scaling::stretch: return {targetWidth, targetHeight};
    case Scaling::stretchX: return {targetWidth, sourceHeight};
    case Scaling::stretchY: return {sourceWidth, targetHeight};
    case Scaling::none: break;
    }
    return source;
}

Viewport::Viewport(Scaling scaling, float worldWidth, float worldHeight, OrthographicCamera& camera)
    : scaling(scaling), worldWidth(worldWidth), worldHeight(worldHeight), camera(&camera),
      width(toInt(worldWidth)), height(toInt(worldHeight)) {}

void Viewport::update(int32_t screenWidth, int32_t screenHeight, bool centerCamera) {
    const Vector2 scaled = scaleTo(scaling, worldWidth, worldHeight, static_cast<float>(screenWidth),
                                   static_cast<float>(screenHeight));
    width = toInt(std::round(scaled.x));
    height = toInt(std::round(scaled.y));
    x = (screenWidth - width) / 2;
    y = (screenHeight - height) / 2;
    apply(centerCamera);
}

void Viewport::place(int32_t newX, int32_t newY, int32_t newWidth, int32_t newHeight) {
    x = newX;
    y = newY;
    width = newWidth;
    height = newHeight;
    apply();
}

void Viewport::apply(bool centerCamera) {
    HdpiUtils::glViewport(x, y, width, height);
    camera->viewportWidth = worldWidth;
    camera->viewportHeight = worldHeight;
    if (centerCamera) camera->position.set(worldWidth / 2, worldHeight / 2, 0);
    camera->update();
}

} // namespace engine
