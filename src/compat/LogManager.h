#pragma once
// The log: one line per message, whole even when several threads write. It goes to standard output until
// logToFile gives it a file. A line that cannot be written is lost, and nothing fails.
#include <exception>
#include <string>
#include <string_view>

namespace compat {

class Logger {
public:
    void logPlain(std::string_view message) const;   // without a prefix
    void logInfo(std::string_view message) const;    // "info ..."
    void logWarning(std::string_view message) const; // "Warning: ..."
    void logError(std::string_view message) const;   // "ERROR: ..."
    void logErrorWithCause(std::string_view message, const std::exception& cause) const;
};

class LogManager {
public:
    static Logger obtainLogger() { return {}; }
    // Writes the log to a file from now on; the terminal keeps only the errors. The file and the one before
    // it stay below a megabyte each. To be called before another thread writes.
    static void logToFile(const std::string& path);
};

struct ExceptionHandler {
    static void logException(const std::exception& caught, const Logger& logger = {}) {
        logger.logErrorWithCause("Exception caught: ", caught);
    }
};

} // namespace compat
