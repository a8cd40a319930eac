#include "support/AutoPlayer.h"

#include <benchmark/benchmark.h>

using namespace quillmarn;

namespace {

// From the title through four acts to the credits, with no frame drawn. It should take less than a second.
void wholeRun(benchmark::State& state) {
    support::Hands hands;
    int64_t seed = 0;
    for (auto _ : state) {
        ++seed;
        support::AutoPlayer player(hands, {.seed = seed, .climber = PlayerClass(seed % 4), .isHelped = true});
        if (player.play().ending != RunEnding::TRUE_VICTORY) state.SkipWithError("The run was shorter.");
    }
}
BENCHMARK(wholeRun)->Unit(benchmark::kMillisecond)->Iterations(8);

} // namespace
