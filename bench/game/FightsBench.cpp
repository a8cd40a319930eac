// What a fight costs: its rules alone, and a frame of it with all that is drawn.
#include "game/QuillmarnGame.h"
#include "game/run/monsters/MonsterLibrary.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "support/Fight.h"
#include "support/GameDriver.h"
#include "support/Menu.h"
#include "support/RandomMoves.h"
#include "support/Run.h"

#include <benchmark/benchmark.h>

using namespace quillmarn;

namespace {

// A thousand fights should take less than a minute.
void playFights(benchmark::State& state) {
    int64_t seed = 0, won = 0;
    for (auto _ : state) {
        support::Fight fight{.seed = ++seed, .monsters = seed % 2 ? "Cultist" : "Jaw Worm"};
        support::RandomMoves player(seed);
        while (player.update()) fight.frames();
        won += !fight.player().dead;
    }
    state.counters["won"] = double(won) / double(seed);
}
BENCHMARK(playFights)->Unit(benchmark::kMillisecond)->Iterations(1000);

// Ten cards, five monsters, hits and numbers all the time. Such a frame should take less than a millisecond.
void frameOfAFullFight(benchmark::State& state) {
    QuillmarnGame game;
    support::GameDriver driver(game);
    support::signInWithoutTips(driver);
    support::startInFirstFight(1);
    while (!support::gameWaitsForPlayer()) driver.frames();
    MonsterGroup& monsters = *AbstractDungeon::monstersInRoom();
    while (monsters.monsters.size() < 5) monsters.appendMonster(MonsterLibrary::build("Cultist").get());
    AbstractDungeon::player->drawCards(10 - AbstractDungeon::player->hand.cardCount());
    driver.frames(60);

    int frame = 0;
    for (auto _ : state) {
        if (++frame % 10 == 0)
            for (const auto& monster : monsters.monsters) {
                show<FlashAtkImgEffect>(monster->hitbox.cX, monster->hitbox.cY, AttackEffect::SLASH_HEAVY);
                show<StrikeEffect>(monster.get(), monster->hitbox.cX, monster->hitbox.cY, 12);
            }
        driver.frames();
        driver.recordingGL.clear();
    }
}
BENCHMARK(frameOfAFullFight)->Unit(benchmark::kMillisecond)->Iterations(600);

} // namespace
