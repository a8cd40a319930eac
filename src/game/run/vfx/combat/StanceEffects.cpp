#include "game/run/vfx/combat/StanceEffects.h"

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

namespace {

const Hitbox& body() { return AbstractDungeon::player->hitbox; }

// A streak that falls away behind the player and turns along its path.
class CalmParticle final : public Particle {
public:
    using Particle::Particle;

private:
    void move(float delta) override {
        Particle::move(delta);
        rotation = -MathUtils::fastAtan2(now.speedX, now.speedY) * MathUtils::RADIANS_TO_DEGREES;
    }
    void draw(SpriteBatch& batch) override {
        const float length = scale + scaled(0.2f * startDuration - duration);
        batch.drawTextureFull(now.image.texture, now.x - 32, now.y - 32, 32, 32, 25, 128, scale, length,
                              rotation, 0, 0, 64, 64, false, false);
    }
};

// A spark that rises and stretches.
class WrathParticle final : public Particle {
public:
    using Particle::Particle;

private:
    void draw(SpriteBatch& batch) override {

        drawStretched(batch, now.image.region, now.x, now.y, 0.8f * scale,
                      scaled(0.1f + 2 * now.size * lived()), rotation);
    }
};

// An eye that opens and closes.
class DivinityParticle final : public Particle {
public:
    using Particle::Particle;

private:
    void draw(SpriteBatch& batch) override {
        struct Frame {
            float until; // shown until this share of the particle's life is left
            const engine::AtlasRegion* eye;
            float lift;
        };
        const Frame frames[] = {
            {0.85f, Images::COMBAT_STANCE_EYE_0, 12}, {0.80f, Images::COMBAT_STANCE_EYE_1, 8},
            {0.75f, Images::COMBAT_STANCE_EYE_2, 4},  {0.70f, Images::COMBAT_STANCE_EYE_3, 3},
            {0.65f, Images::COMBAT_STANCE_EYE_4, 3},  {0.60f, Images::COMBAT_STANCE_EYE_5, 3},
            {0.55f, Images::COMBAT_STANCE_EYE_6, 3},  {0.38f, Images::COMBAT_STANCE_EYE_5, 3},
            {0.30f, Images::COMBAT_STANCE_EYE_4, 3},  {0.25f, Images::COMBAT_STANCE_EYE_3, 3},
            {0.20f, Images::COMBAT_STANCE_EYE_2, 4},  {0.15f, Images::COMBAT_STANCE_EYE_1, 8},
            {-1, Images::COMBAT_STANCE_EYE_0, 12}};
        const Frame& frame =
            *std::ranges::find_if(frames, [&](const Frame& each) { return left() > each.until; });
        drawCentered(batch, frame.eye, now.x, now.y + scaled(frame.lift), scale, rotation);
    }
};

// A tall streak that stays over the player.
struct WrathStanceChangeParticle final : Particle {
    WrathStanceChangeParticle()
        : Particle({.image = Images::COMBAT_STRIKE_LINE_2,
                    .life = 1,
                    .delay = between(0, 0.5f),
                    .y = onScreenY(0.5f) + scaled(around(150)),
                    .rotation = between(89, 91),
                    .size = between(2.2f, 2.5f),
                    .stretchX = 3,
                    .flicker = 0.033f,
                    .flickerY = 0.05f,
                    .color = {1, between(0.1f, 0.3f), 0.1f, 0.6f},
                    .fadeIn = {0.5f, eased<Interpolation::pow3Out>},
                    .fadeOut = {0.5f},
                    .glows = true,
                    .behind = MathUtils::randomChance(0.9f)}) {}
    void move(float) override { now.x = body().cX + aside; }

    const float aside = scaled(around(30));
};

// A streak that closes in on the point from far away.
struct DivinityStanceChangeParticle final : Particle {
    DivinityStanceChangeParticle(const Color& color, float x, float y)
        : Particle({.image = Images::COMBAT_STRIKE_LINE_2,
                    .life = 0.25f,
                    .delay = between(0, 0.4f),
                    .rotation = between(0, 360),
                    .size = between(4, 5),
                    .color = color,
                    .alpha = eased<Interpolation::pow3In>,
                    .swell = [](float left) { return left / 2 + 0.1f; },
                    .glows = true,
                    .behind = true}),
          x(x + scaled(around(10))), y(y + scaled(around(10))) {}
    void draw(SpriteBatch& batch) override {
        now.x = x + MathUtils::cosDegLookup(rotation) * reach *
                        Interpolation::pow2In.easeBetween(0.02f, 0.95f, left());
        now.y = y + MathUtils::sinDegLookup(rotation) * reach *
                        Interpolation::pow3In.easeBetween(0.02f, 0.95f, left());
        Particle::draw(batch);
    }

