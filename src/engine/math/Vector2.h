#pragma once
#include "engine/math/MathUtils.h"
#include "engine/math/clampLength.h"
#include "engine/utils/NumberUtils.h"

#include <cmath>
#include <cstdint>
#include <string>

namespace engine {

// Operations change the vector and return it; `cpy` starts a new one.
struct Vector2 {
    float x = 0, y = 0;

    Vector2 cpy() const { return *this; }
    Vector2& set(const Vector2& v) { return *this = v; }
    Vector2& set(float newX, float newY) { return *this = {newX, newY}; }
    Vector2& add(const Vector2& v) { return add(v.x, v.y); }
    Vector2& add(float dx, float dy) { return set(x + dx, y + dy); }
    Vector2& sub(const Vector2& v) { return set(x - v.x, y - v.y); }
    Vector2& scl(float factor) { return set(x * factor, y * factor); }
    Vector2& mulAdd(const Vector2& v, float factor) { return set(x + v.x * factor, y + v.y * factor); }

    float len2() const { return x * x + y * y; }
    float len() const { return std::sqrt(len2()); }
    float dst(const Vector2& v) const { return dst(v.x, v.y); }
    float dst(float toX, float toY) const { return distanceBetween(x, y, toX, toY); }
    static float distanceBetween(float x1, float y1, float x2, float y2) {
        return Vector2{x2 - x1, y2 - y1}.len();
    }

    Vector2& nor() {
        const float length = len();
        return length == 0 ? *this : set(x / length, y / length);
    }
    Vector2& clamp(float min, float max) { return clampLength(*this, min, max); }

    float angle() const { // degrees from the x axis, counter-clockwise, 0 to 360
        const float degrees = static_cast<float>(std::atan2(static_cast<double>(y), static_cast<double>(x))) *
                              MathUtils::RADIANS_TO_DEGREES;
        return degrees < 0 ? degrees + 360 : degrees;
    }
    Vector2& setAngle(float degrees) { return setAngleRad(degrees * MathUtils::DEGREES_TO_RADIANS); }
    Vector2& setAngleRad(float radians) { return set(len(), 0).rotateRad(radians); }
    Vector2& rotate(float degrees) { return rotateRad(degrees * MathUtils::DEGREES_TO_RADIANS); }
    Vector2& rotateRad(float radians) {
        const auto c = static_cast<float>(std::cos(static_cast<double>(radians)));
        const auto s = static_cast<float>(std::sin(static_cast<double>(radians)));
        return set(x * c - y * s, x * s + y * c);
    }

    // Bit for bit, as the hash code needs it: 0 and -0 differ.
    bool operator==(const Vector2& v) const { return NumberUtils::sameBits({x, y}, {v.x, v.y}); }
    int32_t hashCode() const { return NumberUtils::hashOf({x, y}); }
    std::string toString() const;
};

} // namespace engine
