#pragma once
// What single cards show besides their hits. Sources: HeavyBlows.cpp, CardOwnEffects.cpp.
#include "game/run/vfx/Emitter.h"

namespace quillmarn {

// One sweep over all who stand on a side.
class CleaveEffect final : public AbstractGameEffect {
public:
    enum class Side { PLAYER, MONSTERS };

    explicit CleaveEffect(Side side = Side::MONSTERS);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    float x;
    const float y;
    float delay, fadeIn = 0.05f, fadeOut = 0.4f;
};

// A column of light that drops from above onto the point.
class FallingColumn : public AbstractGameEffect {
public:
    void update() override;
    void render(SpriteBatch& batch) override;

protected:
    struct Layer {
        float green, x, y, width, height, scaleX, scaleY;
    };
    using Layers = Layer[3];

    FallingColumn(float x, float y, float seconds, const Color& color, const Layers& layers);
    virtual void strike() = 0; // shortly before the end
    virtual void land() {}
    virtual float fallingAlpha() const = 0;
    virtual float struckAlpha() const = 0;

    const float x;
    float y;

private:
    const float targetY;
    const Layers& layers;
    bool hasStruck = false;
};

class WeightyImpactEffect final : public FallingColumn {
public:
    WeightyImpactEffect(float x, float y, const Color& color = {1, 1, 0.1f, 0});

private:
    static const Layers LAYERS;

    void strike() override;
    void land() override;
    float fallingAlpha() const override;
    float struckAlpha() const override { return 0.5f; }
};

// A fan of rays over smoke.
class VerticalImpactEffect final : public AbstractGameEffect {
public:
    VerticalImpactEffect(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x, y;
    bool hasSounded = false;
};

// Small columns that run from the player to the target.
class IronWaveEffect final : public AbstractGameEffect {
public:
    IronWaveEffect(float x, float y, float targetX);
    void update() override;
    void render(SpriteBatch&) override {}

private:
    float x, y, timer = 0;
    const float targetX;
};

// A ball of fire that leaps over the target. The more upgrades, the larger.
struct SearingBlowEffect final : Fountain {
    SearingBlowEffect(float x, float y, int upgrades);
};

// A gust across the whole screen.
class WhirlwindEffect final : public Emitter {
public:
    explicit WhirlwindEffect(const Color& color = {0.9f, 0.9f, 1, 1}, bool reverse = false);
};

// Drops that fall around the player, one after the other.
class OfferingEffect final : public Emitter {
public:
    OfferingEffect();
};

// A ring that bursts out of a shout or a roar.
class ShockWaveEffect final : public Emitter {
public:
    enum class ShockWaveType { ADDITIVE, NORMAL, CHAOTIC };

    ShockWaveEffect(float x, float y, const Color& color, ShockWaveType type);
};

// Wobbly lines that stream out of a growl.
struct IntimidateEffect final : Fountain {
    IntimidateEffect(float x, float y);
};

} // namespace quillmarn
