#pragma once
// Powers that give Block each turn, or hurt whoever attacks.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

// Gives Block at the end of each turn. Its first text is for the player, the second for monsters.
class BlockEachTurnPower : public AbstractPower {
public:
    void refreshDescription() override;
    void whenTurnEndsBeforeHand(bool isPlayer) override;

protected:
    using AbstractPower::AbstractPower;
};

struct MetallicizePower final : PowerOf<MetallicizePower, BlockEachTurnPower> {
    static constexpr PowerRow row{.id = "Metallicize", .icon = "armor", .sound = "POWER_METALLICIZE"};
    using PowerOf::PowerOf;
};

// Its amount falls by one with each attack that hurts. A monster is told when the power is gone.
struct PlatedArmorPower final : PowerOf<PlatedArmorPower, BlockEachTurnPower> {
    static constexpr PowerRow row{.id = "Plated Armor", .icon = "platedarmor", .sound = "POWER_PLATED"};
    using PowerOf::PowerOf;
    void stackAmount(int added) override;
    void whenHpLost(DamageInfo& info, int damage) override;
    void whenRemoved() override;
};

// Hurts whoever attacks the owner.
struct ThornsPower final : PowerOf<ThornsPower> {
    static constexpr PowerRow row{.id = "Thorns", .icon = "thorns"};
    using PowerOf::PowerOf;
    int whenHitBy(DamageInfo& info, int damage) override;
};

} // namespace quillmarn
