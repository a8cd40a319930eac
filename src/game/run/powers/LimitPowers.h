#pragma once
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

// Attacks on the owner deal more damage with each card played in the round.
struct SlowPower final : PowerOf<SlowPower> {
    static constexpr PowerRow row{.id = "Slow", .icon = "slow", .type = PowerType::DEBUFF};
    using PowerOf::PowerOf;
    void refreshDescription() override;
    float adjustDamageTaken(float damage, DamageType type) override;
    void afterCardPlayed(AbstractCard& card, UseCardAction& action) override;
    void whenRoundEnds() override;
};

} // namespace quillmarn
