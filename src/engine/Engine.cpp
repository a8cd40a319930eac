#include "engine/Engine.h"

#include <fmt/format.h>

namespace engine {

std::string Graphics_DisplayMode::toString() const {
    return fmt::format("{}x{}, bpp: {}, hz: {}", width, height, bitsPerPixel, refreshRate);
}

std::string Graphics_BufferFormat::toString() const {
    return fmt::format(
        "r: {}, g: {}, b: {}, a: {}, depth: {}, stencil: {}, num samples: {}, coverage sampling: {}", r, g, b,
        a, depth, stencil, samples, coverageSampling ? "True" : "False");
}

} // namespace engine
