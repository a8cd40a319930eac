#pragma once
// How much can happen in one round.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

// Each card of the round makes it easier to hit.
struct SlowPower final : PowerOf<SlowPower> {
    static constexpr PowerRow row{.id = "Slow", .icon = "slow", .type = PowerType::DEBUFF};
    using PowerOf::PowerOf;
    void refreshDescription() override;
    float adjustDamageTaken(float damage, DamageType type) override;
    void afterCardPlayed(AbstractCard& card, UseCardAction& action) override;
    void whenRoundEnds() override;
};

} // namespace quillmarn
