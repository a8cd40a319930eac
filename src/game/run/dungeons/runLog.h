#pragma once
#include <fmt/format.h>

#include "compat/LogManager.h"
#include "engine/utils/Stopwatch.h"

namespace quillmarn {

template <class... Args> void logRun(fmt::format_string<Args...> line, Args&&... args) {
    compat::LogManager::obtainLogger().logInfo(fmt::format(line, std::forward<Args>(args)...));
}

template <class... Args> void logRunWarning(fmt::format_string<Args...> line, Args&&... args) {
    compat::LogManager::obtainLogger().logWarning(fmt::format(line, std::forward<Args>(args)...));
}
template <class... Args> void logRunError(fmt::format_string<Args...> line, Args&&... args) {
    compat::LogManager::obtainLogger().logError(fmt::format(line, std::forward<Args>(args)...));
}

using engine::Stopwatch;

} // namespace quillmarn
