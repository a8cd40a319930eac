#include "game/run/vfx/combat/OrbEffects.h"

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/vfx/Particle.h"
#include "game/run/vfx/anyPicture.h"

namespace quillmarn {

namespace {

Color plasmaColor() {
    const Color colors[] = {Settings::LIGHT_YELLOW_COLOR, Palette::WATER, Color::SALMON};
    return anyOf(colors);
}

// A particle that shows several pictures, one after the other.
class Flipbook final : public Particle {
public:
    Flipbook(const ParticleRow& row, std::vector<ParticleImage> frames)
        : Particle(row), frames(std::move(frames)) {}

private:
    void draw(SpriteBatch& batch) override {
        stamp(batch, frames[std::min(size_t((1 - left()) * float(frames.size())), frames.size() - 1)], 1, 1);
    }

    const std::vector<ParticleImage> frames;
};

// A particle that is squashed while it spreads.
struct DarkOrbActivateParticle final : Particle {
    using Particle::Particle;

    void draw(SpriteBatch& batch) override {
        stamp(batch, now.image, Interpolation::pow4Out.easeBetween(5, 1, left()),
              Interpolation::bounceOut.easeBetween(0.2f, 2, left()));
    }
};

// A third of the orb, which springs away from the others.
class FrostOrbActivateParticle final : public Particle {
public:
    FrostOrbActivateParticle(const TextureRef& picture, float x, float y, float right, float up, float tilt)
        : Particle({.image = picture,
                    .life = 0.3f,
                    .x = x,
                    .y = y,
                    .toX = x + scaled(right),
                    .toY = y + scaled(up),
                    .way = eased<Interpolation::swingIn>,
                    .color = {0.5f, 0.95f, 1, 1},
                    .alpha = [](float left) { return Interpolation::pow2Out.easeBetween(0.2f, 0.9f, left); },
                    .swell = [](float left) { return Interpolation::fade.easeBetween(2.4f, 2, left); },
                    .glows = true}),
          tilt(tilt) {}

private:
    void move(float) override { rotation = tilt * (1 - now.way(left())); }

