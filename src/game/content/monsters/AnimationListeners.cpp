#include "game/content/monsters/AnimationListeners.h"

#include "engine/math/MathUtils.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

using engine::MathUtils;

void HeartAnimListener::event(int /*track*/, const platform::Event& event) {
    if (AbstractDungeon::isScreenUp || event.name != "maxbeat") return;
    const float pitch = MathUtils::randomFloatBetween(-0.05f, 0.05f);
    Services::sound->playWithPitchAndVolume("HEART_SIMPLE", pitch, 0.75f);
    Services::screenShake->shake(ScreenShake::ShakeIntensity::LOW, ScreenShake::ShakeDur::SHORT, false);
}

void SlimeAnimListener::event(int /*track*/, const platform::Event& /*event*/) {
    if (AbstractDungeon::isScreenUp) return;
    constexpr const char* BLINKS[] = {"SLIME_BLINK_1", "SLIME_BLINK_2", "SLIME_BLINK_3", "SLIME_BLINK_4"};
    Services::sound->play(BLINKS[MathUtils::randomIntUpTo(3)]);
}

} // namespace quillmarn
