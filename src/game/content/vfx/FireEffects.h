#pragma once
// Creatures in flames.
#include "game/run/vfx/Emitter.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// Flames lick up all over the creature.
struct InflameEffect final : Emitter {
    explicit InflameEffect(const AbstractCreature& creature);
};

// Fire runs over the point in an arch, from right to left.
struct FlameBarrierEffect final : Fountain {
    FlameBarrierEffect(float x, float y);
};

ParticleRow torchParticleXL(float x, float y, float size = 1); // one tall flame

} // namespace quillmarn
