#pragma once
// Powers that give or take hit points each turn.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

// Heals at the end of the turn. A monster's does not wear off.
struct RegenPower final : PowerOf<RegenPower> {
    static constexpr PowerRow row{.id = "Regeneration", .icon = "regen"};
    using PowerOf::PowerOf;
    void whenTurnEnds(bool isPlayer) override;
};

// Takes hit points at the start of the turn, in the name of whoever gave it.
struct PoisonPower final : PowerOf<PoisonPower> {
    static constexpr PowerRow row{.id = "Poison",
                                  .icon = "poison",
                                  .type = PowerType::DEBUFF,
                                  .isTurnBased = true,
                                  .sound = "POWER_POISON"};
    explicit PoisonPower(AbstractCreature* owner, int amount, AbstractCreature* source = nullptr);
    void refreshDescription() override;
    void stackAmount(int added) override;
    void whenTurnBegins() override;

private:
    const Ref<AbstractCreature> source;
};

} // namespace quillmarn
