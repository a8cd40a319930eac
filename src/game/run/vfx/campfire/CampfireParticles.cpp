#include "game/run/vfx/campfire/CampfireParticles.h"

#include <cmath>

#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/VfxImages.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/anyPicture.h"

namespace quillmarn {

namespace {

// Pixels of the scene, which is scaled to fill the screen.
float inScene(float pixels) { return pixels * std::max(Settings::xScale, Settings::yScale); }

Color smokeColor(float light, float alpha) { return {light * 0.85f, light * 0.75f, light, alpha}; }

Color flameColor(float alpha) {
    if (AbstractDungeon::actId == "VerOvidev") return {0, between(0.6f, 1), between(0.6f, 1), alpha};
    const float main = between(0.35f, 0.75f), blue = between(0.05f, 0.25f);
    return AbstractDungeon::actId == "DurAriv" ? Color(blue, 0.8f, main, alpha) : Color(1, main, blue, alpha);
}

constexpr float HEARTH = 0.3f; // the size of the hearth's fire, where 1 is a bonfire

} // namespace

void Updraft::move(float delta) {
    Particle::move(delta);
    now.speedY = MathHelper::easeFadeSlow(now.speedY, fullSpeed);
}

// Flames in the middle rise fastest.
CampfireBurningEffect::CampfireBurningEffect(float aside)
    : Updraft({.image = anyTallFlame(),
               .life = 1.75f,
               .delay = between(0, 0.1f),
               .x = onScreenX(0.5f) + inScene(330 + HEARTH * aside),
               .y = AbstractDungeon::floorY() + inScene(75),
               .speedX = inScene(HEARTH * around(70)),
               .rotation = around(10),
               .size = HEARTH * between(3, 4),
               .stretchX = eitherWay(),
               .color = flameColor(between(0.06f, 0.2f)),
               .fadeIn = {0.75f},
               .fadeOut = {1},
               .swell = [](float left) { return 0.84f + 0.16f * left; },
               .glows = true},
              inScene(HEARTH * (between(250, 450) - std::abs(aside) / 2))) {}

CampfireBurningEffect::CampfireBurningEffect() : CampfireBurningEffect(around(285)) {}

CampfireEndingBurningEffect::CampfireEndingBurningEffect(float x, float drift)
    : Updraft({.image = anyOf({Images::GLOW_SPARK, Images::GLOW_SPARK, Images::GLOW_SPARK_2}),
               .life = 1,
               .delay = between(0, 0.1f),
               .x = x,
               .y = scaled(-100),
               .speedX = scaled(drift),
               .rotation = std::copysign(between(0, 15), -drift),
               .size = between(0.3f, 0.8f),
               .stretchX = eitherWay(),
               .flicker = 0.2f,
               .stamps = 2,
               .color = {1, between(0.5f, 0.9f), between(0.2f, 0.5f), 0.8f},
               .alpha = eased<Interpolation::pow2Out>,
               .glows = true},
              scaled(between(1500, 3000)) - std::abs(x - scaled(1485)) / 2) {}

CampfireEndingBurningEffect::CampfireEndingBurningEffect()
    : CampfireEndingBurningEffect(onScreenX(between(0, 1)), around(120)) {}

static ParticleRow cloud(float x, float y, float life, float fading, float size, const Color& color) {
    return {.image = anySmoke(),
            .life = life,
            .x = x,
            .y = y,
            .rotation = between(0, 360),
            .spin = around(30),
            .size = size,
            .stretchX = eitherWay(),
            .stretchY = eitherWay(),
            .color = color,
            .fadeIn = {fading},
            .fadeOut = {fading}};
}

CampfireBubbleEffect::CampfireBubbleEffect(bool wide, float x, float y)
    : Particle(cloud(x + scaled(around(300)), y + scaled(between(wide ? -480 : -200, 80)), between(10, 20), 3,
                     between(1.6f, 2.4f), smokeColor(between(0.4f, 0.6f), 0.08f))) {}

CampfireSleepScreenCoverEffect::CampfireSleepScreenCoverEffect()
    : Particle(cloud(between(scaled(-100), onScreenX(1) + scaled(100)),
                     between(scaled(-100), onScreenY(1) + scaled(100)), between(2, 2.5f), 1, between(6, 11),
                     smokeColor(between(0.15f, 0.3f), between(0.4f, 0.7f)))) {}

} // namespace quillmarn
