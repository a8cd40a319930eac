#pragma once
// What is odd about single monsters. Each is a riddle: its text says what feeds the monster and what stops
// it.
#include "game/powers/AbstractPower.h"

namespace quillmarn {

// Attacks are harder by the pressure. Every hit that hurts lets some off.
struct PressurePower final : PowerOf<PressurePower> {
    static constexpr PowerRow row{.id = "Pressure", .icon = "pressure"};
    using PowerOf::PowerOf;
    float adjustDamageDealt(float damage, DamageType type) override;
    void whenHpLost(DamageInfo& info, int damage) override;
};

// Attacks are harder by two for each flame. Only a heavy blow breaks a jar.
struct JarredFlamesPower final : PowerOf<JarredFlamesPower> {
    static constexpr PowerRow row{.id = "Jarred Flames", .icon = "jarredFlames"};
    static constexpr int HEAVY = 8;
    using PowerOf::PowerOf;
    float adjustDamageDealt(float damage, DamageType type) override;
    void whenHpLost(DamageInfo& info, int damage) override;
};

// Grows in every round in which nothing disturbs it.
struct SproutingPower final : PowerOf<SproutingPower> {
    static constexpr PowerRow row{.id = "Sprouting", .icon = "sprouting"};
    using PowerOf::PowerOf;
    void whenHpLost(DamageInfo& info, int damage) override;
    void whenTurnEnds(bool isPlayer) override;

private:
    bool disturbed = false;
};

// What is left of it feeds the others of its kind.
struct SoaksInPower final : PowerOf<SoaksInPower> {
    static constexpr PowerRow row{.id = "Soaks In", .icon = "soaksIn"};
    using PowerOf::PowerOf;
    void whenOwnerDies() override;
};

// Minds one card of each turn: the fourth, say.
class CardCountingPower : public AbstractPower {
public:
    void whenCardPlayed(AbstractCard& card, UseCardAction& action) override;
    void whenRoundEnds() override { played = 0; }

protected:
    using AbstractPower::AbstractPower;
    virtual int mindedCard() const = 0;
    virtual void mind() = 0;

private:
    int played = 0;
};

// Who hurries trips over it.
struct UnderfootPower final : PowerOf<UnderfootPower, CardCountingPower> {
    static constexpr PowerRow row{.id = "Underfoot", .icon = "underfoot"};
    using PowerOf::PowerOf;
    int mindedCard() const override { return 4; }
    void mind() override;
};

// Shuts the gate on those who are out too late.
struct CurfewPower final : PowerOf<CurfewPower, CardCountingPower> {
    static constexpr PowerRow row{.id = "Curfew", .icon = "curfew"};
    using PowerOf::PowerOf;
    int mindedCard() const override { return 5; }
    void mind() override;
};

// Attacks are harder by the run-up, but a charge that Block stops ends in the wall.
struct RunUpPower final : PowerOf<RunUpPower> {
    static constexpr PowerRow row{.id = "Run-Up", .icon = "runUp"};
    using PowerOf::PowerOf;
    float adjustDamageDealt(float damage, DamageType type) override;
    void whenOwnerAttackLands(DamageInfo& info, int damage, AbstractCreature& target) override;
};

// The first attack of each turn comes back.
struct GlarePower final : PowerOf<GlarePower> {
    static constexpr PowerRow row{.id = "Glare", .icon = "glare"};
    using PowerOf::PowerOf;
    int whenHitBy(DamageInfo& info, int damage) override;
    void whenRoundEnds() override { spent = false; }

private:
    bool spent = false;
};

// Writes down every card that is played, until the audit.
struct LedgerPower final : PowerOf<LedgerPower> {
    static constexpr PowerRow row{.id = "Ledger", .icon = "ledger"};
    using PowerOf::PowerOf;
    void whenCardPlayed(AbstractCard& card, UseCardAction& action) override;
};

} // namespace quillmarn
