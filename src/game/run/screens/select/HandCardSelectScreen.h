#pragma once
// The player picks cards out of the hand. Picked cards are in no pile: whoever asked says where they go.
#include <string>

#include "game/base/widgets/ConfirmButton.h"
#include "game/run/cards/CardGroup.h"
#include "game/run/screens/select/CardQuestion.h"
#include "game/run/ui/buttons/PeekButton.h"

namespace quillmarn {

class HandCardSelectScreen final : public CardQuestionScreen {
public:
    static constexpr int ALL = 99; // a count that no hand reaches

    HandCardSelectScreen();
    ~HandCardSelectScreen() override;

    // The prompt says what for; the screen adds how many. One card to be transformed leaves its new form in
    // AbstractDungeon::transformedCard.
    void open(CardQuestion newQuestion, CardAnswer then = {});
    void reopen() override;
    void onClose() override;
    void update() override;
    void render(SpriteBatch& batch) override;
    bool takesEscape() const override { return !pickedCards.isEmpty(); } // Escape gives a picked card back

    CardGroup pickedCards{CardGroupType::UNSPECIFIED}; // in the order picked
    Ref<AbstractCard> previewCard;                     // the picked card, upgraded
    CardSelectConfirmButton confirmButton;

private:
    CardList takeChosen() override { return std::exchange(pickedCards.cards, {}); }
    void readKeys();
    void tap();
    void pick(AbstractCard* card);
    void giveBack(AbstractCard* card);
    void cardsMoved();
    bool confirmsItself() const; // as soon as a card is picked
    void confirm();

    CardQuestion question;
    std::string askedCount, countText;
    bool isPressed = false;
    const AbstractCard* pressedCard = nullptr; // on which the press began; only compared
    Hitbox handHitbox{0, 0};                   // a hasty press takes no card of the hand
    PeekButton peekButton;
};

} // namespace quillmarn
