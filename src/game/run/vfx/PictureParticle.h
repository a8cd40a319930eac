#pragma once
#include "game/base/drawing/drawCentered.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// A particle whose picture is a file of its own. The row's image stays empty.
class PictureParticle : public Particle {
public:
    PictureParticle(const ParticleRow& row, TextureRef picture)
        : Particle(row), picture(std::move(picture)) {}

protected:
    void draw(SpriteBatch& batch) override { drawCentered(batch, picture, now.x, now.y, scale, rotation); }

    TextureRef picture;
};

} // namespace quillmarn
