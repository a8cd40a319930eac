#pragma once
// The player picks cards out of the hand. Picked cards are in no pile: whoever asked takes them once the
// screen has closed and says where they go.
#include <string>

#include "game/cards/CardGroup.h"

namespace quillmarn {

class HandCardSelectScreen {
public:
    static constexpr int ALL = 99; // a count that no hand reaches

    HandCardSelectScreen();
    ~HandCardSelectScreen();

    // Exactly `count` cards, or with `anyNumber` up to that many, and with `noneAllowed` perhaps none.
    void open(std::string prompt, int count, bool anyNumber = false, bool noneAllowed = false,
              bool upgradePreview = false);
    void reopen(); // after a screen over it has closed
    void update();
    void render(SpriteBatch& batch);

    CardGroup pickedCards{CardGroupType::UNSPECIFIED}; // in the order picked
    bool resultTaken = true;                           // set by the one who asked
};

} // namespace quillmarn
