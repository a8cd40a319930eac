#pragma once
#include "game/run/screens/RunScreen.h"

namespace quillmarn {

// Holds the place of CurrentScreen::UNLOCK, which nothing opens: ZereUnlockScreen shows a new climber too.
struct UnlockCharacterScreen final : RunScreen {
    void update() override {}
    void render(SpriteBatch&) override {}
};

} // namespace quillmarn
