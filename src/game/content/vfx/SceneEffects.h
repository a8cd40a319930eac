#pragma once
// What burns on the walls of the acts and drifts through their air.
#include <deque>

#include "engine/math/Vector2.h"
#include "game/base/input/Hitbox.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// A particle that takes so many seconds to appear and to vanish.
class Mote : public Particle {
public:
    Mote(const ParticleRow& row, float fadeIn, float fadeOut);
    explicit Mote(const ParticleRow& row) : Mote(row, 1, row.life / 2) {}
    void update() override;

private:
    const float fadeIn, fadeOut;
};

struct DustEffect final : Mote {
    explicit DustEffect(const Color& light = Color::WHITE);
};

struct BottomFogEffect final : Mote {
    BottomFogEffect();
};

class FireFlyEffect final : public Mote {
public:
    explicit FireFlyEffect(const Color& glow);
    void update() override;

private:
    void move(float delta) override;
    void draw(SpriteBatch& batch) override;

    std::deque<engine::Vector2> trail;
    const float acceleration, wave;
    float untilNextPoint = 0;
};

class ShinySparkleEffect final : public Mote {
public:
    ShinySparkleEffect();

private:
    void draw(SpriteBatch& batch) override;
};

// It keeps away from the pointer.
class WobblyCircleEffect final : public Mote {
public:
    WobblyCircleEffect();

private:
    void move(float delta) override;
};

// Lets a little of the ceiling down, somewhere.
class CeilingDustEffect final : public AbstractGameEffect {
public:
    CeilingDustEffect();
    void update() override;
    void render(SpriteBatch&) override {}

private:
    const float x;
    int count = 20;
};

// A click puts it out, and another lights it again.
class InteractableTorchEffect final : public AbstractGameEffect {
public:
    enum class TorchSize : int8_t { S, M, L };

    InteractableTorchEffect(TorchSize size, float x, float y, bool burnsGreen);
    void update() override;
    void render(SpriteBatch& batch) override;

    Hitbox hitbox;
    std::vector<Ref<AbstractGameEffect>> fire; // its own, so that all of it glows in one draw

private:
    void emit();

    const TorchSize size;
    const bool burnsGreen;
    bool isLit = true;
    float untilNextFlame = 0;
};

} // namespace quillmarn
