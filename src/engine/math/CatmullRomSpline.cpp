#include "engine/math/CatmullRomSpline.h"

#include <stdexcept>

namespace engine {

Vector2& CatmullRomSpline::valueAt(Vector2& out, float t) const {
    const float place = t * static_cast<float>(spanCount);
    const int span = t >= 1 ? spanCount - 1 : toInt(place);
    return valueAt(out, span, t >= 1 ? 1 : place - static_cast<float>(span));
}

Vector2& CatmullRomSpline::valueAt(Vector2& out, int span, float u) const {
    const int n = static_cast<int>(controlPoints.size());
    const int i = continuous ? span : span + 1;
    if (i < 0 || i >= n) throw std::out_of_range("the path has no span " + std::to_string(span));
    const float u2 = u * u, u3 = u2 * u;
    out = controlPoints[i];
    out.scl(1.5f * u3 - 2.5f * u2 + 1);
    // At the ends of an open path a missing neighbour adds nothing.
    const auto pull = [&](int neighbour, float weight) {
        if (continuous || (neighbour >= 0 && neighbour < n)) {
            out.add(controlPoints[(neighbour + n) % n].cpy().scl(weight));
        }
    };
    pull(i - 1, -0.5f * u3 + u2 - 0.5f * u);
    pull(i + 1, -1.5f * u3 + 2 * u2 + 0.5f * u);
    pull(i + 2, 0.5f * u3 - 0.5f * u2);
    return out;
}

} // namespace engine
