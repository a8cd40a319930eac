#pragma once
// Powers that last for the player's turn, or act in the next one.
#include "game/content/Verbs.h"

namespace quillmarn {

// ---- this turn

// Attacks deal double damage for some rounds.
struct DoubleDamagePower final : PowerOf<DoubleDamagePower, CountdownPower> {
    static constexpr PowerRow row{
        .id = "Double Damage", .icon = "doubleDamage", .isTurnBased = true, .priority = 6};
    explicit DoubleDamagePower(AbstractCreature* owner, int amount, bool byMonster = false);
    float adjustDamageDealt(float damage, DamageType type) override;
};

// The next Attack deals double damage.
struct PenNibPower final : PowerOf<PenNibPower> {
    static constexpr PowerRow row{.id = "Pen Nib", .icon = "penNib", .isTurnBased = true, .priority = 6};
    using PowerOf::PowerOf;
    float adjustDamageDealt(float damage, DamageType type) override;
    void whenCardPlayed(AbstractCard& card, UseCardAction& use) override;
};

// ---- next turn

// A power whose amount stops at 999.
class CappedPower : public AbstractPower {
public:
    void stackAmount(int added) override;

protected:
    CappedPower(const PowerRow& row, AbstractCreature* owner, int amount);
};

struct EnergyNextTurnPower : CappedPower {
    using CappedPower::CappedPower;
    void whenEnergyRefilled() override;
};

struct EnergizedPower final : PowerOf<EnergizedPower, EnergyNextTurnPower> {
    static constexpr PowerRow row{.id = "Energized", .icon = "energized_green"};
    using PowerOf::PowerOf;
};

struct DrawCardNextTurnPower final : PlayerPower<DrawCardNextTurnPower> {
    static constexpr PowerRow row{.id = "Draw Card", .icon = "carddraw", .priority = 20};
    using PlayerPower::PlayerPower;
    void whenTurnBeginsAfterDraw() override;
    int cardsDrawnThen() const override { return amount; }
};

struct NextTurnBlockPower final : PowerOf<NextTurnBlockPower> {
    static constexpr PowerRow row{.id = "Next Turn Block", .icon = "defenseNext"};
    using PowerOf::PowerOf;
    NextTurnBlockPower(AbstractCreature* owner, int amount, std::string shownName);
    void whenTurnBegins() override;
};

// Adds an upgraded Miracle to the hand at the start of each turn. Its amount counts the turns down.
struct CollectPower final : PlayerPower<CollectPower, CappedPower> {
    static constexpr PowerRow row{.id = "Collect", .icon = "fullNet", .isTurnBased = true};
    using PlayerPower::PlayerPower;
    void whenEnergyRefilled() override;
};

} // namespace quillmarn
