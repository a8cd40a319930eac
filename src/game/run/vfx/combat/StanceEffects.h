#pragma once
// What surrounds the player in a stance.
#include <string>

#include "game/run/vfx/Emitter.h"

namespace quillmarn {

void showCalmParticle();
void showWrathParticle();
void showDivinityParticle();

void showCalmAura();
void showWrathAura();
void showDivinityAura();

// The burst on the way into a stance. Calm has none.
struct StanceChangeParticleGenerator final : Emitter {
    explicit StanceChangeParticleGenerator(const std::string& stanceId);
};

} // namespace quillmarn
