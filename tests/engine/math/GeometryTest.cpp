/*
 * Checks vectors, matrices, splines and bounding shapes against results worked out by hand.
 * Inexact results go through helpers with a tolerance of 1e-5, while hashes, texts and
 * whole-number results are compared exactly. Many operations change the object they are called on
 * and return it, so the tests copy a value first wherever they need it again.
 */
#include "engine/math/Affine2.h"
#include "engine/math/Bezier.h"
#include "engine/math/BoundingBox.h"
#include "engine/math/CatmullRomSpline.h"
#include "engine/math/Frustum.h"
#include "engine/math/Rectangle.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

void expectNear(const Vector2& a, const Vector2& b) {
    EXPECT_LT(a.dst(b), 1e-5) << a.toString() << " is not " << b.toString();
}
void expectNear(const Vector3& a, const Vector3& b) {
    EXPECT_LT(a.dst(b), 1e-5) << a.toString() << " is not " << b.toString();
}
void expectNear(const Matrix4& a, const Matrix4& b) {
    // The assertion leaves this helper at the first element that differs, but the calling test
    // goes on.
    for (int i = 0; i < 16; ++i)
        ASSERT_NEAR(a.val[i], b.val[i], 1e-5) << a.toString() << "is not\n" << b.toString();
}

TEST(Vector2, TurnsKeepingItsLength) {
    const struct {
        Vector2 vector;
        float angle;
    } CASES[] = {{{1, 0}, 0}, {{0, 1}, 90}, {{-1, 0}, 180}, {{0, -1}, 270}, {{0, 0}, 0}};
    for (const auto& [vector, angle] : CASES) {
        EXPECT_FLOAT_EQ(vector.angle(), angle);
        // Setting the angle keeps the length of 5. The zero vector counts as angle 0, so its row
        // expects (5, 0).
        expectNear(Vector2{5, 0}.setAngle(angle), vector.len() == 0 ? Vector2{5, 0} : vector.cpy().scl(5));
    }
    expectNear(Vector2{3, 4}.rotate(90), {-4, 3});
}

TEST(Vector2, LengthsAreBounded) {
    // A length of 5 is cut to 2 by the factor 0.4, and a length of 0.5 is raised to 1 by doubling.
    // The zero vector has no direction to grow in and stays as it is, even below the minimum.
    expectNear(Vector2{3, 4}.clamp(1, 2), {1.2f, 1.6f});
    expectNear(Vector2{0.3f, 0.4f}.clamp(1, 2), {0.6f, 0.8f});
    EXPECT_EQ(Vector2().clamp(1, 2), Vector2());
    EXPECT_EQ(Vector2().nor(), Vector2());
    Vector2 self{3, 4};
    EXPECT_EQ(self.sub(self), Vector2());
}

TEST(MathValues, HashAndCompareTheirBits) {
    // The hash starts at 1 and takes 31 * hash + bits for each component, wrapping at 32 bits: 31
    // * 31 = 961 for two zeros.
    EXPECT_EQ((Vector2{0, 0}).hashCode(), 961);
    EXPECT_EQ((Vector2{1, 0}).hashCode(), -1333787711);
    EXPECT_EQ((Vector3{1, 2, 3}).hashCode(), 1606448223);
    EXPECT_EQ((Rectangle{1, 2, 3, 4}).hashCode(), 273553281);
    // The two zeros are equal as floats but differ in their sign bit.
    EXPECT_FALSE((Vector2{0, 0}) == (Vector2{-0.0f, 0}));
    EXPECT_EQ((Rectangle{1, 2.5f, 3, 1e8f}).toString(), "[1,2.5,3,1E+08]");
}

TEST(Rectangle, HoldsOnlyWhatLiesStrictlyInside) {
    const Rectangle outer{0, 0, 10, 10};
    // The second rectangle has no area and still counts as contained.
    for (const Rectangle& inner : {Rectangle{1, 1, 8, 8}, {5, 5, 0, 0}}) EXPECT_TRUE(outer.contains(inner));
    // These share at least one edge with the outer one: {1, 1, 9, 5}, for instance, ends at x = 1
    // + 9 = 10.
    for (const Rectangle& other : {outer, {0, 1, 5, 5}, {1, 1, 9, 5}, {1, 1, 8, 9}}) {
        EXPECT_FALSE(outer.contains(other)) << other.toString();
    }
}

TEST(CatmullRomSpline, PassesThroughItsInnerPoints) {
    CatmullRomSpline spline;
    Vector2 point;
    spline.set({{0, 0}, {1, 2}, {3, 3}, {4, 1}, {6, 0}}, false);
    expectNear(spline.valueAt(point, 0), {1, 2});
    // Five points of an open spline make two spans, so 0.25 is the middle of the first: x is (-0 +
    // 9 * 1 + 9 * 3 - 4) / 16 = 2.
    expectNear(spline.valueAt(point, 0.25f), {2, 2.75f});
    expectNear(spline.valueAt(point, 0.5f), {3, 3});
    expectNear(spline.valueAt(point, 1), {4, 1});
    EXPECT_THROW(spline.valueAt(point, 4, 0), std::out_of_range);

    spline.set({{0, 0}, {1, 0}, {2, 0}, {3, 0}}, true);
    // A closed spline has a span for each of its four points. The last one leads from the fourth
    // point back to the first.
    expectNear(spline.valueAt(point, 3, 1), {0, 0});
    expectNear(spline.valueAt(point, 0, 0.5f), {0.25f, 0});
}

