#pragma once
// Sparks, embers and smoke that several effects send off.
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// A particle that bounces off the floor.
class Bouncing : public Particle {
public:
    explicit Bouncing(const ParticleRow& row);

protected:
    void move(float delta) override;

private:
    const float floor;
};

ParticleRow impactSpark(float x, float y);  // white
ParticleRow upgradeSpark(float x, float y); // of hot metal

ParticleRow bouncingStar(float x, float y);
// Golden, somewhere near the point.
ParticleRow shineSparkle(float x, float y, float reach = 50, float size = 1);

float twinkles(float left);

// A crumb that tumbles about its corner.
class Speck : public Particle {
public:
    using Particle::Particle;

protected:
    void draw(SpriteBatch& batch) override;
};

// An ember, somewhere on a card that burns at the point.
class ExhaustEmberEffect final : public Speck {
public:
    ExhaustEmberEffect(float x, float y);

private:
    void draw(SpriteBatch& batch) override;
};

// ---- smoke

ParticleRow exhaustBlur(float x, float y);   // smoke of a card that burns there
ParticleRow genericSmoke(float x, float y);  // seen only in the second half of its life
ParticleRow fastSmoke(float x, float y);     // one light puff of a burst, which drifts up
ParticleRow fastDarkSmoke(float x, float y); // a dark puff that stays where it is

} // namespace quillmarn
