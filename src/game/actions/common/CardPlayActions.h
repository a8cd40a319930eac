#pragma once
// What happens to a played card, and the steps that end and begin turns.
#include "game/actions/AbstractGameAction.h"
#include "game/cards/CardQueueItem.h"

namespace quillmarn {

// Tells powers, relics and cards of the play when it is made, and puts the card where it belongs when it
// runs.
class UseCardAction final : public AbstractGameAction {
public:
    explicit UseCardAction(AbstractCard* card, AbstractCreature* target = nullptr);
    void frameUpdate() override;
    bool survivesEndOfFight() const override { return true; }

    Ref<AbstractCard> targetCard;
    AbstractCreature* playTarget;
    bool exhaustCard, reboundCard = false; // powers and relics set them
};

// Puts a card play into the card queue; without a card, the end of the player's turn.
class NewQueueCardAction final : public AbstractGameAction {
public:
    NewQueueCardAction();
    NewQueueCardAction(AbstractCard* card, AbstractCreature* target, bool inFront, bool autoplay = false);
    static Ref<NewQueueCardAction> atRandomTarget(AbstractCard* card, bool inFront, bool autoplay);
    void frameUpdate() override;

private:
    Ref<AbstractCard> card;
    bool randomTarget = false, inFront = false, autoplay = false;
};

class ClearCardQueueAction final : public AbstractGameAction {
public:
    void frameUpdate() override;
};

class EndTurnAction final : public AbstractGameAction {
public:
    void frameUpdate() override;
};

class EnableEndTurnButtonAction final : public AbstractGameAction {
public:
    void frameUpdate() override;
};

class SetDontTriggerAction final : public AbstractGameAction {
public:
    SetDontTriggerAction(AbstractCard* card, bool value);
    void frameUpdate() override;

private:
    Ref<AbstractCard> card;
    bool value;
};

} // namespace quillmarn
