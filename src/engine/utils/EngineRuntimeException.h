#pragma once
#include <stdexcept>
#include <string>

namespace engine {

// The engine's general failure. `cause` is the text of the failure behind it, or empty.
class EngineRuntimeException : public std::runtime_error {
public:
    using runtime_error::runtime_error;
    static EngineRuntimeException withCause(const std::string& message, const std::exception& cause) {
        EngineRuntimeException failure(message);
        failure.causeText = cause.what();
        return failure;
    }
    const std::string& cause() const { return causeText; }

private:
    std::string causeText;
};

} // namespace engine
