#include "game/QuillmarnGame.h"
#include "support/GameDriver.h"

#include <benchmark/benchmark.h>

namespace {

// Measures the start up to the splash's first picture. A player should not wait two seconds for it.
void Start(benchmark::State& state) {
    for (auto _ : state) {
        quillmarn::QuillmarnGame game;
        auto driver = std::make_unique<support::GameDriver>(game, support::Screen::OFFSCREEN);
        driver->frames();
        state.PauseTiming();
        driver.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(Start)->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(3);

} // namespace
