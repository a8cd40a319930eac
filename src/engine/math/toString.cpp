// The text forms of all math values.
#include "compat/Text.h"
#include "engine/math/Affine2.h"
#include "engine/math/Frustum.h"
#include "engine/math/Rectangle.h"
#include "engine/math/Vector2.h"

namespace engine {

static std::string joined(const char* brackets, char separator, std::initializer_list<float> values) {
    std::string text;
    for (const float value : values)
        text += (text.empty() ? brackets[0] : separator) + compat::numberText(value);
    return text + brackets[1];
}

std::string Vector2::toString() const { return joined("()", ',', {x, y}); }
std::string Vector3::toString() const { return joined("()", ',', {x, y, z}); }
std::string Rectangle::toString() const { return joined("[]", ',', {x, y, width, height}); }
std::string Quaternion::toString() const { return joined("[]", '|', {x, y, z, w}); }
std::string Plane::toString() const { return normal.toString() + ", " + compat::numberText(d); }

std::string Affine2::toString() const {
    return joined("[]", '|', {m00, m01, m02}) + "\n" + joined("[]", '|', {m10, m11, m12}) + "\n[0.0|0.0|1.0]";
}

std::string Matrix4::toString() const {
    std::string rows;
    for (int row = 0; row < 4; ++row) {
        rows += joined("[]", '|', {val[row], val[row + 4], val[row + 8], val[row + 12]}) + "\n";
    }
    return rows;
}

} // namespace engine
