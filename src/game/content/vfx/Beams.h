#pragma once
// Light that is thrown in a straight line.
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// A thin beam from one point to the other.
class SmallLaserEffect final : public AbstractGameEffect {
public:
    SmallLaserEffect(float x, float y, float toX, float toY);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x, y, length;
};

// A thick beam from the point out of the screen, with a glow at the edges and a rumble.
class ThickBeam : public AbstractGameEffect {
public:
    void update() override;
    void render(SpriteBatch& batch) override;

protected:
    ThickBeam(float x, float y, float angle, float seconds, const Color& core, const char* sound);

private:
    const float x, y;
    const char* sound; // until it has been played
};

struct LaserBeamEffect final : ThickBeam {
    LaserBeamEffect(float x, float y) : ThickBeam(x, y, 187.5f, 2, Color::CYAN, "ATTACK_MAGIC_BEAM") {}
};

} // namespace quillmarn
