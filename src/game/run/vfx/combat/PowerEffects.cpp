#include "game/run/vfx/combat/PowerEffects.h"

#include "game/base/core/Options.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/characters/AbstractCreature.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// ---- the icon

FlashPowerEffect::FlashPowerEffect(const AbstractPower& power)
    : icon(power.largeIcon()), texture(power.iconTexture), x(power.owner->hitbox.cX),
      y(power.owner->hitbox.cY) {
    duration = startDuration = power.owner->isGoneFromFight() ? 0 : 0.7f;
}

void FlashPowerEffect::update() {
    AbstractGameEffect::update();
    if (done) return;
    scale = Settings::scale * Interpolation::exp5In.easeBetween(1, 0.3f, duration / startDuration);
}

void FlashPowerEffect::render(SpriteBatch& batch) {
    if (duration <= 0) return;
    batch.setTint(color);
    drawGlowing(batch, [&] {
        if (!texture) return drawCentered(batch, icon, x, y, scale * 1.5f);
        for (const float size : {6.f, 5.f, 4.f, 3.5f}) drawCentered(batch, texture, x, y, scale * size);
    });
}

SilentGainPowerEffect::SilentGainPowerEffect(const AbstractPower& power) : icon(power.smallIcon()) {
    duration = startDuration = 2;
    scale = Settings::scale;
    color.a = 0.5f;
}

void SilentGainPowerEffect::update() {
    duration -= frameTime();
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

static float widthOf(const std::string& text) {
    return FontHelper::measureTextWidth(FontHelper::losePowerFont, text);
}

static void throwSpike(float x, float y, float rotation, float speedX, float speedY, const Color& color) {
    queueParticle({.image = Images::COMBAT_SPIKE,
                   .life = 0.75f,
                   .x = x,
                   .y = y,
                   .speedX = speedX,
                   .speedY = speedY,
                   .rotation = rotation + around(5),
                   .size = 0.8f,
                   .color = withAlpha(color, 0.5f),
                   .fadeIn = {0.25f, fades},
                   .fadeOut = {0.5f, fades},
                   .swell = fades,
                   .glows = true,
                   .behind = true});
}

RisingPowerText::RisingPowerText(float x, float y, std::string text, const Color& target)
    : StackedText(x, y), text(std::move(text)), target(target) {
    duration = startDuration = 2;
}

void RisingPowerText::update() {
    takePlace(widthOf(text));
    if (!std::exchange(spikesThrown, true) && !Settings::disableParticles) throwSpikes();
    const float whiteness = Interpolation::pow2In.ease(duration / startDuration);
    color = target;
    color.lerp(Color::WHITE, whiteness);
    color.a = Interpolation::exp10Out.ease(duration / 2);
    duration -= frameTime();
    done = duration <= 0;
}

void RisingPowerText::renderLine(SpriteBatch& batch) {
    FontHelper::drawTextCenteredAtScale(batch, FontHelper::losePowerFont, text, x, lineY(), color, 1);
}

PowerBuffEffect::PowerBuffEffect(float x, float y, std::string text)
    : RisingPowerText(x, y, std::move(text), Settings::GREEN_TEXT_COLOR) {}

void PowerBuffEffect::throwSpikes() {
    for (int i = 0; i < 20; ++i) {
        const float direction = i < 10 ? -1 : 1;
        throwSpike(x + scaled(between(-120, 120)), lineY() + scaled(around(10)), 90 * direction, 0,
                   direction * scaled(between(50, 200)), Settings::GREEN_TEXT_COLOR);
    }
}

PowerDebuffEffect::PowerDebuffEffect(float x, float y, std::string text)
    : RisingPowerText(x, y, std::move(text), Settings::RED_TEXT_COLOR) {}

void PowerDebuffEffect::throwSpikes() {
    for (int i = 0; i < 20; ++i) {
        const float side = i < 10 ? -1 : 1;
        throwSpike(x + side * scaled(between(0, 20)), lineY() + scaled(around(60)), between(0, 360),
                   -side * scaled(between(50, 400)), 0, Settings::RED_TEXT_COLOR);
    }
}

PowerExpireTextEffect::PowerExpireTextEffect(float x, float y, std::string text,
                                             const engine::AtlasRegion* icon, bool isStat)
    : StackedText(x, y), text(std::move(text) + " " +
                              LocalizedStrings::getUIStrings("PowerExpireTextEffect").TEXT[isStat ? 1 : 0]),
      icon(icon) {
    duration = startDuration = 2;
    scale = scaled(0.4f);
}

void PowerExpireTextEffect::update() {
    takePlace(widthOf(text) + scaled(112));
    if (!spikesThrown && !Settings::disableParticles && duration < 0.8f * startDuration) {
        spikesThrown = true;
        for (int i = 0; i < 20; ++i) {
            const float side = i < 10 ? -1 : 1;
            const float shift = i < 10 ? 70 * Settings::scale : 0;
            throwSpike(x + shift + side * scaled(between(0, 20)), lineY() + scaled(around(40)), 0,
                       -side * scaled(between(50, 400)), 0, Settings::BLUE_TEXT_COLOR);
        }
    }
    color.a = Interpolation::exp10Out.ease(duration / 2);
    duration -= frameTime();
    done = duration <= 0;
}

void PowerExpireTextEffect::renderLine(SpriteBatch& batch) {
    FontHelper::drawTextCenteredAtScale(batch, FontHelper::losePowerFont, text, x, lineY(), color, 1);
    batch.setTint(color);
    drawCentered(batch, icon, x - widthOf(text) / 2 - scaled(32), lineY(), scale);
}

} // namespace quillmarn
