#include "game/QuillmarnGame.h"
#include "support/GameDriver.h"

#include <benchmark/benchmark.h>

#include <fstream>
#include <string>

namespace {

double residentMegabytes() {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (word == "VmRSS:") return status >> word, std::stod(word) / 1024;
    return 0;
}

// Up to the first picture of the splash. A player should not wait two seconds for it, and the game should
// stay below 600 MB.
void Start(benchmark::State& state) {
    for (auto _ : state) {
        quillmarn::QuillmarnGame game;
        auto driver = std::make_unique<support::GameDriver>(game, support::Screen::OFFSCREEN);
        driver->frames();
        state.PauseTiming();
        state.counters["MB"] = residentMegabytes();
        driver.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(Start)->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(3);

} // namespace
