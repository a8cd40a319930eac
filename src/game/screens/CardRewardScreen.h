#pragma once
// The player takes one card of a few: after a fight into the deck, during one as an effect asks.
#include <string>
#include <vector>

#include "game/core/Types.h"

namespace quillmarn {

class CardRewardScreen {
public:
    CardRewardScreen();
    ~CardRewardScreen();

    void openCombatChoice(std::vector<Ref<AbstractCard>> cards, std::string header, bool skippable);
    void update();
    void render(SpriteBatch& batch);

    Ref<AbstractCard> chosenCard; // whoever asked takes it once the screen has closed; none: skipped
};

} // namespace quillmarn
