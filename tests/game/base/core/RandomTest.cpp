#include "game/base/core/Random.h"

#include <gmock/gmock.h>

#include <numeric>
#include <vector>

using quillmarn::Random;
using testing::ElementsAre;

namespace {

std::vector<int> firstTen() {
    std::vector<int> list(10);
    std::iota(list.begin(), list.end(), 0);
    return list;
}

TEST(Random, SeedAndCounterBringAStreamBack) {
    Random stream(1);
    EXPECT_THAT((std::vector{stream.random(99), stream.random(99), stream.random(99), stream.random(99)}),
                ElementsAre(55, 5, 88, 32));
    EXPECT_EQ(uint64_t(stream.randomLong()), 0xF41B2A7BE06C7E13);
    EXPECT_EQ(stream.counter, 5);
    stream.randomBoolean();
    stream.randomBoolean(0.5f);
    stream.random();
    stream.random(2.0f);
    stream.random(1.0f, 1.0f);

    Random loaded(1, 10), skipped(1);
    skipped.setCounter(10);
    skipped.setCounter(10); // logs an error and stays at 10
    EXPECT_EQ(loaded.counter, stream.counter);
    const int64_t next = stream.randomLong();
    EXPECT_EQ(loaded.randomLong(), next);
    EXPECT_EQ(skipped.randomLong(), next);
    EXPECT_EQ(Random(1, -3).counter, 0);
}

TEST(Random, ARefusedDrawCountsButMovesNothing) {
    Random stream(1);
    EXPECT_THROW(stream.random(-1), std::invalid_argument);
    EXPECT_EQ(stream.counter, 1);
    EXPECT_EQ(stream.random(99), 55);
    EXPECT_EQ(stream.random(0), 0);
}

TEST(Random, AShuffleTakesOneDrawWhateverItsLength) {
    Random stream(1);
    std::vector<int> list = firstTen(), none;
    stream.shuffle(list);
    EXPECT_THAT(list, ElementsAre(7, 3, 1, 5, 0, 6, 8, 2, 9, 4));
    stream.shuffle(none);
    EXPECT_EQ(stream.counter, 2);

    Random same(1);
    std::vector<int> other = firstTen();
    same.shuffle(other, Random::ShuffleSeed::WHOLE);
    EXPECT_NE(other, list);
}

} // namespace
