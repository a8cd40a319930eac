#include "engine/math/Interpolation.h"

#include "engine/math/MathUtils.h"

#include <cmath>

namespace engine {
namespace {

// In double precision, so that the last digit does not depend on the library.
float powerOfTwo(float x) { return static_cast<float>(std::exp2(static_cast<double>(x))); }

template <int POWER> float power(float x) {
    double result = x;
    for (int i = 1; i < POWER; ++i) result *= x;
    return static_cast<float>(result);
}

float smooth(float a) { return a * a * (3 - 2 * a); }

template <int POWER> float powBoth(float a) {
    if (a <= 0.5f) return power<POWER>(a * 2) / 2;
    return power<POWER>((a - 1) * 2) / (POWER % 2 == 0 ? -2 : 2) + 1;
}
template <int POWER> float powOut(float a) { return power<POWER>(a - 1) * (POWER % 2 == 0 ? -1 : 1) + 1; }

// From 0 to 1 while the exponent goes from -POWER to 0.
template <int POWER> float growth(float exponent) {
    constexpr float OFFSET = 1.0f / (1 << POWER), SCALE = 1 / (1 - OFFSET);
    return (powerOfTwo(exponent) - OFFSET) * SCALE;
}
template <int POWER> float expIn(float a) { return growth<POWER>(POWER * (a - 1)); }
template <int POWER> float expOut(float a) { return 1 - growth<POWER>(-POWER * a); }
template <int POWER> float expBoth(float a) {
    const float exponent = POWER * (a * 2 - 1);
    return a <= 0.5f ? growth<POWER>(exponent) / 2 : (2 - growth<POWER>(-exponent)) / 2;
}

// An odd count starts downwards.
constexpr float SEVEN_BOUNCES = 7 * -MathUtils::PI, SIX_BOUNCES = 6 * MathUtils::PI;

float elasticHalf(float b) { return MathUtils::sinLookup(b * SEVEN_BOUNCES) * powerOfTwo(10 * (b - 1)); }

float swingStart(float a, float scale) { return a * a * ((scale + 1) * a - scale); }
float swingEnd(float a, float scale) { return a * a * ((scale + 1) * a + scale); }

constexpr struct {
    float width, height;
} BOUNCES[] = {{0.34f * 2, 1}, {0.34f, 0.26f}, {0.2f, 0.11f}, {0.15f, 0.03f}};

float bounceOnce(float a) {
    if (a == 1) return 1;
    a += BOUNCES[0].width / 2;
    float width = 0, height = 0;
    for (const auto& bounce : BOUNCES) {
        width = bounce.width;
        if (a <= width) {
            height = bounce.height;
            break;
        }
        a -= width;
    }
    a /= width;
    const float z = 4 / width * height * a;
    return 1 - (z - z * a) * width;
}
float bounceHalf(float x) {
    const float fall = BOUNCES[0].width / 2;
    return x + fall < BOUNCES[0].width ? (x + fall) / fall - 1 : bounceOnce(x);
}

} // namespace

// Effects keep these curves in statics of their own, so they must exist before any of those.
#define CURVE(name) constinit const Interpolation Interpolation::name
CURVE(linear){[](float a) { return a; }};
CURVE(smoothStep){smooth};
CURVE(smoothStep2){[](float a) { return smooth(smooth(a)); }};
CURVE(smootherStep){[](float a) { return MathUtils::clampFloat(a * a * a * (a * (a * 6 - 15) + 10), 0, 1); }};
CURVE(pow2){powBoth<2>};
CURVE(pow2In){power<2>};
CURVE(pow2Out){powOut<2>};
CURVE(pow2InInverse){[](float a) { return std::sqrt(a); }};
CURVE(pow2OutInverse){[](float a) { return 1 - std::sqrt(-(a - 1)); }};
CURVE(pow3){powBoth<3>};
CURVE(pow3In){power<3>};
CURVE(pow3Out){powOut<3>};
CURVE(pow4){powBoth<4>};
CURVE(pow4In){power<4>};
CURVE(pow4Out){powOut<4>};
CURVE(pow5){powBoth<5>};
CURVE(pow5In){power<5>};
CURVE(pow5Out){powOut<5>};
CURVE(sine){[](float a) { return (1 - MathUtils::cosLookup(a * MathUtils::PI)) / 2; }};
CURVE(sineIn){[](float a) { return 1 - MathUtils::cosLookup(a * MathUtils::PI / 2); }};
CURVE(sineOut){[](float a) { return MathUtils::sinLookup(a * MathUtils::PI / 2); }};
CURVE(exp10){expBoth<10>};
CURVE(exp10In){expIn<10>};
CURVE(exp10Out){expOut<10>};
CURVE(exp5){expBoth<5>};
CURVE(exp5In){expIn<5>};
CURVE(exp5Out){expOut<5>};
CURVE(circle){[](float a) {
    if (a <= 0.5f) return (1 - std::sqrt(1 - a * 2 * (a * 2))) / 2;
    const float b = (a - 1) * 2;
    return (std::sqrt(1 - b * b) + 1) / 2;
}};
CURVE(circleIn){[](float a) { return 1 - std::sqrt(1 - a * a); }};
CURVE(circleOut){[](float a) { return std::sqrt(1 - (a - 1) * (a - 1)); }};
CURVE(elastic){[](float a) { return a <= 0.5f ? elasticHalf(a * 2) / 2 : 1 - elasticHalf((1 - a) * 2) / 2; }};
CURVE(elasticIn){
    [](float a) { return a >= 0.99 ? 1 : MathUtils::sinLookup(SIX_BOUNCES * a) * powerOfTwo(10 * (a - 1)); }};
CURVE(elasticOut){[](float a) { return a == 0 ? 0 : 1 - elasticHalf(1 - a); }};
CURVE(swing){[](float a) { return a <= 0.5f ? swingStart(a * 2, 3) / 2 : swingEnd((a - 1) * 2, 3) / 2 + 1; }};
CURVE(swingIn){[](float a) { return swingStart(a, 2); }};
CURVE(swingOut){[](float a) { return swingEnd(a - 1, 2) + 1; }};
CURVE(bounce){
    [](float a) { return a <= 0.5f ? (1 - bounceHalf(1 - a * 2)) / 2 : bounceHalf(a * 2 - 1) / 2 + 0.5f; }};
CURVE(bounceIn){[](float a) { return 1 - bounceOnce(1 - a); }};
CURVE(bounceOut){bounceOnce};
#undef CURVE

} // namespace engine
