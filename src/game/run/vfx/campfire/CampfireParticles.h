#pragma once
// Fire and smoke of a rest site.
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// A flame from the hearth, in the colour of the act.
struct CampfireBurningEffect final : Particle {
    CampfireBurningEffect();
};

// In the last act sparks rise from below, all across the room.
struct CampfireEndingBurningEffect final : Particle {
    CampfireEndingBurningEffect();
};

// Slow smoke, behind the options that hang down from the point.
struct CampfireBubbleEffect final : Particle {
    CampfireBubbleEffect(bool wide, float x, float y);
};

// One of the clouds that cover a sleep.
struct CampfireSleepScreenCoverEffect final : Particle {
    CampfireSleepScreenCoverEffect();
};

} // namespace quillmarn
