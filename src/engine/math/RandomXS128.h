#pragma once
// The xorshift128+ generator. Seeded runs replay from it, so no draw may change: each takes exactly one step.
#include <cstdint>
#include <stdexcept>

namespace engine {

class RandomXS128 {
public:
    RandomXS128(); // with a random seed
    explicit RandomXS128(int64_t seed) {
        seed0 = mix(seed == 0 ? uint64_t{1} << 63 : static_cast<uint64_t>(seed));
        seed1 = mix(seed0);
    }

    // The low bits of a step.
    int32_t next(int bits) { return static_cast<int32_t>(step() & ~(~uint64_t{0} << (bits & 63))); }
    int64_t nextLong() { return static_cast<int64_t>(step()); }
    int64_t nextLongBelow(int64_t bound) { // in [0, bound)
        if (bound <= 0) throw std::invalid_argument("n must be positive");
        return static_cast<int64_t>((step() >> 1) % static_cast<uint64_t>(bound));
    }
    int32_t nextInt(int32_t bound) { return static_cast<int32_t>(nextLongBelow(bound)); }
    double nextDouble() { return static_cast<double>(step() >> 11) * 0x1p-53; }
    float nextFloat() { return static_cast<float>(step() >> 40) * 0x1p-24f; }
    bool nextBool() { return step() & 1; }

    RandomXS128& setState(int64_t state0, int64_t state1) {
        seed0 = static_cast<uint64_t>(state0);
        seed1 = static_cast<uint64_t>(state1);
        return *this;
    }

private:
    uint64_t seed0, seed1;

    uint64_t step() {
        uint64_t s1 = seed0;
        const uint64_t s0 = seed1;
        seed0 = s0;
        s1 ^= s1 << 23;
        seed1 = s1 ^ s0 ^ (s1 >> 17) ^ (s0 >> 26);
        return seed1 + s0;
    }
    static uint64_t mix(uint64_t x) {
        x = (x ^ (x >> 33)) * 0xFF51AFD7ED558CCD;
        x = (x ^ (x >> 33)) * 0xC4CEB9FE1A85EC53;
        return x ^ (x >> 33);
    }
};

} // namespace engine
