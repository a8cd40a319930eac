/*
 * Pins down the exact results of the random generator, the sine table, the fast rounding and the
 * small integer helpers. Sequences are part of what callers see, so a change in how many draws a
 * method takes counts as a failure, even if the values stay in range. The tests of the shared
 * generator set its state first, because that state outlives any single test.
 */
#include "engine/math/MathUtils.h"

#include <gmock/gmock.h>

#include <limits>
#include <vector>

using engine::MathUtils;
using engine::RandomXS128;
using engine::toInt;
using testing::ElementsAre;

namespace {

constexpr float INFINITE = std::numeric_limits<float>::infinity(),
                NO_NUMBER = std::numeric_limits<float>::quiet_NaN();

// Starts a new generator on each call, so lists drawn from one seed all begin at the same place.
// The element type follows from what the draw returns.
template <class Draw>
std::vector<std::invoke_result_t<Draw, RandomXS128&>> draws(int64_t seed, int count, Draw draw) {
    RandomXS128 random(seed);
    std::vector<std::invoke_result_t<Draw, RandomXS128&>> values;
    while (count-- > 0) values.push_back(draw(random));
    return values;
}

TEST(RandomXS128, ASeedGivesTheSameDrawsForEver) {
    EXPECT_THAT(draws(1, 3, [](auto& random) { return uint64_t(random.nextLong()); }),
                ElementsAre(0x34913D26A7E2CD2F, 0x62AC15B85E3EC0CA, 0xD8AEECE78EACC5F8));
    EXPECT_THAT(draws(1, 5, [](auto& random) { return random.nextInt(10); }), ElementsAre(5, 5, 8, 2, 1));
    EXPECT_THAT(draws(1, 3, [](auto& random) { return random.nextFloat(); }),
                ElementsAre(0.20534116f, 0.38543826f, 0.8464191f));
    // A draw is true when the lowest bit of the raw number is set: 2F is odd, CA and F8 are even.
    EXPECT_THAT(draws(1, 8, [](auto& random) { return random.nextBool(); }),
                ElementsAre(true, false, false, true, true, true, true, false));
    // The twelve lowest bits of the first two raw numbers above.
    EXPECT_THAT(draws(1, 2, [](auto& random) { return random.next(12); }), ElementsAre(0xD2F, 0x0CA));
    const auto next = [](auto& random) { return random.nextLong(); };
    // Seed 0 gives the same sequence as the smallest 64-bit integer.
    EXPECT_EQ(draws(0, 4, next), draws(std::numeric_limits<int64_t>::min(), 4, next));
}

TEST(RandomXS128, ARefusedDrawDoesNotMoveTheSequence) {
    RandomXS128 random(1);
    EXPECT_THROW(random.nextInt(0), std::invalid_argument);
    EXPECT_THROW(random.nextLongBelow(-1), std::invalid_argument);
    // Only 0 is possible here, yet the call uses up the first draw. If a refused call had used one
    // as well, the next line would see the third draw, 8.
    EXPECT_EQ(random.nextInt(1), 0);
    EXPECT_EQ(random.nextInt(10), 5); // the second draw of seed 1
}

// The shared generator as it stands after seeding with 1.
RandomXS128& seedShared() {
    return MathUtils::sharedRandom().setState(int64_t(0xB456BCFC34C2CB2C), int64_t(0x7D6E4AC38B2B1BE2));
}

TEST(MathUtils, EveryRangeTakesOneDrawEvenWhenNothingCanVary) {
    seedShared();
    EXPECT_EQ(MathUtils::randomIntUpTo(0), 0);
    EXPECT_EQ(MathUtils::randomIntBetween(5, 5), 5);
    EXPECT_THROW(MathUtils::randomIntBetween(3, 1), std::invalid_argument);
    // The upper bound is included, so the largest int would need a range one greater than an int
    // can hold.
    EXPECT_THROW(MathUtils::randomIntUpTo(std::numeric_limits<int>::max()), std::invalid_argument);
    EXPECT_EQ(MathUtils::randomUnit(), 0.8464191f); // the third draw: the two ranges took one each

    seedShared();
    EXPECT_FLOAT_EQ(MathUtils::randomFloatBetween(60, -60), 60 - 0.20534116f * 120); // bounds may be reversed
    // The second draw is about 0.385 as a fraction, which gives 38 of 100.
    EXPECT_EQ(MathUtils::randomLongBelow(100), 38);
}

TEST(MathUtils, SinesComeFromATableWithExactQuarters) {
    // The quarters at 90 and 270 degrees are exact, but 180 keeps a tiny remainder. Angles between
    // table entries take a nearby one, so -0.01 gives the same as 0. A huge angle still finds an
    // entry, and NaN is treated as 0.
    const struct {
        float degrees, sine;
    } CASES[] = {{0, 0},
                 {90, 1},
                 {180, -8.742278e-8f},
                 {270, -1},
                 {360, 0},
                 {-90, -1},
                 {30, 0.50005537f},
                 {-0.01f, 0},
                 {1e30f, MathUtils::sinDegLookup(-0.03f)},
                 {NO_NUMBER, 0}};
    for (const auto& [degrees, sine] : CASES) EXPECT_EQ(MathUtils::sinDegLookup(degrees), sine) << degrees;
    EXPECT_EQ(MathUtils::sinLookup(-1), -0.8412441f);
    EXPECT_EQ(MathUtils::cosLookup(0), 1);
    EXPECT_EQ(MathUtils::cosDegLookup(270), 0);
    // Goes over more than a full turn in both directions. It stops at the first miss, since a
    // broken table would otherwise report hundreds.
    for (float radians = -7; radians < 7; radians += 0.01f) {
        ASSERT_NEAR(MathUtils::sinLookup(radians), std::sin(radians), 0.0006);
        ASSERT_NEAR(MathUtils::fastAtan2(std::sin(radians), std::cos(radians)),
                    std::atan2(std::sin(radians), std::cos(radians)), 0.005);
    }
    EXPECT_EQ(MathUtils::fastAtan2(0, 0), 0);
    EXPECT_EQ(MathUtils::fastAtan2(-1, 0), -MathUtils::HALF_PI);
    EXPECT_EQ(MathUtils::fastAtan2(0, -1), MathUtils::PI);
}

TEST(MathUtils, RoundingIsTheSameOnEveryBuild) {
    // Conversion stops at the limits of int and turns NaN into 0. The fast variants show an offset
    // of 16384 at these extremes: the floor of 1e10 is 2147483647 - 16384 = 2147467263, and its
    // ceiling wraps around to a negative number. Halves round upwards, so -2.5 becomes -2.
    const struct {
        float x;
        int truncated, floor, ceiling, rounded;
    } CASES[] = {{-0.5f, 0, -1, 0, 0},
                 {2.5f, 2, 2, 3, 3},
                 {7.5f, 7, 7, 8, 8},
                 {-2.5f, -2, -3, -2, -2},
                 {-2.6f, -2, -3, -2, -3},
                 {1e10f, 2147483647, 2147467263, -2147467264, 2147467263},
                 {-INFINITE, -2147483647 - 1, 2147467264, -2147467263, 2147467264},
                 {NO_NUMBER, 0, -16384, 16384, -16384}};
    for (const auto& [x, truncated, floor, ceiling, rounded] : CASES) {
        EXPECT_EQ(toInt(x), truncated) << x;
        EXPECT_EQ(MathUtils::floorFast(x), floor) << x;
        EXPECT_EQ(MathUtils::ceilFast(x), ceiling) << x;
        EXPECT_EQ(MathUtils::roundFast(x), rounded) << x;
    }
}

TEST(MathUtils, PowersOfTwoAndClamping) {
    // The next power after 1073741825 is 2 to the 31st, which wraps to the smallest int. That
    // number has a single bit set and so counts as a power itself, while other negative values do
    // not and round up to 0.
    const struct {
        int value, roundedUp;
        bool isPower;
    } CASES[] = {{0, 1, false},
                 {1, 1, true},
                 {3, 4, false},
                 {4, 4, true},
                 {5, 8, false},
                 {-7, 0, false},
                 {1073741825, std::numeric_limits<int>::min(), false},
                 {std::numeric_limits<int>::min(), 0, true}};
    for (const auto& [value, roundedUp, isPower] : CASES) {
        EXPECT_EQ(MathUtils::roundUpPowerOfTwo(value), roundedUp) << value;
        EXPECT_EQ(MathUtils::isPowerOfTwo(value), isPower) << value;
    }
    // NaN comes out as the lower bound.
    EXPECT_EQ(MathUtils::clampFloat(NO_NUMBER, 0, 1), 0);
    EXPECT_EQ(MathUtils::clampFloat(2, 0, 1), 1);
    // The tolerance of 0.000001 is included and applies on both sides of zero.
    EXPECT_TRUE(MathUtils::isNearZero(0.000001f));
    EXPECT_FALSE(MathUtils::isNearZero(-0.0000011f));
}

} // namespace
