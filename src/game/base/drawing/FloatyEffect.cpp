#include "game/base/drawing/FloatyEffect.h"

#include "engine/Engine.h"
#include "engine/math/MathUtils.h"

namespace quillmarn {

using engine::MathUtils;

FloatyEffect::FloatyEffect(float amplitude, float speedFactor)
    : amplitude(amplitude), speedFactor(speedFactor) {
    const float fastest = 3 * amplitude * speedFactor;
    vX = MathUtils::randomFloatBetween(-fastest, fastest);
    vY = MathUtils::randomFloatBetween(-fastest, fastest);
}

float FloatyEffect::newSpeed() const {
    return MathUtils::randomFloatBetween(0.4f * amplitude, 3 * amplitude) * speedFactor;
}

void FloatyEffect::update() {
    const float time = engine::Engine::graphics->frameDelta(), bound = 0.95f * amplitude;
    x += vX * time;
    y += vY * time;
    for (auto [offset, speed] : {std::pair{y, &vY}, {x, &vX}}) {
        if (offset > bound) *speed = -newSpeed();
        if (offset < -bound) *speed = newSpeed();
    }
}

} // namespace quillmarn
