#pragma once
// What climbers and monsters alike can have. Debuffs are strongest when they are fresh: each round halves
// them.
#include "game/powers/AbstractPower.h"

namespace quillmarn {

// A number that may be above or below zero, and is gone at zero.
class StatPower : public AbstractPower {
public:
    void stackAmount(int added) override;

protected:
    StatPower(const PowerRow& row, AbstractCreature* owner, int amount);
};

// Rounded down, so 1 is gone after the round. One that comes in the monsters' turn skips the end of that
// round: nobody has felt it yet.
class HalvingDebuff : public AbstractPower {
public:
    void stackAmount(int added) override;
    void whenRoundEnds() override;

protected:
    HalvingDebuff(const PowerRow& row, AbstractCreature* owner, int amount);
    virtual int lossPerRound() const { return (amount + 1) / 2; }

private:
    bool isFresh;
};

// Its amount counts rounds.
class FadingDebuff : public HalvingDebuff {
protected:
    using HalvingDebuff::HalvingDebuff;
    int lossPerRound() const override { return 1; }
};

// Attacks deal more damage.
struct HeftPower final : PowerOf<HeftPower, StatPower> {
    static constexpr PowerRow row{
        .id = "Heft", .icon = "heft", .canGoNegative = true, .sound = "POWER_STRENGTH"};
    using PowerOf::PowerOf;
    float adjustDamageDealt(float damage, DamageType type) override;
};

// Cards give more Block.
struct FootingPower final : PowerOf<FootingPower, StatPower> {
    static constexpr PowerRow row{
        .id = "Footing", .icon = "footing", .canGoNegative = true, .sound = "POWER_DEXTERITY"};
    using PowerOf::PowerOf;
    float adjustBlockGained(float block) override { return block + float(amount); }
};

// Attacks deal less damage.
struct WindedPower final : PowerOf<WindedPower, HalvingDebuff> {
    static constexpr PowerRow row{.id = "Winded", .icon = "winded", .type = PowerType::DEBUFF};
    using PowerOf::PowerOf;
    float adjustDamageDealt(float damage, DamageType type) override;
};

// Every hit of an attack hurts more: many small ones find the crack best.
struct ChippedPower final : PowerOf<ChippedPower, HalvingDebuff> {
    static constexpr PowerRow row{.id = "Chipped", .icon = "chipped", .type = PowerType::DEBUFF};
    using PowerOf::PowerOf;
    float adjustDamageTaken(float damage, DamageType type) override;
};

// Cards give less Block.
struct SlipperyPower final : PowerOf<SlipperyPower, HalvingDebuff> {
    static constexpr PowerRow row{.id = "Slippery", .icon = "slippery", .type = PowerType::DEBUFF};
    using PowerOf::PowerOf;
    float adjustBlockGained(float block) override { return block - float(amount); }
};

// Attacks deal a quarter less damage.
struct WeakPower final : PowerOf<WeakPower, FadingDebuff> {
    static constexpr PowerRow row{.id = "Weakened",
                                  .icon = "weak",
                                  .type = PowerType::DEBUFF,
                                  .isTurnBased = true,
                                  .priority = 99}; // after all that adds
    using PowerOf::PowerOf;
    float adjustDamageDealt(float damage, DamageType type) override;
};

// Attacks deal half as much again to it.
struct VulnerablePower final : PowerOf<VulnerablePower, FadingDebuff> {
    static constexpr PowerRow row{
        .id = "Vulnerable", .icon = "vulnerable", .type = PowerType::DEBUFF, .isTurnBased = true};
    using PowerOf::PowerOf;
    float adjustDamageTaken(float damage, DamageType type) override;
};

// The next debuffs find no hold.
struct ComposedPower final : PowerOf<ComposedPower> {
    static constexpr PowerRow row{.id = "Composed", .icon = "composed", .priority = 0};
    using PowerOf::PowerOf;
    bool refusesPower(AbstractPower& power) override;
};

} // namespace quillmarn
