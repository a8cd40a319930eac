#include "game/vfx/PowerEffects.h"

#include "engine/Engine.h"
#include "engine/math/Interpolation.h"
#include "engine/math/MathUtils.h"
#include "game/core/AbstractCreature.h"
#include "game/core/Settings.h"
#include "game/helpers/FontHelper.h"
#include "game/helpers/ImageMaster.h"
#include "game/localization/LocalizedStrings.h"
#include "game/powers/AbstractPower.h"
#include "game/vfx/drawCentered.h"

namespace quillmarn {

using engine::Interpolation;
using engine::MathUtils;

namespace {

float frameDelta() { return engine::Engine::graphics->frameDelta(); }
float between(float from, float to) { return MathUtils::randomFloatBetween(from, to) * Settings::scale; }

void spike(float x, float y, float angle, float speedX, float speedY, const Color& color) {
    queueEffect(make<FlyingSpikeEffect>(x, y, angle, speedX, speedY, color));
}

} // namespace

// ---- the icon

FlashPowerEffect::FlashPowerEffect(const AbstractPower& power) : icon(power.largeIcon()) {
    if (!power.owner->isGoneFromFight()) {
        x = power.owner->hitbox.cX;
        y = power.owner->hitbox.cY;
    }
    duration = startDuration = 0.7f;
    scale = Settings::scale;
}

void FlashPowerEffect::update() {
    AbstractGameEffect::update();
    scale = Settings::scale * Interpolation::exp5In.easeBetween(1, 0.3f, duration / startDuration);
}

void FlashPowerEffect::render(SpriteBatch& batch) {
    batch.setTint(color);
    drawGlowing(batch, [&] { drawCentered(batch, icon, x, y, scale * 3); });
}

SilentGainPowerEffect::SilentGainPowerEffect(const AbstractPower& power) : icon(power.smallIcon()) {
    duration = startDuration = 2;
    scale = Settings::scale;
    color.a = 0.5f;
}

void SilentGainPowerEffect::update() {
    duration -= frameDelta();
    if (duration > 0.5f)
        scale = Settings::scale * Interpolation::exp5Out.easeBetween(3, 1, (2 - duration) / 1.5f);
    else
        color.a = Interpolation::fade.easeBetween(0.5f, 0, 1 - duration);
    done = duration <= 0;
}

void SilentGainPowerEffect::renderAt(SpriteBatch& batch, float x, float y) {
    batch.setTint(color);
    drawGlowing(batch, [&] { drawCentered(batch, icon, x, y, scale); });
}

GainPowerEffect::GainPowerEffect(AbstractPower& power) : SilentGainPowerEffect(power) {
    power.playAppliedSound();
}

// ---- texts

RisingPowerText::RisingPowerText(float x, float y, std::string text, const Color& target)
    : x(x), y(y), text(std::move(text)), target(target) {
    duration = startDuration = 2;
}

void RisingPowerText::update() {
    if (!std::exchange(spikesThrown, true) && !Settings::disableParticles) throwSpikes();
    rise = Settings::scale * Interpolation::exp10In.easeBetween(100, 60, duration / 2);
    const float whiteness = Interpolation::pow2In.ease(duration / startDuration);
    color = target;
    color.lerp(Color::WHITE, whiteness);
    color.a = Interpolation::exp10Out.ease(duration / 2);
    duration -= frameDelta();
    done = duration <= 0;
}

void RisingPowerText::render(SpriteBatch& batch) {
    FontHelper::drawTextCenteredAtScale(batch, FontHelper::losePowerFont, text, x, y + rise, color, 1.25f);
}

PowerBuffEffect::PowerBuffEffect(float x, float y, std::string text)
    : RisingPowerText(x, y, std::move(text), Settings::GREEN_TEXT_COLOR) {}

void PowerBuffEffect::throwSpikes() {
    for (int i = 0; i < 20; ++i) {
        const float direction = i < 10 ? -1 : 1;
        spike(x + between(-120, 120), y + between(90, 110), 90 * direction, 0, direction * between(50, 200),
              Settings::GREEN_TEXT_COLOR);
    }
}

PowerDebuffEffect::PowerDebuffEffect(float x, float y, std::string text)
    : RisingPowerText(x, y, std::move(text), Settings::RED_TEXT_COLOR) {}

void PowerDebuffEffect::throwSpikes() {
    for (int i = 0; i < 20; ++i) {
        const float side = i < 10 ? -1 : 1;
        spike(x + side * between(0, 20), y + between(40, 160), MathUtils::randomFloatBelow(360),
              -side * between(50, 400), 0, Settings::RED_TEXT_COLOR);
    }
}

PowerExpireTextEffect::PowerExpireTextEffect(float x, float y, std::string text,
                                             const engine::AtlasRegion* icon)
    : x(x - 64 * Settings::scale), y(y), text(std::move(text)), icon(icon) {
    duration = startDuration = 2;
    scale = 0.7f * Settings::scale;
}

void PowerExpireTextEffect::update() {
    if (!spikesThrown && !Settings::disableParticles && duration < 0.8f * startDuration) {
        spikesThrown = true;
        for (int i = 0; i < 20; ++i) {
            const float side = i < 10 ? -1 : 1;
            const float shift = i < 10 ? 70 * Settings::scale : 0;
            spike(x + shift + side * between(0, 20), y + between(80, 160), 0, -side * between(50, 400), 0,
                  Settings::BLUE_TEXT_COLOR);
        }
    }
    rise = Settings::scale * Interpolation::exp10In.easeBetween(160, 80, duration / 2);
    color.a = Interpolation::exp10Out.ease(duration / 2);
    duration -= frameDelta();
    done = duration <= 0;
}

void PowerExpireTextEffect::render(SpriteBatch& batch) {
    const float s = Settings::scale;
    FontHelper::drawText(batch, FontHelper::losePowerFont, text, x, y + rise, color);
    FontHelper::drawText(batch, FontHelper::losePowerFont,
                         LocalizedStrings::getUIStrings("PowerExpireTextEffect").TEXT[0], x,
                         y + rise - 40 * s, color);
    batch.setTint(color);
    drawGlowing(batch, [&] { drawCentered(batch, icon, x - 64 * s, y + rise - 30 * s, scale); });
}

// ---- spikes

FlyingSpikeEffect::FlyingSpikeEffect(float x, float y, float angle, float speedX, float speedY,
                                     const Color& tint)
    : x(x), y(y), speedX(speedX), speedY(speedY) {
    duration = 0.75f;
    rotation = angle + MathUtils::randomFloatBetween(-5, 5);
    color = tint;
    color.a = 0;
    drawBehind = true;
    scale = 0.01f;
}

void FlyingSpikeEffect::update() {
    const float delta = frameDelta();
    scale = duration * 2 * Settings::scale;
    x += speedX * delta;
    y += speedY * delta;
    duration -= delta;
    color.a = std::max(0.f, duration > 0.5f ? (0.75f - duration) * 2 : duration);
    done = duration <= 0;
}

void FlyingSpikeEffect::render(SpriteBatch& batch) {
    batch.setTint(color);
    drawGlowing(batch, [&] { drawCentered(batch, ImageMaster::COMBAT_SPIKE, x, y, scale, rotation); });
}

} // namespace quillmarn
