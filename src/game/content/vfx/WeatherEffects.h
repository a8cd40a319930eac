#pragma once
// Falling ice, and rings in the colours of a rainbow.
#include "game/run/vfx/Emitter.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// Ice falls aslant and shatters on the floor. The higher `frostCount`, the more and the larger the pieces.
struct BlizzardEffect final : Emitter {
    BlizzardEffect(int frostCount, bool blowsLeft);
};

// Four rings of colour wobble outward.
class RainbowCardEffect final : public Particle {
public:
    RainbowCardEffect(float x, float y);
    void update() override;

private:
    void draw(SpriteBatch& batch) override;

    bool hasSounded = false;
};

} // namespace quillmarn
