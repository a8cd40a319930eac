#pragma once
#include "game/run/vfx/Emitter.h"

namespace quillmarn {

// Streaks that flicker all around the point, black or golden, as a boss changes its form.
struct IntenseZoomEffect final : Emitter {
    IntenseZoomEffect(float x, float y, bool isBlack);
};

} // namespace quillmarn
