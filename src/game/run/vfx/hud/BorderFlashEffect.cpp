#include "game/run/vfx/hud/BorderFlashEffect.h"

#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"

namespace quillmarn {

BorderFlashEffect::BorderFlashEffect(const Color& flash, bool additive, float seconds, float peak)
    : additive(additive), peak(peak) {
    duration = startDuration = seconds;
    color = withAlpha(flash, 0);
}

void BorderFlashEffect::update() {
    const float left = duration / startDuration, age = startDuration - duration;
    color.a = peak * (left > 0.9f ? Interpolation::fade.ease(age * 10) : Interpolation::pow2Out.ease(left));
    duration -= frameTime();
    done = duration <= 0;
}

void BorderFlashEffect::render(SpriteBatch& batch) {
    if (!Images::BORDER_GLOW_2) return;
    const auto draw = [&] { batch.drawRegion(Images::BORDER_GLOW_2, 0, 0, onScreenX(1), onScreenY(1)); };
    batch.setTint(color);
    additive ? drawGlowing(batch, draw) : draw();
}

} // namespace quillmarn
