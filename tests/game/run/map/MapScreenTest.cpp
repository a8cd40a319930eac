// The map under a player's hands, and the screens over a room.
#include "engine/Input_Keys.h"
#include "game/QuillmarnGame.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/rewards/Chests.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/ui/panels/TopPanel.h"
#include "platform/host/TouchScreen.h"
#include "support/PlayedGame.h"
#include "support/Run.h"

#include <gmock/gmock.h>

using namespace quillmarn;
using testing::ElementsAre;
using Dungeon = AbstractDungeon;
using Keys = engine::Input_Keys;

namespace {

// Seed 1 has its first rooms in columns 1 and 3.
struct Climb : support::PlayedGame {
    explicit Climb(support::ScreenSize size = {})
        : PlayedGame(support::Screen::NONE, support::Player::NEW, size) {
        driver.frameLength = 0.2f;
        support::reachMenu(driver);
        TipTracker::retireEveryTip();
        support::startBelowMap(1);
        QuillmarnGame::screenTimer = 0;
        driver.frameLength = 1 / 32.f;
    }
    static DungeonMapScreen& screen() { return *Dungeon::dungeonMapScreen; }
    static const Hitbox& room(int x, int y) {
        const MapRoomNode* node = Dungeon::actMap[size_t(y)][size_t(x)].get();
        return std::ranges::find(screen().map.landings, node, [](auto& it) { return it.node.get(); })->hitbox;
    }
    void wait(float seconds) { driver.frames(int(seconds / driver.frameLength)); }
    static std::pair<int, int> place() { return {Dungeon::currMapNode->x, Dungeon::currMapNode->y}; }
};

} // namespace

TEST(MapScreen, OnlyTheFirstOfManyTapsCountsEvenWhileTheActFadesIn) {
    Climb climb;
    ModHelper::setMods({"Terminal"});
    climb.screen().open(false);
    climb.wait(0.3f);
    ASSERT_TRUE(Dungeon::isFadingIn);
    climb.tap(climb.room(1, 1)); // no way leads there yet
    climb.tap(climb.room(3, 0));
    for (int taps = 0; taps < 12; ++taps) climb.tap(climb.room(1, 0));
    climb.wait(4);
    EXPECT_EQ(climb.place(), std::pair(3, 0));
    EXPECT_THAT(Dungeon::pathX, ElementsAre(3));
    EXPECT_EQ(Dungeon::floorNum, 1);
    EXPECT_EQ(Dungeon::player->maxHp, 79);
    EXPECT_TRUE(Dungeon::inCombat());

    climb.screen().open(false); // in a fight the map can only be looked at
    climb.tap(climb.room(4, 1));
    climb.wait(2);
    EXPECT_EQ(Dungeon::floorNum, 1);
}

TEST(MapScreen, TheWayOnOpensWhenTheRoomEndsBelowIt) {
    Climb climb;
    RoomPhase& phase = Dungeon::roomOfCurrentNode()->phase;
    phase = RoomPhase::INCOMPLETE; // as while the climber sleeps at the hearth
    climb.screen().open(false);
    climb.wait(0.3f);
    phase = RoomPhase::COMPLETE;
    climb.tap(climb.room(3, 0));
    climb.wait(4);
    EXPECT_EQ(climb.place(), std::pair(3, 0));
}

TEST(MapScreen, ADragScrollsAndChoosesNothing) {
    Climb climb;
    climb.screen().open(false);
    const Hitbox before = climb.room(1, 0);
    climb.driver.drag(before.cX, before.cY, before.cX, before.cY - 200);
    climb.wait(2);
    EXPECT_NEAR(climb.room(1, 0).cY, before.cY - 200, 40);
    const Hitbox& room = climb.room(3, 0);
    platform::TouchScreen::isFinger = true;
    climb.driver.drag(room.cX, room.cY, room.cX, room.cY, 32); // it rests on the room to read
    platform::TouchScreen::isFinger = false;
    climb.wait(4);
    EXPECT_EQ(Dungeon::floorNum, 0);
}

