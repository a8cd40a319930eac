#pragma once
// What makes monsters stronger as a fight goes on. The amount is the Strength gained each time.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

// Hates skills.
struct AngerPower final : PowerOf<AngerPower> {
    static constexpr PowerRow row{.id = "Anger", .icon = "anger"};
    using PowerOf::PowerOf;
    void whenCardPlayed(AbstractCard& card, UseCardAction& action) override;
};

// Hates being hit.
struct AngryPower final : PowerOf<AngryPower> {
    static constexpr PowerRow row{.id = "Angry", .icon = "anger"};
    using PowerOf::PowerOf;
    int whenHitBy(DamageInfo& info, int damage) override;
};

// Learns from the player's powers.
struct CuriosityPower final : PowerOf<CuriosityPower> {
    static constexpr PowerRow row{.id = "Curiosity", .icon = "curiosity"};
    using PowerOf::PowerOf;
    void whenCardPlayed(AbstractCard& card, UseCardAction& action) override;
};

// Whoever has it names it.
struct GenericStrengthUpPower final : PowerOf<GenericStrengthUpPower> {
    static constexpr PowerRow row{.id = "Generic Strength Up Power", .icon = "growth"};
    GenericStrengthUpPower(AbstractCreature* owner, std::string shownName, int amount);
    void whenRoundEnds() override;
};

// The player grows after each turn, a monster after each round but the one in which it began.
struct RitualPower final : PowerOf<RitualPower> {
    static constexpr PowerRow row{.id = "Ritual", .icon = "ritual"};
    explicit RitualPower(AbstractCreature* owner, int amount, bool onPlayer = false);
    void refreshDescription() override { describe(onPlayer); }
    void whenTurnEnds(bool isPlayer) override;
    void whenRoundEnds() override;

private:
    const bool onPlayer;
};

} // namespace quillmarn
