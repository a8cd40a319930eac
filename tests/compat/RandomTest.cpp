#include "compat/Random.h"

#include <gmock/gmock.h>

#include <stdexcept>
#include <string>
#include <vector>

using compat::Collections;
using compat::util::Random;
using testing::ElementsAre;

namespace {

TEST(CompatRandom, ASeedGivesTheSameDrawsForEver) {
    EXPECT_EQ(Random(0).next(32), -1155484576);
    EXPECT_EQ(Random(42).nextLong(), -5025562857975149833);
    Random random(42);
    std::vector<int> draws(6);
    for (int& draw : draws) draw = random.nextInt(10);
    EXPECT_THAT(draws, ElementsAre(0, 3, 8, 4, 0, 5));
    EXPECT_THROW(random.nextInt(0), std::invalid_argument);
    EXPECT_NE(Random().nextLong(), Random().nextLong());
}

TEST(Collections, ShufflesAsSeededRunsExpect) {
    const struct {
        int64_t seed;
        const char *before, *after;
    } CASES[] = {{42, "0123456789", "4621798530"},
                 {-1, "0123456789", "8471926053"},
                 {12345, "ABCDE", "DEACB"},
                 {42, "ABCDE", "BCDEA"},
                 {42, "A", "A"},
                 {42, "", ""}};
    for (const auto& [seed, before, after] : CASES) {
        std::string list = before;
        Collections::shuffle(list, Random(seed));
        EXPECT_EQ(list, after) << seed;
    }
}

} // namespace
