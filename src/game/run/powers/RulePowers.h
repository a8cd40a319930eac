#pragma once
// Powers that bend a rule: what plays, draws or makes cards, removes Block or aims orbs checks for them.
#include "game/run/powers/CommonPowers.h"

namespace quillmarn {

// ---- cards

// Skills cost nothing, and exhaust.
struct CorruptionPower final : PowerOf<CorruptionPower> {
    static constexpr PowerRow row{.id = "Corruption", .icon = "corruption"};
    explicit CorruptionPower(AbstractCreature* owner) : PowerOf(owner) {}
    void whenCardDrawn(AbstractCard& card) override;
    void whenCardPlayed(AbstractCard& card, UseCardAction& use) override;
};

// The next Attacks cost nothing.
struct FreeAttackPower final : PowerOf<FreeAttackPower> {
    static constexpr PowerRow row{.id = "FreeAttackPower", .icon = "swivel"};
    using PowerOf::PowerOf;
    void whenCardPlayed(AbstractCard& card, UseCardAction& use) override;
};

// No Attacks this turn.
struct EntanglePower final : PowerOf<EntanglePower> {
    static constexpr PowerRow row{.id = "Entangled",
                                  .icon = "entangle",
                                  .type = PowerType::DEBUFF,
                                  .isTurnBased = true,
                                  .sound = "POWER_ENTANGLED"};
    using PowerOf::PowerOf;
    void whenTurnEnds(bool isPlayer) override;
};

// No more cards this turn.
struct NoDrawPower final : PowerOf<NoDrawPower> {
    static constexpr PowerRow row{.id = "No Draw", .icon = "noDraw", .type = PowerType::DEBUFF};
    explicit NoDrawPower(AbstractCreature* owner) : PowerOf(owner) {}
    void whenTurnEnds(bool isPlayer) override;
};

// All but ethereal cards stay in the hand at the end of the turn.
struct EquilibriumPower final : PowerOf<EquilibriumPower, CountdownPower> {
    static constexpr PowerRow row{.id = "Equilibrium", .icon = "evenKeel", .isTurnBased = true};
    using PowerOf::PowerOf;
    void whenTurnEnds(bool isPlayer) override;
};

// The owner draws one card fewer each turn, however often the power was given.
struct DrawReductionPower final : PowerOf<DrawReductionPower> {
    static constexpr PowerRow row{
        .id = "Draw Reduction", .icon = "lessdraw", .type = PowerType::DEBUFF, .isTurnBased = true};
    explicit DrawReductionPower(AbstractCreature* owner, int amount) : PowerOf(owner, amount) {
        justApplied = true;
    }
    void refreshDescription() override;
    void whenFirstApplied() override;
    void whenRoundEnds() override;
    void whenRemoved() override;

private:
    bool isTaken = false; // the draw is one card smaller
};

// Cards that are made in the fight are upgraded.
struct MasterRealityPower final : PowerOf<MasterRealityPower> {
    static constexpr PowerRow row{.id = "MasterRealityPower", .icon = "master_reality"};
    explicit MasterRealityPower(AbstractCreature* owner) : PowerOf(owner) {}
};

// ---- Block, orbs

// Block stays for a turn.
struct BlurPower final : PowerOf<BlurPower, CountdownPower> {
    static constexpr PowerRow row{.id = "Blur", .icon = "blur", .isTurnBased = true};
    using PowerOf::PowerOf;
};

// Lightning strikes all enemies.
struct ElectroPower final : PowerOf<ElectroPower> {
    static constexpr PowerRow row{.id = "Electro", .icon = "mastery"};
    explicit ElectroPower(AbstractCreature* owner) : PowerOf(owner) {}
};

// Orbs hit the owner harder.
struct LockOnPower final : PowerOf<LockOnPower, CountdownPower> {
    static constexpr PowerRow row{
        .id = "Lockon", .icon = "lockon", .type = PowerType::DEBUFF, .isTurnBased = true};
    using PowerOf::PowerOf;
};

} // namespace quillmarn
