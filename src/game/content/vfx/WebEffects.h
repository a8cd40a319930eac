#pragma once
// Webs and nets that are thrown at somebody.
#include "game/run/vfx/Emitter.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// Strands shoot from the point towards the target, and webs spring open on it.
struct WebEffect final : Emitter {
    WebEffect(const AbstractCreature& target, float x, float y);
};

// A net that grows as it flies.
struct EntangleEffect final : Particle {
    EntangleEffect(float fromX, float fromY, float toX, float toY);
};

} // namespace quillmarn
