#include "game/run/vfx/hud/RewardEffects.h"

#include <algorithm>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/ui/panels/TopPanel.h"

namespace quillmarn {

namespace {

Color bossShine() { return {1, between(0.4f, 0.9f), 1, 1}; }

const engine::AtlasRegion* anySmoke() {
    return anyOf({Images::ENV_SMOKE_1, Images::ENV_SMOKE_2, Images::ENV_SMOKE_3});
}

float billows(float left) { return Interpolation::fade.ease(std::min(3 * (1 - left), 1.5f * left)); }

} // namespace

// ---- sparkles

SparkleEffect::SparkleEffect(float x, float y, float life, float size, const Color& color)
    : Particle({.image = Images::SHINE_2,
                .life = life,
                .x = x,
                .y = y,
                .speedY = scaled(between(10, 50)),
                .drag = 10,
                .rotation = around(3),
                .size = size * size,
                .flicker = 0.15f,
                .color = withAlpha(color, between(0.7f, 1)),
                .alpha = [](float left) { return Interpolation::exp5In.ease(fadesLate(left)); },
                .glows = true}) {
    scale = 0;
}

void SparkleEffect::update() {
    Particle::update();
    const float grown = Interpolation::bounceOut.ease(std::min(2 * (startDuration - duration), 1.0f));
    scale *= grown * grown;
}

ChestShineEffect::ChestShineEffect(float chestX, float chestY)
    : SparkleEffect(chestX + scaled(between(-200, 170)), chestY + scaled(between(-250, 50)), between(1, 3),
                    between(0.5f, 1.2f), {1, 1, between(0.6f, 0.9f), 1}) {}

BossChestShineEffect::BossChestShineEffect()
    : SparkleEffect(onScreenX(0.5f) + scaled(around(450)), onScreenY(0.5f) + scaled(between(-200, 250)),
                    between(1, 3), between(0.5f, 1.3f), bossShine()) {}

BossChestShineEffect::BossChestShineEffect(float x, float y)
    : SparkleEffect(x, y, between(1, 2), between(0.7f, 1.3f), bossShine()) {}

// ---- smoke

SpookyChestEffect::SpookyChestEffect(float chestX, float chestY)
    : Particle(
          {.image = anySmoke(),
           .life = between(4, 7),
           .x = chestX,
           .y = chestY - scaled(150),
           .speedX = scaled(around(100)),
           .speedY = scaled(around(30)),
           .drag = 0.6f,
           .spin = around(100),
           .size = between(0.8f, 1.2f),
           .growth = 1 / 3.f,
           .color = [](float light) { return Color(0.75f * light, light, light, 0.4f); }(between(0.4f, 0.9f)),
           .alpha = billows,
           .behind = true}) {}

SpookierChestEffect::SpookierChestEffect(float chestX, float chestY)
    : Particle({.image = anySmoke(),
                .life = 3,
                .x = chestX + scaled(around(30)),
                .y = chestY - scaled(between(120, 190)),
                .speedX = scaled(around(120)),
                .speedY = scaled(between(-50, 100)),
                .spin = around(150),
                .size = between(0.5f, 3),
                .growth = 1,
                .color =
                    [](float light) {
                        return Color(light * between(0.7f, 1), light * between(0.5f, 0.9f), light, 0.3f);
                    }(between(0.3f, 0.9f)),
                .alpha = billows,
                .behind = true}) {}

// ---- keys

ObtainKeyEffect::ObtainKeyEffect(KeyColor key) : key(key) { duration = startDuration = 0.33f; }

void ObtainKeyEffect::update() {
    if ((duration -= frameTime()) > 0) return;
    Services::sound->playWithPitchOffset("KEY_OBTAIN", -0.2f);
    settle();
}

void ObtainKeyEffect::settle() {
    bool* const HELD[] = {&Settings::hasRubyKey, &Settings::hasEmeraldKey, &Settings::hasSapphireKey};
    *HELD[int(key)] = done = true;
}

void ObtainKeyEffect::render(SpriteBatch& batch) {
    const TextureRef* const PICTURES[] = {&Images::TOP_PANEL_KEY_RED, &Images::TOP_PANEL_KEY_GREEN,
                                          &Images::TOP_PANEL_KEY_BLUE};
    const float left = std::max(duration / startDuration, 0.0f), far = Interpolation::pow4In.ease(left);
    const auto draw = [&](float alpha) {
        batch.setTint({1, 1, 1, alpha});
        drawCentered(batch, *PICTURES[int(key)], TopPanel::keysX(), TopPanel::keysY(),
                     scaled(1.1f + 3.9f * far), 180 * far);
    };
    draw(1 - Interpolation::fade.ease(left));
    drawGlowing(batch, [&] { draw(left); });
}

} // namespace quillmarn
