#include "game/run/vfx/combat/IntentEffects.h"

#include <algorithm>

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/vfx/anyPicture.h"

namespace quillmarn {

// ---- the name of a move

MoveNameEffect::MoveNameEffect(float x, float y, std::string text) : x(x), y(y), text(std::move(text)) {
    duration = startDuration = 2.5f;
    color = Settings::CREAM_COLOR;
    color.a = 0;
    done = this->text.empty();
}

void MoveNameEffect::update() {
    rise = Settings::scale * Interpolation::exp10In.easeBetween(120, 100, duration / startDuration);
    duration -= frameTime();
    color.a = duration > 2 ? Interpolation::fade.ease(1 - (duration - 2) * 2)
                           : Interpolation::fade.ease(std::min(duration, 1.f));
    done |= duration <= 0;
}

void MoveNameEffect::render(SpriteBatch& batch) {
    batch.setTint({0, 0, 0, color.a});
    drawCentered(batch, Images::COMBAT_MOVE_NAME_BG, x, y + rise, scale);
    FontHelper::drawTextCentered(batch, FontHelper::cardTitleFont, text, x, y + rise, color);
}

// ---- a move begins

static ParticleRow flashIntentParticle(const TextureRef& icon, const AbstractMonster& monster) {
    return {.image = icon,
            .life = 1,
            .x = monster.intentBox.cX,
            .y = monster.signY(),
            .size = 5,
            .color = {1, 1, 1, 0.5f},
            .alpha = fades,
            .swell = [](float left) { return smoothly(1 - left); },
            .glows = true,
            .behind = true};
}

FlashIntentEffect::FlashIntentEffect(TextureRef icon, Ref<AbstractMonster> monster)
    : Fountain({.lasts = 1, .every = 0.17f, .emit = [=](float) {
                    if (!monster->dying) queueParticle(flashIntentParticle(icon, *monster));
                }}) {}

// ---- around the icon

BuffParticleEffect::BuffParticleEffect(float x, float y)
    : Particle({.image = anyOf({Images::BUFF_VFX_1, Images::BUFF_VFX_2, Images::BUFF_VFX_3}),
                .life = 0.5f,
                .x = x + scaled(around(25)),
                .y = y + scaled(between(-20, 10)),
                .speedY = scaled(between(30, 50)),
                .rotation = around(5),
                .size = between(0.22f, 0.33f),
                .growth = 0.11f,
                .color = {1, 0.85f, 0.5f, 1},
                .alpha = smoothly,
                .glows = true,
                .behind = MathUtils::randomBool()}) {}

DebuffParticleEffect::DebuffParticleEffect(float x, float y)
    : x(x + scaled(between(-36, 36))), y(y + scaled(between(-36, 36))),
      spin(MathUtils::randomBool() ? 120.f : -120.f) {
    static int next = 0;
    const TextureRef* const images[] = {&Images::INTENT_DEBUFF_VFX_1, &Images::INTENT_DEBUFF_VFX_3,
                                        &Images::INTENT_DEBUFF_VFX_2};
    image = *images[next];
    drawBehind = next == 0;
    next = (next + 1) % 3;
    duration = 4;
    rotation = MathUtils::randomFloatBelow(360);
    color.a = 0;
    scale = 0;
}

void DebuffParticleEffect::update() {
    const float delta = frameTime();
    rotation += spin * delta;
    if (duration > 3) color.a = Interpolation::fade.ease(4 - duration);
    if (duration <= 1) {
        color.a = Interpolation::fade.ease(duration);
        scale = Settings::scale * color.a;
    } else if (duration > 2) {
        scale = Settings::scale * Interpolation::bounceOut.ease(4 - duration);
    }
    duration -= delta;
    done = duration <= 0;
}

void DebuffParticleEffect::render(SpriteBatch& batch) {
    batch.setTint(color);
    drawCentered(batch, image, x, y, scale, rotation);
}

ShieldParticleEffect::ShieldParticleEffect(float x, float y) : x(x), y(y) {
    scale = Settings::scale / 2;
    duration = 2;
    drawBehind = true;
    color.a = 0;
}

void ShieldParticleEffect::update() {
    const float delta = frameTime();
    scale += 1.1f * Settings::scale * delta;
    color.a = 0.3f * Interpolation::fade.ease(duration > 1 ? 2 - duration : duration);
    duration -= delta;
    done = duration <= 0;
}

void ShieldParticleEffect::render(SpriteBatch& batch) {
    batch.setTint(color);
    drawGlowing(batch, [&] { drawCentered(batch, Images::INTENT_DEFEND, x, y, scale); });
}

StunStarEffect::StunStarEffect(float x, float y) : x(x), y(y) {
    duration = 2;
    color = {1, 0.9f, 0.3f, 0};
    rotation = MathUtils::randomFloatBelow(360);
}

void StunStarEffect::update() {
    swingX = 30 * Settings::scale * MathUtils::cosLookup(MathUtils::PI * duration);
    swingY = 5 * Settings::scale * MathUtils::cosLookup(MathUtils::TWO_PI * duration);
    rotation -= 60 * frameTime();
    duration -= frameTime();
    // The star brightens from black to gold, and darkens again.
    const bool rises = duration > 1;
    const float left = rises ? 2 - duration : std::max(duration, 0.f);
    const float light = (rises ? Interpolation::pow4Out : Interpolation::pow2Out).ease(left);
    color = {light, 0.9f * light, 0.3f * light, Interpolation::pow5Out.ease(left)};
    done = duration <= 0;
}

void StunStarEffect::render(SpriteBatch& batch) {
    batch.setTint(color);
    drawCentered(batch, Images::COMBAT_TINY_STAR_2, x - swingX, y - swingY, scale, rotation);
}

UnknownParticleEffect::UnknownParticleEffect(float x, float y) : x(x), y(y) {
    static int next = 0;
    const int side = next - 1; // -1: left, 0: middle, 1: right
    next = (next + 1) % 3;
    duration = 1.5f;
    scale = 0.01f;
    fullScale = Settings::scale * (side == 0 ? 1.2f : 0.8f);
    if (side == 0) return;
    this->x += float(side) * 24 * Settings::scale;
    this->y -= scaled(between(6, 10));
    rotation = float(side) * -24;
    color = MathUtils::randomBool() ? Color::GOLDENROD : Color::GOLD;
    drawBehind = true;
}

void UnknownParticleEffect::update() {
    if (duration > 0.5f) scale = Interpolation::elasticOut.easeBetween(0.01f, fullScale, 1.5f - duration);
    duration -= frameTime();
    if (duration < 0.5f) color.a = std::max(0.f, duration * 2);
    done = duration <= 0;
}

void UnknownParticleEffect::render(SpriteBatch& batch) {
    batch.setTint(color);
    drawCentered(batch, Images::INTENT_UNKNOWN_L, x, y, scale, rotation);
}

// ---- the end of a fight

DeckPoofEffect::DeckPoofEffect(float x, float y, bool warmColors) {
    for (int i = 0; i < 70; ++i) {
        const float light = warmColors ? between(0.4f, 0.8f) : between(0.3f, 0.5f);
        queueParticle({.image = anySmoke(),
                       .life = 0.8f,
                       .delay = between(0, 0.2f),
                       .x = x + scaled(around(10) * around(10)), // most in the middle
                       .y = y + scaled(around(10) * around(10)),
                       .speedX = scaled(around(70)),
                       .speedY = scaled(between(-100, 300)),
                       .drag = 0.6f,
                       .rotation = between(0, 360),
                       .spin = warmColors ? around(400) : around(70) * around(70),
                       .size = between(0.1f, 0.6f),
                       .growth = 0.17f,
                       .stretchX = eitherWay(),
                       .color = warmColors ? Color(light + 0.1f, light, light - 0.2f, 1)
                                           : Color(light, 0.35f, light + 0.1f, 1),
                       .alpha = [](float left) { return poofAlpha(0.8f * left, left > 0.5f); }});
    }
}

} // namespace quillmarn
