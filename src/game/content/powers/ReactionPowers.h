#pragma once
// Powers of monsters that react to attacks, the player's or their own.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

// True for somebody's attack that takes hit points from the target, but not its last.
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

// Attacks deal half the damage. As many hits as the amount says
// bring the owner to the ground, if they land before its next turn.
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

// Hurts the player with each attack card played.
struct SharpHidePower final : PowerOf<SharpHidePower> {
    static constexpr PowerRow row{.id = "Sharp Hide", .icon = "sharpHide"};
    using PowerOf::PowerOf;
    void whenCardPlayed(AbstractCard& card, UseCardAction&) override;
};

// Each hit of the owner that gets through puts a Wound into the discard pile.
struct PainfulStabsPower final : PowerOf<PainfulStabsPower> {
    static constexpr PowerRow row{.id = "Painful Stabs", .icon = "painfulStabs"};
    explicit PainfulStabsPower(AbstractCreature* owner) : PowerOf(owner) {}
    void whenOwnerInflictsDamage(DamageInfo& info, int damage, AbstractCreature& target) override;
};

} // namespace quillmarn
