#pragma once
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// A stroke that flies out of a point in a random direction, and lies across its way. Many make a ring.
class Outburst : public Particle {
public:
    Outburst(const ParticleRow& row, float startSpeed, float endSpeed);

    static ParticleRow stroke(const ParticleImage& image, float x, float y, const Color& color);
    static Color warmer(Color color); // a little, and by chance

protected:
    void move(float delta) override;

private:
    const float heading, startSpeed, endSpeed;
};

} // namespace quillmarn
