#pragma once
// Table-driven trigonometry, fast rounding and the random ranges of everything that is only looked at.
// Nothing of a seeded run may draw from here.
#include "compat/toInt.h"
#include "engine/math/RandomXS128.h"

#include <bit>
#include <cmath>
#include <cstdint>

namespace engine {

using compat::toInt;
using compat::toLong;

struct MathUtils {
    static constexpr float PI = 3.1415927f, HALF_PI = 1.5707964f, TWO_PI = 6.2831855f;
    static constexpr float RADIANS_TO_DEGREES = 57.295776f, DEGREES_TO_RADIANS = 0.017453292f;
    static constexpr float NEAR_ZERO_TOLERANCE = 0.000001f;

    static float sinLookup(float radians) { return sine(radians * RADIANS_TO_INDEX); }
    static float cosLookup(float radians) { return sine((radians + HALF_PI) * RADIANS_TO_INDEX); }
    static float sinDegLookup(float degrees) { return sine(degrees * DEGREES_TO_INDEX); }
    static float cosDegLookup(float degrees) { return sine((degrees + 90) * DEGREES_TO_INDEX); }
    struct SinCos {
        float sin, cos;
    };
    static SinCos sinCosDegLookup(float degrees) {
        if (!(std::abs(degrees) < 1e7f)) [[unlikely]] // below that, no index leaves the range of an int
            return {sinDegLookup(degrees), cosDegLookup(degrees)};
        return {sine(int32_t(degrees * DEGREES_TO_INDEX)), sine(int32_t((degrees + 90) * DEGREES_TO_INDEX))};
    }
    static float fastAtan2(float y, float x); // radians, off by 0.005 at most

    static RandomXS128& sharedRandom() {
        static RandomXS128 random;
        return random;
    }
    static int32_t randomIntUpTo(int32_t range) { return sharedRandom().nextInt(wrap(int64_t{range} + 1)); }
    static int32_t randomIntBetween(int32_t start, int32_t end) { // both ends included
        return wrap(int64_t{start} + sharedRandom().nextInt(wrap(int64_t{end} - start + 1)));
    }
    static int64_t randomLongBelow(int64_t range) {
        return toLong(sharedRandom().nextDouble() * static_cast<double>(range));
    }
    static bool randomBool() { return sharedRandom().nextInt(2) != 0; }
    static bool randomChance(float chance) { return sharedRandom().nextFloat() < chance; }
    static float randomUnit() { return sharedRandom().nextFloat(); }
    static float randomFloatBelow(float range) { return sharedRandom().nextFloat() * range; }
    static float randomFloatBetween(float start, float end) { // `end` may be the smaller one
        return start + sharedRandom().nextFloat() * (end - start);
    }

    static constexpr int32_t roundUpPowerOfTwo(int32_t value) {
        if (value == 0) return 1;
        if (value < 0) return 0;
        return static_cast<int32_t>(std::bit_ceil(static_cast<uint32_t>(value)));
    }
    static constexpr bool isPowerOfTwo(int32_t value) {
        return std::has_single_bit(static_cast<uint32_t>(value));
    }

    static constexpr float clampFloat(float value, float min, float max) {
        if (!(value >= min)) return min; // not-a-number too
        return value <= max ? value : max;
    }
    static constexpr float lerpFloat(float from, float to, float progress) {
        return from + (to - from) * progress;
    }

    // Good for values within 16384 of zero, which is what damage, block and positions are.
    static constexpr int32_t floorFast(float x) { return wrap(int64_t{toInt(x + 16384.0)} - 16384); }
    static constexpr int32_t ceilFast(float x) { return wrap(16384 - int64_t{toInt(16384.0 - x)}); }
    // Rounds halves up.
    static constexpr int32_t roundFast(float x) { return wrap(int64_t{toInt(x + 16384.5)} - 16384); }

    static bool isNearZero(float value) { return std::abs(value) <= NEAR_ZERO_TOLERANCE; }
    static bool isNearEqual(float a, float b) { return isNearZero(a - b); }

private:
    static constexpr int32_t SINE_TABLE_SIZE = 16384;
    static constexpr float RADIANS_TO_INDEX = SINE_TABLE_SIZE / TWO_PI,
                           DEGREES_TO_INDEX = SINE_TABLE_SIZE / 360.0f;

    struct Sin {
        float table[SINE_TABLE_SIZE];
        constexpr Sin();
    };
    static const Sin sines;
    static float sine(int32_t index) { return sines.table[index & (SINE_TABLE_SIZE - 1)]; }
    static float sine(float index) { return sine(toInt(index)); }
    static constexpr int32_t wrap(int64_t value) { return static_cast<int32_t>(value); }
};

} // namespace engine
