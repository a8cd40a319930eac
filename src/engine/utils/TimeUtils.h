#pragma once
#include <chrono>
#include <cstdint>

namespace engine {

struct TimeUtils {
    static int64_t nanoTime() { // monotonic; only differences mean something
        return std::chrono::nanoseconds(std::chrono::steady_clock::now().time_since_epoch()).count();
    }
};

} // namespace engine
