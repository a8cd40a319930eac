#include "game/content/vfx/CardOwnEffects.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/content/vfx/Outburst.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

// ---- wind

static ParticleRow windyParticle(const Color& color, bool reverse) {
    const float way = reverse ? -1 : 1, length = between(1.5f, 3), thickness = between(0.5f, 2);
    const float outside = scaled(between(100, 400));
    return {.image = Images::VFX_HORIZONTAL_LINE,
            .life = 2,
            .x = reverse ? onScreenX(1) + outside : -outside,
            .y = onScreenY(between(0.15f, 0.85f)),
            .speedX = way * length * scaled(between(1500, 2500)),
            .speedY = scaled(around(100)),
            .stretchX = length,
            .stretchY = thickness,
            .flicker = 0.3f,
            .color = withAlpha(color, between(0.5f, 1)),
            .alpha = stays,
            .glows = true,
            .behind = thickness < 1};
}

WhirlwindEffect::WhirlwindEffect(const Color& tint, bool reverse)
    : Emitter({.every = 0.05f, .times = 18}, [=](int beat) {
          if (beat == 0) queueEffect(make<BorderLongFlashEffect>(tint));
          queueParticle(windyParticle(tint, reverse));
      }) {}

// ---- an offering

namespace {

// A splash that is soon gone once it has fallen back to where it sprang from.
class WaterSplashParticleEffect final : public Particle {
public:
    WaterSplashParticleEffect(float x, float y)
        : Particle({.image = Images::UI_P_1,
                    .life = between(0.5f, 1),
                    .x = x + scaled(around(10)),
                    .y = y - scaled(40),
                    .speedX = scaled(around(120)),
                    .speedY = scaled(between(150, 300)),
                    .gravity = scaled(1000),
                    .size = between(0.45f, 1.05f),
                    .growth = -0.15f,
                    .stretchY = 0.54f,
                    .color = Palette::BLOOD,
                    .fadeOut = {0.2f},
                    .pointsAhead = true}),
          floor(now.y) {}

private:
    void move(float delta) override {
        Particle::move(delta);
        if (now.y < floor) duration = std::min(duration, now.fadeOut.seconds);
    }

    const float floor;
};

class WaterDropEffect final : public AbstractGameEffect {
public:
    WaterDropEffect(float x, float y) : x(x), y(y) {
        scale = scaled(between(2.5f, 3));
        color = withAlpha(Palette::BLOOD, 0);
    }

    void update() override {
        color.a = MathHelper::easeFade(color.a, 1);
        timer -= frameTime();
        if (timer >= 0) return;
        timer += 0.1f;
        done = ++frame == int(std::size(Images::WATER_DROP_IMAGES));
        if (frame == 3)
            for (int i = 0; i < 3; ++i) queueEffect(make<WaterSplashParticleEffect>(x, y));
    }

    void render(SpriteBatch& batch) override {
        constexpr float LIFT[] = {40, 20, 10, 0, 0, 0};
        batch.setTint(color);
        drawCentered(batch, Images::WATER_DROP_IMAGES[size_t(frame)], x, y + scaled(LIFT[frame]), scale);
    }

private:
    const float x, y;
    int frame = 0;
    float timer = 0.1f;
};

} // namespace

OfferingEffect::OfferingEffect()
    : Emitter({.every = 0.3f, .times = 5}, [](int beat) {
          if (beat == 0) {
              Services::sound->playWithPitchOffset("ATTACK_FIRE", -0.5f);
              Services::sound->playWithPitchOffset("BLOOD_SPLAT", -0.75f);
              queueEffect(make<BorderLongFlashEffect>(Color(1, 0.1f, 0.1f, 1)));
          }
          constexpr float SPOTS[][2] = {{0, 250}, {150, -80}, {-200, 50}, {200, 50}, {-150, -80}};
          const auto& [dropX, dropY] = SPOTS[beat];
          const Hitbox& player = AbstractDungeon::player->hitbox;
          queueEffect(make<WaterDropEffect>(player.cX + scaled(dropX), player.cY + scaled(dropY)));
      }) {}

// ---- a shout

namespace {

using ShockWaveType = ShockWaveEffect::ShockWaveType;

// A wave that grows the faster the larger it is.
struct BlurWave final : Outburst {
    using Outburst::Outburst;

    void move(float delta) override {
        Outburst::move(delta);
        now.growth = 2 * now.size;
    }
};

ParticleRow blurWave(float x, float y, const Color& color, ShockWaveType type) {
    const bool isChaotic = type == ShockWaveType::CHAOTIC;
    ParticleRow wave =
        Outburst::stroke(Images::COMBAT_BLUR_WAVE, x, y, isChaotic ? color : Outburst::warmer(color));
    wave.delay = between(0, 0.3f);
    wave.rotation = 270;
    wave.wobble = isChaotic ? 30 : 3;
    wave.size = between(0.5f, 0.9f);
    wave.glows = type != ShockWaveType::NORMAL;
    return wave;
}

} // namespace

ShockWaveEffect::ShockWaveEffect(float x, float y, const Color& waveColor, ShockWaveType type)
    : Emitter({}, [=](int) {
          if (type == ShockWaveType::CHAOTIC)
              Services::screenShake->shake(ScreenShake::ShakeIntensity::HIGH, ScreenShake::ShakeDur::SHORT,
                                           false);
          const float speed = between(1000, 1200);
          for (int i = 0; i < 40; ++i)
              queueEffect(make<BlurWave>(blurWave(x, y, waveColor, type), speed, 2000));
      }) {}

IntimidateEffect::IntimidateEffect(float x, float y)
    : Fountain({.lasts = 1, .every = 0.016f, .emit = [=](float) {
                    ParticleRow wobblyLine = Outburst::stroke(Images::COMBAT_WOBBLY_LINE, x, y,
                                                              Outburst::warmer(Settings::CREAM_COLOR));
                    wobblyLine.size = between(0.2f, 0.4f);
                    queueEffect(make<Outburst>(wobblyLine, between(300, 1000), 900));
                }}) {}

} // namespace quillmarn
