#pragma once
// Pieces that several blows are made of.
#include <array>

#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

// A number thrown up that falls again.
class ThrownNumber : public FlyingText {
public:
    ThrownNumber(float x, float y, int number, const Color& color);
    void update() override;

private:
    const float speedX;
    float speedY;
};

// A short streak that flies out of the point, in any direction.
ParticleRow impactLine(float x, float y, const Color& color);
ParticleRow damageImpactLine(float x, float y);

// A line of light that curls away from the point.
class DamageImpactCurvyEffect final : public AbstractGameEffect {
public:
    DamageImpactCurvyEffect(float x, float y, const Color& color = Color::GOLDENROD, bool behind = true);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    static constexpr size_t TRAIL = 31;
    struct Point {
        float x, y, rotation;
    };

    float x, y;
    const float startSpeed, turnRate, wave;
    float speed;
    std::array<Point, TRAIL> trail{}; // where it was in the last frames
    size_t steps = 0;
};

} // namespace quillmarn
