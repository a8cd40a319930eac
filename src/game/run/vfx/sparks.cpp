#include "game/run/vfx/sparks.h"

#include "game/base/drawing/screenTools.h"

namespace quillmarn {

BouncingSpark::BouncingSpark(const ParticleRow& row) : Particle(row), floor(scaled(between(100, 250))) {}

void BouncingSpark::move(float delta) {
    Particle::move(delta);
    if (now.y >= floor) return;
    now.y = floor;
    now.speedX *= 1.1f;
    now.speedY *= -0.75f;
}

void BouncingSpark::draw(SpriteBatch& batch) {
    for (int i = 0; i < 2; ++i) stamp(batch, now.image, 1, 1);
}

namespace {

// Seen at once, and gone before it rests.
float flares(float left) { return Interpolation::pow2Out.ease(left) * std::min((1 - left) * 10, 1.f); }

} // namespace

// Small ones fall faster.
ParticleRow impactSpark(float x, float y) {
    const float size = between(0.2f, 1);
    return {.image = Images::GLOW_SPARK_2,
            .life = between(0.5f, 1),
            .x = x,
            .y = y,
            .speedX = scaled(around(1500)),
            .speedY = scaled(between(0, 1000)),
            .gravity = scaled(1200 / size),
            .size = size,
            .flicker = 0.3f,
            .color = {1, 1, 1, 0.5f},
            .alpha = flares,
            .pointsAhead = true,
            .glows = true};
}

ParticleRow upgradeSpark(float x, float y) {
    const float size = between(0.5f, 2);
    return {.image = MathUtils::randomBool() ? Images::COMBAT_STRIKE_LINE_3 : Images::GLOW_SPARK_2,
            .life = between(0.5f, 1),
            .x = x,
            .y = y,
            .speedX = scaled(around(900)),
            .speedY = scaled(between(-500, 1000)),
            .gravity = scaled(3000 / size),
            .size = size * 0.6f,
            .flicker = 0.3f,
            .color = {between(0.5f, 1), between(0.4f, 0.6f), between(0, 0.2f), 1},
            .alpha = flares,
            .pointsAhead = true,
            .glows = true};
}

ParticleRow bouncingStar(float x, float y) {
    ParticleRow star = upgradeSpark(x, y);
    star.image = Images::COMBAT_TINY_STAR_2;
    star.speedY = scaled(between(500, 1000));
    star.size /= 0.6f;
    star.color = {between(0.8f, 1), between(0.6f, 0.8f), between(0, 0.6f), 1};
    return star;
}

float growsWithASwing(float left) { return Interpolation::swing.ease(1 - left); }

ParticleRow exhaustEmber(float x, float y) {
    const engine::AtlasRegion* const crumbs[] = {Images::ENV_DUST_1, Images::ENV_DUST_2, Images::ENV_DUST_3,
                                                 Images::ENV_DUST_4, Images::ENV_DUST_5, Images::ENV_DUST_6};
    constexpr Color GLOWS[] = {Color::CORAL, Color::ORANGE, Color::SCARLET};
    const float root = between(0.6f, 1.4f);
    return {.image = anyOf(crumbs),
            .life = root * root,
            .x = x + scaled(around(170)),
            .y = y + scaled(between(-220, 150)),
            .speedX = scaled(around(150)),
            .speedY = scaled(between(-100, 300)),
            .spin = around(700),
            .size = between(0.4f, 0.8f),
            .color = anyOf(GLOWS),
            .alpha = fadesLate,
            .swell = growsWithASwing};
}

} // namespace quillmarn
