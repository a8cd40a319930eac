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
    const auto playTwice = [&] {
        for (int i = 0; i < 2; ++i) support::AutoPlayer(hands, {.seed = 3, .drawsEvery = 20}).play();
        return bytesInUse();
    };
    const int64_t first = playTwice();
    EXPECT_LT(playTwice() - first, 20'000);
}
