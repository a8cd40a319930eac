#pragma once
// Moving and fading things cover a share of what is left in each frame, and land once they are close.

namespace quillmarn {

struct MathHelper {
    static float easeCard(float current, float target);
    static float easeScale(float current, float target);
    static float easePosition(float current, float target);
    static float easeOrb(float current, float target);
    static float easeFast(float current, float target);
    static float easeHoverScale(float current, float target);
    static float easeFade(float current, float target);
    static float easeMenu(float current, float target);
    static float easeScaleFast(float current, float target);
    static float easeFadeSlow(float current, float target);
    static float easeScroll(float current, float target);

    static float stepTowards(float current, float target, float step); // at a steady pace

    static float interpolateLinear(float from, float to, float t) { return from + (to - from) * t; }
    static float fractionBetween(float from, float to, float value) { return (value - from) / (to - from); }
};

} // namespace quillmarn
