#include "game/content/vfx/ThrownEffects.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/anyPicture.h"

namespace quillmarn {

// ---- blades

void Blade::begin() {
    // Blades of one frame play the same sound, which is heard once: twelve would drown every blow.
    Services::sound->play("ATTACK_DAGGER_" + std::to_string(1 + engine::Engine::graphics->getFrameId() % 6));
}

void Blade::draw(SpriteBatch& batch) {
    constexpr float LENGTH = 480, WIDTH = 32;
    if (!now.image.region) return;
    const auto streak = [&](float length, float width) {
        const float pivotX = now.x + scaled(LENGTH) * (pivot - 0.5f);
        batch.drawRegionTransformed(now.image.region, pivotX - pivot * LENGTH, now.y - WIDTH / 2,
                                    pivot * LENGTH, WIDTH / 2, LENGTH, WIDTH, scale * length, scale * width,
                                    rotation);
    };
    streak(1, 1.5f);
    drawGlowing(batch, [&] { streak(0.75f, 0.75f); });
}

namespace {

constexpr float NEAR_THE_TIP = 0.85f;

// A blade that shrinks and quivers.
ParticleRow thrownBlade(float x, float y, float tilt, const Color& color) {
    return {.image = Images::COMBAT_STREAK,
            .life = 0.4f,
            .x = x - scaled(between(320, 360)),
            .y = y + scaled(around(25)),
            .rotation = around(tilt),
            .color = color,
            .alpha = comesAndGoes,
            .swell = [](float left) { return 0.5f + Interpolation::bounceIn.ease(left); }};
}

ParticleRow throwShiv(float x, float y) {
    const float grey = between(0.5f, 0.8f);
    return thrownBlade(x, y, 30, {grey, grey, grey, 1});
}

ParticleRow flyingDagger(float x, float y, float angle) {
    const float pace = between(1.2f, 1.5f), speed = scaled(3500) * pace;
    return {.image = Images::COMBAT_STREAK,
            .life = 0.5f,
            .x = x,
            .y = y,
            .speedX = speed * MathUtils::cosDegLookup(angle),
            .speedY = speed * MathUtils::sinDegLookup(angle),
            .rotation = angle,
            .size = 0.25f,
            .growth = pace,
            .color = Palette::POISON,
            .fadeIn = {0.25f, eased<Interpolation::pow5Out>},
            .fadeOut = {0.25f}};
}

} // namespace

ThrowDaggerEffect::ThrowDaggerEffect(float x, float y)
    : Blade(thrownBlade(x, y, 3, Palette::POISON), NEAR_THE_TIP) {}

DaggerSprayEffect::DaggerSprayEffect(bool facesLeft)
    : Emitter({}, [=](int) {
          const Hitbox& player = AbstractDungeon::player->hitbox;
          for (float i = 0; i < 12; ++i) {
              const float ahead = scaled(between(0, 450)), angle = 4 * i - 20;
              queueEffect(make<Blade>(flyingDagger(player.cX + (facesLeft ? -ahead : ahead),
                                                   player.cY + scaled(18 * i - (facesLeft ? 96 : 100)),
                                                   facesLeft ? 178 - angle : angle)));
          }
      }) {}

DieDieDieEffect::DieDieDieEffect()
    : Fountain({.lasts = 0.5f, .every = 0.02f, .orUpTo = 0.05f, .emit = [](float) {
                    for (int left = MathUtils::randomIntBetween(1, 4); left > 0; --left)
                        queueEffect(
                            make<Blade>(throwShiv(onScreenX(between(0.62f, 1.04f)),
                                                  AbstractDungeon::floorY() + scaled(between(-100, 500))),
                                        NEAR_THE_TIP));
                }}) {}

// ---- a flask

constexpr float FLIGHT = 0.6f;

PotionBounceEffect::PotionBounceEffect(const Hitbox& from, const Hitbox& to)
    : Particle({.image = Images::COMBAT_FLASK,
                .life = FLIGHT,
                .x = from.cX,
                .y = from.cY,
                .speedX = (to.cX - from.cX) / FLIGHT,
                .speedY = (to.cY - from.cY) / FLIGHT,
                .spin = to.cX > from.cX ? -1000.f : 1000.f,
                .size = 1.5f,
                .stamps = 2,
                .color = {0.3f, 0.5f, 0.02f, 1}, // dark, since drawing it twice makes it brighter
                .fadeIn = {FLIGHT / 2, eased<Interpolation::exp5Out>},
                .alpha = stays,
                .glows = true}),
      rise(scaled(400) + std::max(to.cY - from.cY, 0.f)) {}

void PotionBounceEffect::begin() {
    Services::sound->playWithPitchOffset(anyOf<const char*>({"POTION_DROP_1", "POTION_DROP_2"}),
                                         between(-0.3f, -0.2f));
    Services::sound->play(anyOf<const char*>({"POTION_1", "POTION_2"}));
}

void PotionBounceEffect::move(float delta) {
    Particle::move(delta);
    const float before = std::exchange(lift, rise * arches(left()));
    now.y += lift - before;
    queueParticle({.image = Images::COMBAT_EMPOWER_CIRCLE_2,
                   .life = 0.25f,
                   .x = now.x + scaled(around(30)),
                   .y = now.y + scaled(around(30)),
                   .size = 0.3f,
                   .color = {0.4f, 1, 1, color.a / 3},
                   .swell = fades,
                   .glows = true});
}

} // namespace quillmarn
