#pragma once
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// A soft dot of light that wavers away from a point, slows down and fades.
class LightFlareParticleEffect final : public Particle {
public:
    LightFlareParticleEffect(float x, float y, const Color& color);
    void update() override;

private:
    void move(float delta) override;
    void draw(SpriteBatch& batch) override;

    const float speed, waveAmplitude, waveFrequency;
};

} // namespace quillmarn
