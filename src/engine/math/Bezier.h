#pragma once
#include "engine/math/Vector2.h"
#include "engine/utils/EngineRuntimeException.h"

#include <vector>

namespace engine {

// The control points of a curve: two for a line, three or four for a bend.
struct Bezier {
    std::vector<Vector2> points;

    Bezier& set(std::vector<Vector2> newPoints) {
        if (newPoints.size() < 2 || newPoints.size() > 4) {
            throw EngineRuntimeException("Only first, second and third degree Bezier curves are supported.");
        }
        points = std::move(newPoints);
        return *this;
    }
};

} // namespace engine
