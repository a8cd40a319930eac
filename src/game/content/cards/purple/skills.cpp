#include "game/content/cards/CardOf.h"
#include "game/run/actions/StanceActions.h"

namespace quillmarn {

namespace {

// Gain Block. Enter Calm.
struct Vigilance final : PurpleSkill<Vigilance> {
    static constexpr auto row = basic("Vigilance", SELF, {.cost = 2, .block = {8, 12}});
    void play() {
        gainBlock();
        queueLast<ChangeStanceAction>("Calm");
    }
};

} // namespace

CardList purpleSkills() { return oneOfEach<Vigilance>(); }
PowerList powersOfPurpleSkills() { return powersOf<>(); }

} // namespace quillmarn
