#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/content/vfx/CardOwnEffects.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/anyPicture.h"
#include "game/run/vfx/combat/ImpactEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"
#include "game/run/vfx/sparks.h"

namespace quillmarn {

using enum ScreenShake::ShakeIntensity;
using ShakeDur = ScreenShake::ShakeDur;

// ---- one sweep

CleaveEffect::CleaveEffect(Side side)
    : x(onScreenX(side == Side::MONSTERS ? 0.7f : 0.3f)), y(AbstractDungeon::floorY() + scaled(100)),
      delay(between(0, 0.2f)) {
    color = {1, 1, 1, 0};
    scale = scaled(1.2f);
    rotation = between(-5, 1);
}

void CleaveEffect::update() {
    const float delta = frameTime();
    if (delay > 0) {
        delay -= delta;
        return;
    }
    x += scaled(100) * delta;
    rotation += around(0.5f);
    scale += scaled(0.3f) * delta;
    if (fadeIn > 0) {
        fadeIn = std::max(fadeIn - delta, 0.f);
        color.a = Interpolation::fade.ease(1 - fadeIn / 0.05f);
    } else {
        fadeOut = std::max(fadeOut - delta, 0.f);
        color.a = Interpolation::pow2.ease(fadeOut / 0.4f);
        done = fadeOut <= 0;
    }
}

void CleaveEffect::render(SpriteBatch& batch) {
    const auto draw = [&] { drawCentered(batch, Images::COMBAT_CLEAVE, x, y, scale, rotation); };
    batch.setTint(color);
    draw();
    drawGlowing(batch, draw);
}

// ---- columns

constexpr float STRIKES = 0.2f; // seconds before the end

FallingColumn::FallingColumn(float x, float y, float seconds, const Color& tint, const Layers& layers)
    : x(x), y(onScreenY(1)), targetY(y - scaled(180)), layers(layers) {
    duration = startDuration = seconds;
    color = tint;
}

void FallingColumn::update() {
    const float delta = frameTime();
    y = Interpolation::fade.easeBetween(onScreenY(1), targetY, 1 - duration / startDuration);
    scale += delta;
    duration -= delta;
    done = duration <= 0;
    if (done) return land();
    if (duration < STRIKES && !std::exchange(hasStruck, true)) strike();
    color.a = hasStruck ? struckAlpha() : fallingAlpha();
}

void FallingColumn::render(SpriteBatch& batch) {
    const engine::AtlasRegion* const region = Images::COMBAT_WEIGHTY_IMPACT;
    if (!region) return;
    const auto width = float(region->packedWidth), height = float(region->packedHeight);
    drawGlowing(batch, [&] {
        for (const Layer& layer : layers) {
            batch.setTint({color.r, layer.green, color.b, color.a});
            batch.drawRegionTransformed(
                region, x - width / 2 + scaled(layer.x), y + scaled(layer.y), width / 2, height / 2,
                width * layer.width, (duration + 0.2f) * height * layer.height,
                scale * between(0.99f, 1.01f) * layer.scaleX,
                scale * between(0.99f, 1.01f) * layer.scaleY * (duration + 0.8f), rotation);
        }
    });
}

namespace {

constexpr float MIDDLE = 80; // from the column's foot to the middle of the blow

} // namespace

constexpr FallingColumn::Layers WeightyImpactEffect::LAYERS = {
    {1, 0, 140, 1, 5, 0.3f, 2}, {0.6f, 0, 40, 1, 5, 0.7f, 1.3f}, {0.2f, 0, 0, 1, 5, 1, 1}};

WeightyImpactEffect::WeightyImpactEffect(float x, float y, const Color& color)
    : FallingColumn(x, y, 1, color, LAYERS) {
    rotation = around(1);
}

void WeightyImpactEffect::strike() {
    queueEffect(make<BorderFlashEffect>(Color::ORANGE));
    Services::screenShake->shake(HIGH, ShakeDur::MED, true);
    const float middleY = y + scaled(MIDDLE);
    for (int i = 0; i < 5; ++i) queueEffect(make<DamageImpactCurvyEffect>(x, middleY));
    for (int i = 0; i < 30; ++i)
        queueEffect(
            make<Bouncing>(upgradeSpark(x + scaled(around(100)), middleY + scaled(between(-50, 120)))));
}

void WeightyImpactEffect::land() { Services::sound->playWithPitchOffset("ATTACK_IRON_2", -0.5f); }

float WeightyImpactEffect::fallingAlpha() const { return 0.6f * (1 - Interpolation::pow2Out.ease(duration)); }

namespace {

class IronWaveParticle final : public FallingColumn {
public:
    IronWaveParticle(float x, float y) : FallingColumn(x, y, 0.5f, {1, 1, 0.1f, 0}, LAYERS) {}

private:
    static constexpr Layers LAYERS = {
        {1, 0, 140, 0.5f, 3, 0.5f, 2}, {0.7f, -50, 140, 0.5f, 2, 0.6f, 2}, {0.5f, -100, 140, 1, 1, 0.75f, 2}};