    const float x, y, reach = scaled(between(800, 1200));
};

// A large soft light that turns slowly, by turns behind the creatures and in front of them.
void showAura(const Color& color) {
    static bool isBehind = true;
    isBehind = !isBehind;
    queueParticle({.image = Images::EXHAUST_BIG_BLUR,
                   .life = 2,
                   .x = body().cX + around(body().width / 16),
                   .y = body().cY + between(-body().height / 16, body().height / 12),
                   .rotation = between(0, 360),
                   .spin = isBehind ? between(0, 40) : between(-40, 0),
                   .size = between(2.5f, 2.7f),
                   .color = withAlpha(color, 0.3f),
                   .alpha = comesAndGoes,
                   .glows = true,
                   .behind = isBehind});
}

} // namespace

void showCalmParticle() {
    const float size = between(0.6f, 1.2f);
    queueEffect(make<CalmParticle>(ParticleRow{.image = Images::ORBS_F_1,
                                               .life = between(0.6f, 1),
                                               .x = body().cX + scaled(between(100, 160)),
                                               .y = body().cY + scaled(between(-50, 220)),
                                               .speedX = scaled(between(-300, -50)),
                                               .speedY = scaled(between(-200, -100)),
                                               .gravity = scaled(-100),
                                               .wind = scaled(-400) * size,
                                               .size = size,
                                               .color = {between(0.2f, 0.3f), between(0.65f, 0.8f), 1, 1},
                                               .alpha = comesAndGoes,
                                               .glows = true,
                                               .behind = MathUtils::randomChance(size - 0.3f)}));
}

void showWrathParticle() {
    const float size = between(0.6f, 1), reach = body().width / 2 + scaled(30);
    queueEffect(make<WrathParticle>(ParticleRow{.image = Images::GLOW_SPARK,
                                                .life = between(1.3f, 1.8f),
                                                .x = body().cX + around(reach),
                                                .y = body().cY + around(body().height / 2 - scaled(10)),
                                                .speedY = scaled(40),
                                                .rotation = around(8),
                                                .size = size,
                                                .color = {between(0.5f, 1), 0, between(0, 0.2f), 1},
                                                .alpha = comesAndGoes,
                                                .glows = true,
                                                .behind = MathUtils::randomChance(size - 0.3f)}));
}

void showDivinityParticle() {
    const float life = between(1.8f, 2.3f), shift = around(body().width / 2 + scaled(50));
    queueEffect(make<DivinityParticle>(
        ParticleRow{.life = life,
                    .x = body().cX + shift,
                    .y = body().cY + between(-body().height / 2 + scaled(10), body().height / 2 - scaled(20)),
                    .rotation = between(6, 12) * (shift > 0 ? -1.f : 1.f),
                    .size = 0.47f * (life - 0.8f), // larger eyes stay longer
                    .color = {1, between(0.8f, 0.9f), between(0.3f, 0.5f), 0.7f},
                    .alpha = comesAndGoes,
                    .glows = true,
                    .behind = MathUtils::randomBool()}));
}

void showCalmAura() { showAura({between(0.5f, 0.55f), between(0.6f, 0.7f), 1, 1}); }
void showWrathAura() { showAura({between(0.6f, 0.7f), between(0, 0.1f), between(0.1f, 0.2f), 1}); }
void showDivinityAura() { showAura({between(0.8f, 0.9f), between(0.55f, 0.65f), 0.1f, 1}); }

StanceChangeParticleGenerator::StanceChangeParticleGenerator(const std::string& stanceId)
    : Emitter({}, [=, x = body().cX, y = body().cY](int) {
          if (stanceId == "Wrath") {
              for (int i = 0; i < 10; ++i) queueEffect(make<WrathStanceChangeParticle>());
          } else if (stanceId != "Calm") {
              const Color color = stanceId == "Divinity" ? Color::GOLD : Color::WHITE;
              for (int i = 0; i < 20; ++i) queueEffect(make<DivinityStanceChangeParticle>(color, x, y));
          }
      }) {}

} // namespace quillmarn
