#pragma once
// The player's deck, in the order that was chosen last. A tap shows a card large.
#include "game/run/screens/RunScreen.h"
#include "game/run/screens/views/CardSortHeader.h"
#include "game/run/ui/CardGrid.h"

namespace quillmarn {

class MasterDeckViewScreen final : public RunScreen {
public:
    void open();
    void reopen() override { open(); }
    void onClose() override;
    void onRoomLeft() override { grid.clear(); }
    void update() override;
    void render(SpriteBatch& batch) override;

    CardGrid grid{{.top = 165, .headroom = 88, .hasHeader = true}};
    MasterDeckSortHeader sortHeader;

private:
    CardGroup sortedDeck() const;
};

} // namespace quillmarn
