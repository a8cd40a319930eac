#pragma once
// What is spat or thrown at somebody to hold them.
#include "game/run/vfx/Emitter.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// Strands shoot to the left from the point, and webs spring open on the target.
struct WebEffect final : Emitter {
    WebEffect(const AbstractCreature& target, float x, float y);
};

// A net that grows as it flies.
class EntangleEffect final : public Particle {
public:
    EntangleEffect(float fromX, float fromY, float toX, float toY);

private:
    void move(float delta) override;

    const float fromX, fromY, toX, toY;
};

} // namespace quillmarn
