#pragma once
// Every card of the game, a colour at a time.
#include "game/menus/MenuScreen.h"
#include "game/menus/compendium/ColorTabBar.h"
#include "game/run/screens/views/CardSortHeader.h"
#include "game/run/ui/CardGrid.h"

namespace quillmarn {

class CardLibraryScreen final : public MenuScreen {
public:
    CardLibraryScreen();
    ~CardLibraryScreen() override;
    void open() override;
    void update() override;
    void render(SpriteBatch& batch) override;

    ColorTabBar colorBar;
    CardLibSortHeader sortHeader;
    CardGrid grid;

private:
    void showTab();
};

} // namespace quillmarn
