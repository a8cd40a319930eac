#pragma once
// The menu's second level: a few tall panels, each of which opens a screen. Each is a row of PANELS in the
// source.
#include <vector>

#include "game/base/widgets/stepFocus.h"
#include "game/menus/MenuScreen.h"

namespace quillmarn {

enum class CurScreen : int8_t;
enum class PanelScreen : int8_t { PLAY, COMPENDIUM, STATS, SETTINGS };

struct PanelRow {
    PanelScreen group;
    CurScreen target;
    const char* portrait;
    size_t header, description; // indices of texts in "MenuPanels"
    bool (*isOpen)() = nullptr;
    size_t whileLocked = 0; // the description while isOpen says no
};

class MainMenuPanelButton {
public:
    MainMenuPanelButton(const PanelRow& row, int place, int count); // `place` counts from the left
    bool update();                                                  // true when it is chosen
    void render(SpriteBatch& batch) const;
    bool hasArrived() const { return animTimer == 0; }

    const PanelRow& row;
    const bool isLocked;
    Hitbox hitbox;

private:
    TextureRef panelImg, portraitImg, lockImg;
    float animTime, animTimer, uiScale = 1;
};

class MenuPanelScreen final : public MenuScreen {
public:
    void initializePanels(PanelScreen group);
    void update() override;
    void render(SpriteBatch& batch) override;

    std::vector<MainMenuPanelButton> panels;

private:
    void prepareNext();

    int focus = NO_FOCUS; // among the panels that are not locked
    size_t prepared = 0;  // how many panels `prepareNext` is done with
};

} // namespace quillmarn
