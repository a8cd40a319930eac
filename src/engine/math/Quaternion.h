#pragma once
#include "engine/utils/NumberUtils.h"

#include <cstdint>
#include <string>

namespace engine {

// A rotation if its length is 1, which `nor` restores.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    Quaternion cpy() const { return *this; }
    Quaternion& set(const Quaternion& q) { return *this = q; }
    Quaternion& set(float newX, float newY, float newZ, float newW) {
        return *this = {newX, newY, newZ, newW};
    }
    Quaternion& idt() { return *this = {}; }
    Quaternion& add(const Quaternion& q) { return set(x + q.x, y + q.y, z + q.z, w + q.w); }

    float len2() const { return x * x + y * y + z * z + w * w; }
    float len() const;
    Quaternion& nor();

    Quaternion& setFromAxis(float axisX, float axisY, float axisZ, float degrees);
    Quaternion& setFromAxisRad(float axisX, float axisY, float axisZ,
                               float radians); // a zero axis turns nothing

    bool operator==(const Quaternion& q) const {
        return NumberUtils::sameBits({x, y, z, w}, {q.x, q.y, q.z, q.w});
    }
    int32_t hashCode() const { return NumberUtils::hashOf({w, x, y, z}); }
    std::string toString() const;
};

} // namespace engine
