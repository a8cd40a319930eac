#pragma once
#include "engine/math/Vector3.h"

#include <limits>
#include <span>
#include <string>

namespace engine {

// A box along the axes. A new one is the point 0, 0, 0; `inf` makes it empty, ready to grow by `ext`.
class BoundingBox {
public:
    const Vector3& min() const { return low; }
    const Vector3& max() const { return high; }
    Vector3 getCenter() const { return isEmpty() ? Vector3() : low.cpy().add(high).scl(0.5f); }
    Vector3 getDimensions() const { return isEmpty() ? Vector3() : high.cpy().sub(low); }

    BoundingBox& set(const Vector3& a, const Vector3& b) { return inf().ext(a).ext(b); }
    BoundingBox& set(std::span<const Vector3> points) {
        inf();
        for (const Vector3& point : points) ext(point);
        return *this;
    }
    BoundingBox& clr() { return *this = {}; }
    BoundingBox& inf() {
        constexpr float FAR = std::numeric_limits<float>::infinity();
        low = {FAR, FAR, FAR};
        high = {-FAR, -FAR, -FAR};
        return *this;
    }
    BoundingBox& ext(const Vector3& p) {
        low = {std::fmin(low.x, p.x), std::fmin(low.y, p.y), std::fmin(low.z, p.z)};
        high = {std::fmax(high.x, p.x), std::fmax(high.y, p.y), std::fmax(high.z, p.z)};
        return *this;
    }
    bool contains(const Vector3& p) const {
        return low.x <= p.x && p.x <= high.x && low.y <= p.y && p.y <= high.y && low.z <= p.z &&
               p.z <= high.z;
    }
    std::string toString() const { return "[" + low.toString() + "|" + high.toString() + "]"; }

private:
    Vector3 low, high;
    bool isEmpty() const { return low.x > high.x; }
};

} // namespace engine
