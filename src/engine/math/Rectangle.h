#pragma once
#include "engine/utils/NumberUtils.h"

#include <cstdint>
#include <string>

namespace engine {

// The corner with the smallest coordinates, and a size.
struct Rectangle {
    float x = 0, y = 0, width = 0, height = 0;

    Rectangle& set(const Rectangle& r) { return *this = r; }
    Rectangle& set(float newX, float newY, float newWidth, float newHeight) {
        return *this = {newX, newY, newWidth, newHeight};
    }
    bool contains(const Rectangle& r) const { // strictly inside: no edge may touch
        const auto inside = [](float from, float to, float low, float high) {
            return from > low && from < high && to > low && to < high;
        };
        return inside(r.x, r.x + r.width, x, x + width) && inside(r.y, r.y + r.height, y, y + height);
    }

    bool operator==(const Rectangle& r) const {
        return NumberUtils::sameBits({x, y, width, height}, {r.x, r.y, r.width, r.height});
    }
    int32_t hashCode() const { return NumberUtils::hashOf({height, width, x, y}); }
    std::string toString() const;
};

} // namespace engine
