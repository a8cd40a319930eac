// What it takes to compute the values of the cards in hand, as happens at each change in a fight.
#include "support/Fight.h"

#include "game/run/monsters/MonsterGroup.h"
#include "game/run/monsters/MonsterLibrary.h"
#include "game/run/powers/CommonPowers.h"

#include <benchmark/benchmark.h>

using namespace quillmarn;

namespace {

// Ten cards against five monsters; everybody has powers that take part.
void computeValuesOfAFullHand(benchmark::State& state) {
    support::Fight fight{.hand = {"Strike_R", "Strike_R", "Defend_R", "Defend_R", "Bash", "Cleave",
                                  "Immolate", "Perfected Strike", "Body Slam", "Iron Wave"}};
    AbstractPlayer& player = fight.player();
    MonsterGroup& monsters = *fight.room().monsters;
    while (monsters.monsters.size() < 5) monsters.appendMonster(MonsterLibrary::build("Cultist").get());
    player.addPowerInstance(make<WeakPower>(&player, 2).get());
    for (const auto& monster : monsters.monsters)
        monster->addPowerInstance(make<VulnerablePower>(monster.get(), 2).get());

    if (player.hand.cardCount() != 10) state.SkipWithError("The hand is not full");
    for (auto _ : state) {
        for (const auto& card : player.hand.cards)
            card->computeValuesAgainst(card->target == CardTarget::ENEMY ? monsters.monsters[0].get()
                                                                         : nullptr);
        benchmark::ClobberMemory();
    }
}
BENCHMARK(computeValuesOfAFullHand)->Unit(benchmark::kMicrosecond);

} // namespace
