#include "engine/math/Matrix4.h"

#include "engine/math/Affine2.h"
#include "engine/math/MathUtils.h"

#include <algorithm>
#include <cmath>

namespace engine {

Vector3& Vector3::mul(const Matrix4& matrix) {
    const float* m = matrix.val;
    return set(x * m[0] + y * m[4] + z * m[8] + m[12], x * m[1] + y * m[5] + z * m[9] + m[13],
               x * m[2] + y * m[6] + z * m[10] + m[14]);
}

Matrix4& Matrix4::set(const float (&values)[16]) {
    std::copy_n(values, 16, val);
    return *this;
}

Matrix4& Matrix4::set(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
    const auto [x, y, z, w] = rotation;
    const float xs = x + x, ys = y + y, zs = z + z;
    return set(
        {(1 - (ys * y + zs * z)) * scale.x, (ys * x + zs * w) * scale.x, (zs * x - ys * w) * scale.x, 0, //
         (ys * x - zs * w) * scale.y, (1 - (xs * x + zs * z)) * scale.y, (zs * y + xs * w) * scale.y, 0, //
         (zs * x + ys * w) * scale.z, (zs * y - xs * w) * scale.z, (1 - (xs * x + ys * y)) * scale.z, 0, //
         position.x, position.y, position.z, 1});
}

Matrix4& Matrix4::set(const Affine2& a) {
    return set({a.m00, a.m10, 0, 0, a.m01, a.m11, 0, 0, 0, 0, 1, 0, a.m02, a.m12, 0, 1});
}

Matrix4& Matrix4::trn(float x, float y, float z) {
    val[M03] += x;
    val[M13] += y;
    val[M23] += z;
    return *this;
}

Matrix4& Matrix4::scl(float scale) {
    for (int i : {M00, M11, M22}) val[i] *= scale;
    return *this;
}

Matrix4& Matrix4::setToOrtho(float left, float right, float bottom, float top, float near, float far) {
    idt();
    val[M00] = 2 / (right - left);
    val[M11] = 2 / (top - bottom);
    val[M22] = -2 / (far - near);
    return trn(-(right + left) / (right - left), -(top + bottom) / (top - bottom),
               -(far + near) / (far - near));
}

Matrix4& Matrix4::setToRotation(float axisX, float axisY, float axisZ, float degrees) {
    return set(Quaternion().setFromAxis(axisX, axisY, axisZ, degrees));
}

Matrix4& Matrix4::setToLookAt(const Vector3& direction, const Vector3& up) {
    const Vector3 forward = direction.cpy().nor();
    const Vector3 right = forward.cpy().crs(up).nor();
    const Vector3 above = right.cpy().crs(forward).nor();
    return set({right.x, above.x, -forward.x, 0, right.y, above.y, -forward.y, 0, //
                right.z, above.z, -forward.z, 0, 0, 0, 0, 1});
}

Matrix4& Matrix4::setToLookAt(const Vector3& position, const Vector3& target, const Vector3& up) {
    setToLookAt(target.cpy().sub(position), up);
    return mul(Matrix4().setToTranslation(-position.x, -position.y, -position.z));
}

float Matrix4::scaleX() const { return rowScale(M00, M01, M02); }
float Matrix4::scaleY() const { return rowScale(M11, M10, M12); }

// A row's length; exact where nothing is rotated.
float Matrix4::rowScale(int main, int other1, int other2) const {
    if (MathUtils::isNearZero(val[other1]) && MathUtils::isNearZero(val[other2])) return std::abs(val[main]);
    return Vector3{val[main], val[other1], val[other2]}.len();
}

void Matrix4::mulArrays(float* a, const float* b) {
    float product[16];
    for (int column = 0; column < 16; column += 4) {
        for (int row = 0; row < 4; ++row) {
            product[column + row] = a[row] * b[column] + a[row + 4] * b[column + 1] +
                                    a[row + 8] * b[column + 2] + a[row + 12] * b[column + 3];
        }
    }
    std::copy_n(product, 16, a);
}

static float cofactor(const float* m, int row, int column) {
    const auto at = [&](int r, int c) { return m[(row + r) % 4 + (column + c) % 4 * 4]; };
    const float minor = at(1, 1) * at(2, 2) * at(3, 3) + at(1, 2) * at(2, 3) * at(3, 1) +
                        at(1, 3) * at(2, 1) * at(3, 2) - at(1, 3) * at(2, 2) * at(3, 1) -
                        at(1, 1) * at(2, 3) * at(3, 2) - at(1, 2) * at(2, 1) * at(3, 3);
    return (row + column) % 2 == 0 ? minor : -minor;
}

float Matrix4::detArray(const float* m) {
    float sum = 0;
    for (int column = 0; column < 4; ++column) sum += m[column * 4] * cofactor(m, 0, column);
    return sum;
}

bool Matrix4::invertArray(float* values) {
    const float determinant = detArray(values);
    if (determinant == 0) return false;
    float inverse[16];
    for (int i = 0; i < 16; ++i) inverse[i] = cofactor(values, i / 4, i % 4) * (1 / determinant);
    std::copy_n(inverse, 16, values);
    return true;
}

void Matrix4::projectArray(const float* m, float* points, int offset, int count, int stride) {
    for (float* p = points + offset; count-- > 0; p += stride) {
        const Vector3 v{p[0], p[1], p[2]};
        const auto row = [&](int r) { return v.x * m[r] + v.y * m[r + 4] + v.z * m[r + 8] + m[r + 12]; };
        const float inverse = 1 / row(3);
        for (int r = 0; r < 3; ++r) p[r] = row(r) * inverse;
    }
}

} // namespace engine
