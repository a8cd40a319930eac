// How long a player waits when a screen comes up for the first time.
#include "engine/Input_Keys.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/RunFlags.h"
#include "game/menus/mainMenu/MenuPanelScreen.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/rewards/Chests.h"
#include "game/run/screens/end/DoorUnlockScreen.h"
#include "game/run/screens/options/SettingsScreen.h"
#include "game/run/screens/popups/SingleCardViewPopup.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/screens/views/MasterDeckViewScreen.h"
#include "game/run/shop/ShopScreen.h"
#include "support/Menu.h"
#include "support/Run.h"
#include "support/Visit.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <ctime>
#include <thread>

using namespace quillmarn;
using Dungeon = AbstractDungeon;

namespace {

// The processor time that this thread has used so far.
double milliseconds() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

bool isBlack() { return QuillmarnGame::screenColor.a > 0.95f || Dungeon::fadeColor.a > 0.95f; }

// The longest frame, in milliseconds, within a second of each screen's first appearance. The frames keep a
// real screen's pace, so that what is read ahead has as much time as in a game.
void firstSightOfEachScreen(benchmark::State& state) {
    QuillmarnGame game;
    support::GameDriver driver(game);
    const auto watch = [&](const char* name, const std::function<void()>& open) {
        double longest = 0;
        for (int frame = 0; frame < 60; ++frame) {
            const auto end = std::chrono::steady_clock::now() + std::chrono::microseconds(16'667);
            const double before = milliseconds();
            if (frame == 0) open();
            driver.frames();
            driver.recordingGL.clear();
            if (!isBlack()) longest = std::max(longest, milliseconds() - before);
            std::this_thread::sleep_until(end);
        }
        state.counters[name] = longest;
    };
    const auto openPanels = [](PanelScreen group) {
        auto& menu = *QuillmarnGame::mainMenuScreen;
        menu.get<MenuPanelScreen>(CurScreen::PANEL_MENU).initializePanels(group);
        menu.open(CurScreen::PANEL_MENU);
    };
    const auto openInMenu = [](CurScreen id) { return [id] { QuillmarnGame::mainMenuScreen->open(id); }; };

    for (auto _ : state) {
        support::signInWithoutTips(driver);
        support::unlockEverything();
        watch("00 title", openInMenu(CurScreen::MAIN_MENU));
        watch("01 compendium", [&] { openPanels(PanelScreen::COMPENDIUM); });
        watch("02 cards", openInMenu(CurScreen::CARD_LIBRARY));
        watch("03 relics", openInMenu(CurScreen::RELIC_VIEW));
        watch("04 potions", openInMenu(CurScreen::POTION_VIEW));
        watch("05 options", [&] { openPanels(PanelScreen::SETTINGS); });
        watch("06 settings", openInMenu(CurScreen::SETTINGS));
        watch("07 credits", openInMenu(CurScreen::CREDITS));
        watch("08 ways to play", [&] { openPanels(PanelScreen::PLAY); });
        watch("09 climbers", openInMenu(CurScreen::CHAR_SELECT));
        watch("10 a climber", [&] { driver.tap(630, 250); });

        Settings::seed = 1;
        QuillmarnGame::chosenCharacter = PlayerClass::ZEZAZUZI;
        QuillmarnGame::mainMenuScreen->embark();
        while (!QuillmarnGame::dungeon) watch("11 act", [] {});
        watch("12 map", [] { Dungeon::dungeonMapScreen->open(false); });
        watch("13 fight", [] { support::enterFight("Cultist"); });
        watch("14 deck", [] { Dungeon::deckViewScreen->open(); });
        watch("15 card", [&] {
            const AbstractCard& first = *Dungeon::player->masterDeck.cards.front();
            driver.pointAt(first.currentX, first.currentY);
        });
        watch("16 large card", [] {
            QuillmarnGame::cardPopup->openInGroup(Dungeon::player->masterDeck.cards.front().get(),
                                                  Dungeon::player->masterDeck);
        });
        driver.press(engine::Input_Keys::ESCAPE);
        Dungeon::closeCurrentScreen();
        watch("17 settings in a run", [] { Dungeon::settingsScreen->open(); });
        watch("18 event", [] { support::enterEvent("The Cleric"); });
        watch("19 hearth", [] { support::enterRoom(makeRoom(RoomKind::REST)); });
        watch("20 shop", [] { support::enterRoom(makeRoom(RoomKind::SHOP)); });
        watch("21 wares", [] { Dungeon::shopScreen->open(); });
        watch("22 rewards", [] { make<LargeChest>()->open(); });
        watch("23 cards to choose from", [] { Dungeon::cardRewardScreen->openDraft(); });
        watch("24 heart", [] {
            support::enterEvent("Drelt Heart");
            Dungeon::doorUnlockScreen->loadPictures(); // in a run the event's last words do this
        });
        watch("25 door", [] { Dungeon::doorUnlockScreen->openInRun(); });
    }
}
BENCHMARK(firstSightOfEachScreen)->Unit(benchmark::kSecond)->Iterations(1);

} // namespace
