#pragma once
// What bosses show at their great moments.
#include "game/run/vfx/Emitter.h"

namespace quillmarn {

// One heavy stroke, from above or slanting.
struct GoldenSlashEffect final : Emitter {
    GoldenSlashEffect(float x, float y, bool isVertical);
};

// The room behind the creatures takes a colour, and loses it again.
class RoomTintEffect final : public AbstractGameEffect {
public:
    RoomTintEffect(const Color& color, float alpha, float seconds = 2, bool behind = true);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float peak;
};

// In the dark, thirteen stakes gather round the point and fly into it.
struct CollectorCurseEffect final : Emitter {
    CollectorCurseEffect(float x, float y);
};

} // namespace quillmarn
