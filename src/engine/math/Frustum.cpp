#include "engine/math/Frustum.h"

namespace engine {

void Frustum::update(const Matrix4& inverseProjectionView) {
    float points[] = {-1, -1, -1, 1, -1, -1, 1, 1, -1, -1, 1, -1, -1, -1, 1, 1, -1, 1, 1, 1, 1, -1, 1, 1};
    Matrix4::projectArray(inverseProjectionView.val, points, 0, 8, 3);
    for (int i = 0; i < 8; ++i) corners[i] = {points[3 * i], points[3 * i + 1], points[3 * i + 2]};

    static constexpr int SIDES[6][3] = {{1, 0, 2}, {4, 5, 7}, {0, 4, 3}, {5, 1, 6}, {2, 3, 6}, {4, 0, 1}};
    for (int i = 0; i < 6; ++i) {
        const auto [a, b, c] = SIDES[i];
        planes[i] = Plane(corners[a], corners[b], corners[c]);
    }
}

int32_t Ray::hashCode() const {
    return static_cast<int32_t>(73 * static_cast<uint32_t>(direction.hashCode()) +
                                static_cast<uint32_t>(origin.hashCode()) + 5329);
}

} // namespace engine
