#pragma once
// Smoke that hides somebody, and smoke that is left of something.
#include "game/run/vfx/Emitter.h"

namespace quillmarn {

struct SmokeBombEffect final : Fountain {
    SmokeBombEffect(float x, float y);
};

struct DarkSmokePuffEffect final : Emitter {
    DarkSmokePuffEffect(float x, float y);
};

// A dark puff, and embers that leave trails.
struct ExplosionSmallEffect final : Emitter {
    ExplosionSmallEffect(float x, float y);
};

} // namespace quillmarn
