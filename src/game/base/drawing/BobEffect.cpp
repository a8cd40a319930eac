#include "game/base/drawing/BobEffect.h"

#include "engine/Engine.h"
#include "engine/math/MathUtils.h"

namespace quillmarn {

using engine::MathUtils;

BobEffect::BobEffect(float distance, float speed)
    : distance(distance), speed(speed), phase(MathUtils::randomFloatBetween(0, 359)) {}

void BobEffect::update() {
    y = MathUtils::sinLookup(phase) * distance;
    phase += engine::Engine::graphics->frameDelta() * speed;
}

} // namespace quillmarn
