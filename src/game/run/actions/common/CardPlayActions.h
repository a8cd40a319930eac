#pragma once
// What happens to a played card, and the steps that end and begin turns.
#include "game/run/actions/AbstractGameAction.h"
#include "game/run/cards/CardQueueItem.h"

namespace quillmarn {

// When constructed, it tells powers, relics and cards of the play; when it runs, it puts the card where it
// belongs.
class UseCardAction final : public AbstractGameAction {
public:
    explicit UseCardAction(Ref<AbstractCard> card, Ref<AbstractCreature> target = nullptr);
    bool survivesEndOfFight() const override { return true; }

    Ref<AbstractCard> targetCard;
    Ref<AbstractCreature> playTarget;
    bool exhaustCard, reboundCard = false; // powers and relics set them

private:
    void act() override;
    void moveToItsPile();
};

// Has a copy of the card played right after it, at the same target; the copy then vanishes.
void playAgain(const AbstractCard& card, const UseCardAction& use);

// Puts a card play into the card queue; without a card, the end of the player's turn.
class NewQueueCardAction final : public AbstractGameAction {
public:
    NewQueueCardAction() = default;
    NewQueueCardAction(Ref<AbstractCard> card, Ref<AbstractCreature> target, bool inFront,
                       bool autoplay = false);
    static Ref<NewQueueCardAction> atRandomTarget(Ref<AbstractCard> card, bool inFront, bool autoplay);

private:
    void act() override;

    Ref<AbstractCard> card;
    bool randomTarget = false, inFront = false, autoplay = false;
};

struct ClearCardQueueAction final : CallAction {
    ClearCardQueueAction();
};
struct TriggerEndOfTurnOrbsAction final : CallAction {
    TriggerEndOfTurnOrbsAction();
};
struct RestoreRetainedCardsAction final : CallAction { // from limbo to the hand
    RestoreRetainedCardsAction();
};
struct EndTurnAction final : CallAction {
    EndTurnAction();
};
struct EnableEndTurnButtonAction final : CallAction {
    EnableEndTurnButtonAction();
};
struct SetDontTriggerAction final : CallAction {
    SetDontTriggerAction(Ref<AbstractCard> card, bool value);
};

} // namespace quillmarn
