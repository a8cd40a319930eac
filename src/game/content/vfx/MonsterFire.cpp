#include "game/content/vfx/MonsterFire.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/LightFlareParticleEffect.h"
#include "game/run/vfx/anyPicture.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

ParticleImage largeFlame() {
    return anyOf({Images::MONSTERS_THE_BOTTOM_BOSS_FIRE_1, Images::MONSTERS_THE_BOTTOM_BOSS_FIRE_2});
}

struct Tongue {
    ParticleImage image;
    float life = 1, stray = 0, sideways, slowest, fastest, size, growth = 0;
    float stretchX = 1, flicker = 0, flickerY = 0;
    Color color{1, 0.8f, 0.6f, 0.35f};
    bool behind = false;
};

ParticleRow rising(float x, float y, const Tongue& tongue) {
    return {.image = tongue.image,
            .life = tongue.life,
            .x = x + scaled(around(tongue.stray)),
            .y = y + scaled(around(tongue.stray)),
            .speedX = scaled(around(tongue.sideways)),
            .speedY = scaled(between(tongue.slowest, tongue.fastest)),
            .size = tongue.size,
            .growth = tongue.growth,
            .stretchX = tongue.stretchX,
            .flicker = tongue.flicker,
            .flickerY = tongue.flickerY,
            .color = tongue.color,
            .alpha = fades,
            .glows = true,
            .behind = tongue.behind};
}

// A fleck of fire that rises the faster the smaller it gets.
struct FireBurstParticleEffect final : Particle {
    static constexpr float FLECK = 0.2f; // the unit of a fleck's size, as a share of the picture

    FireBurstParticleEffect(float x, float y)
        : Particle({.image = anyFire(),
                    .life = between(0.5f, 1),
                    .x = x,
                    .y = y,
                    .speedY = scaled(between(0, 500)),
                    .rotation = around(10),
                    .size = FLECK * between(2, 4),
                    .growth = -2 * FLECK,
                    .color = {1, between(0.3f, 0.6f), between(0.1f, 0.2f), 0.7f},
                    .fadeOut = {1, flashes},
                    .glows = true}) {}
    void move(float delta) override {
        if (now.size <= 0.3f * FLECK) now.growth = 0;
        now.gravity = scaled(-180) / std::max(now.size / FLECK, 0.3f);
        Particle::move(delta);
    }
};

// A fleck of fire and a dot of light.
void shedFire(float x, float y) {
    queueEffect(make<FireBurstParticleEffect>(x, y));
    queueEffect(make<LightFlareParticleEffect>(x, y, CANDLE_FIRE));
}

// A tall flame whose size wanders as it rises.
struct GiantFireEffect final : Particle {
    explicit GiantFireEffect(float green)
        : Particle({.image = anyTallFlame(),
                    .life = 1.5f,
                    .delay = between(0, 0.1f),
                    .x = onScreenX(between(0, 1)),
                    .y = -scaled(between(200, 400)),
                    .speedX = scaled(around(70)),
                    .speedY = scaled(between(500, 1700)),
                    .rotation = around(10),
                    .size = between(0.5f, 3),
                    .stretchX = eitherWay(),
                    .color = {1, green, 0.2f * green, between(0.1f, 0.35f)},
                    .fadeIn = {0.75f},
                    .fadeOut = {1},
                    .glows = true}) {}

    void move(float delta) override {
        Particle::move(delta);
        now.size *= between(0.95f, 1.05f);
    }
};

Fountain::Flow flight(float fromX, float fromY, float toX, float toY) {
    return {.lasts = 0.5f,
            .every = 0.016f,
            .emit =
                [=](float left) {
                    shedFire(std::lerp(toX, fromX, smoothly(left)), std::lerp(toY, fromY, smoothly(left)));
                },
            .finish =
                [=] {
                    queueEffect(make<GhostIgniteEffect>(toX, toY));
                    queueEffect(make<GhostlyWeakFireEffect>(toX, toY));
                }};
}

} // namespace

GhostlyFireEffect::GhostlyFireEffect(float x, float y)
    : Particle(rising(x, y,
                      {.image = anyFire(),
                       .stray = 2,
                       .sideways = 10,
                       .slowest = 20,
                       .fastest = 150,
                       .size = between(0.8f, 1),
                       .growth = -0.04f,
                       .flicker = 0.05f,
                       .flickerY = 0.05f,
                       .color = withAlpha(CANDLE_FIRE, 0.5f)})) {}

GhostlyWeakFireEffect::GhostlyWeakFireEffect(float x, float y)
    : Particle(rising(x, y,
                      {.image = anyFire(),
                       .stray = 2,
                       .sideways = 2,
                       .slowest = 0,
                       .fastest = 80,
                       .size = between(0.25f, 0.4f),
                       .color = {0.3f, 0.4f, 0.9f, 0.3f}})) {}

GlowyFireEyesEffect::GlowyFireEyesEffect(float x, float y)
    : Particle(rising(x, y,
                      {.image = largeFlame(),
                       .sideways = 10,
                       .slowest = 30,
                       .fastest = 90,
                       .size = 0.3f,
                       .stretchX = eitherWay()})) {}

StaffFireEffect::StaffFireEffect(float x, float y)
    : Particle(rising(x, y,
                      {.image = largeFlame(),
                       .life = 0.7f,
                       .sideways = 50,
                       .slowest = 20,
                       .fastest = 140,
                       .size = between(0.7f, 0.8f),
                       .stretchX = 1.075f * eitherWay(),
                       .flicker = 0.023f,
                       .behind = true})) {}

TorchHeadFireEffect::TorchHeadFireEffect(float x, float y)
    : Particle(rising(x, y,
                      {.image = largeFlame(),
                       .life = 0.7f,
                       .stray = 5,
                       .sideways = 30,
                       .slowest = 20,
                       .fastest = 100,
                       .size = between(0.5f, 0.6f),
                       .stretchX = 1.2f * eitherWay(),
                       .behind = MathUtils::randomBool()})) {}

GhostIgniteEffect::GhostIgniteEffect(float x, float y)
    : Emitter({}, [=](int) {
          for (int i = 0; i < 25; ++i) shedFire(x, y);
      }) {}

FireballEffect::FireballEffect(float fromX, float fromY, float toX, float toY)
    : Fountain(flight(fromX, fromY, toX + scaled(around(20)), toY + scaled(around(20)))) {}

ScreenOnFireEffect::ScreenOnFireEffect()
    : Fountain({.lasts = 3,
                .every = 0.05f,
                .begin =
                    [] {
                        Services::sound->play("GHOST_FLAMES");
                        queueEffect(make<BorderLongFlashEffect>(Color::FIREBRICK));
                    },
                .emit =
                    [](float) {
                        for (int i = 0; i < 8; ++i) queueEffect(make<GiantFireEffect>(between(0.15f, 0.4f)));
                    }}) {}

} // namespace quillmarn
