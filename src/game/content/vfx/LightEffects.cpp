#include "game/content/vfx/LightEffects.h"

#include <cmath>

#include "engine/math/Vector2.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/content/vfx/FireEffects.h"
#include "game/content/vfx/SlashEffects.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"
#include "game/run/vfx/sparks.h"

namespace quillmarn {

namespace {

// It flies where it is turned, and so on a curve.
struct EmptyStanceParticleEffect final : Particle {
    EmptyStanceParticleEffect(float x, float y)
        : Particle({.image = Images::COMBAT_BLUR_DOT,
                    .life = 0.6f,
                    .x = x,
                    .y = y,
                    .rotation = between(0, 360),
                    .spin = between(120, 150),
                    .size = between(0.7f, 2.5f),
                    .flicker = 0.05f,
                    .color = {between(0.4f, 0.6f), between(0.7f, 0.9f), 1, 0.7f},
                    .alpha = comesAndGoes,
                    .glows = true}) {}
    void move(float delta) override {
        now.speedX = scaled(600) * MathUtils::cosDegLookup(rotation);
        now.speedY = scaled(600) * MathUtils::sinDegLookup(rotation);
        Particle::move(delta);
    }
};

struct LightRayFlyOutEffect final : Particle {
    LightRayFlyOutEffect(float x, float y, float degrees, float speed)
        : Particle(
              {.image = Images::GLOW_SPARK,
               .life = 2,
               .x = x,
               .y = y,
               .speedX = speed * MathUtils::cosDegLookup(degrees),
               .speedY = speed * MathUtils::sinDegLookup(degrees),
               .rotation = degrees,
               .size = between(1, 1.4f),
               .growth = 1,
               .flicker = 0.06f,
               .color = {1, between(0.8f, 0.9f), between(0.5f, 0.7f), 0.7f},
               .alpha = [](float left) { return Interpolation::fade.ease(std::min(left, 1 - left) * 4); },
               .glows = true,
               .behind = MathUtils::randomBool()}) {}
    void move(float delta) override { Particle::move(delta * (2 - left())); } // it speeds up
    void draw(SpriteBatch& batch) override { stamp(batch, now.image, stretch, 1); }
    const float stretch = between(1, 2);
};

struct ThirdEyeParticleEffect final : Particle {
    ThirdEyeParticleEffect(float x, float y, engine::Vector2 speed)
        : Particle({.image = anyOf({Images::COMBAT_FLAME_4, Images::COMBAT_FLAME_6, Images::COMBAT_FLAME_6}),
                    .life = 0.6f,
                    .x = x,
                    .y = y,
                    .speedX = scaled(speed.x),
                    .speedY = scaled(speed.y),
                    .rotation = speed.angle() - 90,
                    .size = 1.5f,
                    .flicker = 0.02f,
                    .color = withAlpha(Color::VIOLET, 0.4f),
                    .alpha = comesAndGoes,
                    .swell = fadesLate,
                    .glows = true,
                    .behind = true}) {}
};

} // namespace

// ---- bursts

EmptyStanceEffect::EmptyStanceEffect(float x, float y)
    : Emitter({.times = 10}, [=](int beat) {
          if (beat == 0) queueEffect(make<BorderFlashEffect>(Color::SKY, true));
          for (int i = 0; i < 3; ++i) queueEffect(make<EmptyStanceParticleEffect>(x, y));
      }) {}

DevotionEffect::DevotionEffect()
    : Emitter({.every = 0.15f, .times = 6}, [](int beat) {
          if (beat == 0) queueEffect(make<BorderLongFlashEffect>(Color::SKY));
          const float x = onScreenX(float(beat + 1) / 7),
                      y = AbstractDungeon::floorY() + scaled(between(-80, 50));
          for (int i = 0; i < 5; ++i) queueParticle(torchParticleXL(x, y, between(1.1f, 1.6f)));
      }) {}

SanctityEffect::SanctityEffect(float x, float y)
    : Emitter({.every = 0.01f, .times = 10}, [=](int) {
          for (int i = 0; i < 3; ++i)
              queueEffect(make<LightRayFlyOutEffect>(x, y, between(0, 360), scaled(between(500, 1000))));
      }) {}

ThirdEyeEffect::ThirdEyeEffect(float x, float y)
    : Emitter({}, [=](int) {
          const engine::Vector2 speeds[] = {{800, 0}, {-800, 0}, {0, 500}, {0, -500},
                                            {600, 0}, {-600, 0}, {0, 400}, {0, -400}};
          for (const auto& speed : speeds) queueEffect(make<ThirdEyeParticleEffect>(x, y, speed));
      }) {}

// ---- signs in the air

GiantEyeEffect::GiantEyeEffect(float x, float y, const Color& tint)
    : Particle({.life = 1,
                .x = x,
                .y = y,
                .size = 3,
                .flicker = 0.025f,
                .color = withAlpha(tint, 0.9f),
                .alpha =
                    [](float left) {
                        return left > 0.9f ? Interpolation::fade.ease((1 - left) * 10)
                                           : Interpolation::pow2Out.ease(left);
                    },
                .glows = true}) {}

void GiantEyeEffect::draw(SpriteBatch& batch) {
    const engine::AtlasRegion* const frames[] = {Images::COMBAT_STANCE_EYE_0, Images::COMBAT_STANCE_EYE_1,
                                                 Images::COMBAT_STANCE_EYE_2, Images::COMBAT_STANCE_EYE_3,
                                                 Images::COMBAT_STANCE_EYE_4, Images::COMBAT_STANCE_EYE_5,
                                                 Images::COMBAT_STANCE_EYE_6, Images::COMBAT_STANCE_EYE_5};
    const engine::AtlasRegion* const eye = frames[std::clamp(int((0.9f - left()) / 0.05f), 0, 7)];
    for (int i = 0; i < 2; ++i) stamp(batch, eye, 1, 1);
}

GiantTextEffect::GiantTextEffect(float x, float y, std::string text)
    : Particle({.life = 1,
                .x = x,
                .y = y + scaled(100),
                .size = 2.25f,
                .growth = 0.25f,
                .color = {1, 1, 1, 0.8f},
                .alpha =
                    [](float left) {
                        return std::clamp(Interpolation::pow5Out.ease(left) + around(0.06f), 0.f, 1.f);
                    }}),
      text(std::move(text)) {}

void GiantTextEffect::draw(SpriteBatch& batch) {
    const auto write = [&](float size) {
        FontHelper::drawTextCenteredAtScale(batch, FontHelper::SCP_cardTitleFont, text, now.x, now.y, color,
                                            size + between(0, 0.05f));
    };
    write(now.size);
    drawGlowing(batch, [&] { write(now.size + 0.05f); });
}

FastingEffect::FastingEffect(float x, float y, const Color& tint)
    : Particle({.image = Images::WHITE_RING,
                .life = 1,
                .x = x,
                .y = y,
                .rotation = between(0, 360),
                .spin = -205,
                .size = 3,
                .flicker = 0.02f,
                .color = withAlpha(tint, 0.45f),
                .alpha = comesAndGoes,
                .swell = [](float left) { return Interpolation::swingOut.ease(fadesLate(left)); },
                .glows = true}) {}

void FastingEffect::draw(SpriteBatch& batch) {
    stamp(batch, now.image, 1, 1);
    stamp(batch, now.image, -1, -1);
}

// ---- thrown things

PressurePointEffect::PressurePointEffect(float x, float y)
    : Particle({.image = Images::COMBAT_STREAK,
                .life = 0.3f,
                .x = x,
                .y = y,
                .rotation = 150,
                .size = between(0.35f, 0.5f),
                .growth = -1,
                .color = Color::VIOLET,
                .alpha = [](float left) { return 1 - 0.3f * left; }}),
      toX(x - scaled(120)), toY(y + scaled(80)), awayX(scaled(between(-550, -450))),
      awayY(scaled(between(320, 380))) {
    PressurePointEffect::move(0);
}

void PressurePointEffect::move(float) {
    const float toGo = Interpolation::swingIn.ease(left());
    now.x = toX + awayX * toGo;
    now.y = toY + awayY * toGo;
}

void PressurePointEffect::draw(SpriteBatch& batch) {
    stamp(batch, now.image, 1, 1.5f);
    drawGlowing(batch, [&] { stamp(batch, now.image, 0.75f, 0.75f); });
}

FlickCoinEffect::FlickCoinEffect(float x, float y, float toX, float toY)
    : Particle({.image = Images::COMBAT_EMPOWER_CIRCLE_1,
                .life = 0.5f,
                .x = x,
                .y = y,
                .color = {1, 1, 0, 1},
                .alpha = [](float left) { return std::min((1 - left) * 4, 1.f); },
                .glows = true}),
      fromX(x), fromY(y), toX(toX), toY(toY) {}

void FlickCoinEffect::update() {
    if (!std::exchange(hasSounded, true))
        Services::sound->playWithPitchOffset("ATTACK_WHIFF_2", between(0.7f, 0.8f));
    Particle::update();
    if ((sparkleTimer -= frameTime()) < 0) {
        sparkleTimer = between(0.05f, 0.1f);
        for (int i = MathUtils::randomIntBetween(2, 4); i > 0; --i) queueParticle(shineSparkle(now.x, now.y));
    }
    if (!done) return;
    Services::sound->playWithPitchOffset("GOLD_GAIN", between(0, 0.1f));
    queueEffect(make<AdditiveSlashImpactEffect>(toX, toY, Color::GOLD));
}

void FlickCoinEffect::move(float delta) {
    const float offTheTop = 2 * left() - 1;
    now.x = std::lerp(toX, fromX, left());
    now.y = std::lerp(toY - scaled(100), fromY, left()) + scaled(450) * std::sqrt(1 - offTheTop * offTheTop);
    rotation += (toX > fromX ? -1000 : 1000) * delta;
}

} // namespace quillmarn
