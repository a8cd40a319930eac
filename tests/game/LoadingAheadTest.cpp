#include "compat/WorkerPool.h"
#include "engine/graphics/Texture.h"
#include "game/QuillmarnGame.h"
#include "game/menus/mainMenu/MenuPanelScreen.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/shop/ShopScreen.h"
#include "support/Menu.h"
#include "support/Run.h"

#include <gtest/gtest.h>

using namespace quillmarn;

TEST(LoadingAhead, NoScreenWaitsForALargePictureWhenTheOneBeforeItHasBeenSeen) {
    QuillmarnGame game;
    support::GameDriver driver(game);
    support::signInWithoutTips(driver);
    engine::Texture::releaseAllOnDemand(); // also what another test's game may have left
    QuillmarnGame::mainMenuScreen->createDeferredScreens();
    support::unlockEverything();
    const auto openInMenu = [](CurScreen id) { return [id] { QuillmarnGame::mainMenuScreen->open(id); }; };
    const auto openPanels = [&](PanelScreen group) {
        QuillmarnGame::mainMenuScreen->get<MenuPanelScreen>(CurScreen::PANEL_MENU).initializePanels(group);
        openInMenu(CurScreen::PANEL_MENU)();
    };
    const auto look = [&] {
        for (int frame = 0; frame < 100; ++frame) {
            compat::WorkerPool::finish();
            driver.frames();
        }
    };
    const struct {
        const char* name;
        std::function<void()> open;
        bool isBlackAtFirst = false;
    } WAY[] = {{"compendium", [&] { openPanels(PanelScreen::COMPENDIUM); }},
               {"cards", openInMenu(CurScreen::CARD_LIBRARY)},
               {"ways to play", [&] { openPanels(PanelScreen::PLAY); }},
               {"climbers", openInMenu(CurScreen::CHAR_SELECT)},
               {"a climber", [&] { driver.tap(630, 250); }},
               {"act", [] { support::startBelowMap(1); }, true},
               {"map", [] { AbstractDungeon::dungeonMapScreen->open(false); }},
               {"shop", [] { support::enterRoom(makeRoom(RoomKind::SHOP)); }, true},
               {"wares", [] { AbstractDungeon::shopScreen->open(); }}};
    driver.pointAt(2, 540); // at no card, or its large view would be read as well
    look();
    for (const auto& [name, open, isBlackAtFirst] : WAY) {
        driver.recordingGL.clear();
        open();
        driver.frames(2);
        float widest = 0;
        for (const auto& call : driver.recordingGL.calls)
            if (call.name == "glTexImage2D") widest = std::max(widest, call.arguments[3]);
        EXPECT_LT(widest, isBlackAtFirst ? 10'000 : 1000) << name;
        look();
    }
}
