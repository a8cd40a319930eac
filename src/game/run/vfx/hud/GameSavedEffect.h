#pragma once
#include "game/run/vfx/Emitter.h"

namespace quillmarn {

// A word in the top panel: the run was saved.
struct GameSavedEffect final : Emitter {
    GameSavedEffect();
    void update() override;
};

} // namespace quillmarn
