#include "game/run/vfx/campfire/CampfireParticles.h"

#include <cmath>

#include "game/base/drawing/screenTools.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

namespace {

// The scene grows with the screen until it fills it.
float inScene(float pixels) { return pixels * std::max(Settings::xScale, Settings::yScale); }

ParticleImage anySmoke() { return anyOf({Images::ENV_SMOKE_1, Images::ENV_SMOKE_2, Images::ENV_SMOKE_3}); }

Color smokeColor(float light, float alpha) { return {light * 0.85f, light * 0.75f, light, alpha}; }

float lingers(float left) { return Interpolation::fade.ease(std::min(2.5f * std::min(left, 1 - left), 1.f)); }

Color flameColor(float alpha) {
    if (AbstractDungeon::actId == "VerOvidev") return {0, between(0.6f, 1), between(0.6f, 1), alpha};
    const float main = between(0.35f, 0.75f), blue = between(0.05f, 0.25f);
    return AbstractDungeon::actId == "DurAriv" ? Color(main, 1, blue, alpha) : Color(1, main, blue, alpha);
}

ParticleRow flame() {
    const float aside = around(85); // those in the middle rise fastest
    return {.image = anyOf({Images::COMBAT_FLAME_4, Images::COMBAT_FLAME_5, Images::COMBAT_FLAME_6}),
            .life = 1.75f,
            .delay = between(0, 0.1f),
            .x = onScreenX(0.5f) + inScene(330 + aside),
            .y = AbstractDungeon::floorY() + inScene(75),
            .speedX = inScene(around(15) - aside / 4),
            .gravity = -inScene(between(90, 170) - std::abs(aside)),
            .rotation = around(10),
            .size = between(0.7f, 1.1f),
            .growth = -0.25f,
            .color = flameColor(between(0.06f, 0.2f)),
            .alpha = comesAndGoes,
            .glows = true};
}

} // namespace

CampfireBurningEffect::CampfireBurningEffect() : Particle(flame()) {}

CampfireEndingBurningEffect::CampfireEndingBurningEffect()
    : Particle({.image = anyOf({Images::GLOW_SPARK, Images::GLOW_SPARK, Images::GLOW_SPARK_2}),
                .life = 1,
                .delay = between(0, 0.1f),
                .x = onScreenX(between(0, 1)),
                .y = scaled(-100),
                .speedX = scaled(around(120)),
                .gravity = -scaled(between(1500, 3500)),
                .rotation = around(15),
                .size = between(0.3f, 0.8f),
                .flicker = 0.2f,
                .color = {1, between(0.5f, 0.9f), between(0.2f, 0.5f), 0.8f},
                .glows = true}) {}

CampfireBubbleEffect::CampfireBubbleEffect(bool wide, float x, float y)
    : Particle({.image = anySmoke(),
                .life = between(10, 20),
                .x = x + scaled(around(260)),
                .y = y + scaled(between(wide ? -480 : -200, 80)),
                .rotation = between(0, 360),
                .spin = around(15),
                .size = between(1.5f, 2.5f),
                .color = smokeColor(between(0.4f, 0.6f), 0.08f),
                .alpha = lingers}) {}

CampfireSleepScreenCoverEffect::CampfireSleepScreenCoverEffect()
    : Particle({.image = anySmoke(),
                .life = between(2, 2.5f),
                .x = onScreenX(between(-0.05f, 1.05f)),
                .y = onScreenY(between(-0.1f, 1.1f)),
                .rotation = between(0, 360),
                .spin = around(30),
                .size = between(6, 11),
                .color = smokeColor(between(0.15f, 0.3f), between(0.4f, 0.7f)),
                .alpha = lingers}) {}

} // namespace quillmarn
