#pragma once
// The bits of a float as an int and back: packed colours, exact comparison, hash codes.
#include <algorithm>
#include <bit>
#include <cstdint>
#include <initializer_list>

namespace engine {

struct NumberUtils {
    static constexpr int32_t floatToIntBits(float value) { return std::bit_cast<int32_t>(value); }
    static constexpr int32_t floatToIntColor(float value) { return std::bit_cast<int32_t>(value); }
    // Drops the lowest alpha bit, so that no colour becomes a not-a-number.
    static constexpr float intToFloatColor(int32_t value) {
        return std::bit_cast<float>(static_cast<uint32_t>(value) & 0xFEFFFFFF);
    }

    static constexpr bool sameBits(std::initializer_list<float> a, std::initializer_list<float> b) {
        return std::ranges::equal(a, b, {}, floatToIntBits, floatToIntBits);
    }
    static constexpr int32_t hashOf(std::initializer_list<float> values) {
        uint32_t hash = 1;
        for (float value : values) hash = hash * 31 + std::bit_cast<uint32_t>(value);
        return static_cast<int32_t>(hash);
    }
};

} // namespace engine
