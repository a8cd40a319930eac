#include "game/content/vfx/HeartEffects.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/content/vfx/Comet.h"
#include "game/content/vfx/SlashEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

using engine::Vector2;
using enum ScreenShake::ShakeIntensity;
using ShakeDur = ScreenShake::ShakeDur;

static Vector2 somewhereNear(Vector2 point, float reach) {
    return {point.x + scaled(around(reach)), point.y + scaled(around(reach))};
}

// ---- the spray

namespace {

class BloodShotParticleEffect final : public AbstractGameEffect {
public:
    BloodShotParticleEffect(Vector2 from, Vector2 to)
        : start(somewhereNear(from, 90)), swing(somewhereNear(start, 200)), target(somewhereNear(to, 50)) {
        duration = 2 * HALF;
        scale = 0.01f;
        drawBehind = MathUtils::randomChance(0.2f);
        color = {1, 0.1f, between(0.2f, 0.5f), 1};
    }

    void update() override {
        const bool gathers = duration > HALF;
        const float left = duration / HALF - gathers; // the share of this half that is left
        const Vector2 end = gathers ? start : target;
        const float way = gathers ? Interpolation::swingIn.ease(left) : Interpolation::swingOut.ease(left);
        at = {std::lerp(end.x, swing.x, way), std::lerp(end.y, swing.y, way)};
        scale = scaled(gathers ? Interpolation::pow3In.easeBetween(2.5f, 0.4f, left)
                               : Interpolation::pow3Out.easeBetween(2, 2.5f, left));
        duration -= frameTime();
        done = duration <= 0;
        if (!done) return;
        queueEffect(make<AdditiveSlashImpactEffect>(target.x, target.y, color));
        Services::screenShake->shake(MED, ShakeDur::SHORT, MathUtils::randomBool());
    }

    void render(SpriteBatch& batch) override {
        batch.setTint(Color::BLACK); // the drop's outline
        drawCentered(batch, Images::WATER_DROP_IMAGES[2], at.x, at.y, 0.6f * scale);
        batch.setTint(color);
        drawCentered(batch, Images::WATER_DROP_IMAGES[2], at.x, at.y, 0.5f * scale);
    }

private:
    static constexpr float HALF = 0.4f; // half of its life, in seconds

    const Vector2 start, swing, target;
    Vector2 at = start;
};

} // namespace

BloodShotEffect::BloodShotEffect(float x, float y, float targetX, float targetY, int count)
    : Emitter({.every = 0.05f, .orUpTo = 0.15f, .times = count}, [=](int) {
          queueEffect(make<BloodShotParticleEffect>(Vector2{x - scaled(20), y + scaled(80)},
                                                    Vector2{targetX, targetY}));
      }) {}

// ---- the vice

ViceCrushEffect::ViceCrushEffect(float x, float y) : x(x), y(y) {
    duration = startDuration = 0.7f;
    scale = 1.1f;
    color = withAlpha(Color::PURPLE, 0);
}

void ViceCrushEffect::update() {
    if (!std::exchange(hasSounded, true)) Services::sound->playWithPitchOffset("ATTACK_MAGIC_FAST_3", -0.4f);
    duration -= frameTime();
    done = duration <= 0;
    if (duration < 0.2f && !std::exchange(hasStruck, true)) {
        queueEffect(make<BorderFlashEffect>(Color::PURPLE));
        Services::screenShake->shake(HIGH, ShakeDur::MED, true);
    }
    color.a = Interpolation::fade.ease(hasStruck ? duration * 5 : 1 - duration / startDuration);
    scale += 1.1f * frameTime();
}

void ViceCrushEffect::render(SpriteBatch& batch) {
    const float gap = scaled(Interpolation::fade.easeBetween(120, 300, duration / startDuration));
    const auto drawJaws = [&](const Color& tint, float width, float length) {
        batch.setTint(withAlpha(tint, 0.5f * color.a)); // three pairs of jaws lie over each other
        for (const float side : {-1.f, 1.f})
            drawStretched(batch, Images::COMBAT_WEIGHTY_IMPACT, x + side * gap, y,
                          scaled(scale * scale * width), scaled(0.4f * scale * (duration + length)),
                          side * -90);
    };
    drawGlowing(batch, [&] {
        drawJaws({0.5f, 0.5f, 0.9f, 1}, 0.5f, 0.8f);
        drawJaws({0.7f, 0.5f, 0.9f, 1}, 0.75f, 0.8f);
        drawJaws(color, 1, 1);
    });
}

// ---- more pressure

namespace {

class SwirlyBloodEffect final : public Comet {
public:
    explicit SwirlyBloodEffect(Vector2 from) : Comet(from, 5) {
        duration = between(1, 1.5f);
        color = {between(0.3f, 1), 0.3f, between(0.6f, 1), 0.25f};
        drawBehind = MathUtils::randomBool();
    }

    void update() override {
        const float delta = frameTime();
        turn(turnSpeed * delta);
        fly(scaled(speed) * delta);
        speed += 4500 * delta;
        duration -= delta;
        done = duration <= 0;
        scale = scaled(Interpolation::pow2In.easeBetween(2, 0.01f, duration));
        if (duration < 0.5f) color.a = duration / 2;
    }

    void render(SpriteBatch& batch) override {
        batch.setTint({0, 0, 0, color.a / 2});
        drawTail(batch, 1.2f * scale, 0.975f);
        batch.setTint(color);
        drawGlowing(batch, [&] { drawTail(batch, 0.9f * scale, 0.975f); });
    }

private:
    const float turnSpeed = between(800, 1000);
    float speed = turnSpeed / 2;
};

} // namespace

HeartBuffEffect::HeartBuffEffect(float x, float y)
    : Fountain({.lasts = 0.5f,
                .every = 0.05f,
                .begin = [] { Services::sound->playWithPitchOffset("BUFF_2", -0.6f); },
                .emit =
                    [=](float) {
                        for (int i = 0; i < 2; ++i)
                            queueEffect(make<SwirlyBloodEffect>(somewhereNear({x, y}, 150)));
                    }}) {}

// ---- the dark

HeartMegaDebuffEffect::HeartMegaDebuffEffect() {
    duration = startDuration = 4;
    color = {0.9f, 0.7f, 1, 0};
    drawBehind = true;
}

void HeartMegaDebuffEffect::update() {
    if (!std::exchange(hasSounded, true)) Services::sound->playWithPitchOffset("GHOST_ORB_IGNITE_1", -0.6f);
    color.a = duration > 2 ? 1 - Interpolation::bounceIn.ease(duration / 2 - 1)
                           : Interpolation::bounceOut.ease(std::min(duration * 2, 1.f));
    duration -= frameTime();
    done = duration <= 0;
}

void HeartMegaDebuffEffect::render(SpriteBatch& batch) {
    batch.setTint({0, 0, 0, 0.8f * color.a});
    batch.drawTextureRect(Images::WHITE_SQUARE_32, 0, 0, onScreenX(1), onScreenY(1));
    batch.setTint(color);
    if (Images::BORDER_GLOW_2) batch.drawRegion(Images::BORDER_GLOW_2, 0, 0, onScreenX(1), onScreenY(1));
}

} // namespace quillmarn
