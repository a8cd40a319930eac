#include "compat/LogManager.h"

#include <spdlog/sinks/rotating_file_sink.h>
#include <spdlog/sinks/stdout_sinks.h>
#include <spdlog/spdlog.h>

#include <memory>
#include <string>

namespace compat {

namespace {

constexpr size_t MOST_BYTES = 1 << 20;

spdlog::logger& output() {
    static spdlog::logger& logger = []() -> spdlog::logger& {
        auto& out = *new spdlog::logger("game", std::make_shared<spdlog::sinks::stdout_sink_mt>());
        out.set_pattern("%v");
        out.flush_on(spdlog::level::info);
        out.set_error_handler([](const std::string&) {}); // a full disk
        return out; // outlives every thread that still writes while the program ends
    }();
    return logger;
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

void Logger::logPlain(std::string_view message) const { output().info("{}", message); }
void Logger::logInfo(std::string_view message) const { output().info("info {}", message); }
void Logger::logWarning(std::string_view message) const { output().warn("Warning: {}", message); }
void Logger::logError(std::string_view message) const { output().error("ERROR: {}", message); }
void Logger::logErrorWithCause(std::string_view message, const std::exception& cause) const {
    output().error("ERROR: {}{}", message, textOf(cause));
}

void LogManager::logToFile(const std::string& path) {
    output().sinks().front()->set_level(spdlog::level::err);
    try {
        output().sinks().push_back(
            std::make_shared<spdlog::sinks::rotating_file_sink_mt>(path, MOST_BYTES, 1, true));
        output().set_pattern("%v");
    } catch (const spdlog::spdlog_ex& error) {
        obtainLogger().logErrorWithCause("There will be no log: ", error);
    }
}

} // namespace compat
