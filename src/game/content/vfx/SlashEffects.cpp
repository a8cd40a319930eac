#include "game/content/vfx/SlashEffects.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/sparks.h"

namespace quillmarn {

BiteEffect::BiteEffect(float x, float y, const Color& tint) : x(x), y(y) {
    duration = startDuration = 1;
    color = tint;
}

void BiteEffect::update() {
    duration -= frameTime();
    if (duration < 0.7f && !std::exchange(hasSounded, true))
        Services::sound->playWithPitchVariation("EVENT_VAMP_BITE", 0.05f);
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

// ---- strokes

namespace {

// Falls from 1 to 0 in each half of a particle's life.
float leftOfHalf(float left) { return left > 0.5f ? left * 2 - 1 : left * 2; }

float flashesInTheMiddle(float left) {
    const float half = leftOfHalf(left);
    return left > 0.5f ? 1 - Interpolation::exp10In.ease(half) : Interpolation::pow5In.ease(half);
}

float flashesTwice(float left) { return Interpolation::fade.ease(leftOfHalf(left)); }

} // namespace

AnimatedSlashEffect::AnimatedSlashEffect(float x, float y, float dX, float dY, float angle, float size,
                                         const Color& color, const Color& innerColor)
    : Particle({.image = Images::VFX_COMBAT_SLASH_1,
                .life = 0.4f,
                .x = x,
                .y = y,
                .rotation = angle,
                .size = size,
                .flicker = 0.05f,
                .color = withAlpha(color, 0.8f),
                .alpha = flashesInTheMiddle,
                .glows = true}),
      x(x), y(y), dX(dX), dY(dY), innerColor(innerColor) {}

void AnimatedSlashEffect::draw(SpriteBatch& batch) {
    const float half = leftOfHalf(left());
    const bool flies = left() > 0.5f;
    const float toGo = flies ? Interpolation::fade.ease(half) : 0;
    now.x = x - scaled(dX / 2) * toGo;
    now.y = y - scaled(dY / 2) * toGo;
    const float length = flies ? Interpolation::exp10In.easeBetween(1, 0.1f / now.size, half) : 1;
    const float width = flies ? length : Interpolation::pow2In.easeBetween(0.5f / now.size, 1, half);
    batch.setTint(innerColor);
    stamp(batch, now.image, width * 0.4f, length * 0.7f);
    batch.setTint(color);
    stamp(batch, now.image, width * 0.7f, length);
}

AdditiveSlashImpactEffect::AdditiveSlashImpactEffect(float x, float y, const Color& color)
    : Particle({.image = Images::UI_IMPACT_LINE_THICK,
                .life = 0.4f,
                .x = x,
                .y = y,
                .rotation = between(0, 360),
                .size = between(3, 5),
                .color = withAlpha(color, 0.8f),
                .alpha = flashesTwice,
                .swell = flashesTwice,
                .glows = true}) {}

void AdditiveSlashImpactEffect::draw(SpriteBatch& batch) {
    stamp(batch, now.image, 1 / 3.f, 1);
    drawStretched(batch, now.image.region, now.x, now.y, scale / 6, scale / 2, rotation + 90);
}

ViolentAttackEffect::ViolentAttackEffect(float x, float y, const Color& color)
    : Emitter({.every = 0.05f, .orUpTo = 0.1f, .times = 5}, [=](int) {
          Services::sound->playWithPitchOffset("ATTACK_HEAVY", between(0.2f, 0.5f));
          queueEffect(make<AnimatedSlashEffect>(x + scaled(around(100)), y + scaled(around(100)), 0, 0,
                                                between(0, 360), between(2.5f, 4), color, color));
          queueEffect(make<FlashAtkImgEffect>(x + scaled(around(150)), y + scaled(around(150)),
                                              anyOf({AttackEffect::BLUNT_HEAVY, AttackEffect::BLUNT_LIGHT})));
      }) {
    Services::screenShake->shake(ScreenShake::ShakeIntensity::MED, ScreenShake::ShakeDur::SHORT, false);
}

StarBounceEffect::StarBounceEffect(float x, float y, int stars)
    : Emitter({}, [=](int) {
          for (int i = 0; i < stars; ++i) queueEffect(make<Bouncing>(bouncingStar(x, y)));
      }) {}

ClashEffect::ClashEffect(float x, float y)
    : Emitter({}, [=](int) {
          Services::sound->playWithPitchOffset("ATTACK_WHIFF_1", 0.4f);
          for (const char* iron : {"ATTACK_IRON_1", "ATTACK_IRON_3"})
              Services::sound->playWithPitchOffset(iron, -0.1f);
          queueEffect(
              make<AnimatedSlashEffect>(x, y - scaled(30), -500, -500, 135, 4, Color::SCARLET, Color::GOLD));
          queueEffect(
              make<AnimatedSlashEffect>(x, y - scaled(30), 500, -500, 225, 4, Color::SKY, Palette::WATER));
          for (int i = 0; i < 15; ++i)
              queueEffect(make<Bouncing>(upgradeSpark(x + scaled(around(40)), y + scaled(around(40)))));
      }) {}

// ---- scratches

static void playScratch() {
    Services::sound->playWithPitchOffset(anyOf<const char*>({"ATTACK_DAGGER_5", "ATTACK_DAGGER_6"}),
                                         between(-0.3f, 0));
}

// Three strokes downward, and to the right for a `side` of 1, to the left for -1.
static void scratch(float x, float y, float side, float gap, float wobble, const Color& color,
                    const Color& inner) {
    playScratch();
    for (const float shift : {-scaled(gap), 0.f, scaled(gap)})
        queueEffect(make<AnimatedSlashEffect>(x + side * shift, y + shift, side * 150, -150,
                                              side * -135 + around(wobble), 2, color, inner));
}

ClawEffect::ClawEffect(float x, float y, const Color& color, const Color& innerColor)
    : Emitter({}, [=](int) { scratch(x, y, 1, 35, 0, color, innerColor); }) {}

RipAndTearEffect::RipAndTearEffect(float x, float y, const Color& color, const Color& innerColor)
    : Emitter({}, [=](int) {
          static float side = 1;
          side = -side;
          scratch(x, y, side, 45, 10, color, innerColor);
      }) {}

ScrapeEffect::ScrapeEffect(float x, float y)
    : Emitter({}, [=](int) {
          playScratch();
          for (const float side : {-1.f, 1.f})
              for (const float place : {1.5f, 0.5f, -0.5f, -1.5f})
                  queueEffect(make<AnimatedSlashEffect>(x + side * scaled(50 + 35 * place),
                                                        y + scaled(20 + 20 * place), side * 150, -400,
                                                        side * -155, 2, Color::MAROON, Color::SCARLET));
      }) {}

} // namespace quillmarn
