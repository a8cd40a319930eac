#pragma once
// A line per message on standard output, whole even when several threads write. Where nobody takes it, it is
// lost, and nothing else.
#include <exception>
#include <string_view>

namespace compat {

class Logger {
public:
    void logPlain(std::string_view message) const;   // as it is
    void logInfo(std::string_view message) const;    // "info ..."
    void logWarning(std::string_view message) const; // "Warning: ..."
    void logError(std::string_view message) const;   // "ERROR: ..."
    void logErrorWithCause(std::string_view message, const std::exception& cause) const;
};

class LogManager {
public:
    static Logger obtainLogger() { return {}; }
};

} // namespace compat
