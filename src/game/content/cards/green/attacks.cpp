#include "game/content/cards/CardOf.h"

namespace quillmarn {

namespace {

// Deal damage. Apply Weak.
struct Neutralize final : GreenAttack<Neutralize> {
    static constexpr auto row = basic("Neutralize", ENEMY, {.cost = 0, .damage = {3, 4}, .magic = {1, 2}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        apply<WeakPower>(target, magicNumber);
    }
};

} // namespace

CardList greenAttacks() { return oneOfEach<Neutralize>(); }
PowerList powersOfGreenAttacks() { return powersOf<>(); }

} // namespace quillmarn
