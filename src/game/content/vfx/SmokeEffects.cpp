#include "game/content/vfx/SmokeEffects.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/sparks.h"

namespace quillmarn {

namespace {

float billows(float left) { return Interpolation::exp10Out.ease(1 - left); }

ParticleRow smokeBlur(float x, float y) {
    const bool isBig = MathUtils::randomBool();
    const float shade = between(0.45f, 0.7f), drift = scaled(between(60, 300));
    return {.image = isBig ? Images::EXHAUST_BIG_BLUR : Images::EXHAUST_SMALL_BLUR,
            .life = between(2, 2.5f),
            .x = x + scaled(between(-180, 150)),
            .y = y + scaled(between(-240, 150)),
            .speedX = drift,
            .speedY = drift,
            .tremble = 2,
            .rotation = between(0, 360),
            .spin = around(250),
            .size = between(0.8f, isBig ? 2.2f : 1.2f),
            .color = {shade, shade - 0.02f, shade + 0.1f, 1},
            .fadeOut = {0.33f, fades},
            .swell = billows};
}

// Smoke that cools from white heat through red to black.
struct FastSmokeParticle final : Particle {
    FastSmokeParticle(float x, float y)
        : Particle({.image = Images::EXHAUST_BIG_BLUR,
                    .life = 0.6f,
                    .x = x,
                    .y = y,
                    .rotation = between(0, 360),
                    .size = between(0.3f, 0.6f),
                    .color = {1, between(0.8f, 1), between(0.5f, 0.8f), 0.6f},
                    .alpha = fades,
                    .swell = [](float left) { return Interpolation::swingIn.easeBetween(1, 0.22f, left); }}) {
    }

    void move(float delta) override {
        float& hottest = color.b > 0.1f ? color.b : color.g > 0.1f ? color.g : color.r;
        if (color.b > 0.1f) {
            color.g = std::max(color.g - 3 * delta, 0.f);
            color.r -= delta / 2;
        }
        hottest = std::max(hottest - 4 * delta, 0.f);
    }
};

// An ember of which only the trail is seen.
struct SmokingEmberEffect final : Particle {
    SmokingEmberEffect(float x, float y)
        : Particle({.life = between(0.3f, 0.6f),
                    .x = x + scaled(around(50)),
                    .y = y + scaled(around(50)),
                    .speedX = scaled(around(600)),
                    .speedY = scaled(between(-200, 600)),
                    .gravity = scaled(800)}) {}

    void move(float delta) override {
        Particle::move(delta);
        queueEffect(make<FastSmokeParticle>(now.x, now.y));
    }
};

} // namespace

SmokeBombEffect::SmokeBombEffect(float x, float y)
    : Fountain({.lasts = 0.2f,
                .every = 1, // longer than the effect lasts: it emits once
                .begin = [] { Services::sound->play("ATTACK_WHIFF_2"); },
                .emit =
                    [=](float) {
                        for (int i = 0; i < 90; ++i) queueParticle(smokeBlur(x, y));
                    },
                .finish = [] { Services::sound->play("APPEAR"); }}) {}

DarkSmokePuffEffect::DarkSmokePuffEffect(float x, float y)
    : Emitter({}, [=](int) {
          for (int i = 0; i < 20; ++i) queueParticle(fastDarkSmoke(x, y));
      }) {}

ExplosionSmallEffect::ExplosionSmallEffect(float x, float y)
    : Emitter({}, [=](int) {
          queueEffect(make<DarkSmokePuffEffect>(x, y));
          for (int i = 0; i < 12; ++i) queueEffect(make<SmokingEmberEffect>(x, y));
          Services::sound->playWithPitchOffset("ATTACK_FIRE", between(-0.2f, -0.1f));
      }) {}

} // namespace quillmarn
