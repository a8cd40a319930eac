// The screens of a run. RunScreen.h tells how to add one.
#include <algorithm>
#include <utility>

#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/screens/RunScreen.h"
#include "game/run/screens/end/DoorUnlockScreen.h"
#include "game/run/screens/end/EndScreens.h"
#include "game/run/screens/end/UnlockCharacterScreen.h"
#include "game/run/screens/end/ZereUnlockScreen.h"
#include "game/run/screens/options/SettingsScreen.h"
#include "game/run/screens/rewards/BossRelicSelectScreen.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/screens/views/MasterDeckViewScreen.h"
#include "game/run/screens/views/PileViewScreens.h"
#include "game/run/shop/ShopScreen.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

std::unique_ptr<GridCardSelectScreen> Dungeon::gridSelectScreen;
std::unique_ptr<HandCardSelectScreen> Dungeon::handCardSelectScreen;
std::unique_ptr<CardRewardScreen> Dungeon::cardRewardScreen;
std::unique_ptr<CombatRewardScreen> Dungeon::combatRewardScreen;
std::unique_ptr<BossRelicSelectScreen> Dungeon::bossRelicScreen;
std::unique_ptr<ShopScreen> Dungeon::shopScreen;
std::unique_ptr<DeathScreen> Dungeon::deathScreen;
std::unique_ptr<VictoryScreen> Dungeon::victoryScreen;
std::unique_ptr<UnlockCharacterScreen> Dungeon::unlockScreen;
std::unique_ptr<ZereUnlockScreen> Dungeon::zereUnlockScreen;
std::unique_ptr<DoorUnlockScreen> Dungeon::doorUnlockScreen;
std::unique_ptr<DungeonMapScreen> Dungeon::dungeonMapScreen;
std::unique_ptr<MasterDeckViewScreen> Dungeon::deckViewScreen;
std::unique_ptr<DrawPileViewScreen> Dungeon::drawPileViewScreen;
std::unique_ptr<DiscardPileViewScreen> Dungeon::discardPileViewScreen;
std::unique_ptr<ExhaustPileViewScreen> Dungeon::exhaustPileViewScreen;
std::unique_ptr<SettingsScreen> Dungeon::settingsScreen;
std::unique_ptr<InputSettingsScreen> Dungeon::inputSettingsScreen;
std::unique_ptr<FtueTip> Dungeon::ftue;

namespace {

using enum CurrentScreen;
using enum ScreenRow::Kind;
using enum ScreenRow::Room;

template <auto& field> RunScreen* getScreen() { return field.get(); }
template <auto& field> void makeScreen() { field.reset(new std::remove_reference_t<decltype(*field)>); }
template <auto& field> void dropScreen() { field = nullptr; }

// A `kept` screen is there as long as the game runs; a `passing` one is made by whoever opens it.
template <auto& field>
constexpr ScreenRow::Field kept{getScreen<field>, makeScreen<field>, dropScreen<field>};
template <auto& field> constexpr ScreenRow::Field passing{getScreen<field>, nullptr, dropScreen<field>};

constexpr ScreenRow SCREENS[] = {
    {GRID, kept<Dungeon::gridSelectScreen>, CHOICE, RUNS_WHILE_PEEKING},
    {HAND_SELECT, kept<Dungeon::handCardSelectScreen>, CHOICE, RUNS},
    {CARD_REWARD, kept<Dungeon::cardRewardScreen>, CHOICE, RUNS_WHILE_PEEKING},
    {COMBAT_REWARD, kept<Dungeon::combatRewardScreen>, CHOICE},
    {BOSS_REWARD, kept<Dungeon::bossRelicScreen>, CHOICE, RUNS},
    {SHOP, kept<Dungeon::shopScreen>, CHOICE},
    {DEATH, passing<Dungeon::deathScreen>, CHOICE},
    {VICTORY, passing<Dungeon::victoryScreen>, CHOICE},
    {UNLOCK, kept<Dungeon::unlockScreen>, ALONE},
    {ZERE_UNLOCK, kept<Dungeon::zereUnlockScreen>, CHOICE},
    {DOOR_UNLOCK, kept<Dungeon::doorUnlockScreen>, ALONE},
    {MAP, kept<Dungeon::dungeonMapScreen>, VIEW},
    {MASTER_DECK_VIEW, kept<Dungeon::deckViewScreen>, VIEW},
    {GAME_DECK_VIEW, kept<Dungeon::drawPileViewScreen>, VIEW},
    {DISCARD_VIEW, kept<Dungeon::discardPileViewScreen>, VIEW},
    {EXHAUST_VIEW, kept<Dungeon::exhaustPileViewScreen>, VIEW},
    {SETTINGS, kept<Dungeon::settingsScreen>, VIEW},
    {INPUT_SETTINGS, kept<Dungeon::inputSettingsScreen>, VIEW},
    {FTUE, passing<Dungeon::ftue>, ALONE, RUNS},
};

} // namespace

const ScreenRow* RunScreens::rowOf(CurrentScreen id) {
    const auto row = std::ranges::find(SCREENS, id, &ScreenRow::id);
    return row == std::end(SCREENS) ? nullptr : row;
}

RunScreen* RunScreens::screenOf(CurrentScreen id) {
    const ScreenRow* row = rowOf(id);
    return row ? row->field.get() : nullptr;
}

bool RunScreens::isOfKind(CurrentScreen id, ScreenRow::Kind kind) {
    const ScreenRow* row = rowOf(id);
    return row && row->kind == kind;
}

void RunScreens::makeWayForView() {
    if (!Dungeon::isScreenUp) return;
    if (isOfKind(Dungeon::screen, VIEW)) { // the screen below the VIEW stays remembered
        Dungeon::swappingScreen = Dungeon::previousScreen != NULL_SCREEN;
        Dungeon::closeCurrentScreen();
    } else {
        rememberCurrent();
    }
}

void RunScreens::rememberCurrent() {
    waysBack.push_back(std::exchange(Dungeon::previousScreen, Dungeon::screen));
}

CurrentScreen RunScreens::takeWayBack() {
    if (waysBack.empty()) return NULL_SCREEN;
    const CurrentScreen way = waysBack.back();
    waysBack.pop_back();
    return way;
}

void RunScreens::makeAll() {
    for (const ScreenRow& row : SCREENS)
        if (row.field.make) row.field.make();
}

void RunScreens::leaveRoom() {
    forgetWaysBack();
    for (const ScreenRow& row : SCREENS)
        if (RunScreen* screen = row.field.get()) screen->onRoomLeft();
}

void RunScreens::leaveRun() {
    leaveRoom();
    for (const ScreenRow& row : SCREENS)
        if (!row.field.make) row.field.drop();
}

void RunScreens::dropAll() {
    for (const ScreenRow& row : SCREENS) row.field.drop();
}

} // namespace quillmarn
