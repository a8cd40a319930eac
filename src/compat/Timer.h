#pragma once
#include <chrono>
#include <cstdint>

namespace compat::timer {

inline int64_t steadyNanos() {
    return std::chrono::steady_clock::now().time_since_epoch() / std::chrono::nanoseconds(1);
}

// Nanoseconds of a clock that never goes back; only differences mean something.
// Tests that need frames of a fixed length put their own clock here.
inline int64_t (*nanoTime)() = steadyNanos;

} // namespace compat::timer
