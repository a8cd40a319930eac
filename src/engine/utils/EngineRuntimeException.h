#pragma once
#include <stdexcept>

namespace engine {

// The engine's general failure. If another led to it, use `std::throw_with_nested`, so that the log has both.
class EngineRuntimeException : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

} // namespace engine
