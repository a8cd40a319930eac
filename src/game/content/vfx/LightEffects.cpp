#include "game/content/vfx/LightEffects.h"

#include <cmath>

#include "engine/math/Vector2.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/content/vfx/FireEffects.h"
#include "game/content/vfx/Outburst.h"
#include "game/content/vfx/SlashEffects.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/anyPicture.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"
#include "game/run/vfx/sparks.h"

namespace quillmarn {

namespace {

// A dot that flies the way it faces. As it spins, its path is a curve.
struct EmptyStanceParticleEffect final : Particle {
    EmptyStanceParticleEffect(float x, float y)
        : Particle(
              {.image = Images::COMBAT_BLUR_DOT,
               .life = 0.6f,
               .x = x,
               .y = y,
               .rotation = between(0, 360),
               .spin = between(120, 150),
               .size = between(0.7f, 2.5f),
               .flicker = 0.05f,
               .color = {between(0.2f, 0.4f), between(0.6f, 0.8f), 1, 1},
               .alpha = [](float left) { return smoothly(left > 0.5f ? 1.6f - 1.2f * left : 1.2f * left); },
               .glows = true,
               .behind = MathUtils::randomChance(0.8f)}) {}
    void move(float delta) override {
        now.speedX = scaled(600) * MathUtils::cosDegLookup(rotation);
        now.speedY = scaled(600) * MathUtils::sinDegLookup(rotation);
        Particle::move(delta);
    }
};

ParticleRow lightRayFlyOut(float x, float y) {
    ParticleRow ray = Outburst::stroke(Images::GLOW_SPARK, x, y, Outburst::warmer({1, 0.9f, 0.7f, 1}));
    ray.size = between(1, 1.4f);
    ray.stretchY = between(1, 2); // along its way
    return ray;
}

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
                    .color = Color::VIOLET,
                    .alpha =
                        [](float left) {
                            return left > 0.5f ? Interpolation::pow2Out.easeBetween(0.7f, 0, 2 * left - 1)
                                               : 0.5f * smoothly(2 * left);
                        },
                    .swellOut = {0.3f},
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
    : Emitter({.every = 0.1f, .orUpTo = 0.2f, .times = 6}, [](int beat) {
          if (beat == 0) queueEffect(make<BorderLongFlashEffect>(Color::SKY));
          const float x = onScreenX(float(beat + 1) / 7),
                      y = AbstractDungeon::floorY() + scaled(between(-80, 50));
          for (int i = 0; i < 5; ++i) queueParticle(torchParticleXL(x, y, between(1.1f, 1.6f)));
      }) {}

SanctityEffect::SanctityEffect(float x, float y)
    : Emitter({.orUpTo = 0.02f, .times = 10}, [=](int) {
          for (int i = 0; i < 3; ++i)
              queueEffect(make<Outburst>(lightRayFlyOut(x, y), between(500, 1000), 1300));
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
                .alpha = flashes,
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
                .x = x - scaled(120 + between(450, 550)),
                .y = y + scaled(80 + between(320, 380)),
                .rotation = -30,
                .size = between(0.35f, 0.5f),
                .growth = -1,
                .stretchX = 3,
                .stretchY = 2,
                .color = Color::VIOLET,
                .alpha = [](float left) { return 1 - 0.3f * left; }}),
      toX(x - scaled(120)), toY(y + scaled(80)) {}

// Each frame covers a share of the way that is left, so the streak arrives long before its end.
void PressurePointEffect::move(float) {
    now.x = Interpolation::swingIn.easeBetween(toX, now.x, left());
    now.y = Interpolation::swingIn.easeBetween(toY, now.y, left());
}

void PressurePointEffect::draw(SpriteBatch& batch) {
    stamp(batch, now.image, 1, 1.5f);
    drawGlowing(batch, [&] { stamp(batch, now.image, 0.75f, 0.75f); });
}

FlickCoinEffect::FlickCoinEffect(float x, float y, float toX, float toY)
    : Particle({.image = Images::COMBAT_BLUR_DOT_2,
                .life = 0.5f,
                .x = x,
                .y = y,
                .spin = toX > x ? -1000.f : 1000.f,
                .size = 4,
                .stretchX = 0.7f,
                .stretchY = 0.4f,
                .color = Settings::GOLD_COLOR,
                .alpha =
                    [](float left) {
                        return 1 - Interpolation::exp5In.ease(std::clamp((left - 0.5f) / 0.4f, 0.f, 1.f));
                    },
                .glows = true}),
      fromX(x), fromY(y), toX(toX), toY(toY) {}

void FlickCoinEffect::begin() { Services::sound->playWithPitchOffset("ATTACK_WHIFF_2", between(0.7f, 0.8f)); }

void FlickCoinEffect::move(float delta) {
    Particle::move(delta);
    const float endY = toY - scaled(100), rise = scaled(600) + std::max(endY - fromY, 0.f);
    now.x = std::lerp(toX, fromX, left());
    now.y = std::lerp(endY, fromY, left()) + rise * arches(left());
    if ((sparkleTimer -= delta) >= 0) return;
    sparkleTimer = between(0.05f, 0.1f);
    for (int i = 0; i < MathUtils::randomIntBetween(2, 5); ++i) // each further sparkle is less likely
        queueParticle(shineSparkle(now.x, now.y));
}

void FlickCoinEffect::finish() {
    Services::sound->playWithPitchOffset("GOLD_GAIN", between(0, 0.1f));
    queueEffect(make<AdditiveSlashImpactEffect>(toX, toY, Color::GOLD));
}

} // namespace quillmarn
