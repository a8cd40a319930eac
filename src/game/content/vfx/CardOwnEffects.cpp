#include "game/content/vfx/CardOwnEffects.h"

#include "game/QuillmarnGame.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/Particle.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

// ---- wind

namespace {

class WindyParticle final : public Particle {
public:
    WindyParticle(const ParticleRow& row, float thickness) : Particle(row), thickness(thickness) {}

private:
    void draw(SpriteBatch& batch) override { stamp(batch, now.image, 1, thickness / now.size); }

    const float thickness;
};

void queueStreak(const Color& color, bool reverse) {
    const float way = reverse ? -1 : 1, length = between(1.5f, 3), thickness = between(0.5f, 2);
    const float outside = scaled(between(100, 400));
    queueEffect(make<WindyParticle>(ParticleRow{.image = Images::VFX_HORIZONTAL_LINE,
                                                .life = 2,
                                                .x = reverse ? onScreenX(1) + outside : -outside,
                                                .y = onScreenY(between(0.15f, 0.85f)),
                                                .speedX = way * length * scaled(between(1500, 2500)),
                                                .speedY = scaled(around(100)),
                                                .size = length,
                                                .flicker = 0.3f,
                                                .color = withAlpha(color, between(0.5f, 1)),
                                                .alpha = stays,
                                                .glows = true,
                                                .behind = thickness < 1},
                                    thickness));
}

} // namespace

WhirlwindEffect::WhirlwindEffect(const Color& tint, bool reverse)
    : Emitter({.every = 0.05f, .times = 18}, [=](int beat) {
          if (beat == 0) queueEffect(make<BorderLongFlashEffect>(tint));
          queueStreak(tint, reverse);
      }) {}

// ---- an offering

namespace {

ParticleRow splash(float x, float y) {
    return {.image = Images::UI_P_1,
            .life = between(0.3f, 0.6f),
            .x = x + scaled(around(10)),
            .y = y - scaled(40),
            .speedX = scaled(around(120)),
            .speedY = scaled(between(150, 300)),
            .gravity = scaled(1000),
            .size = between(0.75f, 1.75f),
            .color = {1, 0.2f, 0.1f, 1},
            .pointsAhead = true};
}

class WaterDropEffect final : public AbstractGameEffect {
public:
    WaterDropEffect(float x, float y) : x(x), y(y) {
        scale = scaled(between(2.5f, 3));
        color = {1, 0.05f, 0.05f, 0};
    }

    void update() override {
        color.a = std::min(color.a + frameTime() * 5, 1.f);
        timer -= frameTime();
        if (timer >= 0) return;
        timer += 0.1f;
        done = ++frame == int(std::size(Images::WATER_DROP_IMAGES));
        if (frame == 3)
            for (int i = 0; i < 3; ++i) queueParticle(splash(x, y));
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
              QuillmarnGame::sound->playWithPitchOffset("ATTACK_FIRE", -0.5f);
              QuillmarnGame::sound->playWithPitchOffset("BLOOD_SPLAT", -0.75f);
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

float swellsAndEbbs(float left) {
    return 0.7f * Interpolation::fade.ease(std::min({(1 - left) * 4, left * 4, 1.f}));
}

// A stroke across the way that it flies. It gets faster and larger.
class BlurWave final : public Particle {
public:
    BlurWave(float x, float y, const Color& color, float speed, ShockWaveType type)
        : Particle({.image = Images::COMBAT_BLUR_WAVE,
                    .life = 2,
                    .delay = between(0, 0.3f),
                    .x = x,
                    .y = y,
                    .size = between(0.5f, 0.9f),
                    .flicker = 0.1f,
                    .color = color,
                    .alpha = swellsAndEbbs,
                    .glows = type != ShockWaveType::NORMAL,
                    .behind = MathUtils::randomBool()}),
          heading(MathUtils::randomFloatBelow(360)), startSpeed(speed),
          tremble(type == ShockWaveType::CHAOTIC ? 30.f : 3.f) {}

private:
    void move(float delta) override {
        const float speed = Interpolation::fade.easeBetween(startSpeed, scaled(2000), 1 - left());
        now.x += MathUtils::cosDegLookup(heading) * speed * delta;
        now.y += MathUtils::sinDegLookup(heading) * speed * delta;
        now.size *= 1 + 2 * delta;
        rotation = heading + 270 + around(tremble);
    }

    const float heading, startSpeed, tremble;
};

} // namespace

ShockWaveEffect::ShockWaveEffect(float x, float y, const Color& waveColor, ShockWaveType type)
    : Emitter({}, [=](int) {
          const bool isChaotic = type == ShockWaveType::CHAOTIC;
          if (isChaotic)
              QuillmarnGame::screenShake->shake(ScreenShake::ShakeIntensity::HIGH,
                                                ScreenShake::ShakeDur::SHORT, false);
          const float speed = scaled(between(1000, 1200));
          for (int i = 0; i < 40; ++i) {
              Color tint = withAlpha(waveColor, 1);
              if (!isChaotic) {
                  tint.g = std::max(tint.g - between(0, 0.1f), 0.f);
                  tint.b = std::max(tint.b - between(0, 0.2f), 0.f);
              }
              queueEffect(make<BlurWave>(x, y, tint, speed, type));
          }
      }) {}

IntimidateEffect::IntimidateEffect(float x, float y)
    : Emitter({.every = 1 / 60.f, .times = 60}, [=](int) {
          const float heading = between(0, 360), speed = scaled(between(500, 950));
          queueParticle({.image = Images::COMBAT_WOBBLY_LINE,
                         .life = 2,
                         .x = x,
                         .y = y,
                         .speedX = speed * MathUtils::cosDegLookup(heading),
                         .speedY = speed * MathUtils::sinDegLookup(heading),
                         .rotation = heading + anyOf({90.f, 270.f}),
                         .size = between(0.2f, 0.4f),
                         .growth = 1,
                         .flicker = 0.08f,
                         .color = {1, between(0.86f, 0.96f), between(0.7f, 0.9f), 1},
                         .alpha = swellsAndEbbs,
                         .glows = true,
                         .behind = MathUtils::randomBool()});
      }) {}

} // namespace quillmarn
