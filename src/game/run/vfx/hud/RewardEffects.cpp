#include "game/run/vfx/hud/RewardEffects.h"

#include <algorithm>
#include <cmath>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/vfx/anyPicture.h"

namespace quillmarn {

namespace {

Color bossShine() { return {1, between(0.4f, 0.9f), 1, 1}; }

float popsUp(float grown) { return std::pow(Interpolation::bounceOut.easeBetween(0.01f, 1, grown), 2.f); }

} // namespace

// ---- a row of the rewards

RewardGlowEffect::RewardGlowEffect() { duration = startDuration = 1.1f; }

void RewardGlowEffect::update() { done = (duration -= frameTime()) <= 0; }

void RewardGlowEffect::renderAt(SpriteBatch& batch, float x, float y) {
    const float height = 1.05f + (startDuration - duration) / 20;
    batch.setTint({1, 1, 1, smoothly(duration / startDuration) / 12});
    drawGlowing(batch, [&] {
        drawStretched(batch, Images::REWARD_REWARD_LIST_ITEM_PANEL, x, y, scale, scale * height);
    });
}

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
                .flicker = 0.1f,
                .flickerY = 0.3f,
                .color = withAlpha(color, between(0.7f, 1)),
                .alpha = goesOut,
                .swellIn = {0.5f, popsUp},
                .glows = true}) {}

float SparkleEffect::goesOut(float left) { return Interpolation::exp5In.ease(fadesLate(left)); }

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
           .dragX = 0.6f,
           .spin = around(100),
           .size = between(0.8f, 1.2f),
           .growth = 1 / 3.f,
           .stretchX = eitherWay(),
           .stretchY = eitherWay(),
           .color = [](float light) { return Color(0.75f * light, light, light, 0.4f); }(between(0.4f, 0.9f)),
           .fadeIn = {1.5f},
           .fadeOut = {4},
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
                .stretchX = eitherWay(),
                .stretchY = eitherWay(),
                .color =
                    [](float light) {
                        return Color(light * between(0.7f, 1), light * between(0.5f, 0.9f), light, 0.3f);
                    }(between(0.3f, 0.9f)),
                .fadeIn = {1},
                .fadeOut = {2},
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
