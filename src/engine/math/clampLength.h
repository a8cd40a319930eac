#pragma once
#include <cmath>

namespace engine {

// Scales the vector to a length between `min` and `max`; the zero vector stays as it is.
template <class Vector> Vector& clampLength(Vector& vector, float min, float max) {
    const float length2 = vector.len2();
    if (length2 == 0) return vector;
    if (length2 > max * max) return vector.scl(std::sqrt(max * max / length2));
    return length2 < min * min ? vector.scl(std::sqrt(min * min / length2)) : vector;
}

} // namespace engine
