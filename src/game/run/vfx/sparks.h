#pragma once
// Sparks that fly out, fall and bounce off the floor.
#include "game/run/vfx/Particle.h"

namespace quillmarn {

class BouncingSpark final : public Particle {
public:
    explicit BouncingSpark(const ParticleRow& row);

private:
    void move(float delta) override;
    void draw(SpriteBatch& batch) override;

    const float floor;
};

ParticleRow impactSpark(float x, float y);  // white
ParticleRow upgradeSpark(float x, float y); // of hot metal

float growsWithASwing(float left);
ParticleRow exhaustEmber(float x, float y); // somewhere on a card that burns there
ParticleRow bouncingStar(float x, float y);

} // namespace quillmarn
