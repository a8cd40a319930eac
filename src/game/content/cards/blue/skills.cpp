#include "game/content/cards/CardOf.h"
#include "game/run/actions/OrbActions.h"
#include "game/run/orbs/Orbs.h"

namespace quillmarn {

namespace {

// Evoke the front orb twice.
struct Dualcast final : BlueSkill<Dualcast> {
    static constexpr auto row = basic("Dualcast", NONE, {.cost = {1, 0}, .evokes = 0});
    void play() {
        queueLast<AnimateOrbAction>(1);
        queueLast<EvokeWithoutRemovingOrbAction>(1);
        queueLast<AnimateOrbAction>(1);
        queueLast<EvokeOrbAction>(1);
    }
};

// Channel Lightning.
struct Zap final : BlueSkill<Zap> {
    static constexpr auto row = basic("Zap", SELF, {.cost = {1, 0}, .magic = 1, .evokes = 1});
    void play() {
        for (int i = 0; i < magicNumber; ++i) queueLast<ChannelAction>(make<Lightning>());
    }
};

} // namespace

CardList blueSkills() { return oneOfEach<Dualcast, Zap>(); }
PowerList powersOfBlueSkills() { return powersOf<>(); }

} // namespace quillmarn
