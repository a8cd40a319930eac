#pragma once
// Where a standard run is prepared: who climbs, at which ascension level and from which seed.
#include <vector>

#include "game/base/widgets/stepFocus.h"
#include "game/menus/MenuScreen.h"
#include "game/menus/SeedPanel.h"
#include "game/menus/charSelect/AscensionSelector.h"
#include "game/menus/charSelect/CharacterOption.h"

namespace quillmarn {

class CharacterSelectScreen final : public MenuScreen {
public:
    CharacterSelectScreen();
    void open() override;
    void update() override;
    void render(SpriteBatch& batch) override;

    std::vector<CharacterOption> options;
    AscensionSelector ascension;
    Hitbox seedHb;
    SeedPanel seedPanel;
    ConfirmButton confirmButton;

private:
    void updateOptions();
    void select(CharacterOption* option); // null for none
    void embark();
    void renderPortrait(SpriteBatch& batch) const;
    void renderSeedSettings(SpriteBatch& batch) const;

    CharacterOption* chosen = nullptr;
    int focus = NO_FOCUS;
    TextureRef bgCharImg, formerImg; // `bgCharImg` fades in over `formerImg`
    float bgCharAlpha = 0;
};

} // namespace quillmarn
