#include "game/actions/common/MakeCardActions.h"
#include "game/cards/CardOf.h"

namespace quillmarn {

namespace {

// Deal damage. Add a copy of this card to the discard pile.
struct Anger final : RedAttack<Anger> {
    static constexpr auto row = common("Anger", "red/attack/anger", ENEMY, {.cost = 0, .damage = {6, 8}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        queueLast<MakeTempCardInDiscardAction>(copyWithStats().get(), 1);
    }
};

// Deal damage. Apply Vulnerable.
struct Bash final : RedAttack<Bash> {
    static constexpr auto row =
        basic("Bash", "red/attack/bash", ENEMY, {.cost = 2, .damage = {8, 10}, .magic = {2, 3}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        ;
    }
};

} // namespace

CardList redAttacks() { return oneOfEach<Anger, Bash>(); }

} // namespace quillmarn
