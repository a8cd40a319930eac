#include "compat/LogManager.h"

#include <spdlog/sinks/stdout_sinks.h>
#include <spdlog/spdlog.h>

#include <string>

namespace compat {

namespace {
void writeLine(std::string_view prefix, std::string_view message, std::string_view cause = {}) {
    static spdlog::logger& logger = []() -> spdlog::logger& {
        auto& out = *new spdlog::logger("game", std::make_shared<spdlog::sinks::stdout_sink_mt>());
        out.set_pattern("%v");
        out.flush_on(spdlog::level::info);
        return out; // outlives every thread that still writes while the program ends
    }();
    logger.info("{}{}{}", prefix, message, cause);
}

// A failure with those that led to it.
std::string textOf(const std::exception& failure) {
    try {
        std::rethrow_if_nested(failure);
    } catch (const std::exception& cause) {
        return std::string(failure.what()) + ": " + textOf(cause);
    }
    return failure.what();
}
} // namespace

void Logger::logPlain(std::string_view message) const { writeLine("", message); }
void Logger::logInfo(std::string_view message) const { writeLine("info ", message); }
void Logger::logWarning(std::string_view message) const { writeLine("Warning: ", message); }
void Logger::logError(std::string_view message) const { writeLine("ERROR: ", message); }
void Logger::logErrorWithCause(std::string_view message, const std::exception& cause) const {
    writeLine("ERROR: ", message, textOf(cause));
}

} // namespace compat
