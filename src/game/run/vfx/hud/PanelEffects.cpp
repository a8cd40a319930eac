#include "game/run/vfx/hud/PanelEffects.h"

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"

namespace quillmarn {

namespace {

void drawHeart(SpriteBatch& batch, const TextureRef& picture, float x, const Color& color, float scale) {
    batch.setTint(color);
    drawGlowing(batch,
                [&] { drawCentered(batch, picture, x + scaled(32), onScreenY(1) - scaled(32), scale); });
}

} // namespace

HealPanelEffect::HealPanelEffect(float x) : x(x) {
    duration = 1.5f;
    color = withAlpha(Palette::HEAL, 0);
}

void HealPanelEffect::update() {
    scale = scaled(Interpolation::exp10In.easeBetween(1.2f, 2, duration / 1.5f));
    color.a = duration > 1 ? Interpolation::pow5In.easeBetween(0.6f, 0, (duration - 1) * 2)
                           : Interpolation::fade.easeBetween(0, 0.6f, duration);
    duration -= frameTime();
    done = duration <= 0;
}

void HealPanelEffect::render(SpriteBatch& batch) {
    drawHeart(batch, Images::TOP_PANEL_PANEL_HEART_WHITE, x, color, scale);
}

PingHpEffect::PingHpEffect(float x) : x(x) {
    duration = 1.5f;
    color = {1, 1, 0.2f, 0};
}

void PingHpEffect::update() {
    const float left = duration / 1.5f;
    scale = scaled(Interpolation::pow5In.easeBetween(1.15f, 1, left));
    color.a = 0.7f * Interpolation::pow2Out.ease(left);
    duration -= frameTime();
    done = duration <= 0;
}

void PingHpEffect::render(SpriteBatch& batch) {
    drawHeart(batch, Images::TOP_PANEL_PANEL_HEART, x, color, scale);
}

} // namespace quillmarn
