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

// Gain Block. Enter Calm.
struct Vigilance final : PurpleSkill<Vigilance> {
    static constexpr auto row = basic("Vigilance", SELF, {.cost = 2, .block = {8, 12}});
    void play() {
        gainBlock();
        queueLast<ChangeStanceAction>("Calm");
    }
};

} // namespace

CardList purpleCards() { return oneOfEach<Eruption, Vigilance>(); }

} // namespace quillmarn
