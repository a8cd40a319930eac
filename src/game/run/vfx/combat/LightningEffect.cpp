#include "game/base/core/Services.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/sparks.h"

namespace quillmarn {

LightningEffect::LightningEffect(float x, float y) : x(x), y(y) { duration = startDuration = 0.5f; }

void LightningEffect::update() {
    if (!std::exchange(hasStruck, true)) {
        Services::screenShake->shake(ScreenShake::ShakeIntensity::LOW, ScreenShake::ShakeDur::MED, false);
        for (int i = 0; i < 15; ++i)
            queueTopEffect(make<Bouncing>(impactSpark(x + scaled(around(20)), y + scaled(around(20)))));
    }
    duration -= frameTime();
    done = duration <= 0;
    color.a = Interpolation::bounceIn.ease(std::max(duration, 0.f) * 2); // the bolt flickers out
}

void LightningEffect::render(SpriteBatch& batch) {
    const engine::AtlasRegion* const bolt = Images::COMBAT_LIGHTNING;
    if (!bolt) return;
    batch.setTint(color);
    drawGlowing(batch,
                [&] { drawCentered(batch, bolt, x, y + float(bolt->packedHeight) / 2 * scale, scale); });
}

} // namespace quillmarn
