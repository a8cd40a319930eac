#include "game/run/vfx/sparks.h"

#include <cmath>

#include "game/base/drawing/VfxImages.h"
#include "game/run/vfx/anyPicture.h"

namespace quillmarn {

Bouncing::Bouncing(const ParticleRow& row) : Particle(row), floor(scaled(between(100, 250))) {}

void Bouncing::move(float delta) {
    Particle::move(delta);
    if (now.y >= floor) return;
    now.y = floor;
    now.speedX *= 1.1f;
    now.speedY *= -0.75f;
}

// Small sparks fall faster.
ParticleRow impactSpark(float x, float y) {
    const float size = between(0.2f, 1), life = between(0.5f, 1);
    return {.image = Images::GLOW_SPARK_2,
            .life = life,
            .x = x,
            .y = y,
            .speedX = scaled(around(1500)),
            .speedY = scaled(between(0, 1000)),
            .gravity = scaled(1200 / size),
            .size = size,
            .flicker = 0.3f,
            .stamps = 2,
            .color = {1, 1, 1, 0.5f},
            .fadeIn = {life - 0.9f}, // all but the longest-lived are there at once
            .fadeOut = {1, eased<Interpolation::pow2Out>},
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
            .stamps = 2,
            .color = {between(0.8f, 1), between(0.4f, 0.6f), between(0, 0.2f), 1},
            .fadeOut = {1, flashes},
            .pointsAhead = true,
            .glows = true};
}

ParticleRow bouncingStar(float x, float y) {
    ParticleRow star = upgradeSpark(x, y);
    star.image = Images::COMBAT_TINY_STAR_2;
    star.speedY = scaled(between(500, 1000));
    star.size /= 0.6f;
    star.flicker = star.flickerY = 0.2f;
    star.color = {between(0.8f, 1), between(0.6f, 0.8f), between(0, 0.6f), 1};
    return star;
}

ParticleRow shineSparkle(float x, float y, float reach, float size) {
    size *= between(0.8f, 1.2f);
    return {.image = Images::SHINE_2,
            .life = between(0.9f, 1.2f),
            .x = x + scaled(around(reach)),
            .y = y + scaled(around(reach)),
            .rotation = around(5),
            .size = size,
            .flickerY = 0.4f,
            .color = {1, between(0.7f, 1), 0.4f, 0.6f},
            .alpha = twinkles,
            .glows = true,
            .behind = MathUtils::randomChance(size - 0.3f)};
}

float twinkles(float left) {
    return left > 0.5f ? 1 - Interpolation::pow3In.ease(2 * left - 1) : Interpolation::pow3In.ease(2 * left);
}

// ---- crumbs

static float growsWithASwing(float left) { return Interpolation::swing.easeBetween(0.01f, 1, 1 - left); }

void Speck::draw(SpriteBatch& batch) {
    if (const engine::AtlasRegion* const crumb = now.image.region)
        batch.drawRegionTransformed(crumb, now.x, now.y, crumb->offsetX, crumb->offsetY,
                                    float(crumb->packedWidth), float(crumb->packedHeight), scale, scale,
                                    rotation);
}

ExhaustEmberEffect::ExhaustEmberEffect(float x, float y)
    : Speck({.image = anySpeck(),
             .life = std::pow(between(0.6f, 1.4f), 2.f),
             .x = x + scaled(around(170)),
             .y = y + scaled(between(-220, 150)),
             .speedX = scaled(around(150)),
             .speedY = scaled(between(-100, 300)),
             .spin = around(700),
             .size = between(0.4f, 0.8f),
             .color = anyOf({Color::CORAL, Color::ORANGE, Color::SCARLET}),
             .fadeOut = {0.5f, fades},
             .swell = growsWithASwing}) {}

void ExhaustEmberEffect::draw(SpriteBatch& batch) {
    Speck::draw(batch);
    batch.setTint(withAlpha(color, color.a / 3));
    drawGlowing(batch, [&] { Speck::draw(batch); });
}

// ---- smoke

// Smoke that trembles, turns and swells as it rises.
static ParticleRow risingBlur(float x, float y, float bigSize, float smallSize, const Color& color) {
    const bool isBig = MathUtils::randomBool();
    return {.image = isBig ? Images::EXHAUST_BIG_BLUR : Images::EXHAUST_SMALL_BLUR,
            .life = isBig ? between(0.9f, 1.2f) : between(0.6f, 1.4f),
            .x = x,
            .y = y,
            .speedY = scaled(between(60, 300)),
            .tremble = 2,
            .rotation = between(0, 360),
            .spin = around(250),
            .size = isBig ? bigSize : smallSize,
            .color = color,
            .fadeOut = {1 / 3.f, fades},
            .swell = growsWithASwing};
}

ParticleRow exhaustBlur(float x, float y) {
    const float shade = between(0.1f, 0.4f);
    return risingBlur(x + scaled(around(150)), y + scaled(between(-240, 150)), between(0.5f, 1.3f),
                      between(0.3f, 1), {shade, shade, shade + 0.05f, 1});
}

ParticleRow genericSmoke(float x, float y) {
    const float red = between(0.4f, 0.6f);
    ParticleRow smoke =
        risingBlur(x, y, between(0.9f, 1.3f), between(0.7f, 1), {red, red - 0.05f, red - 0.1f, 0.5f});
    smoke.alpha = [](float left) { return left < 0.5f ? 1.f : 0.f; };
    return smoke;
}

// A puff that begins to fade after a tenth of a second, long before it has its full size.
static ParticleRow puff(float x, float y, float spread, float size, const Color& color) {
    const float fading = std::min(1 / between(1, 4), 0.7f);
    return {.image = Images::EXHAUST_BIG_BLUR,
            .life = 0.1f + fading,
            .x = x + scaled(around(spread)),
            .y = y + scaled(around(75)),
            .rotation = between(0, 360),
            .size = size,
            .color = color,
            .fadeOut = {fading, fades},
            .swellIn = {between(1, 1.5f), eased<Interpolation::swingOut>}};
}

ParticleRow fastSmoke(float x, float y) {
    const float shade = between(0.4f, 0.9f), drift = around(140);
    ParticleRow smoke = puff(x, y, 75, between(1, 1.5f), {shade + 0.1f, shade + 0.1f, shade + 0.05f, 1});
    smoke.speedX = scaled(drift);
    smoke.speedY = scaled(between(50, 400));
    smoke.gravity = scaled(between(1, 3));
    smoke.spin = 2 * drift;
    return smoke;
}

ParticleRow fastDarkSmoke(float x, float y) {
    const float shade = between(0, 0.1f);
    return puff(x, y, 100, between(0.5f, 2), {shade + 0.15f, shade + 0.1f, shade + 0.05f, 1});
}

} // namespace quillmarn
