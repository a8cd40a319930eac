#pragma once
// Three different random cards are offered in a fight, none of which heals.
#include <optional>

#include "game/run/actions/AbstractGameAction.h"

namespace quillmarn {

class OfferCardsAction : public AbstractGameAction {
public:
    struct Offer {
        bool isColorless = false;     // else from the run's own pools
        std::optional<CardType> type; // none: cards of any type
        bool maySkip = false;
        bool isFree = false; // this turn
    };

protected:
    explicit OfferCardsAction(const Offer& offer);
    virtual void take(const AbstractCard& pick) = 0;

private:
    void act() final;
    virtual size_t countKinds() const;
    virtual const AbstractCard* roll() const; // null if it finds none

    const Offer offer;
};

// The card that the player picks comes into the hand.
struct ChooseOneColorless final : OfferCardsAction {
    ChooseOneColorless() : OfferCardsAction({.isColorless = true}) {}
    void take(const AbstractCard& pick) override;
};

// One or two copies of the pick come into the hand, free this turn. An offer of one type may be skipped.
struct DiscoveryAction final : OfferCardsAction {
    explicit DiscoveryAction(bool isColorless = false, int copies = 1);
    DiscoveryAction(CardType type, int copies);
    void take(const AbstractCard& pick) override;
};

// The pick, if there is one, is shuffled into the draw pile.
struct CodexAction final : OfferCardsAction {
    CodexAction() : OfferCardsAction({.maySkip = true}) {}
    void take(const AbstractCard& pick) override;
};

// Attacks of any colour. The pick, if there is one, comes into the hand.
class ForeignInfluenceAction final : public OfferCardsAction {
public:
    explicit ForeignInfluenceAction(bool isFree) : OfferCardsAction({.maySkip = true, .isFree = isFree}) {}

private:
    void take(const AbstractCard& pick) override;
    // The attacks are not counted: if there are fewer than three, `act` gives up after many rolls.
    size_t countKinds() const override { return 3; }
    const AbstractCard* roll() const override;
};

} // namespace quillmarn