    const float tilt;
};

} // namespace

// ---- while they hang there

void sparkleDark(float x, float y) {
    const TextureRef pictures[] = {Images::ORBS_D_1, Images::ORBS_D_2, Images::ORBS_D_3};
    showEffect(make<Particle>(ParticleRow{.image = anyOf(pictures),
                                          .life = 2,
                                          .x = x,
                                          .y = y,
                                          .rotation = between(0, 360),
                                          .spin = between(100, 360),
                                          .size = between(1.2f, 1.8f),
                                          .color = {between(0, 1), 0.3f, between(0.7f, 1), 0.4f},
                                          .alpha = comesAndGoes,
                                          .swell = eased<Interpolation::swingOut>,
                                          .glows = true,
                                          .behind = true}));
}

void sparkleFrost(float x, float y) {
    for (int count = MathUtils::randomBool() ? 2 : 1; count > 0; --count) {
        const float shift = around(34);
        showEffect(make<Particle>(
            ParticleRow{.image = Images::SHINE_1,
                        .life = between(0.4f, 0.8f),
                        .x = x + scaled(shift),
                        .y = y + scaled(between(-28, 20)),
                        .speedY = scaled(between(2, 20)),
                        .drag = 10,
                        .size = between(0.5f, 1.2f),
                        .flicker = 0.25f,
                        .color = {between(0.6f, 0.9f), 1, 1, between(0.5f, 1)},
                        .alpha = [](float left) { return Interpolation::exp5In.ease(fadesLate(left)); },
                        .glows = true,
                        .behind = shift > 0}));
    }
}

void sparkleLightning(float x, float y) {
    for (int count = MathUtils::randomBool() ? 2 : 1; count > 0; --count) {
        const float turn = between(0, 360);
        const auto& pictures = Images::LIGHTNING_PASSIVE_IMAGES;
        showEffect(make<Flipbook>(ParticleRow{.life = 5 * between(0.03f, 0.06f),
                                              .x = x,
                                              .y = y,
                                              .rotation = turn,
                                              .size = between(0.6f, 1),
                                              .stretchX = eitherWay(),
                                              .color = Settings::LIGHT_YELLOW_COLOR,
                                              .alpha = stays,
                                              .behind = turn < 120 || MathUtils::randomBool()},
                                  std::vector<ParticleImage>(std::begin(pictures), std::end(pictures))));
    }
}

// Sparks that the orb draws in.
void sparklePlasma(float x, float y) {
    showEffect(make<Particle>(ParticleRow{.image = Images::GLOW_SPARK_2,
                                          .life = 1,
                                          .x = x + scaled(around(30)),
                                          .y = y + scaled(around(30)),
                                          .toX = x,
                                          .toY = y,
                                          .way = eased<Interpolation::swingOut>,
                                          .size = between(0.3f, 1.2f),
                                          .flicker = 0.3f,
                                          .color = plasmaColor(),
                                          .glows = true,
                                          .behind = true}));
}

// ---- when they are evoked

void burstDark(float x, float y) {
    for (int i = 0; i < 4; ++i)
        queueEffect(make<DarkOrbActivateParticle>(
            ParticleRow{.image = Images::ORBS_DARK_EVOKE_2,
                        .life = 0.25f,
                        .x = x,
                        .y = y,
                        .rotation = around(8),
                        .spin = around(100),
                        .stretchX = eitherWay(),
                        .stretchY = eitherWay(),
                        .color = {between(0.4f, 0.7f), between(0.15f, 0.3f), 1, 0.5f},
                        .alpha = eased<Interpolation::pow5Out>,
                        .glows = true,
                        .behind = true}));
}

void burstFrost(float x, float y) {
    queueEffect(make<FrostOrbActivateParticle>(Images::ORBS_F_1, x, y, 0, 5, around(5)));
    queueEffect(make<FrostOrbActivateParticle>(Images::ORBS_F_2, x, y, -10, -5, around(5) + around(30)));
    queueEffect(make<FrostOrbActivateParticle>(Images::ORBS_F_3, x, y, 10, -5, around(5) + around(30)));
}

void burstLightning(float x, float y) {
    queueEffect(make<Flipbook>(
        ParticleRow{.life = 6 * 0.03f,
                    .x = x,
                    .y = y,
                    .size = 2,
                    .color = Settings::LIGHT_YELLOW_COLOR,
                    .alpha = [](float left) { return 0.64f + 0.36f * left; }},
        std::vector<ParticleImage>{Images::COMBAT_DEFECT_L_ORB1, Images::COMBAT_DEFECT_L_ORB2,
                                   Images::COMBAT_DEFECT_L_ORB3, Images::COMBAT_DEFECT_L_ORB4,
                                   Images::COMBAT_DEFECT_L_ORB5, Images::COMBAT_DEFECT_L_ORB6}));
}

// Sparks that are half-way out when they appear.
void burstPlasma(float x, float y) {
    for (int i = 0; i < 12; ++i)
        queueParticle({.image = Images::GLOW_SPARK_2,
                       .life = 0.5f,
                       .x = x,
                       .y = y,
                       .toX = x + scaled(around(100)),
                       .toY = y + scaled(around(30)),
                       .way = [](float left) { return Interpolation::swing.ease(left / 2); },
                       .size = between(0.6f, 1.8f),
                       .flicker = 0.3f,
                       .color = plasmaColor(),
                       .glows = true,
                       .behind = true});
}

// ---- when they act

OrbFlareEffect::OrbFlareEffect(Ref<AbstractOrb> orb, const Color& outer, const Color& inner)
    : orb(orb), innerColor(inner) {
    duration = startDuration = 0.5f;
    color = outer;
    drawBehind = true;
}

void OrbFlareEffect::update() {
    duration = std::max(duration - frameTime(), 0.f);
    done = duration == 0;
    const float left = 2 * duration;
    scale = Interpolation::elasticIn.easeBetween(2.1f, 1.9f, left);
    scaleY = Interpolation::elasticIn.easeBetween(2.2f, 0.8f, left);
    color.a = innerColor.a = Interpolation::pow2Out.easeBetween(0, 0.6f, left);
}

void OrbFlareEffect::render(SpriteBatch& batch) {
    const float size = scaled(0.45f); // the light keeps close to its orb, off the neighbours
    const auto draw = [&](const engine::AtlasRegion* region, float width, float turn) {
        drawStretched(batch, region, orb->currentX, orb->currentY, size * width, size * scaleY, around(turn));
    };
    batch.setTint(innerColor);
    draw(Images::COMBAT_ORB_FLARE_INNER, 1.1f * scale, 1);
    batch.setTint(color);
    drawGlowing(batch, [&] {
        draw(Images::COMBAT_ORB_FLARE_OUTER, scale, 2);
        draw(Images::COMBAT_ORB_FLARE_OUTER, scale, 2);
    });
    batch.setTint(innerColor);
    draw(Images::COMBAT_ORB_FLARE_INNER, 1.1f * scale, 1);
}

} // namespace quillmarn
