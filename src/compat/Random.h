#pragma once
// The 48-bit generator behind seeded list shuffles. Piles, relic pools and event options are replayed from
// it, so its sequence must never change.
#include <cstdint>
#include <utility>

namespace compat::util {

class Random {
public:
    Random(); // a seed no other generator of this process has
    explicit Random(int64_t seed) { setSeed(seed); }

    void setSeed(int64_t newSeed) { seed = (static_cast<uint64_t>(newSeed) ^ MULTIPLIER) & MASK; }
    int32_t next(int bits) {
        seed = (seed * MULTIPLIER + 0xB) & MASK;
        return static_cast<int32_t>(static_cast<uint32_t>(seed >> (48 - bits)));
    }
    int32_t nextInt(int32_t bound); // in [0, bound)
    int64_t nextLong() {
        const uint64_t high = static_cast<uint64_t>(next(32)) << 32;
        return static_cast<int64_t>(high + static_cast<uint64_t>(next(32)));
    }
    float nextFloat() { return static_cast<float>(next(24)) * 0x1p-24f; }

private:
    static constexpr uint64_t MULTIPLIER = 0x5DEECE66D, MASK = (uint64_t{1} << 48) - 1;
    uint64_t seed;
};

} // namespace compat::util

namespace compat {

struct Collections {
    // Any generator with `nextInt` will do. Draws once for each element but the first, beginning at the last.
    template <class List, class Generator> static void shuffle(List& list, Generator&& random) {
        for (auto i = static_cast<int32_t>(list.size()); i > 1; --i) {
            const int32_t j = random.nextInt(i);
            std::swap(list[i - 1], list[j]);
        }
    }
};

} // namespace compat
