#pragma once
// Debuffs with which monsters hinder the player.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

// Hurts its owner at the end of each turn, after all other powers have acted.
struct ConstrictedPower final : PowerOf<ConstrictedPower> {
    static constexpr PowerRow row{.id = "Constricted",
                                  .icon = "constricted",
                                  .type = PowerType::DEBUFF,
                                  .priority = 105,
                                  .sound = "POWER_CONSTRICTED"};
    explicit ConstrictedPower(AbstractCreature* owner, int amount, AbstractCreature* source = nullptr);
    void whenTurnEnds(bool isPlayer) override;

private:
    const Ref<AbstractCreature> source;
};

// Shuffles Dazed into the draw pile for each card played that is no attack.
struct HexPower final : PowerOf<HexPower> {
    static constexpr PowerRow row{.id = "Hex", .icon = "hex", .type = PowerType::DEBUFF};
    using PowerOf::PowerOf;
    void whenCardPlayed(AbstractCard& card, UseCardAction& use) override;
};

// Drawn cards cost anything from 0 to 3.
struct ConfusionPower final : PowerOf<ConfusionPower> {
    static constexpr PowerRow row{.id = "Confusion",
                                  .icon = "confusion",
                                  .type = PowerType::DEBUFF,
                                  .priority = 0,
                                  .sound = "POWER_CONFUSION"};
    explicit ConfusionPower(AbstractCreature* owner) : PowerOf(owner) {}
    void whenCardDrawn(AbstractCard& card) override;
};

} // namespace quillmarn
