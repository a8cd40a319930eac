#pragma once
#include "engine/math/Quaternion.h"
#include "engine/math/Vector3.h"

#include <string>

namespace engine {

struct Affine2;

// A 4 x 4 transform, kept column by column as shaders take it. Operations change the matrix and return it.
class Matrix4 {
public:
    // clang-format off
    enum Index { // M12: row 1, column 2
        M00 = 0, M01 = 4, M02 = 8, M03 = 12,
        M10 = 1, M11 = 5, M12 = 9, M13 = 13,
        M20 = 2, M21 = 6, M22 = 10, M23 = 14,
        M30 = 3, M31 = 7, M32 = 11, M33 = 15
    };
    // clang-format on
    float val[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    Matrix4 cpy() const { return *this; }
    Matrix4& idt() { return *this = {}; }
    Matrix4& set(const Matrix4& matrix) { return *this = matrix; }
    Matrix4& set(const float (&values)[16]);
    Matrix4& set(const Quaternion& rotation) { return set({}, rotation); }
    Matrix4& set(const Vector3& position, const Quaternion& rotation, const Vector3& scale = {1, 1, 1});
    Matrix4& set(const Affine2& affine);

    Matrix4& mul(const Matrix4& matrix) { // `matrix` is applied first
        mulArrays(val, matrix.val);
        return *this;
    }
    Matrix4& trn(float x, float y, float z); // moves, keeping the rest
    Matrix4& scl(float scale);

    Matrix4& setToOrtho2D(float x, float y, float width, float height) {
        return setToOrtho(x, x + width, y, y + height, 0, 1);
    }
    Matrix4& setToOrtho(float left, float right, float bottom, float top, float near, float far);
    Matrix4& setToTranslation(float x, float y, float z) { return idt().trn(x, y, z); }
    Matrix4& setToRotation(float axisX, float axisY, float axisZ, float degrees);
    Matrix4& setToLookAt(const Vector3& direction, const Vector3& up);
    Matrix4& setToLookAt(const Vector3& position, const Vector3& target, const Vector3& up);

    float scaleX() const;
    float scaleY() const;
    std::string toString() const;

    static void mulArrays(float* a, const float* b); // a = a * b; both may be the same
    static float detArray(const float* values);
    static bool invertArray(float* values); // false, and nothing changed, when it has no inverse
    // Transforms `count` points, `stride` floats apart, and divides by w.
    static void projectArray(const float* matrix, float* points, int offset, int count, int stride);

private:
    float rowScale(int main, int other1, int other2) const;
};

} // namespace engine
