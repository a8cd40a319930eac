#pragma once
// Cards made for the fight. The card given is the template; copies of it appear.
#include "game/run/actions/AbstractGameAction.h"

namespace quillmarn {

// Whether Master Reality upgrades `card` when it is made for the fight. False outside of one.
bool isMadeUpgraded(const AbstractCard& card);

// A copy of `pattern`, upgraded if `isMadeUpgraded` says so. With `sameUuid` it keeps the instance id, as if
// the card itself came back.
Ref<AbstractCard> makeCard(const AbstractCard& pattern, bool sameUuid = false);

// What does not fit into the hand goes to the discard pile.
class MakeTempCardInHandAction final : public AbstractGameAction {
public:
    explicit MakeTempCardInHandAction(Ref<AbstractCard> card, int amount = 1, bool isOtherCardInCenter = true,
                                      bool sameUuid = false);
    MakeTempCardInHandAction(Ref<AbstractCard> card, bool isOtherCardInCenter, bool sameUuid = false);

private:
    void act() override;

    const Ref<AbstractCard> cardToMake;
    const bool isOtherCardInCenter, sameUuid;
};

struct MakeTempCardInDiscardAction final : CallAction {
    explicit MakeTempCardInDiscardAction(Ref<AbstractCard> card, int count = 1);
    MakeTempCardInDiscardAction(Ref<AbstractCard> card, bool sameUuid);
};

// Up to five copies are shown at (x, y), by default in mid-screen; `autoPosition` puts them side by side.
// More than five appear all over the screen.
struct MakeTempCardInDrawPileAction final : CallAction {
    MakeTempCardInDrawPileAction(Ref<AbstractCard> card, int amount, bool randomSpot, bool autoPosition,
                                 bool toBottom = false);
    MakeTempCardInDrawPileAction(Ref<AbstractCard> card, int amount, bool randomSpot, bool autoPosition,
                                 bool toBottom, float x, float y);
};

// Random cards of the run's pools go to the bottom of the draw pile, each below the last. They are not shown.
struct MakeTempCardAtBottomOfDeckAction final : CallAction {
    explicit MakeTempCardAtBottomOfDeckAction(int amount);
};

struct MakeTempCardInDiscardAndDeckAction final : CallAction {
    explicit MakeTempCardInDiscardAndDeckAction(Ref<AbstractCard> card);
};

} // namespace quillmarn
