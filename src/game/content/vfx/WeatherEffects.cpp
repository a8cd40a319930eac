#include "game/content/vfx/WeatherEffects.h"

#include "engine/math/Vector2.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

struct IceShatterEffect final : Particle {
    IceShatterEffect(float x, float y)
        : Particle({.image = anyOf({Images::ORBS_F_1, Images::ORBS_F_2}),
                    .life = 0.5f,
                    .x = x,
                    .y = y,
                    .speedX = scaled(around(300)),
                    .speedY = scaled(between(-200, 900)),
                    .gravity = scaled(2000),
                    .size = between(0.75f, 1.25f),
                    .color = {0.5f, 0.8f, 1, 1},
                    .alpha = fades,
                    .glows = true}) {
        now.spin = now.speedX;
        rotation = engine::Vector2{now.speedX, -now.speedY}.angle() - 45;
    }
};

class FallingIceEffect final : public Particle {
public:
    FallingIceEffect(float shards, bool blowsLeft)
        : Particle(
              {.image = anyOf({Images::ORBS_FROST_RIGHT, Images::ORBS_FROST_LEFT, Images::ORBS_FROST_MID}),
               .life = 5, // never reached: the ice lands long before
               .delay = between(0, 0.5f),
               .x = scaled(between(500, 1500) - (blowsLeft ? 80 : 0)),
               .y = onScreenY(1) + between(100, 300),
               .speedY = -scaled(between(2500, 4000) - shards * 10),
               .size = between(1, 1.5f) + shards * 0.04f,
               .color = {0.9f, 0.9f, 1, between(0.9f, 1)},
               .alpha = stays,
               .glows = true,
               .behind = MathUtils::randomBool()}),
          floor(AbstractDungeon::floorY() + scaled(between(-200, 50))),
          pitch(0.8f - 0.025f * shards + around(0.2f)) {
        now.speedX = scaled(between(600, 900) - shards * 5) * now.size * (blowsLeft ? -1 : 1);
        rotation = engine::Vector2{now.speedX, now.speedY}.angle() + 90;
    }

    void update() override {
        Particle::update();
        if (now.y >= floor) return;
        Services::sound->playWithPitchOffset("ORB_FROST_EVOKE", pitch);
        for (int i = 0; i < 4; ++i) queueEffect(make<IceShatterEffect>(now.x, floor));
        done = true;
    }

private:
    const float floor, pitch;
};

} // namespace

BlizzardEffect::BlizzardEffect(int frostCount, bool blowsLeft)
    : Emitter({}, [=](int) {
          const int shards = std::min(frostCount + 5, 50);
          Services::sound->playWithPitchOffset("ORB_FROST_CHANNEL", -0.25f - float(shards) / 200);
          Services::screenShake->shake(ScreenShake::ShakeIntensity::HIGH, ScreenShake::ShakeDur::MED, true);
          queueEffect(make<BorderLongFlashEffect>(Color::SKY));
          for (int i = 0; i < shards; ++i) queueEffect(make<FallingIceEffect>(float(shards), blowsLeft));
      }) {}

RainbowCardEffect::RainbowCardEffect(float x, float y)
    : Particle({.image = Images::BLUR_RING,
                .life = 1.5f,
                .x = x,
                .y = y,
                .alpha =
                    [](float left) {
                        return left > 0.5f ? 1 - smoothly(1.5f * left - 0.75f) : smoothly(2 * left);
                    },
                .swell = [](float left) { return Interpolation::elasticIn.easeBetween(4, 0.01f, left); },
                .glows = true,
                .behind = true}) {}

void RainbowCardEffect::update() {
    if (!std::exchange(hasSounded, true)) Services::sound->playWithPitchOffset("HEAL_3", 0.5f);
    Particle::update();
}

void RainbowCardEffect::draw(SpriteBatch& batch) {
    constexpr Color RINGS[] = {{1, 0.2f, 0.2f, 1}, {1, 1, 0.2f, 1}, {0.2f, 1, 0.2f, 1}, {0.2f, 0.7f, 1, 1}};
    float size = 1.15f;
    for (const Color& ring : RINGS) {
        batch.setTint(withAlpha(ring, color.a * 0.4f));
        stamp(batch, now.image, size, size);
        size -= 0.15f;
    }
}

} // namespace quillmarn
