#pragma once
// The player chooses among the cards of any group. They stay where they are: whoever asked reads `chosenCards`
// once the screen has closed, empties it, and upgrades, removes or moves the cards.
#include <string>
#include <vector>

#include "game/core/Types.h"

namespace quillmarn {

class GridCardSelectScreen {
public:
    GridCardSelectScreen();
    ~GridCardSelectScreen();

    // For an upgrade, a change or a removal the player sees what will happen and confirms it.
    void open(const CardGroup& group, int count, std::string tip, bool forUpgrade, bool forTransform,
              bool canCancel, bool forPurge);
    void openSimple(const CardGroup& group, int count, std::string tip, bool forUpgrade = false);
    void openForAnyNumber(const CardGroup& group, int count, bool anyNumber, std::string tip); // up to `count`
    void openForConfirmation(const CardGroup& group, std::string tip); // the player gets every one of them
    void reopen();
    void update();
    void render(SpriteBatch& batch);

    std::vector<Ref<AbstractCard>> chosenCards; // in the order chosen
};

} // namespace quillmarn
