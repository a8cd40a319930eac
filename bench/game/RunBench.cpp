// What a run costs between its fights.
#include "game/QuillmarnGame.h"
#include "game/run/rooms/MonsterRoom.h"
#include "support/Run.h"

#include <benchmark/benchmark.h>

using namespace quillmarn;

namespace {

// Building an act should take less than 5 ms.
void buildAnAct(benchmark::State& state) {
    const support::Run run;
    for (auto _ : state) AbstractDungeon::beginAct(QuillmarnGame::createDungeonForAct("DurAriv"));
}
BENCHMARK(buildAnAct)->Unit(benchmark::kMillisecond);

// Entering a fight, with its save, should take well under a frame.
void enterAFight(benchmark::State& state) {
    const support::Run run;
    for (auto _ : state) AbstractDungeon::enterRoom(make<MapRoomNode>(0, 0, make<MonsterRoom>().get()).get());
}
BENCHMARK(enterAFight)->Unit(benchmark::kMillisecond)->Iterations(60);

} // namespace
