#pragma once
// How a relic is written: a row, and the hooks of AbstractRelic that concern it.
//
//     // Start each fight with Strength.
//     struct Vajra final : RelicOf<Vajra> {
//         static constexpr RelicRow row{.id = "Vajra", .image = "vajra.png", .tier = COMMON, .numbers = {1}};
//         void reactToCombatStart() override {
//             startLongGlow();
//             gainFirst<StrengthPower>(row.numbers[0]);
//             showAboveFirst();
//         }
//     };
//
// Verbs.h has what it can do. Its texts stand under its id in assets/localization/eng/relics, with "{n}" for
// the row's number. Each source ends with the list of its relics; RelicLibrary.cpp says who finds which.
#include "game/content/Verbs.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"

namespace quillmarn {

class RelicVerbs : public AbstractRelic, protected Verbs {
protected:
    using AbstractRelic::AbstractRelic;
    using enum RelicTier;
    using enum LandingSound;

    // Its picture rises above the player.
    void showAbove() { queueLast<RelicAboveCreatureAction>(player(), this); }
    void showAboveFirst() { queueFirst<RelicAboveCreatureAction>(player(), this); }
};

template <class Relic> class RelicOf : public RelicVerbs {
public:
    Ref<AbstractRelic> createCopy() const override { return make<Relic>(); }

protected:
    RelicOf() : RelicVerbs(Relic::row) {}
};

template <class... Relics> RelicList oneOfEachRelic() { return {make<Relics>()...}; }

} // namespace quillmarn
