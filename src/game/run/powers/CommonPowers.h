#pragma once
// Powers that climbers and monsters alike can have.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

// ---- stats

// A signed number, gone when a change brings it to exactly zero.
class SignedPower : public AbstractPower {
public:
    void stackAmount(int added) override;
    void reduceAmount(int removed) final;

protected:
    SignedPower(const PowerRow& row, AbstractCreature* owner, int amount);

private:
    void changeBy(int difference);
};

// A buff above zero, else a debuff. Its first text is for the buff, the second for the debuff.
class StatPower : public SignedPower {
public:
    void refreshDescription() override;

protected:
    using SignedPower::SignedPower;
};

// Attacks deal more damage.
struct StrengthPower final : PowerOf<StrengthPower, StatPower> {
    static constexpr PowerRow row{
        .id = "Strength", .icon = "strength", .canGoNegative = true, .sound = "POWER_STRENGTH"};
    using PowerOf::PowerOf;
    void stackAmount(int added) override;
    float adjustDamageDealt(float damage, DamageType type) override;
};

// Cards give more Block.
struct DexterityPower final : PowerOf<DexterityPower, StatPower> {
    static constexpr PowerRow row{
        .id = "Dexterity", .icon = "dexterity", .canGoNegative = true, .sound = "POWER_DEXTERITY"};
    using PowerOf::PowerOf;
    float adjustBlockGained(float block) override;
};

// Orbs do more: it is added to their amounts. Only Plasma takes none.
struct FocusPower final : PowerOf<FocusPower, StatPower> {
    static constexpr PowerRow row{
        .id = "Focus", .icon = "focus", .canGoNegative = true, .sound = "POWER_FOCUS"};
    using PowerOf::PowerOf;
    void stackAmount(int added) override;
};

// Strength that was only lent goes when the owner's turn ends.
struct LoseStrengthPower final : PowerOf<LoseStrengthPower> {
    static constexpr PowerRow row{.id = "Flex", .icon = "flex", .type = PowerType::DEBUFF};
    using PowerOf::PowerOf;
    void whenTurnEnds(bool isPlayer) override;
};
// Dexterity that was only lent goes when the owner's turn ends.
struct LoseDexterityPower final : PowerOf<LoseDexterityPower> {
    static constexpr PowerRow row{.id = "DexLoss", .icon = "soreFeet", .type = PowerType::DEBUFF};
    using PowerOf::PowerOf;
    void whenTurnEnds(bool isPlayer) override;
};
// Strength that was taken away comes back when the owner's turn ends.
struct GainStrengthPower final : PowerOf<GainStrengthPower, SignedPower> {
    static constexpr PowerRow row{
        .id = "Shackled", .icon = "shackle", .type = PowerType::DEBUFF, .sound = "POWER_SHACKLE"};
    using PowerOf::PowerOf;
    void whenTurnEnds(bool isPlayer) override;
};

// ---- debuffs that count rounds

// The amount falls by one after each round. A power that a monster gives may skip the first round, as nobody
// has felt it yet.
class CountdownPower : public AbstractPower {
public:
    void whenRoundEnds() override;

protected:
    using AbstractPower::AbstractPower;
};

// Attacks deal less damage.
struct WeakPower final : PowerOf<WeakPower, CountdownPower> {
    static constexpr PowerRow row{.id = "Weakened",
                                  .icon = "weak",
                                  .type = PowerType::DEBUFF,
                                  .isTurnBased = true,
                                  .priority = 99}; // after all that adds
    explicit WeakPower(AbstractCreature* owner, int amount, bool byMonster = false);
    void refreshDescription() override;
    float adjustDamageDealt(float damage, DamageType type) override;

private:
    int percentage() const;
};

// Attacks on the owner deal more damage.
struct VulnerablePower final : PowerOf<VulnerablePower, CountdownPower> {
    static constexpr PowerRow row{
        .id = "Vulnerable", .icon = "vulnerable", .type = PowerType::DEBUFF, .isTurnBased = true};
    explicit VulnerablePower(AbstractCreature* owner, int amount, bool byMonster = false);
    void refreshDescription() override;
    float adjustDamageTaken(float damage, DamageType type) override;

private:
    int percentage() const;
};

// Cards give less Block.
struct FrailPower final : PowerOf<FrailPower, CountdownPower> {
    static constexpr PowerRow row{.id = "Frail",
                                  .icon = "frail",
                                  .type = PowerType::DEBUFF,
                                  .isTurnBased = true,
                                  .priority = 10}; // after Dexterity
    explicit FrailPower(AbstractCreature* owner, int amount, bool byMonster = false);
    float adjustBlockGained(float block) override { return block * 0.75f; }
};

// ---- protection

// The next debuffs have no effect.
struct ArtifactPower final : PowerOf<ArtifactPower> {
    static constexpr PowerRow row{.id = "Artifact", .icon = "artifact"};
    using PowerOf::PowerOf;
    void whenDebuffNegated() override;
};

// No hit costs more than one hit point. `takeHit` checks for it too: not all damage goes through the hook.
struct IntangiblePlayerPower final : PowerOf<IntangiblePlayerPower> {
    static constexpr PowerRow row{
        .id = "IntangiblePlayer", .icon = "intangible", .priority = 75, .sound = "POWER_INTANGIBLE"};
    using PowerOf::PowerOf;
    float adjustDamageTakenFinal(float damage, DamageType type) override;
    void whenRoundEnds() override;
};

// For monsters: no hit costs more than one hit point. It outlasts the end of the turn in which it came.
struct IntangiblePower final : PowerOf<IntangiblePower> {
    static constexpr PowerRow row{
        .id = "Intangible", .icon = "intangible", .priority = 75, .sound = "POWER_INTANGIBLE"};
    IntangiblePower(AbstractCreature* owner, int amount) : PowerOf(owner, amount) { justApplied = true; }
    float adjustDamageTakenFinal(float damage, DamageType type) override;
    void whenTurnEnds(bool isPlayer) override;
};

// The next hits cost no hit points.
struct BufferPower final : PowerOf<BufferPower> {
    static constexpr PowerRow row{.id = "Buffer", .icon = "buffer"};
    using PowerOf::PowerOf;
    void stackAmount(int added) override { changeAmount(amount + added); }
    int limitHpLoss(DamageInfo& info, int damage) override;
};

// Block stays: what takes it away at the start of a turn checks for this power.
struct BarricadePower final : PowerOf<BarricadePower> {
    static constexpr PowerRow row{.id = "Barricade", .icon = "barricade"};
    explicit BarricadePower(AbstractCreature* owner) : PowerOf(owner) {}
};

} // namespace quillmarn
