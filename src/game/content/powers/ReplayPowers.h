#pragma once
// The next cards of a kind are played twice, until the turn ends.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

class ReplayPower : public AbstractPower {
public:
    void whenCardPlayed(AbstractCard& card, UseCardAction& use) override;
    void whenTurnEnds(bool isPlayer) override;

protected:
    using AbstractPower::AbstractPower;

private:
    virtual CardType replayed() const = 0;
};

struct DoubleTapPower final : PowerOf<DoubleTapPower, ReplayPower> {
    static constexpr PowerRow row{.id = "Double Tap", .icon = "doubleTap"};
    using PowerOf::PowerOf;
    CardType replayed() const override { return CardType::ATTACK; }
};

struct BurstPower final : PowerOf<BurstPower, ReplayPower> {
    static constexpr PowerRow row{.id = "Burst", .icon = "burst"};
    using PowerOf::PowerOf;
    CardType replayed() const override { return CardType::SKILL; }
};

} // namespace quillmarn