TEST(Matrix4, MapsPointsAsItWasBuiltTo) {
    expectNear(Vector3{1, 2, 3}.mul(Matrix4().setToTranslation(5, 6, 7)), {6, 8, 10});
    expectNear(Vector3{1, 0, 0}.mul(Matrix4().setToRotation(0, 0, 2, 90)), {0, 1, 0});
    // The right-hand matrix acts first: 1 * 2 + 1 = 3. The other order would give 4.
    expectNear(Vector3{1, 0, 0}.mul(Matrix4().setToTranslation(1, 0, 0).mul(Matrix4().scl(2))), {3, 0, 0});
    expectNear(Vector3{800, 0, 0}.mul(Matrix4().setToOrtho2D(0, 0, 800, 600)), {1, -1, -1});
    expectNear(Matrix4().setToRotation(0, 0, 0, 45), Matrix4());
    expectNear(Matrix4().setToLookAt({0, 0, -1}, {0, 1, 0}), Matrix4());
    expectNear(Vector3{4, 5, 6}.mul(Matrix4().setToLookAt({4, 5, 6}, {9, 9, 9}, {0, 1, 0})), {0, 0, 0});
    expectNear(Vector3{1, 1, 1}.mul(Matrix4().set({1, 2, 3}, Quaternion(), {2, 3, 4})), {3, 5, 7});
    // The element is 2 * (y * z - x * w) = -2. A normalized quaternion would give -1.
    EXPECT_EQ(Matrix4().set(Quaternion{1, 0, 0, 1}).val[Matrix4::M12],
              -2); // the quaternion is used as it is, whatever its length
}

TEST(Matrix4, AnInverseUndoesIt) {
    Matrix4 matrix =
        Matrix4().setToRotation(1, 2, 3, 40).trn(5, 6, 7).mul(Matrix4().setToOrtho(-2, 2, -1, 1, 0, 10));
    // Inverting overwrites the array, so it works on a copy.
    Matrix4 inverse = matrix;
    ASSERT_TRUE(Matrix4::invertArray(inverse.val));
    expectNear(matrix.mul(inverse), Matrix4());
    // A matrix without an inverse must be reported and left unchanged.
    Matrix4 flat = Matrix4().scl(0);
    EXPECT_FALSE(Matrix4::invertArray(flat.val));
    expectNear(flat, Matrix4().scl(0));
}

TEST(Quaternion, TurnsTheShortOrTheLongWay) {
    // A negative angle is taken as the rest of a full turn, here 270 degrees. Half of that is 135
    // degrees, hence the positive sine and the negative cosine.
    const Quaternion back = Quaternion().setFromAxisRad(0, 1, 0, -MathUtils::HALF_PI);
    EXPECT_NEAR(back.y, 0.70710677, 1e-6);
    EXPECT_NEAR(back.w, -0.70710677, 1e-6);
    EXPECT_EQ(Quaternion().setFromAxis(0, 0, 0, 45), Quaternion());
    EXPECT_EQ((Quaternion{0, 0, 3, 4}).nor().toString(), "[0|0|0.6|0.8]");
}

TEST(Frustum, ShowsWhatTheCameraSees) {
    // The frustum is built from the inverse of the projection. This one sees x from -2 to 2, y
    // from -1 to 1 and z from 0 to -10.
    Matrix4 inverse = Matrix4().setToOrtho(-2, 2, -1, 1, 0, 10);
    Matrix4::invertArray(inverse.val);
    Frustum frustum;
    frustum.update(inverse);
    expectNear(frustum.corners[6], {2, 1, -10});
    // The distances are positive for a point within, so the normals point inwards.
    const float distances[] = {5, 5, 2, 2, 1, 1}; // from each plane to a point in the middle
    for (int i = 0; i < 6; ++i) {
        const Plane& plane = frustum.planes[i];
        EXPECT_NEAR(plane.normal.dot({0, 0, -5}) + plane.d, distances[i], 1e-5) << plane.toString();
    }
}

TEST(BoundingBox, GrowsFromNothing) {
    BoundingBox box;
    EXPECT_TRUE(box.contains({0, 0, 0}));
    // The emptied box contains nothing and has size zero. Growing starts from it, so the origin is
    // not among the bounds found below.
    EXPECT_FALSE(box.inf().contains({0, 0, 0}));
    EXPECT_EQ(box.getDimensions(), Vector3());
    box.ext({1, 2, 3}).ext({-1, 4, 3});
    EXPECT_EQ(box.getCenter(), (Vector3{0, 3, 3}));
    EXPECT_EQ(box.getDimensions(), (Vector3{2, 2, 0}));
    // The corners are sorted on each axis by itself, so x swaps while y and z stay.
    EXPECT_EQ(box.set({5, 0, 0}, {1, 2, 3}).toString(), "[(1,0,0)|(5,2,3)]");
    EXPECT_EQ(box.set(std::vector<Vector3>{{7, 9, 7}, {8, 8, 8}}).toString(), "[(7,8,7)|(8,9,8)]");
}

TEST(Affine2, MovesPointsAlikeAsAMatrix) {
    const Matrix4 matrix = Matrix4().set(Affine2{1, 2, 3, 4, 5, 6});
    // x is 1 * 10 + 2 * 100 + 3 = 213 and y is 4 * 10 + 5 * 100 + 6 = 546, while z passes through.
    EXPECT_EQ((Vector3{10, 100, 7}).mul(matrix), (Vector3{213, 546, 7}));
}

TEST(Bezier, KeepsItsPointsWhenItRefusesOthers) {
    Bezier curve;
    curve.set(std::vector<Vector2>(4));
    for (const size_t count : {1, 5})
        EXPECT_THROW(curve.set(std::vector<Vector2>(count)), EngineRuntimeException);
    EXPECT_EQ(curve.points.size(), 4u);
}

} // namespace
