#pragma once
// Blades and bottles in the air.
#include "game/run/vfx/Emitter.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

class Hitbox;

// One blade, just short of the point.
struct ThrowDaggerEffect final : Emitter {
    ThrowDaggerEffect(float x, float y);
};

// A fan of them, out of the player.
struct DaggerSprayEffect final : Emitter {
    explicit DaggerSprayEffect(bool facesLeft);
};

// A hail of them, wherever monsters may stand.
struct DieDieDieEffect final : Emitter {
    DieDieDieEffect();
};

// A flask that spins through a high arc.
class PotionBounceEffect final : public Particle {
public:
    PotionBounceEffect(const Hitbox& from, const Hitbox& to);

private:
    void move(float delta) override;

    const float rise;
    float lift = 0; // above the straight way
    bool hasSounded = false;
};

} // namespace quillmarn
