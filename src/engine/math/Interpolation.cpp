#include "engine/math/Interpolation.h"

#include "engine/math/MathUtils.h"

#include <cmath>
#include <span>
#include <stdexcept>
#include <string>

namespace engine {
namespace {

using Shape = Interpolation::Shape;
using Families = Interpolation::Family[3]; // eased at both ends, at the start, at the end

float smooth(float a) { return a * a * (3 - 2 * a); }

// Powers are worked out in double precision, so that the last digit does not depend on the library.
float raised(float base, float exponent) {
    return static_cast<float>(base == 2 ? std::exp2(double{exponent}) : std::pow(double{base}, exponent));
}

float powIn(float a, const Shape& shape) {
    double result = 1;
    for (int i = 0; i < std::abs(shape.count); ++i) result *= a;
    return static_cast<float>(shape.count < 0 ? 1 / result : result);
}
float powOut(float a, const Shape& shape) {
    return powIn(a - 1, shape) * (shape.count % 2 == 0 ? -1 : 1) + 1;
}
float powBoth(float a, const Shape& shape) {
    if (a <= 0.5f) return powIn(a * 2, shape) / 2;
    return powIn((a - 1) * 2, shape) / (shape.count % 2 == 0 ? -2 : 2) + 1;
}

constexpr Shape exponential(float base, float power, float offset) {
    return {.base = base, .power = power, .offset = offset, .scale = 1 / (1 - offset)};
}
// From 0 to 1 while x goes from -1 to 0.
float growth(float x, const Shape& shape) {
    return (raised(shape.base, shape.power * x) - shape.offset) * shape.scale;
}
float growIn(float a, const Shape& shape) { return growth(a - 1, shape); }
float growOut(float a, const Shape& shape) { return 1 - growth(-a, shape); }
float growBoth(float a, const Shape& shape) {
    return a <= 0.5f ? growth(a * 2 - 1, shape) / 2 : (2 - growth(1 - a * 2, shape)) / 2;
}

float wobble(float b, const Shape& shape) {
    const float frequency = shape.count * (shape.count % 2 == 0 ? MathUtils::PI : -MathUtils::PI);
    return MathUtils::sinLookup(b * frequency) * raised(shape.base, shape.power * (b - 1)) * shape.scale;
}
float wobbleIn(float a, const Shape& shape) { return a >= 0.99 ? 1 : wobble(a, shape); }
float wobbleOut(float a, const Shape& shape) { return a == 0 ? 0 : 1 - wobble(1 - a, shape); }
float wobbleBoth(float a, const Shape& shape) {
    return a <= 0.5f ? wobble(a * 2, shape) / 2 : 1 - wobble((1 - a) * 2, shape) / 2;
}

float swingStart(float a, const Shape& shape) { return a * a * ((shape.scale + 1) * a - shape.scale); }
float swingEnd(float a, const Shape& shape) { return 1 - swingStart(1 - a, shape); }
float swingBoth(float a, const Shape& shape) {
    const Shape doubled{.scale = shape.scale * 2};
    return a <= 0.5f ? swingStart(a * 2, doubled) / 2 : 1 - swingStart((1 - a) * 2, doubled) / 2;
}

struct Arc {
    float width, height;
};
// The arcs of 2 to 5 bounces. The first arc is seen from its top on.
constexpr Arc ARCS[][5] = {{{0.6f * 2, 1}, {0.4f, 0.33f}},
                           {{0.4f * 2, 1}, {0.4f, 0.33f}, {0.2f, 0.1f}},
                           {{0.34f * 2, 1}, {0.34f, 0.26f}, {0.2f, 0.11f}, {0.15f, 0.03f}},
                           {{0.3f * 2, 1}, {0.3f, 0.45f}, {0.2f, 0.3f}, {0.1f, 0.15f}, {0.1f, 0.06f}}};

float bounceEnd(float a, const Shape& shape) {
    if (a == 1) return 1;
    const std::span arcs(ARCS[shape.count - 2], shape.count);
    a += arcs[0].width / 2;
    for (const auto& [width, height] : arcs) {
        if (a <= width) {
            const float way = a / width, z = 4 / width * height * way;
            return 1 - (z - z * way) * width;
        }
        a -= width;
    }
    return 1;
}
float bounceStart(float a, const Shape& shape) { return 1 - bounceEnd(1 - a, shape); }
float bounceBoth(float a, const Shape& shape) {
    const float fall = ARCS[shape.count - 2][0].width / 2;
    const auto half = [&](float x) {
        return x + fall < fall * 2 ? (x + fall) / fall - 1 : bounceEnd(x, shape);
    };
    return a <= 0.5f ? (1 - half(1 - a * 2)) / 2 : half(a * 2 - 1) / 2 + 0.5f;
}

constexpr Families POW{powBoth, powIn, powOut}, EXP{growBoth, growIn, growOut},
    ELASTIC{wobbleBoth, wobbleIn, wobbleOut}, SWING{swingBoth, swingStart, swingEnd},
    BOUNCE{bounceBoth, bounceStart, bounceEnd};
constexpr Shape EXP10 = exponential(2, 10, 0x1p-10f), EXP5 = exponential(2, 5, 0x1p-5f);
constexpr Shape wobbles(int count) { return {.count = count, .base = 2, .power = 10, .scale = 1}; }

} // namespace

Interpolation Interpolation::Pow(Side side, int power) { return {POW[side], {power}}; }
Interpolation Interpolation::Exp(Side side, float base, float power) {
    return {EXP[side], exponential(base, power, raised(base, -power))};
}
Interpolation Interpolation::Elastic(Side side, float base, float power, int bounces, float scale) {
    return {ELASTIC[side], {.count = bounces, .base = base, .power = power, .scale = scale}};
}
Interpolation Interpolation::Swing(Side side, float scale) { return {SWING[side], {.scale = scale}}; }
Interpolation Interpolation::Bounce(Side side, int bounces) {
    if (bounces < 2 || bounces > 5)
        throw std::invalid_argument("bounces cannot be < 2 or > 5: " + std::to_string(bounces));
    return {BOUNCE[side], {bounces}};
}

// Effects keep these curves in statics of their own, so they must exist before any of those.
#define CURVE(name) constinit const Interpolation Interpolation::name
CURVE(linear){[](float a) { return a; }};
CURVE(smoothStep){smooth};
CURVE(smoothStep2){[](float a) { return smooth(smooth(a)); }};
CURVE(smootherStep){[](float a) { return MathUtils::clampFloat(a * a * a * (a * (a * 6 - 15) + 10), 0, 1); }};
CURVE(pow2){powBoth, {2}};
CURVE(pow2In){powIn, {2}};
CURVE(pow2Out){powOut, {2}};
CURVE(pow2InInverse){[](float a) { return std::sqrt(a); }};
CURVE(pow2OutInverse){[](float a) { return 1 - std::sqrt(-(a - 1)); }};
CURVE(pow3){powBoth, {3}};
CURVE(pow3In){powIn, {3}};
CURVE(pow3Out){powOut, {3}};
CURVE(pow3InInverse){[](float a) { return std::cbrt(a); }};
CURVE(pow3OutInverse){[](float a) { return 1 - std::cbrt(1 - a); }};
CURVE(pow4){powBoth, {4}};
CURVE(pow4In){powIn, {4}};
CURVE(pow4Out){powOut, {4}};
CURVE(pow5){powBoth, {5}};
CURVE(pow5In){powIn, {5}};
CURVE(pow5Out){powOut, {5}};
CURVE(sine){[](float a) { return (1 - MathUtils::cosLookup(a * MathUtils::PI)) / 2; }};
CURVE(sineIn){[](float a) { return 1 - MathUtils::cosLookup(a * MathUtils::PI / 2); }};
CURVE(sineOut){[](float a) { return MathUtils::sinLookup(a * MathUtils::PI / 2); }};
CURVE(exp10){growBoth, EXP10};
CURVE(exp10In){growIn, EXP10};
CURVE(exp10Out){growOut, EXP10};
CURVE(exp5){growBoth, EXP5};
CURVE(exp5In){growIn, EXP5};
CURVE(exp5Out){growOut, EXP5};
CURVE(circle){[](float a) {
    if (a <= 0.5f) return (1 - std::sqrt(1 - a * 2 * (a * 2))) / 2;
    const float b = (a - 1) * 2;
    return (std::sqrt(1 - b * b) + 1) / 2;
}};
CURVE(circleIn){[](float a) { return 1 - std::sqrt(1 - a * a); }};
CURVE(circleOut){[](float a) { return std::sqrt(1 - (a - 1) * (a - 1)); }};
CURVE(elastic){wobbleBoth, wobbles(7)};
CURVE(elasticIn){wobbleIn, wobbles(6)};
CURVE(elasticOut){wobbleOut, wobbles(7)};
CURVE(swing){swingBoth, {.scale = 1.5f}};
CURVE(swingIn){swingStart, {.scale = 2}};
CURVE(swingOut){swingEnd, {.scale = 2}};
CURVE(bounce){bounceBoth, {4}};
CURVE(bounceIn){bounceStart, {4}};
CURVE(bounceOut){bounceEnd, {4}};
#undef CURVE

} // namespace engine
