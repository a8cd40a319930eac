#pragma once
// Blades and bottles in the air.
#include "game/run/vfx/Emitter.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

class Hitbox;

// A streak with a bright core, heard as it appears. It turns and swells about its pivot.
class Blade : public Particle {
public:
    explicit Blade(const ParticleRow& row, float pivot = 0.5f) : Particle(row), pivot(pivot) {}

private:
    void begin() override;
    void draw(SpriteBatch& batch) override;

    const float pivot; // as a share of its length
};

// A single blade. The point x, y lies near its tip.
struct ThrowDaggerEffect final : Blade {
    ThrowDaggerEffect(float x, float y);
};

// A fan of blades, out of the player.
struct DaggerSprayEffect final : Emitter {
    explicit DaggerSprayEffect(bool facesLeft);
};

// A hail of blades, wherever monsters may stand.
struct DieDieDieEffect final : Fountain {
    DieDieDieEffect();
};

// A flask that spins through a high arc.
class PotionBounceEffect final : public Particle {
public:
    PotionBounceEffect(const Hitbox& from, const Hitbox& to);

private:
    void begin() override;
    void move(float delta) override;

    const float rise;
    float lift = 0; // above the straight way
};

} // namespace quillmarn
