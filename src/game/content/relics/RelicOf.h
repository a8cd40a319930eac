#pragma once
// How a relic is written: a row, and the hooks that concern it.
//
//     // Heal after each won fight.
//     struct BurningBlood final : RelicOf<BurningBlood> {
//         static constexpr RelicRow row{
//             .id = "Burning Blood", .image = "burningBlood.png", .tier = STARTER, .numbers = {6}};
//         void reactToCombatWon() override { player()->restoreHp(row.numbers[0]); }
//     };
//
// Its texts stand under its id; the row's numbers come between them. Each file ends with the list of its
// relics; RelicLibrary.cpp names the lists and says who finds which relic.
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/GainActions.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"

namespace quillmarn {

// What relics do. "First" is ahead of all that waits in the queue, so of two such steps the later one runs
// first.
class RelicVerbs : public AbstractRelic {
protected:
    using AbstractRelic::AbstractRelic;
    using enum RelicTier;
    using enum LandingSound;

    static AbstractPlayer* player() { return AbstractDungeon::player; }

    void showAboveFirst() { queueFirst<RelicAboveCreatureAction>(player(), this); }
    void showAboveLast() { queueLast<RelicAboveCreatureAction>(player(), this); }
    template <class Power> void gainFirst(int amount) {
        queueFirst<ApplyPowerAction>(player(), player(), make<Power>(player(), amount), amount);
    }
    template <class Power> void gainLast(int amount) {
        queueLast<ApplyPowerAction>(player(), player(), make<Power>(player(), amount), amount);
    }
};

template <class Relic> class RelicOf : public RelicVerbs {
public:
    Ref<AbstractRelic> createCopy() const override { return make<Relic>(); }

protected:
    RelicOf() : RelicVerbs(Relic::row) {}
};

template <class... Relics> RelicList oneOfEachRelic() { return {make<Relics>()...}; }

} // namespace quillmarn
