#pragma once
// Powers that only show something. What they stand for is done elsewhere, by code that checks for them.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

template <class Power> struct Marker : PowerOf<Power> {
    explicit Marker(AbstractCreature* owner) : PowerOf<Power>(owner) {}
};

// Stands behind the player.
struct BackAttackPower final : Marker<BackAttackPower> {
    static constexpr PowerRow row{.id = "BackAttack", .icon = "backAttack"};
    explicit BackAttackPower(AbstractCreature* owner);
};
// Has monsters on both sides.
struct SurroundedPower final : Marker<SurroundedPower> {
    static constexpr PowerRow row{.id = "Surrounded", .icon = "surrounded"};
    using Marker::Marker;
};
// Leaves with its leader.
struct MinionPower final : Marker<MinionPower> {
    static constexpr PowerRow row{.id = "Minion", .icon = "minion"};
    using Marker::Marker;
};
// Comes back while one of its kind stands.
struct RegrowPower final : Marker<RegrowPower> {
    static constexpr PowerRow row{.id = "Life Link", .icon = "regrow"};
    using Marker::Marker;
};
// Parts in two at half of its hit points.
struct SplitPower final : Marker<SplitPower> {
    static constexpr PowerRow row{.id = "Split", .icon = "split"};
    using Marker::Marker;
};
// Has a second life.
struct UnawakenedPower final : Marker<UnawakenedPower> {
    static constexpr PowerRow row{.id = "Unawakened", .icon = "unawakened"};
    using Marker::Marker;
};
// Goes into its defensive mode after `amount` damage.
struct ModeShiftPower final : PowerOf<ModeShiftPower> {
    static constexpr PowerRow row{.id = "Mode Shift", .icon = "modeShift"};
    using PowerOf::PowerOf;
};
// Steals `amount` gold with each hit.
struct ThieveryPower final : PowerOf<ThieveryPower> {
    static constexpr PowerRow row{.id = "Thievery", .icon = "thievery"};
    using PowerOf::PowerOf;
};

} // namespace quillmarn
