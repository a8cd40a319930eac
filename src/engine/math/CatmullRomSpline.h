#pragma once
#include "engine/math/Vector2.h"

#include <vector>

namespace engine {

// A smooth path through control points. An open one runs from the second point to the last but one.
class CatmullRomSpline {
public:
    CatmullRomSpline& set(std::vector<Vector2> points, bool closed) {
        controlPoints = std::move(points);
        continuous = closed;
        spanCount = static_cast<int>(controlPoints.size()) - (closed ? 0 : 3);
        return *this;
    }

    Vector2& valueAt(Vector2& out, float t) const; // t from 0 to 1 over all spans
    Vector2& valueAt(Vector2& out, int span, float u) const;

private:
    std::vector<Vector2> controlPoints;
    bool continuous = false;
    int spanCount = 0;
};

} // namespace engine
