#include "support/AutoPlayer.h"

#include <gtest/gtest.h>

#include <malloc.h>

#ifdef __SANITIZE_ADDRESS__
extern "C" size_t __sanitizer_get_current_allocated_bytes();
#endif

namespace {

int64_t bytesInUse() {
    support::Hands::finishWriting();
#ifdef __SANITIZE_ADDRESS__
    return int64_t(__sanitizer_get_current_allocated_bytes());
#else
    return int64_t(mallinfo2().uordblks + mallinfo2().hblkhd);
#endif
}

} // namespace

// A leak check at the end misses what a list of the game keeps until then.
TEST(Memory, ARunThatWasPlayedBeforeLeavesNothingBehind) {
    support::Hands hands;
    const auto play = [&] {
        support::AutoPlayer(hands, {.seed = 3, .drawsEvery = 100}).play();
        return bytesInUse();
    };
    play(); // fills the fonts and their memory of layouts
    const int64_t before = play();
    EXPECT_LT(play() - before, 20'000);
}
