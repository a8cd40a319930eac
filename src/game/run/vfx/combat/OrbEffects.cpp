#include "game/run/vfx/combat/OrbEffects.h"

#include "game/base/drawing/screenTools.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

namespace {

float swells(float left) { return Interpolation::swingOut.ease(left); }

Color plasmaColor() {
    const Color colors[] = {Settings::LIGHT_YELLOW_COLOR, Palette::WATER, Color::SALMON};
    return anyOf(colors);
}

// Several pictures, one after the other.
template <class Picture> class Flicker final : public Particle {
public:
    Flicker(const ParticleRow& row, std::vector<Picture> frames) : Particle(row), frames(std::move(frames)) {}

private:
    void draw(SpriteBatch& batch) override {
        const auto frame = std::min(size_t((1 - left()) * float(frames.size())), frames.size() - 1);
        drawCentered(batch, frames[frame], now.x, now.y, scale, rotation);
    }

    const std::vector<Picture> frames;
};

// It is squashed while it spreads.
class DarkBurst final : public Particle {
public:
    using Particle::Particle;

private:
    void draw(SpriteBatch& batch) override {
        const float width = Interpolation::pow4Out.easeBetween(5, 1, left());
        const float height = Interpolation::bounceOut.easeBetween(0.2f, 2, left());
        batch.drawTextureFull(now.image.texture, now.x - 70, now.y - 70, 70, 70, 140, 140, scaled(width),
                              scaled(height), rotation, 0, 0, 140, 140, false, false);
    }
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
                                          .swell = swells,
                                          .glows = true,
                                          .behind = true}));
}

void sparkleFrost(float x, float y) {
    for (int count = MathUtils::randomBool() ? 2 : 1; count > 0; --count) {
        const float shift = around(34);
        showEffect(make<Particle>(ParticleRow{.image = Images::SHINE_1,
                                              .life = between(0.4f, 0.8f),
                                              .x = x + scaled(shift),
                                              .y = y + scaled(between(-28, 20)),
                                              .speedY = scaled(between(2, 20)),
                                              .drag = 10,
                                              .size = between(0.5f, 1.2f),
                                              .flicker = 0.25f,
                                              .color = {between(0.6f, 0.9f), 1, 1, between(0.5f, 1)},
                                              .glows = true,
                                              .behind = shift > 0}));
    }
}

void sparkleLightning(float x, float y) {
    for (int count = MathUtils::randomBool() ? 2 : 1; count > 0; --count) {
        const float turn = between(0, 360);
        const auto& pictures = Images::LIGHTNING_PASSIVE_IMAGES;
        showEffect(make<Flicker<TextureRef>>(ParticleRow{.life = 5 * between(0.03f, 0.06f),
                                                         .x = x,
                                                         .y = y,
                                                         .rotation = turn,
                                                         .size = between(0.6f, 1),
                                                         .color = Settings::LIGHT_YELLOW_COLOR,
                                                         .alpha = stays,
                                                         .glows = true,
                                                         .behind = turn < 120 || MathUtils::randomBool()},
                                             std::vector(std::begin(pictures), std::end(pictures))));
    }
}

// They are drawn in.
void sparklePlasma(float x, float y) {
    const float shiftX = scaled(around(30)), shiftY = scaled(around(30));
    showEffect(make<Particle>(ParticleRow{.image = Images::GLOW_SPARK_2,
                                          .life = 1,
                                          .x = x + shiftX,
                                          .y = y + shiftY,
                                          .speedX = -shiftX,
                                          .speedY = -shiftY,
                                          .size = between(0.3f, 1.2f),
                                          .flicker = 0.3f,
                                          .color = plasmaColor(),
                                          .glows = true,
                                          .behind = true}));
}

// ---- when they are evoked

void burstDark(float x, float y) {
    for (int i = 0; i < 4; ++i)
        queueEffect(make<DarkBurst>(ParticleRow{.image = Images::ORBS_DARK_EVOKE_2,
                                                .life = 0.25f,
                                                .x = x,
                                                .y = y,
                                                .rotation = around(8),
                                                .spin = around(100),
                                                .color = {between(0.5f, 1), between(0.6f, 1), 1, 0.5f},
                                                .alpha = fades,
                                                .glows = true,
                                                .behind = true}));
}

void burstFrost(float x, float y) {
    struct Shard {
        const TextureRef& picture;
        float speedX, speedY, spin;
    };
    const Shard shards[] = {{Images::ORBS_F_1, 0, 17, around(16)},
                            {Images::ORBS_F_2, -33, -17, around(100)},
                            {Images::ORBS_F_3, 33, -17, around(100)}};
    for (const Shard& shard : shards)
        queueParticle({.image = shard.picture,
                       .life = 0.3f,
                       .x = x,
                       .y = y,
                       .speedX = scaled(shard.speedX),
                       .speedY = scaled(shard.speedY),
                       .rotation = around(5),
                       .spin = shard.spin,
                       .size = 2,
                       .growth = 1.3f,
                       .color = {0.5f, 0.95f, 1, 0.9f},
                       .alpha = fades,
                       .glows = true});
}

void burstLightning(float x, float y) {
    using Region = const engine::AtlasRegion*;
    queueEffect(make<Flicker<Region>>(
        ParticleRow{
            .life = 0.18f, .x = x, .y = y, .size = 2, .color = Settings::LIGHT_YELLOW_COLOR, .glows = true},
        std::vector<Region>{Images::COMBAT_DEFECT_L_ORB1, Images::COMBAT_DEFECT_L_ORB2,
                            Images::COMBAT_DEFECT_L_ORB3, Images::COMBAT_DEFECT_L_ORB4,
                            Images::COMBAT_DEFECT_L_ORB5, Images::COMBAT_DEFECT_L_ORB6}));
}

void burstPlasma(float x, float y) {
    for (int i = 0; i < 12; ++i) {
        const float shiftX = scaled(around(100)), shiftY = scaled(around(30));
        queueParticle({.image = Images::GLOW_SPARK_2,
                       .life = 0.5f,
                       .x = x + shiftX / 2,
                       .y = y + shiftY / 2,
                       .speedX = shiftX,
                       .speedY = shiftY,
                       .size = between(0.6f, 1.8f),
                       .flicker = 0.3f,
                       .color = plasmaColor(),
                       .glows = true,
                       .behind = true});
    }
}

// ---- when they act

OrbFlareEffect::OrbFlareEffect(AbstractOrb* orb, const Color& outer, const Color& inner)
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
    const auto draw = [&](const engine::AtlasRegion* region, float width, float turn) {
        drawStretched(batch, region, orb->currentX, orb->currentY, scaled(width), scaled(scaleY),
                      around(turn));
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
