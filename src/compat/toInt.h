#pragma once
// The one way from a floating-point value to an integer: truncates, stops at the ends of the range,
// not-a-number gives 0. A plain cast is undefined beyond the range and would differ from build to build.
#include <concepts>
#include <cstdint>
#include <limits>

namespace compat {

template <std::signed_integral Int, std::floating_point Float> constexpr Int truncateTo(Float value) {
    constexpr Float low =
        static_cast<Float>(std::numeric_limits<Int>::min()); // a power of two: exact, as is -low
    if (value >= low && value < -low) return static_cast<Int>(value);
    if (value < low) return std::numeric_limits<Int>::min();
    return value >= -low ? std::numeric_limits<Int>::max() : 0;
}

constexpr int32_t toInt(std::floating_point auto value) { return truncateTo<int32_t>(value); }
constexpr int64_t toLong(std::floating_point auto value) { return truncateTo<int64_t>(value); }

} // namespace compat
