#include "game/content/vfx/SlashEffects.h"

#include "game/QuillmarnGame.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/drawing/screenTools.h"

namespace quillmarn {

BiteEffect::BiteEffect(float x, float y, const Color& tint) : x(x), y(y) {
    duration = startDuration = 1;
    color = tint;
}

void BiteEffect::update() {
    duration -= frameTime();
    if (duration < 0.7f && !std::exchange(hasSounded, true))
        QuillmarnGame::sound->playWithPitchVariation("EVENT_VAMP_BITE", 0.05f);
    const bool closes = duration > 0.5f;
    const float left = closes ? (duration - 0.5f) * 2 : std::max(duration, 0.f) * 2;
    color.a = Interpolation::fade.ease(closes ? 1 - left : left);
    opening = closes ? Interpolation::bounceIn.ease(left) : 1 - Interpolation::fade.ease(left);
    done = duration <= 0;
}

void BiteEffect::render(SpriteBatch& batch) {
    const float s = Settings::scale, size = s + around(0.05f);
    batch.setTint(color);
    drawGlowing(batch, [&] {
        drawCentered(batch, Images::COMBAT_BITE_TOP, x, y + (80 + 70 * opening) * s, size);
        drawCentered(batch, Images::COMBAT_BITE_BOT, x, y - (10 + 90 * opening) * s, size);
    });
}

} // namespace quillmarn
