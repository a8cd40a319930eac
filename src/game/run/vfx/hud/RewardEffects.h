#pragma once
// Effects around chests and what comes out of them.
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// One pulse of light over a row of the rewards, which draws it.
class RewardGlowEffect final : public AbstractGameEffect {
public:
    RewardGlowEffect();
    void update() override;
    void render(SpriteBatch&) override {}
    void renderAt(SpriteBatch& batch, float x, float y) override;
};

// A star that pops up, rises a little and twinkles out.
class SparkleEffect : public Particle {
public:
    SparkleEffect(float x, float y, float life, float size, const Color& color);
    static float goesOut(float left); // in the second half of its life
};

struct ChestShineEffect final : SparkleEffect {
    ChestShineEffect(float chestX, float chestY);
};

struct BossChestShineEffect final : SparkleEffect {
    BossChestShineEffect(); // around the middle of the screen
    BossChestShineEffect(float x, float y);
};

// Smoke that curls around a closed chest.
struct SpookyChestEffect final : Particle {
    SpookyChestEffect(float chestX, float chestY);
};
struct SpookierChestEffect final : Particle {
    SpookierChestEffect(float chestX, float chestY);
};

// A key spins into the top panel. The player holds it from then on, or when the effect is cut short.
class ObtainKeyEffect final : public AbstractGameEffect {
public:
    enum class KeyColor : int8_t { RED, GREEN, BLUE };
    explicit ObtainKeyEffect(KeyColor key);
    void update() override;
    void render(SpriteBatch& batch) override;
    void settle() override;

private:
    const KeyColor key;
};

} // namespace quillmarn
