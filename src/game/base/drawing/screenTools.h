#pragma once
// Short names for what nearly everything on the screen does. Meant for
// source files: a header would hand them on to all who include it.
#include "engine/Engine.h"
#include "engine/math/Interpolation.h"
#include "engine/math/MathUtils.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/drawCentered.h"

namespace quillmarn {

using engine::Interpolation;
using engine::MathUtils;

inline float frameTime() { return engine::Engine::graphics->frameDelta(); }

// Converts a length from pixels of a screen 1920 wide to those of this screen.
inline float scaled(float pixels) { return pixels * Settings::scale; }
inline float onScreenX(float share) { return share * float(Settings::screenWidth); }
inline float onScreenY(float share) { return share * float(Settings::screenHeight); }

inline float between(float low, float high) { return MathUtils::randomFloatBetween(low, high); }
inline float around(float most) { return between(-most, most); }
template <class T, size_t n> const T& anyOf(const T (&choices)[n]) {
    return choices[MathUtils::randomIntUpTo(int(n) - 1)];
}

// How strong an effect is that has this share of its time left: up to 1 and back to 0.
inline float comesAndGoes(float left) {
    return Interpolation::fade.ease(left < 0.5f ? 2 * left : 2 - 2 * left);
}

inline Color withAlpha(Color color, float alpha) {
    color.a = alpha;
    return color;
}

} // namespace quillmarn
