#pragma once
#include <cmath>

namespace platform {

// The game draws, and is pointed at, in pixels of the window's first size. When the window gets another size,
// the whole picture is scaled to fit and stands in its middle.
struct Picture {
    static inline float scale = 1;
    static inline int x = 0, y = 0; // between the window's edges and the picture's

    static int scaled(int length) { return int(std::lround(float(length) * scale)); }
    // Turns a place in the window into one in the picture.
    static int across(int windowX) { return int(std::floor(float(windowX - x) / scale)); }
    static int down(int windowY) { return int(std::floor(float(windowY - y) / scale)); }
};

} // namespace platform
