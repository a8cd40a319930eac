#pragma once
// What happens at the edges of a monster's life.
#include "game/powers/AbstractPower.h"

namespace quillmarn {

struct RegenerateMonsterPower final : PowerOf<RegenerateMonsterPower> {
    static constexpr PowerRow row{.id = "Regenerate", .icon = "regen"};
    using PowerOf::PowerOf;
    void whenTurnEnds(bool isPlayer) override;
};

// Whoever fells it is left blinking in the dust.
struct SporeCloudPower final : PowerOf<SporeCloudPower> {
    static constexpr PowerRow row{.id = "Spore Cloud", .icon = "sporeCloud"};
    using PowerOf::PowerOf;
    void whenOwnerDies() override;
};

} // namespace quillmarn
