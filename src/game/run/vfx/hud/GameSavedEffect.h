#pragma once
#include "game/run/vfx/Emitter.h"

namespace quillmarn {

// A word in the top panel: the run was saved.
struct GameSavedEffect final : Emitter {
    GameSavedEffect();
};

} // namespace quillmarn
