#pragma once

namespace platform {

// How the mouse pointer looks over the window, from the next frame on.
struct Pointer {
    enum class Shape { ARROW, HAND, NONE };
    static inline Shape shape = Shape::ARROW;
};

} // namespace platform
