#include "game/run/vfx/hud/GameSavedEffect.h"

#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/panels/TopPanel.h"

namespace quillmarn {

// The announcement waits a moment, as writing to the disk may fail.
GameSavedEffect::GameSavedEffect()
    : Emitter({.after = 0.3f}, [](int) {
          const bool isBarInSight = AbstractDungeon::screen != CurrentScreen::NO_INTERACT;
          if (AsyncSaver::isFailing() || !isBarInSight) return;
          AbstractDungeon::topPanel->announce(LocalizedStrings::getUIStrings("GameSavedEffect").TEXT[0]);
      }) {}

void GameSavedEffect::update() {
    if (AsyncSaver::isSafe()) Emitter::update();
}

} // namespace quillmarn
