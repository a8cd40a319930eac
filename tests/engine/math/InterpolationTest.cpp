/*
 * Compares easing curves with values tabulated at the quarters of their range, then tries curves
 * built with other parameters and inputs outside 0 to 1. The shared curves are reached by
 * reference, and one of them is already used while statics are being set up, so they have to be
 * ready before main runs. Some curves leave the range of 0 to 1 on purpose between their ends.
 */
#include "engine/math/Interpolation.h"

#include <gtest/gtest.h>

#include <cmath>
#include <stdexcept>

using engine::Interpolation;

namespace {

// Effects keep curves in statics of their own, set up before `main`.
const float BEFORE_MAIN = Interpolation::swingOut.easeBetween(10, 20, 0.5f);

TEST(Interpolation, CurvesGoThroughTheirPoints) {
    // The columns are the results at 0, 0.25, 0.5, 0.75 and 1. For example, pow2Out at 0.25 is 1 -
    // 0.75 * 0.75 = 0.4375. The In form of a bounce mirrors the Out form: 1 - 0.8999 = 0.1001.
    const struct {
        const char* name;
        const Interpolation& curve;
        float at0, at25, at50, at75, at100;
    } CASES[] = {
        {"linear", Interpolation::linear, 0, 0.25f, 0.5f, 0.75f, 1},
        {"smoothStep", Interpolation::smoothStep, 0, 0.15625f, 0.5f, 0.84375f, 1},
        {"fade", Interpolation::fade, 0, 0.103516f, 0.5f, 0.896484f, 1},
        {"pow2In", Interpolation::pow2In, 0, 0.0625f, 0.25f, 0.5625f, 1},
        {"pow2Out", Interpolation::pow2Out, 0, 0.4375f, 0.75f, 0.9375f, 1},
        {"pow3", Interpolation::pow3, 0, 0.0625f, 0.5f, 0.9375f, 1},
        {"pow3Out", Interpolation::pow3Out, 0, 0.578125f, 0.875f, 0.984375f, 1},
        {"pow4", Interpolation::pow4, 0, 0.03125f, 0.5f, 0.96875f, 1},
        {"sineIn", Interpolation::sineIn, 0, 0.0761939f, 0.293029f, 0.617494f, 1},
        {"exp10", Interpolation::exp10, 0, 0.0151515f, 0.5f, 0.984848f, 1},
        {"exp10In", Interpolation::exp10In, 0, 0.00455215f, 0.030303f, 0.175972f, 1},
        {"exp5Out", Interpolation::exp5Out, 0, 0.598247f, 0.849779f, 0.955535f, 1},
        {"circle", Interpolation::circle, 0, 0.0669873f, 0.5f, 0.933013f, 1},
        {"circleOut", Interpolation::circleOut, 0, 0.661438f, 0.866025f, 0.968246f, 1},
        {"elasticIn", Interpolation::elasticIn, 0, -0.00552427f, 0, 0.176777f, 1},
        {"elasticOut", Interpolation::elasticOut, 0, 0.875024f, 0.96875f, 0.996093f, 1},
        {"swing", Interpolation::swing, 0, -0.125f, 0.5f, 1.125f, 1},
        {"swingIn", Interpolation::swingIn, 0, -0.078125f, -0.125f, 0.140625f, 1},
        {"swingOut", Interpolation::swingOut, 0, 0.859375f, 1.125f, 1.078125f, 1},
        {"bounceOut", Interpolation::bounceOut, 0, 0.540658f, 0.7409f, 0.8999f, 1},
        {"bounceIn", Interpolation::bounceIn, 0, 0.1001f, 0.2591f, 0.459342f, 1},
        {"bounce", Interpolation::bounce, 0, 0.12955f, 0.5f, 0.87045f, 1},
    };
    for (const auto& row : CASES) {
        const float expected[] = {row.at0, row.at25, row.at50, row.at75, row.at100};
        for (int i = 0; i < 5; ++i)
            EXPECT_NEAR(row.curve.ease(float(i) / 4), expected[i], 1e-6) << row.name << i;
    }
    // Halfway swingOut is at 1.125, so the result overshoots the end: 10 + 10 * 1.125.
    EXPECT_EQ(BEFORE_MAIN, 21.25f);
}

TEST(Interpolation, CurvesWithOtherNumbers) {
    using I = Interpolation;
    EXPECT_EQ(I::Pow(I::Out, 6).ease(0.5f), 1 - 1 / 64.f);
    // The curve is shifted and scaled to run from 0 to 1: (1/3 - 1/9) / (1 - 1/9) = 0.25.
    EXPECT_NEAR(I::Exp(I::In, 3, 2).ease(0.5f), 0.25f, 1e-6);
    EXPECT_NEAR(I::Elastic(I::In, 4, 1, 2, 3).ease(0.25f), 3 * std::pow(4, -0.75), 1e-4);
    EXPECT_NEAR(I::Bounce(I::Out, 2).ease(0.8f), 1 - 0.33f, 1e-6); // the top of its second arc
    // The inverse undoes the curve: 0.3 goes to 1 - 0.7 * 0.7 * 0.7 = 0.657 and back.
    EXPECT_NEAR(I::pow3OutInverse.ease(I::pow3Out.ease(0.3f)), 0.3f, 1e-6);
    EXPECT_THROW(I::Bounce(I::Both, 6), std::invalid_argument);
}

TEST(Interpolation, BeyondTheirRangeMostGoOn) {
    // This curve holds its end values outside the range.
    EXPECT_EQ(Interpolation::fade.ease(1.2f), 1);
    EXPECT_EQ(Interpolation::fade.ease(-0.2f), 0);
    // The powers are not held: 1 - (2 - 1) * (2 - 1) = 0, and the square of -1 is 1.
    EXPECT_EQ(Interpolation::pow2Out.ease(2), 0);
    EXPECT_EQ(Interpolation::pow2In.ease(-1), 1);
    EXPECT_NEAR(Interpolation::elasticIn.ease(0.989f), -0.19069, 1e-6);
    // From 0.989 to 0.99 the curve jumps to its end value, so it does not approach 1 smoothly.
    EXPECT_EQ(Interpolation::elasticIn.ease(0.99f), 1);
    // Just past the middle, where other symmetric curves are near 0.5, this one is already above
    // 1.
    EXPECT_NEAR(Interpolation::elastic.ease(0.5001f), 1.0023935, 1e-6);
}

} // namespace
