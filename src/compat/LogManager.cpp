#include "compat/LogManager.h"

#include <spdlog/sinks/base_sink.h>
#include <spdlog/sinks/stdout_sinks.h>
#include <spdlog/spdlog.h>

#include <cstdio>
#include <memory>
#include <mutex>
#include <string>

namespace compat {

namespace {

constexpr size_t MOST_BYTES = 1 << 20;

spdlog::logger& output() {
    static spdlog::logger& logger = []() -> spdlog::logger& {
        auto& out = *new spdlog::logger("game", std::make_shared<spdlog::sinks::stdout_sink_mt>());
        out.set_pattern("%v");
        out.flush_on(spdlog::level::info);
        out.set_error_handler([](const std::string&) {}); // ignores errors, such as a full disk
        return out; // never destroyed: threads may still write while the program ends
    }();
    return logger;
}

// While no file can be opened, lines are lost and nothing fails.
class LogFile final : public spdlog::sinks::base_sink<std::mutex> {
public:
    explicit LogFile(const std::string& path)
        : path(path), pathBefore(path.substr(0, path.rfind('.')) + ".1" + path.substr(path.rfind('.'))) {
        startAnew();
    }

private:
    void sink_it_(const spdlog::details::log_msg& message) override {
        spdlog::memory_buf_t line;
        formatter_->format(message, line);
        if (!file || size + line.size() > MOST_BYTES) startAnew();
        if (file) size += std::fwrite(line.data(), 1, line.size(), file.get());
    }
    void flush_() override {
        if (file) std::fflush(file.get());
    }
    void startAnew() {
        file.reset();
        std::rename(path.c_str(), pathBefore.c_str());
        file.reset(std::fopen(path.c_str(), "we"));
        size = 0;
    }

    const std::string path, pathBefore;
    std::unique_ptr<FILE, int (*)(FILE*)> file{nullptr, std::fclose};
    size_t size = 0;
};

// The failure's text, then those of the failures that led to it.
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
    output().sinks().push_back(std::make_shared<LogFile>(path));
    output().set_pattern("%v");
}

} // namespace compat
