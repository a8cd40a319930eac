#pragma once
// Powers that play the next cards of a kind twice, until the turn ends.
#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

class ReplayPower : public AbstractPower {
public:
    void whenCardPlayed(AbstractCard& card, UseCardAction& use) override;
    void whenTurnEnds(bool isPlayer) override;

protected:
    using AbstractPower::AbstractPower;

private:
    virtual bool replays(CardType type) const = 0;
};

struct DoubleTapPower final : PowerOf<DoubleTapPower, ReplayPower> {
    static constexpr PowerRow row{.id = "Double Tap", .icon = "doubleTap"};
    using PowerOf::PowerOf;
    bool replays(CardType played) const override { return played == CardType::ATTACK; }
};

struct BurstPower final : PowerOf<BurstPower, ReplayPower> {
    static constexpr PowerRow row{.id = "Burst", .icon = "burst"};
    using PowerOf::PowerOf;
    bool replays(CardType played) const override { return played == CardType::SKILL; }
};

// Plays the next cards of any kind twice. It does not end with the turn: its amount falls by one each round.
struct DuplicationPower final : PowerOf<DuplicationPower, ReplayPower> {
    static constexpr PowerRow row{.id = "DuplicationPower", .icon = "duplication"};
    using PowerOf::PowerOf;
    bool replays(CardType) const override { return true; }
    void whenTurnEnds(bool) override {}
    void whenRoundEnds() override { reduceLast(); }
};

} // namespace quillmarn
