#pragma once
// The player picks cards out of the hand. Picked cards are in no pile: whoever asked takes them once the
// screen has closed and says where they go.
#include <string>

#include "game/base/widgets/ConfirmButton.h"
#include "game/run/cards/CardGroup.h"
#include "game/run/screens/RunScreen.h"
#include "game/run/ui/buttons/PeekButton.h"

namespace quillmarn {

class HandCardSelectScreen final : public RunScreen {
public:
    static constexpr int ALL = 99; // a count that no hand reaches

    HandCardSelectScreen();
    ~HandCardSelectScreen() override;

    // Exactly `count` cards, or with `anyNumber` or `upToCount` up to that many, and with `noneAllowed`
    // perhaps none. The prompt says what for; how many is added. With `transform` the one card's new form is
    // left in AbstractDungeon::transformedCard.
    void open(std::string prompt, int count, bool anyNumber = false, bool noneAllowed = false,
              bool transform = false, bool upgradePreview = false, bool upToCount = false);
    void reopen() override;
    void onClose() override;
    void update() override;
    void render(SpriteBatch& batch) override;
    bool takesEscape() const override { return !pickedCards.isEmpty(); } // it gives the last one back

    CardGroup pickedCards{CardGroupType::UNSPECIFIED}; // in the order picked
    bool resultTaken = true;                           // set by the one who asked
    CardSelectConfirmButton confirmButton;

private:
    void readKeys();
    void tap();
    void pick(AbstractCard* card);
    void giveBack(AbstractCard* card);
    void cardsMoved();
    bool confirmsItself() const; // with the first card
    void confirm();

    std::string prompt, countText;
    int count = 0;
    bool anyNumber = false, noneAllowed = false, forTransform = false, upgradePreview = false;
    bool isPressed = false;
    Ref<AbstractCard> previewCard; // the picked one, upgraded
    PeekButton peekButton;
};

} // namespace quillmarn
