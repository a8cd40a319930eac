#pragma once
#include "engine/utils/TimeUtils.h"

namespace engine {

struct Stopwatch {
    int64_t millis() const { return (TimeUtils::nanoTime() - start) / 1'000'000; }
    const int64_t start = TimeUtils::nanoTime();
};

} // namespace engine
