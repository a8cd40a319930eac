#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/combat/ImpactEffects.h"

namespace quillmarn {

// ---- what the block has kept off

BlockedNumberEffect::BlockedNumberEffect(float x, float y, int number)
    : FlyingText(std::to_string(number), x, y, 2.3f, {0.4f, 0.8f, 0.9f, 1}) {}

void BlockedNumberEffect::update() {
    const float delta = frameTime();
    wave -= 4 * delta;
    x += 2 * MathUtils::cosLookup(wave);
    y += scaled(20) * delta;
    scale = 1 + 0.5f * duration / startDuration;
    FlyingText::update();
}

BlockedWordEffect::BlockedWordEffect(AbstractCreature*, float x, float y, std::string text)
    : FlyingText(std::move(text), x, y - scaled(30), 2.3f, Color::WHITE) {}

void BlockedWordEffect::update() {
    y += scaled(12) * duration * frameTime();
    scale = 0.8f + 0.2f * duration / startDuration;
    FlyingText::update();
}

BlockImpactLineEffect::BlockImpactLineEffect(float x, float y)
    : Particle(impactLine(x, y, MathUtils::randomBool() ? Color::LIGHT_GRAY : Palette::WATER)) {}

// ---- a broken block: the halves come loose, then fall apart

constexpr float LOOSE = 0.4f, FALLING = 0.7f; // seconds

HbBlockBrokenEffect::HbBlockBrokenEffect(float x, float y) : x(x), y(y) {
    duration = LOOSE + FALLING;
    color = {0.6f, 0.93f, 0.98f, 1};
}

void HbBlockBrokenEffect::update() {
    const float delta = frameTime();
    duration -= delta;
    done = duration <= 0;
    if (duration >= FALLING) {
        apart += scaled(5) * delta;
        rotation += 5 * delta;
        return;
    }
    const float fallen = 1 - std::max(duration, 0.f) / FALLING;
    apart = scaled(15) * Interpolation::circleOut.ease(fallen);
    sunk = scaled(10) * Interpolation::fade.ease(fallen);
    rotation += 55 * delta;
    color.a = 1 - Interpolation::fade.ease(fallen);
}

void HbBlockBrokenEffect::render(SpriteBatch& batch) {
    batch.setTint(color);
    drawCentered(batch, Images::COMBAT_BLOCK_L, x - apart, y - sunk, scale, rotation);
    drawCentered(batch, Images::COMBAT_BLOCK_R, x + apart, y - sunk, scale, -rotation);
}

} // namespace quillmarn
