#include "game/helpers/AnimationListeners.h"

#include "engine/math/MathUtils.h"
#include "game/audio/SoundMaster.h"
#include "game/core/QuillmarnGame.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/helpers/ScreenShake.h"

namespace quillmarn {

using engine::MathUtils;

void HeartAnimListener::event(int /*track*/, const platform::Event& event) {
    if (AbstractDungeon::isScreenUp || event.name != "maxbeat") return;
    const float pitch = MathUtils::randomFloatBetween(-0.05f, 0.05f);
    QuillmarnGame::sound->playWithPitchAndVolume("HEART_SIMPLE", pitch, 0.75f);
    QuillmarnGame::screenShake->shake(ScreenShake::ShakeIntensity::LOW, ScreenShake::ShakeDur::SHORT, false);
}

void SlimeAnimListener::event(int /*track*/, const platform::Event& /*event*/) {
    if (AbstractDungeon::isScreenUp) return;
    QuillmarnGame::sound->play("SLIME_BLINK_" + std::to_string(MathUtils::randomIntUpTo(3) + 1));
}

} // namespace quillmarn
