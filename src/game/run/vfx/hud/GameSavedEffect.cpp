#include "game/run/vfx/hud/GameSavedEffect.h"

#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/vfx/speech/SpeechTextEffect.h"

namespace quillmarn {

// It waits a moment for the disk, which may refuse.
GameSavedEffect::GameSavedEffect()
    : Emitter({.after = 0.3f}, [](int) {
          const bool isBarInSight = AbstractDungeon::screen != CurrentScreen::NO_INTERACT;
          if (AsyncSaver::isFailing() || !isBarInSight) return;
          const size_t mods = ModHelper::activeModIds().size(); // their icons take its place
          const float x = scaled(mods == 0 ? 1450 : 1600) - 32 * Settings::xScale;
          queueTopEffect(make<SpeechTextEffect>(x, onScreenY(1) - scaled(mods < 4 ? 44 : 74), 2.f,
                                                LocalizedStrings::getUIStrings("GameSavedEffect").TEXT[0],
                                                SpeechTextEffect::SPEAKS, AppearEffect::FADE_IN));
      }) {}

} // namespace quillmarn
