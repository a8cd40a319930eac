#pragma once
#include "engine/math/clampLength.h"
#include "engine/utils/NumberUtils.h"

#include <cmath>
#include <cstdint>
#include <string>

namespace engine {

class Matrix4;

// Operations change the vector and return it; `cpy` starts a new one.
struct Vector3 {
    float x = 0, y = 0, z = 0;

    Vector3 cpy() const { return *this; }
    Vector3& set(const Vector3& v) { return *this = v; }
    Vector3& set(float newX, float newY, float newZ) { return *this = {newX, newY, newZ}; }
    Vector3& add(const Vector3& v) { return add(v.x, v.y, v.z); }
    Vector3& add(float dx, float dy, float dz) { return set(x + dx, y + dy, z + dz); }
    Vector3& add(float value) { return add(value, value, value); }
    Vector3& sub(const Vector3& v) { return sub(v.x, v.y, v.z); }
    Vector3& sub(float dx, float dy, float dz) { return set(x - dx, y - dy, z - dz); }
    Vector3& sub(float value) { return sub(value, value, value); }
    Vector3& scl(float factor) { return set(x * factor, y * factor, z * factor); }
    Vector3& mulAdd(const Vector3& v, float factor) {
        return set(x + v.x * factor, y + v.y * factor, z + v.z * factor);
    }
    Vector3& mul(const Matrix4& matrix); // as a point: moved too, but not divided by w

    float len2() const { return x * x + y * y + z * z; }
    float len() const { return std::sqrt(len2()); }
    float dst(const Vector3& v) const { return Vector3{v.x - x, v.y - y, v.z - z}.len(); }
    float dot(const Vector3& v) const { return x * v.x + y * v.y + z * v.z; }
    Vector3& crs(const Vector3& v) { return set(y * v.z - z * v.y, z * v.x - x * v.z, x * v.y - y * v.x); }

    Vector3& nor() {
        const float length2 = len2();
        return length2 == 0 || length2 == 1 ? *this : scl(1 / std::sqrt(length2));
    }
    Vector3& clamp(float min, float max) { return clampLength(*this, min, max); }

    // Bit for bit, as the hash code needs it: 0 and -0 differ.
    bool operator==(const Vector3& v) const { return NumberUtils::sameBits({x, y, z}, {v.x, v.y, v.z}); }
    int32_t hashCode() const { return NumberUtils::hashOf({x, y, z}); }
    std::string toString() const;
};

} // namespace engine
