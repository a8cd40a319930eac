#pragma once
// What has changed in the game.
#include "game/base/widgets/Scroller.h"
#include "game/menus/MenuScreen.h"

namespace quillmarn {

class PatchNotesScreen final : public MenuScreen {
public:
    PatchNotesScreen();
    void open() override;
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const std::string notesText;
    Scroller scroller;
};

} // namespace quillmarn
