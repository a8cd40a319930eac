#pragma once
// Powers that the Beekeeper's cards give, and some relics, too.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

// Enough of it becomes the stance "Divinity", but only when it is added to, not when it is new.
struct MantraPower final : PowerOf<MantraPower> {
    static constexpr PowerRow row{.id = "Mantra", .icon = "mantra", .sound = "POWER_MANTRA"};
    static constexpr int threshold = 10;
    explicit MantraPower(AbstractCreature* owner, int amount); // making one counts as gaining Mantra
    void refreshDescription() override { describe(0, threshold); }
    void stackAmount(int added) override;
};

// Adds to the damage of the next attack.
struct VigorPower final : PowerOf<VigorPower> {
    static constexpr PowerRow row{.id = "Vigor", .icon = "vigor"};
    using PowerOf::PowerOf;
    float adjustDamageDealt(float damage, DamageType type) override;
    void whenCardPlayed(AbstractCard& card, UseCardAction&) override;
};

} // namespace quillmarn
