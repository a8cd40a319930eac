#include "game/content/cards/CardOf.h"
#include "game/run/actions/StanceActions.h"

namespace quillmarn {

namespace {

// Deal damage. Enter Wrath.
struct Eruption final : PurpleAttack<Eruption> {
    static constexpr auto row = basic("Eruption", ENEMY, {.cost = {2, 1}, .damage = 9});
    void play(AbstractMonster* target) {
        attack(target, FIRE);
        queueLast<ChangeStanceAction>("Wrath");
    }
};

} // namespace

CardList purpleAttacks() { return oneOfEach<Eruption>(); }
PowerList powersOfPurpleAttacks() { return powersOf<>(); }

} // namespace quillmarn
