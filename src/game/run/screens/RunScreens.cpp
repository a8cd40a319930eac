// The screens of a run. RunScreen.h tells how to add one.
#include <algorithm>

#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/screens/RunScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"
#include "game/run/screens/views/DungeonMapScreen.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

std::unique_ptr<GridCardSelectScreen> Dungeon::gridSelectScreen;
std::unique_ptr<HandCardSelectScreen> Dungeon::handCardSelectScreen;
std::unique_ptr<DungeonMapScreen> Dungeon::dungeonMapScreen;
std::unique_ptr<FtueTip> Dungeon::ftue;

namespace {

using enum CurrentScreen;
using enum ScreenRow::Kind;
using enum ScreenRow::Room;

template <auto& field> RunScreen* getScreen() { return field.get(); }
template <auto& field> void makeScreen() { field.reset(new std::remove_reference_t<decltype(*field)>); }
template <auto& field> void dropScreen() { field = nullptr; }

// There as long as the game runs, or made by whoever opens it.
template <auto& field>
constexpr ScreenRow::Field kept{getScreen<field>, makeScreen<field>, dropScreen<field>};
template <auto& field> constexpr ScreenRow::Field passing{getScreen<field>, nullptr, dropScreen<field>};

constexpr ScreenRow SCREENS[] = {
    {GRID, kept<Dungeon::gridSelectScreen>, CHOICE, RUNS_WHILE_PEEKING},
    {HAND_SELECT, kept<Dungeon::handCardSelectScreen>, CHOICE, RUNS},
    {MAP, kept<Dungeon::dungeonMapScreen>, VIEW},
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

void RunScreens::makeAll() {
    for (const ScreenRow& row : SCREENS)
        if (row.field.make) row.field.make();
}

void RunScreens::leaveRoom() {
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
