#include "game/content/cards/CardOf.h"
#include "game/content/powers/ReplayPowers.h"

namespace quillmarn {

namespace {

// Play the next skills of this turn twice.
struct Burst final : GreenSkill<Burst> {
    static constexpr auto row = rare("Burst", SELF, {.cost = 1, .magic = {1, 2}});
    void play() { gain<BurstPower>(magicNumber); }
};

// Gain Block. Discard a card.
struct Survivor final : GreenSkill<Survivor> {
    static constexpr auto row = basic("Survivor", SELF, {.cost = 1, .block = {8, 11}});
    void play() {
        gainBlock();
        discardCards(1);
    }
};

} // namespace

CardList greenSkills() { return oneOfEach<Burst, Survivor>(); }
PowerList powersOfGreenSkills() { return powersOf<>(); }

} // namespace quillmarn
