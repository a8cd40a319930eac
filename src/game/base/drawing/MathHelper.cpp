#include "game/base/drawing/MathHelper.h"

#include "engine/Engine.h"
#include "engine/math/MathUtils.h"
#include "game/base/core/Settings.h"

#include <algorithm>
#include <cmath>

namespace quillmarn {

namespace {

constexpr float SCALE_SNAP = 0.003f, FADE_SNAP = 0.01f;

float ease(float current, float target, float speed, float snap) {
    if (current == target) return target;
    // A long frame must not carry the value past the target.
    const float share = std::min(engine::Engine::graphics->frameDelta() * speed, 1.0f);
    const float value = engine::MathUtils::lerpFloat(current, target, share);
    return std::abs(value - target) < snap ? target : value;
}

} // namespace

float MathHelper::easeCard(float current, float target) {
    return ease(current, target, 6, Settings::CARD_SNAP_THRESHOLD);
}
float MathHelper::easeScale(float current, float target) { return ease(current, target, 7.5f, SCALE_SNAP); }
float MathHelper::easePosition(float current, float target) {
    return ease(current, target, 9, Settings::UI_SNAP_THRESHOLD);
}
float MathHelper::easeOrb(float current, float target) {
    return ease(current, target, 6, Settings::UI_SNAP_THRESHOLD);
}
float MathHelper::easeFast(float current, float target) {
    return ease(current, target, 20, Settings::UI_SNAP_THRESHOLD);
}
float MathHelper::easeHoverScale(float current, float target) { return ease(current, target, 8, SCALE_SNAP); }
float MathHelper::easeFade(float current, float target) { return ease(current, target, 12, FADE_SNAP); }
float MathHelper::easeMenu(float current, float target) { return easeHoverScale(current, target); }
float MathHelper::easeScaleFast(float current, float target) { return ease(current, target, 12, SCALE_SNAP); }
float MathHelper::easeFadeSlow(float current, float target) { return ease(current, target, 3, FADE_SNAP); }
float MathHelper::easeScroll(float current, float target) {
    return ease(current, target, 10, Settings::UI_SNAP_THRESHOLD);
}

float MathHelper::stepTowards(float current, float target, float step) {
    return current < target ? std::min(current + step, target) : std::max(current - step, target);
}

} // namespace quillmarn
