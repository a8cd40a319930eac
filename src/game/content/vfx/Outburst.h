#pragma once
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// One stroke of a ring that bursts out of a point. It flies in a random direction for two seconds, and lies
// across its way.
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
