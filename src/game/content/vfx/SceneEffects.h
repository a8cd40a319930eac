#pragma once
// What burns on the walls of the acts and drifts through their air.
#include <deque>

#include "engine/math/Vector2.h"
#include "game/base/input/Hitbox.h"
#include "game/run/vfx/sparks.h"

namespace quillmarn {

struct DustEffect final : Speck {
    explicit DustEffect(const Color& light = Color::WHITE);
};

struct BottomFogEffect final : Particle {
    BottomFogEffect();
};

class FireFlyEffect final : public Particle {
public:
    explicit FireFlyEffect(const Color& glow);
    void update() override;

private:
    void move(float delta) override;
    void draw(SpriteBatch& batch) override;

    std::deque<engine::Vector2> trail;
    const float wave;
    float untilNextPoint = 0;
};

class ShinySparkleEffect final : public Particle {
public:
    ShinySparkleEffect();

private:
    void draw(SpriteBatch& batch) override;
};

// A circle that keeps away from the pointer.
class WobblyCircleEffect final : public Particle {
public:
    WobblyCircleEffect();

private:
    void move(float delta) override;
};

// Dust falls from a random place of the ceiling.
class CeilingDustEffect final : public AbstractGameEffect {
public:
    CeilingDustEffect();
    void update() override;
    void render(SpriteBatch&) override {}

private:
    const float x;
    int count = 20;
};

// A torch that a click puts out, and another lights again.
class InteractableTorchEffect final : public AbstractGameEffect {
public:
    enum class TorchSize : int8_t { S, M, L };

    InteractableTorchEffect(TorchSize size, float x, float y, bool burnsGreen);
    void update() override;
    void render(SpriteBatch& batch) override;
    void renderLight(SpriteBatch& batch) const; // the light on the wall round the torch
    void showLight(SpriteBatch& batch) const;

    Hitbox hitbox;
    // The torch keeps its particles itself, so that it draws all flames together, and all light.
    std::vector<Ref<AbstractGameEffect>> fire, light;

private:
    void emit();

    const TorchSize size;
    const bool burnsGreen;
    bool isLit = true;
    float untilNextFlame = 0;
};

} // namespace quillmarn
