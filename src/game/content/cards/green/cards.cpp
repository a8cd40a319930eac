#include "game/content/cards/CardOf.h"
#include "game/content/powers/ReplayPowers.h"
#include "game/run/powers/CommonPowers.h"

namespace quillmarn {

namespace {

// Play the next skills of this turn twice.
struct Burst final : GreenSkill<Burst> {
    static constexpr auto row = rare("Burst", SELF, {.cost = 1, .magic = {1, 2}});
    void play() { gain<BurstPower>(magicNumber); }
};

// Deal damage. Apply Weak.
struct Neutralize final : GreenAttack<Neutralize> {
    static constexpr auto row = basic("Neutralize", ENEMY, {.cost = 0, .damage = {3, 4}, .magic = {1, 2}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        apply<WeakPower>(target, magicNumber);
    }
};

// Gain Block. Discard a card.
struct Survivor final : GreenSkill<Survivor> {
    static constexpr auto row = basic("Survivor", SELF, {.cost = 1, .block = {8, 11}});
    void play() {
        gainBlock();
        queueLast<DiscardAction>(player(), player(), 1, false);
    }
};

} // namespace

CardList greenCards() { return oneOfEach<Burst, Neutralize, Survivor>(); }

} // namespace quillmarn
