#pragma once
// What follows from a hit that a monster takes or deals.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

// Somebody's attack that takes hit points from the creature, but not its last.
bool isWoundingAttack(const DamageInfo& info, int damage, const AbstractCreature& target);

// Gives Block for each attack that hurts, one more each time until the turn ends.
struct MalleablePower final : PowerOf<MalleablePower> {
    static constexpr PowerRow row{.id = "Malleable", .icon = "malleable"};
    explicit MalleablePower(AbstractCreature* owner, int amount = 3)
        : PowerOf(owner, amount), basePower(amount) {}
    void refreshDescription() override { describe(0, basePower); }
    void stackAmount(int added) override;
    int whenHitBy(DamageInfo& info, int damage) override;
    void whenTurnEnds(bool isPlayer) override;
    void whenRoundEnds() override;

private:
    void soften();

    int basePower;
};

// Attacks deal half the damage. So many hits between two of the owner's turns bring the owner down.
struct FlightPower final : PowerOf<FlightPower> {
    static constexpr PowerRow row{.id = "Flight", .icon = "flight", .priority = 50, .sound = "POWER_FLIGHT"};
    FlightPower(AbstractCreature* owner, int amount) : PowerOf(owner, amount), storedAmount(amount) {}
    float adjustDamageTakenFinal(float damage, DamageType type) override;
    int whenHitBy(DamageInfo& info, int damage) override;
    void whenTurnBegins() override;
    void whenRemoved() override;

private:
    const int storedAmount;
};

// Each attack card hurts the player.
struct SharpHidePower final : PowerOf<SharpHidePower> {
    static constexpr PowerRow row{.id = "Sharp Hide", .icon = "sharpHide"};
    using PowerOf::PowerOf;
    void whenCardPlayed(AbstractCard& card, UseCardAction&) override;
};

// Each of its hits that gets through leaves a wound.
struct PainfulStabsPower final : PowerOf<PainfulStabsPower> {
    static constexpr PowerRow row{.id = "Painful Stabs", .icon = "painfulStabs"};
    explicit PainfulStabsPower(AbstractCreature* owner) : PowerOf(owner) {}
    void whenOwnerInflictsDamage(DamageInfo& info, int damage, AbstractCreature& target) override;
};

} // namespace quillmarn
