#pragma once
// Armour that grows back, and armour that hurts.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

// Block at the end of each turn. Its texts: the player's, a monster's.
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

// One less with each attack that hurts. A monster is told when it breaks.
struct PlatedArmorPower final : PowerOf<PlatedArmorPower, BlockEachTurnPower> {
    static constexpr PowerRow row{.id = "Plated Armor", .icon = "platedarmor", .sound = "POWER_PLATED"};
    using PowerOf::PowerOf;
    void stackAmount(int added) override;
    void whenHpLost(DamageInfo& info, int damage) override;
    void whenRemoved() override;
};

// Whoever attacks is hurt.
struct ThornsPower final : PowerOf<ThornsPower> {
    static constexpr PowerRow row{.id = "Thorns", .icon = "thorns"};
    using PowerOf::PowerOf;
    int whenHitBy(DamageInfo& info, int damage) override;
};

} // namespace quillmarn
