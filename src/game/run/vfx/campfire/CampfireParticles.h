#pragma once
// Fire and smoke of a rest site.
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// A particle that gathers speed as it rises.
class Updraft : public Particle {
protected:
    Updraft(const ParticleRow& row, float fullSpeed) : Particle(row), fullSpeed(fullSpeed) {}

private:
    void move(float delta) override;

    const float fullSpeed;
};

// A flame from the hearth, in the colour of the act.
struct CampfireBurningEffect final : Updraft {
    CampfireBurningEffect();

private:
    explicit CampfireBurningEffect(float aside);
};

// In the last act sparks rise from below, all across the room.
struct CampfireEndingBurningEffect final : Updraft {
    CampfireEndingBurningEffect();

private:
    CampfireEndingBurningEffect(float x, float drift);
};

// Slow smoke behind the options of a rest site. (x, y) is the middle of their upper edge.
struct CampfireBubbleEffect final : Particle {
    CampfireBubbleEffect(bool wide, float x, float y);
};

// One of the clouds that cover a sleep.
struct CampfireSleepScreenCoverEffect final : Particle {
    CampfireSleepScreenCoverEffect();
};

} // namespace quillmarn