TEST(MapScreen, ARoomBehindTheTopBarIsNotChosen) {
    Climb climb;
    const auto rooms = nodesOnWays(Dungeon::actMap);
    Dungeon::enterRoom(rooms[rooms.size() / 3]);
    Dungeon::roomOfCurrentNode()->phase = RoomPhase::COMPLETE;
    climb.screen().open(false);
    climb.wait(1);
    using Landing = DungeonMap::Landing;
    const Hitbox& next =
        std::ranges::find(climb.screen().map.landings, Landing::OPEN, &Landing::state)->hitbox;
    const auto placeAfterTapAt = [&](float depth) {
        climb.driver.drag(100, 500, 100, 500 + 1080 - depth - next.cY);
        climb.wait(1);
        climb.tap(next);
        climb.wait(4);
        return climb.place();
    };
    const auto here = climb.place();
    EXPECT_EQ(placeAfterTapAt(TopPanel::DEPTH / 2), here);
    EXPECT_NE(placeAfterTapAt(TopPanel::DEPTH * 2), here);
}

TEST(MapScreen, KeysAloneLeadToARoomAndToTheBoss) {
    Climb climb;
    climb.screen().open(true);
    const auto press = [&](int key) {
        climb.driver.press(key);
        climb.wait(0.5f);
    };
    for (const int key : {Keys::ENTER, Keys::UP}) press(key);
    const float y = climb.room(1, 0).cY;
    for (const int key : {Keys::TAB, Keys::DOWN, Keys::ESCAPE}) press(key);
    EXPECT_EQ(climb.room(1, 0).cY, y) << "what moves about the top panel does not scroll";
    for (const int key : {Keys::RIGHT, Keys::ENTER}) {
        climb.driver.press(key);
        climb.wait(0.2f);
    }
    climb.wait(3);
    EXPECT_EQ(climb.place(), std::pair(3, 0));

    Dungeon::enterRoom(nodesOnWays(Dungeon::actMap).back());
    Dungeon::roomOfCurrentNode()->phase = RoomPhase::COMPLETE;
    climb.screen().open(false);
    climb.wait(1);
    climb.driver.press(Keys::ENTER);
    climb.wait(2);
    EXPECT_EQ(Dungeon::lastCombatKey, Dungeon::bossKey);
}

TEST(RunScreens, ATipLeadsBackToTheScreenBelowItAndGoes) {
    Climb climb;
    climb.screen().open(false);
    FtueTip::open(FtueTip::TipType::RELIC, "A tip", "To read", 960, 540);
    climb.wait(1);
    climb.driver.press(Keys::ENTER);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::MAP);
    EXPECT_EQ(Dungeon::ftue, nullptr);
    climb.driver.press(Keys::ESCAPE);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::NONE);
    EXPECT_FALSE(Dungeon::isScreenUp);
}

TEST(RunScreens, EachIsShownAndClosedOnEveryShapeOfScreen) {
    for (const auto size : {support::SIXTEEN_BY_NINE, support::FOUR_BY_THREE, support::TWENTY_ONE_BY_NINE}) {
        Climb climb(size);
        for (int number = 0; number <= int(CurrentScreen::ZERE_UNLOCK); ++number) {
            const auto id = CurrentScreen(number);
            if (!RunScreens::screenOf(id)) continue;
            SCOPED_TRACE(number);
            support::startBelowMap(1);
            support::enterRoom(id == CurrentScreen::SHOP ? makeRoom(RoomKind::SHOP)
                                                         : make<TreasureRoomBoss>());
            if (id == CurrentScreen::BOSS_REWARD) Dungeon::currentRoom<TreasureRoomBoss>()->chest->open();
            Dungeon::screen = id;
            Dungeon::isScreenUp = true;
            Dungeon::reopenScreen(id);
            climb.driver.frames(3);
            if (id == CurrentScreen::DOOR_UNLOCK) continue; // this screen leads on, not back
            if (Dungeon::screen == id) Dungeon::closeCurrentScreen();
            climb.driver.frames(3);
            EXPECT_EQ(Dungeon::screen, CurrentScreen::NONE);
            EXPECT_FALSE(Dungeon::isScreenUp);
        }
    }
}
