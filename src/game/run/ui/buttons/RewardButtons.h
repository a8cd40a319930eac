#pragma once
// Buttons below a choice of cards, and at the end of a run.
#include "game/base/widgets/Button.h"

namespace quillmarn {

// Makes a button say "Skip". If that gives up the offer for good, the button takes no press at first.
void showSkip(Button& button, bool isForGood = true);

// Takes none of the cards.
struct SkipCardButton final : Button {
    SkipCardButton();
    void show(bool besideBowl, bool isForGood);
};

// Takes maximum HP in place of a card.
struct SingingBowlButton final : Button {
    SingingBowlButton();
    void show();
    bool update(); // true: the player has taken the HP
};

struct ReturnToMenuButton final : Button {
    ReturnToMenuButton();
};

// Pops up below what was unlocked, and leads back to the end of the run.
class UnlockConfirmButton final : public Button {
public:
    UnlockConfirmButton();
    void show();
    bool update(); // true: the screen has closed
    void render(SpriteBatch& batch) const;

private:
    float animTimer = 0;
};

} // namespace quillmarn
