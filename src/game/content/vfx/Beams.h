#pragma once
// Light that is thrown in a straight line.
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// A thin beam from one point to the other.
class SmallLaserEffect : public AbstractGameEffect {
public:
    SmallLaserEffect(float x, float y, float toX, float toY);
    void update() override;
    void render(SpriteBatch& batch) override;

protected:
    void aimAt(float toX, float toY);

private:
    const float x, y;
    float length = 0;
};

// A thin beam whose far end runs along the floor, from the middle of the screen to the edge.
class SweepingBeamEffect final : public SmallLaserEffect {
public:
    SweepingBeamEffect(float x, float y, bool facesLeft);
    void update() override;

private:
    const bool facesLeft;
};

// A thick beam from the point out of the screen, with a glow at the edges and a rumble.
class ThickBeam : public AbstractGameEffect {
public:
    void update() override;
    void render(SpriteBatch& batch) override;

protected:
    ThickBeam(float x, float y, bool facesLeft, float seconds, const Color& core, const char* sound);

private:
    const float x, y;
    const bool facesLeft;
    const char* sound; // null once it has been played
};

struct LaserBeamEffect final : ThickBeam {
    LaserBeamEffect(float x, float y) : ThickBeam(x, y, true, 2, Palette::WATER, "ATTACK_MAGIC_BEAM") {}
};

struct MindblastEffect final : ThickBeam {
    MindblastEffect(float x, float y, bool facesLeft)
        : ThickBeam(x, y, facesLeft, 1, Color::SKY, "ATTACK_MAGIC_BEAM_SHORT") {}
};

} // namespace quillmarn