    void strike() override { Services::screenShake->shake(LOW, ShakeDur::SHORT, false); }
    float fallingAlpha() const override { return 1 - Interpolation::fade.ease(duration * 2); }
    float struckAlpha() const override { return Interpolation::pow2Out.ease(duration / STRIKES); }
};

} // namespace

IronWaveEffect::IronWaveEffect(float x, float y, float targetX)
    : x(x + scaled(120)), y(y - scaled(20)), targetX(targetX) {}

void IronWaveEffect::update() {
    timer -= frameTime();
    if (timer >= 0) return;
    timer = 0.03f;
    x += scaled(160);
    y -= scaled(15);
    queueEffect(make<IronWaveParticle>(x, y));
    done = x > targetX;
    if (done) Services::sound->playWithPitchOffset("ATTACK_DAGGER_6", -0.3f);
}

// ---- rays

VerticalImpactEffect::VerticalImpactEffect(float x, float y) : x(x), y(y) {
    duration = startDuration = 0.6f;
    rotation = between(40, 50);
    color = withAlpha(Color::SCARLET, 0);
    for (int i = 0; i < 50; ++i) queueParticle(genericSmoke(x + scaled(between(-280, 250)), y - scaled(80)));
}

void VerticalImpactEffect::update() {
    duration -= frameTime();
    done = duration <= 0;
    if (duration < 0.5f && !std::exchange(hasSounded, true))
        Services::sound->playWithPitchOffset("BLUNT_HEAVY", -0.3f);
    color.a = 0.5f * (duration > 0.2f ? Interpolation::fade.ease(1 - (duration - 0.34f) * 5)
                                      : Interpolation::fade.ease(duration * 5));
    scale = scaled(Interpolation::fade.easeBetween(1.1f, 1.05f, duration / startDuration));
}

void VerticalImpactEffect::render(SpriteBatch& batch) {
    struct Range {
        float low, high;
    };
    static constexpr struct {
        float width;
        Range height, turn;
        bool isGold = false;
    } RAYS[] = {{0.3f, {0.8f, 0.8f}, {-18, -18}}, {0.3f, {0.8f, 0.8f}, {12, 18}},
                {0.4f, {0.5f, 0.5f}, {-14, 10}},  {0.7f, {0.9f, 0.9f}, {20, 28}},
                {1.5f, {1.4f, 1.6f}, {0, 0}},     {1, {0.8f, 1.2f}, {0, 0}, true},
                {1, {0.4f, 0.6f}, {0, 0}, true},  {0.5f, {0.7f, 0.7f}, {20, 28}, true}};
    const engine::AtlasRegion* const region = Images::COMBAT_VERTICAL_IMPACT;
    if (!region) return;
    const auto width = float(region->packedWidth), height = float(region->packedHeight);
    drawGlowing(batch, [&] {
        for (const auto& ray : RAYS) {
            batch.setTint(ray.isGold ? withAlpha(Color::GOLD, color.a) : color);
            batch.drawRegionTransformed(region, x - width / 2 + scaled(around(10)), y, width / 2, 0, width,
                                        height, scale * ray.width,
                                        scale * between(ray.height.low, ray.height.high),
                                        rotation + between(ray.turn.low, ray.turn.high));
        }
    });
}

// ---- fire

namespace {

// A flame that burns down to a small one, and rises the faster the smaller it is.
struct RedFireBurstParticleEffect final : Bouncing {
    RedFireBurstParticleEffect(float x, float y, int upgrades)
        : Bouncing({.image = anyTallFlame(),
                    .life = between(0.5f, 1),
                    .x = x,
                    .y = y + scaled(around(20)),
                    .speedY = scaled(between(0, 300)),
                    .rotation = around(10),
                    .size = between(1.5f, 2) + float(upgrades) * 0.1f,
                    .stretchX = 0.6f,
                    .stretchY = 0.6f,
                    .color = {between(0.8f, 1), between(0.2f, 0.45f), between(0.03f, 0.1f), 0.4f},
                    .fadeOut = {1, flashes},
                    .glows = true}) {}

    void move(float delta) override {
        now.gravity = scaled(-180 / now.size);
        Bouncing::move(delta);
        now.size = std::max(now.size - 2 * delta, 0.3f);
    }
};

// A ball of fire of which only the flames are seen. Its way begins and ends a little low.
void redFireball(float x, float y, int upgrades, float left) {
    const float reach = scaled(180 + 3 * float(upgrades));
    x += Interpolation::fade.easeBetween(reach, -reach, left);
    y -= scaled(50) * Interpolation::pow4In.ease(std::abs(left * 2 - 1));
    for (int i = 0; i < 2; ++i) queueEffect(make<RedFireBurstParticleEffect>(x, y, upgrades));
}

} // namespace

SearingBlowEffect::SearingBlowEffect(float x, float y, int upgrades)
    : Fountain({.lasts = 0.3f,
                .every = 0.016f,
                .begin =
                    [] {
                        Services::sound->playWithPitchOffset("ATTACK_FIRE", 0.3f);
                        Services::sound->playWithPitchOffset("ATTACK_HEAVY", -0.3f);
                    },
                .emit = [=](float left) { redFireball(x, y, upgrades, left); }}) {
    Services::screenShake->shake(HIGH, ShakeDur::SHORT, true);
}

} // namespace quillmarn
