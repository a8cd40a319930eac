#pragma once
#include <fmt/format.h>

#include "compat/LogManager.h"
#include "engine/utils/TimeUtils.h"

namespace quillmarn {

template <class... Args> void logRun(fmt::format_string<Args...> line, Args&&... args) {
    compat::LogManager::obtainLogger().logInfo(fmt::format(line, std::forward<Args>(args)...));
}

struct Stopwatch {
    int64_t millis() const { return (engine::TimeUtils::nanoTime() - start) / 1'000'000; }
    const int64_t start = engine::TimeUtils::nanoTime();
};

} // namespace quillmarn
