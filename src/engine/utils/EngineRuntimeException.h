#pragma once
#include <stdexcept>

namespace engine {

// The engine's general failure. Where another one led to it, throw it with `std::throw_with_nested`: the log
// tells both.
class EngineRuntimeException : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

} // namespace engine
