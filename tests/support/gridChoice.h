#pragma once
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/select/GridCardSelectScreen.h"

namespace support {

// As if the player had picked and confirmed the first cards of the grid that is up, as many as it asks for.
inline void chooseFromGrid() {
    quillmarn::GridCardSelectScreen& grid = *quillmarn::AbstractDungeon::gridSelectScreen;
    const auto& shown = grid.shownCards().cards;
    grid.chosenCards.assign(shown.begin(), shown.begin() + std::min(grid.countAskedFor(), int(shown.size())));
    quillmarn::AbstractDungeon::closeCurrentScreen();
}

} // namespace support
