#pragma once
// What a camera sees, as eight corners and six planes.
#include "engine/math/Matrix4.h"

#include <array>
#include <string>

namespace engine {

// The points p with normal * p + d = 0. For other points that sum is their distance, positive on the side to
// which the normal points.
struct Plane {
    Vector3 normal;
    float d = 0;

    Plane() = default;
    Plane(const Vector3& normal, float d) : normal(normal.cpy().nor()), d(d) {}
    Plane(const Vector3& a, const Vector3& b, const Vector3& c) // counter-clockwise from the normal's side
        : normal(a.cpy().sub(b).crs(b.cpy().sub(c)).nor()), d(-a.dot(normal)) {}
    std::string toString() const;
};

struct Ray {
    Vector3 origin, direction;

    Ray() = default;
    Ray(const Vector3& origin, const Vector3& direction) : origin(origin), direction(direction.cpy().nor()) {}
    bool operator==(const Ray&) const = default;
    int32_t hashCode() const;
    std::string toString() const { return "ray [" + origin.toString() + ":" + direction.toString() + "]"; }
};

class Frustum {
public:
    std::array<Plane, 6> planes; // near, far, left, right, top, bottom
    std::array<Vector3, 8> corners;

    void update(const Matrix4& inverseProjectionView);
};

} // namespace engine
