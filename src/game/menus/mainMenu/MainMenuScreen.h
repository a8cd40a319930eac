#pragma once
// The title menu, and the owner of every screen that is reached from it. A new one is made after each run and
// for each save slot; QuillmarnGame::mainMenuScreen is the one that there is.
//
// A new screen is
// 1. a class that derives from MenuScreen and is made without arguments, once the profile is loaded. Its
//    `update` starts with `if (updateCancelButton()) return;`: the way back, to the panels or to the title,
//    is the menu's business;
// 2. a row of SCREENS in MainMenuScreen.cpp;
// 3. the target of a panel (MenuPanelScreen.cpp) or of a button (MenuButton.cpp), or `menu.open(id)`.
// To start a run it sets what QuillmarnGame::startRun reads and calls `embark`.
#include <map>
#include <memory>
#include <vector>

#include "game/base/widgets/ConfirmPopup.h"
#include "game/base/widgets/stepFocus.h"
#include "game/menus/MenuScreen.h"
#include "game/menus/mainMenu/MenuButton.h"
#include "game/menus/mainMenu/TitleBackground.h"

namespace quillmarn {

enum class CurScreen : int8_t {
    MAIN_MENU,
    PANEL_MENU,
    SAVE_SLOT,
    PATCH_NOTES,
    CHAR_SELECT,
    DAILY,
    CUSTOM,
    CARD_LIBRARY,
    RELIC_VIEW,
    POTION_VIEW,
    STATS,
    LEADERBOARD,
    RUN_HISTORY,
    SETTINGS,
    INPUT_SETTINGS,
    CREDITS,
    ZERE_SCREEN,
    DOOR_UNLOCK
};

class MainMenuScreen final : public Screen {
public:
    MainMenuScreen();             // the title alone: it reads nothing of the profile
    void createDeferredScreens(); // once the profile is loaded
    void update() override;
    void render(SpriteBatch& batch) override;

    void open(CurScreen id);
    void goBack();
    void prepare(CurScreen id) { screenOf(id); } // makes the screen, so that its pictures are there in time
    bool isOverPanels() const { return hasPanels; }
    template <class Kind> Kind& get(CurScreen id) { return dynamic_cast<Kind&>(*screenOf(id)); }
    static std::vector<CurScreen> allScreens();

    void embark(); // fades to black, where the run starts
    void resumeGame();
    void changeProfile(); // to that of "DEFAULT_SLOT", which gets a menu of its own
    void applyAmbienceSetting();
    void fadeOutMusic();

    CurScreen screen = CurScreen::MAIN_MENU;
    bool isReady = false, isRebuilding = false, isFadingOut = false, fadedOut = false;
    TitleBackground titleBackground;
    std::vector<MenuButton> buttons; // from the top
    ConfirmPopup abandonPopup;
    Hitbox profileHitbox;

private:
    MenuScreen* screenOf(CurScreen id); // null for the title itself
    void setMainMenuButtons();
    void abandonRun();
    void updateTitle();
    void checkFirstLaunch();
    void renderProfileCorner(SpriteBatch& batch) const;

    std::map<CurScreen, std::unique_ptr<MenuScreen>> screens;
    CurScreen laidOut = CurScreen::MAIN_MENU; // the last screen updated, the only one that is drawn
    bool hasPanels = false;                   // behind the current screen
    int focus = NO_FOCUS;
    float darkness = 0, fade = 0;
    int64_t windId = 0;
};

} // namespace quillmarn
