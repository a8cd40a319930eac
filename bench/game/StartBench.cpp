#include "game/QuillmarnGame.h"
#include "support/GameDriver.h"
#include "support/Run.h"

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

// Up to the first picture of the splash. A player should not wait two seconds for it.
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

// With all that a fight has loaded by its first turn. tools/smoke holds it against a limit.
void MemoryInAFight(benchmark::State& state) {
    for (auto _ : state) {
        quillmarn::QuillmarnGame game;
        support::GameDriver driver(game, support::Screen::OFFSCREEN);
        driver.frameLength = 0.2f;
        while (!quillmarn::QuillmarnGame::characterManager) driver.frames(); // until the profile is read
        support::startInFirstFight(1);
        driver.frames(30);
        state.counters["MB"] = residentMegabytes();
    }
}
BENCHMARK(MemoryInAFight)->Unit(benchmark::kMillisecond)->Iterations(1);

} // namespace
