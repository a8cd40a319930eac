#pragma once
// Powers that make monsters stronger as a fight goes on. Their amount is the Strength gained each time.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

// Gives Strength for each skill that the player plays.
struct AngerPower final : PowerOf<AngerPower> {
    static constexpr PowerRow row{.id = "Anger", .icon = "anger"};
    using PowerOf::PowerOf;
    void whenCardPlayed(AbstractCard& card, UseCardAction& action) override;
};

// Gives Strength for each attack that hurts.
struct AngryPower final : PowerOf<AngryPower> {
    static constexpr PowerRow row{.id = "Angry", .icon = "anger"};
    using PowerOf::PowerOf;
    int whenHitBy(DamageInfo& info, int damage) override;
};

// Gives Strength for each power that the player plays.
struct CuriosityPower final : PowerOf<CuriosityPower> {
    static constexpr PowerRow row{.id = "Curiosity", .icon = "curiosity"};
    using PowerOf::PowerOf;
    void whenCardPlayed(AbstractCard& card, UseCardAction& action) override;
};

// Gives Strength after each round. The monster that has the power chooses the name shown for it.
struct GenericStrengthUpPower final : PowerOf<GenericStrengthUpPower> {
    static constexpr PowerRow row{.id = "Generic Strength Up Power", .icon = "growth"};
    GenericStrengthUpPower(AbstractCreature* owner, std::string shownName, int amount);
    void whenRoundEnds() override;
};

// Gives Strength: the player's after each turn, a monster's after each round but the one in which it began.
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
