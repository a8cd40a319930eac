#include "game/content/vfx/BloodEffects.h"

#include <cmath>

#include "engine/math/Vector2.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/combat/ImpactEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

using engine::Vector2;

// ---- drops

HomingComet::HomingComet(const Flight& flight) : Comet(flight.from, 10), flight(flight) {
    duration = flight.life;
}

void HomingComet::update() {
    const float delta = frameTime();
    flight.turnRate += flight.turnAcceleration * delta;
    if (!facesGoal) {
        const float most = flight.turnRate * delta, toGoal = flight.to.cpy().sub(at).angle();
        turn(most);
        facesGoal = std::abs(std::remainder(rotation - toGoal, 360.f)) < most;
        if (facesGoal) rotation = toGoal;
    }
    const float step = scaled(flight.speed) * delta;
    fly(step);
    flight.speed =
        std::min(flight.speed + flight.acceleration * (facesGoal ? 3 : 1.5f) * delta, flight.topSpeed);
    // The reach is at least one step, or a long frame could carry the comet past its goal.
    const bool arrives = at.dst(flight.to) < std::max(scaled(flight.reach), step);
    if (arrives) arrive();
    duration -= delta;
    done = arrives || duration <= 0;
}

bool HomingComet::hasLeftScreen() const {
    return flight.to.x < onScreenX(0.5f) ? at.x < 0 : at.x > onScreenX(1);
}

FlyingOrbEffect::FlyingOrbEffect(float x, float y)
    : HomingComet({.from = {x, y},
                   .to = {AbstractDungeon::player->hitbox.cX - scaled(112),
                          AbstractDungeon::player->hitbox.cY + scaled(around(50))},
                   .life = 1.3f,
                   .reach = 36,
                   .speed = between(20, 100),
                   .acceleration = 2000,
                   .topSpeed = 5000,
                   .turnRate = between(300, 350),
                   .turnAcceleration = 700}) {}

void FlyingOrbEffect::update() {
    HomingComet::update();
    done |= hasLeftScreen();
}

void FlyingOrbEffect::render(SpriteBatch& batch) {
    batch.setTint({1, 0.15f, 0.2f, 0.4f});
    drawGlowing(batch, [&] { drawTail(batch, scale, 0.975f); });
}

namespace {

// A drop that aims a little beyond its target, so that it strikes the middle.
class HemokinesisParticle final : public HomingComet {
public:
    HemokinesisParticle(Vector2 from, Vector2 target, bool facesLeft)
        : HomingComet({.from = from,
                       .to = {target.x + scaled(facesLeft ? -REACH : REACH), target.y},
                       .life = 0.7f,
                       .reach = REACH,
                       .speed = 1000,
                       .acceleration = 3000,
                       .topSpeed = 4000,
                       .turnRate = between(600, 650),
                       .turnAcceleration = 2000}),
          target(target) {
        drawBehind = MathUtils::randomBool();
    }

    void update() override {
        scale += scaled(frameTime());
        HomingComet::update();
    }

    void render(SpriteBatch& batch) override {
        batch.setTint({0.16f, 0.02f, 0.05f, 0.6f});
        drawTail(batch, 0.65f * scale, 0.98f);
        batch.setTint({0.86f, 0.07f, 0.09f, 0.45f});
        drawGlowing(batch, [&] { drawTail(batch, 0.45f * scale, 0.98f); });
    }

private:
    static constexpr float REACH = 42;

    void arrive() override {
        for (int i = 0; i < 5; ++i) queueParticle(damageImpactLine(target.x, target.y));
        Services::sound->playWithPitchAndVolume("BLUNT_HEAVY", between(0.6f, 0.9f), 0.5f);
        Services::screenShake->shake(ScreenShake::ShakeIntensity::MED, ScreenShake::ShakeDur::SHORT, false);
    }

    const Vector2 target;
};

} // namespace

HemokinesisEffect::HemokinesisEffect(const Hitbox& from, const Hitbox& to)
    : Fountain({.lasts = 0.5f,
                .after = 0.12f,
                .every = 0.05f,
                .emit = [x = from.cX, y = from.cY, target = Vector2{to.cX, to.cY}](float) {
                    queueEffect(
                        make<HemokinesisParticle>(Vector2{x + scaled(around(60)), y + scaled(around(60))},
                                                  target, AbstractDungeon::player->flipX));
                }}) {}

// ---- a heartbeat

AdrenalineEffect::AdrenalineEffect() : speed{scaled(3000), 0} {
    static bool startsFar = false;
    startsFar = !startsFar;
    at = {scaled(startsFar ? -100 : -50), onScreenY(0.5f)};
    duration = 1.5f;
}

void AdrenalineEffect::steer() {
    const float line = onScreenY(0.5f), across = at.x / onScreenX(1);
    if (across > 0.55f && at.y >= line) {
        at.y = line;
        speed = {scaled(3000), 0};
    } else if (across > 0.35f) {
        speed = {scaled(2000), scaled(across > 0.4f && across <= 0.5f ? -6000 : 6000)};
    }
}

void AdrenalineEffect::update() {
    if (trail.empty()) {
        Services::sound->playWithPitchOffset("ATTACK_WHIFF_1", -0.6f);
        Services::sound->playWithPitchOffset("ORB_LIGHTNING_CHANNEL", 0.6f);
        queueEffect(make<BorderFlashEffect>(Color(0.1f, 0.25f, 0.6f, 1)));
    }
    steer();
    trail.push_back(at);
    if (trail.size() > 30) trail.pop_front();
    at.mulAdd(speed, frameTime());
    duration -= frameTime();
    done = duration <= 0;
}

void AdrenalineEffect::render(SpriteBatch& batch) {
    drawGlowing(batch, [&] {
        batch.setTint({1, 0.9f, 0.3f, 1});
        float size = 0.375f * scale;
        for (const Vector2& spark : trail) {
            drawStretched(batch, Images::GLOW_SPARK_2, spark.x, spark.y, size * between(1.5f, 3),
                          size * between(0.5f, 2));
            size += 0.01875f * scale;
        }
        batch.setTint(Palette::DAMAGE);
        drawCentered(batch, Images::GLOW_SPARK_2, at.x, at.y, 5 * scale);
    });
    batch.setTint(Settings::GOLD_COLOR);
    drawCentered(batch, Images::GLOW_SPARK_2, at.x, at.y, 2 * scale);
}

} // namespace quillmarn
