#include "engine/math/Quaternion.h"

#include "engine/math/MathUtils.h"
#include "engine/math/Vector3.h"

#include <cmath>

namespace engine {

float Quaternion::len() const { return std::sqrt(len2()); }

Quaternion& Quaternion::nor() {
    const float length2 = len2();
    if (length2 == 0 || MathUtils::isNearEqual(length2, 1)) return *this;
    const float length = len();
    return set(x / length, y / length, z / length, w / length);
}

Quaternion& Quaternion::setFromAxis(float axisX, float axisY, float axisZ, float degrees) {
    return setFromAxisRad(axisX, axisY, axisZ, degrees * MathUtils::DEGREES_TO_RADIANS);
}

Quaternion& Quaternion::setFromAxisRad(float axisX, float axisY, float axisZ, float radians) {
    const float length = Vector3{axisX, axisY, axisZ}.len();
    if (length == 0) return idt();
    const float inverse = 1 / length, turn = MathUtils::TWO_PI;
    const double half = (radians < 0 ? turn - std::fmod(-radians, turn) : std::fmod(radians, turn)) * 0.5f;
    const auto s = static_cast<float>(std::sin(half)), c = static_cast<float>(std::cos(half));
    return set(inverse * axisX * s, inverse * axisY * s, inverse * axisZ * s, c).nor();
}

} // namespace engine
