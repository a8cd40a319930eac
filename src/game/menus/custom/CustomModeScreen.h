#pragma once
// One long page on which a run is put together: climber, ascension, seed and any of the odd rules.
#include <vector>

#include "game/base/widgets/Checkbox.h"
#include "game/base/widgets/Scroller.h"
#include "game/base/widgets/stepFocus.h"
#include "game/menus/MenuScreen.h"
#include "game/menus/SeedPanel.h"
#include "game/menus/custom/CustomMod.h"

namespace quillmarn {

class CustomModeScreen final : public MenuScreen {
public:
    CustomModeScreen();
    void open() override; // keeps all that was chosen before, except the seed
    void update() override;
    void render(SpriteBatch& batch) override;

    std::vector<CustomModeCharacterButton> options;
    Checkbox ascensionBox;
    Button lower, raise, seedButton;
    SeedPanel seedPanel;
    std::vector<CustomMod> modList;
    GridSelectConfirmButton confirmButton;

private:
    // Where the focus can be; from MODIFIERS on, a line for each of them.
    enum Line { CHARACTER, ASCENSION, SEED, MODIFIERS };

    float layOut(); // returns the page's length
    void updateFocus();
    bool isPressed(Button& button, bool hasFocus);
    void updateCharacters();
    void updateAscension();
    void updateMods();
    void embark();
    void renderHeaders(SpriteBatch& batch) const;
    void renderAscension(SpriteBatch& batch) const;

    Scroller scroller;
    int focus = NO_FOCUS, focusedCharacter = 0;
    PlayerClass chosen = PlayerClass::ZEZAZUZI;
    bool isAscensionMode = false, wasOpened = false;
    int ascensionLevel = 0; // 0 until the box is first ticked or a level chosen
};

} // namespace quillmarn
