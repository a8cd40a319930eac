#pragma once
// Status cards: useless ones that get into the piles in a fight, and are gone after it.
#include "game/content/cards/CardOf.h"

namespace quillmarn {

// Cannot be upgraded, and does nothing when it is played, unless the card overrides that.
template <class Card> struct StatusCard : CardOf<Card, CardColor::COLORLESS, CardType::STATUS> {
    void applyUpgrade() override {}
    void play() {}
};

// At the end of the turn, hurts the player who still holds it.
struct Burn final : StatusCard<Burn> {
    static constexpr auto row = common("Burn", NONE, {.cost = UNPLAYABLE, .magic = {2, 4}});
    void applyUpgrade() override { AbstractCard::applyUpgrade(); }
    void endOfTurnInHand() override;
    void play();
};

struct Dazed final : StatusCard<Dazed> {
    static constexpr auto row = common("Dazed", NONE, {.cost = UNPLAYABLE, .ethereal = true});
};

struct Slimed final : StatusCard<Slimed> {
    static constexpr auto row = common("Slimed", SELF, {.cost = 1, .exhaust = true});
};

// Costs an energy when it is drawn.
struct VoidCard final : StatusCard<VoidCard> {
    static constexpr auto row = common("Void", NONE, {.cost = UNPLAYABLE, .ethereal = true});
    void onDrawn() override;
};

struct Wound final : StatusCard<Wound> {
    static constexpr auto row = common("Wound", NONE, {.cost = UNPLAYABLE});
};

} // namespace quillmarn
