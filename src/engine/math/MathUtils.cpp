#include "engine/math/MathUtils.h"

namespace engine {

// Clang cannot take sines while compiling, and fills the table at start-up.
#ifdef __clang__
#pragma clang diagnostic ignored "-Winvalid-constexpr"
#endif
constexpr MathUtils::Sin::Sin() : table{} {
    for (int i = 0; i < SINE_TABLE_SIZE; ++i) {
        const float turn = (static_cast<float>(i) + 0.5f) / SINE_TABLE_SIZE; // the middle of the slice
        table[i] = static_cast<float>(std::sin(static_cast<double>(TWO_PI * turn)));
    }
    for (int quarter = 0; quarter < 4; ++quarter) {
        const float radians = static_cast<float>(quarter * 90) * DEGREES_TO_RADIANS;
        table[quarter * SINE_TABLE_SIZE / 4] = static_cast<float>(std::sin(static_cast<double>(radians)));
    }
}

// Filled at compile time where the compiler can take sines, so that it is ready before any lookup.
const MathUtils::Sin MathUtils::sines;

float MathUtils::fastAtan2(float y, float x) {
    if (x == 0) return y > 0 ? HALF_PI : y < 0 ? -HALF_PI : 0;
    const float z = y / x;
    if (std::abs(z) < 1) {
        const float atan = z / (1 + 0.28f * z * z);
        return x > 0 ? atan : atan + (y < 0 ? -PI : PI);
    }
    const float atan = HALF_PI - z / (z * z + 0.28f);
    return y < 0 ? atan - PI : atan;
}

} // namespace engine
