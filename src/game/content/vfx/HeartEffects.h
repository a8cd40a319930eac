#pragma once
// What the Heart of Drelt shows with its moves.
#include "game/run/vfx/Emitter.h"

namespace quillmarn {

// Globs that gather around the first point, swing out and fly at the second.
struct BloodShotEffect final : Emitter {
    BloodShotEffect(float x, float y, float targetX, float targetY, int count);
};

// Two jaws of light that close on the point.
class ViceCrushEffect final : public AbstractGameEffect {
public:
    ViceCrushEffect(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x, y;
    bool hasSounded = false, hasStruck = false;
};

// Trails that spiral out from around the point.
struct HeartBuffEffect final : Fountain {
    HeartBuffEffect(float x, float y);
};

// The room goes dark behind everybody, and its edges glow.
class HeartMegaDebuffEffect final : public AbstractGameEffect {
public:
    HeartMegaDebuffEffect();
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    bool hasSounded = false;
};

} // namespace quillmarn
