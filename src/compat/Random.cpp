#include "compat/Random.h"

#include <atomic>
#include <chrono>
#include <stdexcept>

namespace compat::util {

Random::Random() {
    static std::atomic<uint64_t> uniquifier = 0x1ED8B55FAC9DEC;
    uint64_t before = uniquifier, unique;
    do unique = before * 0x285D320AD33FDB5;
    while (!uniquifier.compare_exchange_weak(before, unique));
    const auto now = std::chrono::steady_clock::now().time_since_epoch();
    setSeed(static_cast<int64_t>(unique) ^ std::chrono::nanoseconds(now).count());
}

int32_t Random::nextInt(int32_t bound) {
    if (bound <= 0) throw std::invalid_argument("bound must be positive");
    int32_t bits = next(31);
    if ((bound & (bound - 1)) == 0) return static_cast<int32_t>((int64_t{bound} * bits) >> 31);
    // Draws from the incomplete last stretch of the range would favour small results.
    while (int64_t{bits} - bits % bound + (bound - 1) > INT32_MAX) bits = next(31);
    return bits % bound;
}

} // namespace compat::util
