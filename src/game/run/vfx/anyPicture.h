#pragma once
// Particles of one kind differ by chance: in their picture, and in the way it faces.
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

inline ParticleImage anySmoke() {
    return anyOf({Images::ENV_SMOKE_1, Images::ENV_SMOKE_2, Images::ENV_SMOKE_3});
}
inline ParticleImage anyFire() { return anyOf({Images::ENV_FIRE_1, Images::ENV_FIRE_2, Images::ENV_FIRE_3}); }
inline ParticleImage anyTallFlame() {
    return anyOf({Images::COMBAT_FLAME_4, Images::COMBAT_FLAME_5, Images::COMBAT_FLAME_6});
}
inline ParticleImage anySpeck() {
    return anyOf({Images::ENV_DUST_1, Images::ENV_DUST_2, Images::ENV_DUST_3, Images::ENV_DUST_4,
                  Images::ENV_DUST_5, Images::ENV_DUST_6});
}

// The height of something thrown: half a circle, from 0 to 1 and back.
inline float arches(float left) { return Interpolation::circleOut.ease(2 * left); }

// The alpha of a puff in which cards come or go.
inline float poofAlpha(float secondsLeft, bool isYoung) {
    return isYoung ? Interpolation::pow3Out.ease(1 - secondsLeft) : smoothly(2 * secondsLeft);
}

inline float eitherWay() { return MathUtils::randomBool() ? -1.f : 1.f; }

} // namespace quillmarn
