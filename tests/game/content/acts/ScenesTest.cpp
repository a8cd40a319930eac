#include "game/content/acts/Scenes.h"
#include "engine/Input_Keys.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/Options.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/GameCursor.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/scenes/AbstractScene.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/vfx/cardManip/countShown.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/combat/PowerEffects.h"
#include "game/run/vfx/hud/TurnEffects.h"
#include "support/Fight.h"
#include "support/Menu.h"
#include "support/PlayedRoom.h"
#include "support/Run.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using Dungeon = AbstractDungeon;
using Game = QuillmarnGame;
using support::SilentAudio;

namespace {

std::vector<float> ambienceVolumes() {
    std::vector<float> volumes;
    for (const auto& [id, volume] : SilentAudio::sounding)
        if (SilentAudio::played.at(size_t(id) - 1).find("Amb") != std::string::npos)
            volumes.push_back(volume);
    return volumes;
}

TEST(Scenes, AmbienceFollowsItsSettingAndEndsWithTheRun) {
    Game game;
    support::GameDriver driver(game);
    support::reachMenu(driver);
    driver.frameLength = 0.1f;
    for (const bool isOn : {true, false}) {
        SilentAudio::sounding.clear();
        support::startBelowMap(1);
        Settings::ambienceOn = isOn;
        Dungeon::scene->applyAmbienceSetting();
        ASSERT_EQ(ambienceVolumes().size(), 1u);
        EXPECT_EQ(ambienceVolumes()[0] > 0, isOn);

        Game::requestReturnToMenu();
        for (int frame = 0; frame < 100; ++frame) {
            driver.frames();
            for (const float volume : ambienceVolumes()) EXPECT_TRUE(isOn || volume == 0);
        }
        EXPECT_TRUE(ambienceVolumes().empty());
    }
}

TEST(Scenes, EveryRoomOfEveryActHasAWall) {
    Game game;
    support::GameDriver driver(game, support::Screen::OFFSCREEN, support::Player::NEW, {640, 360});
    driver.frameLength = 0.2f;
    support::reachMenu(driver);
    support::startBelowMap(1);
    driver.frames(15); // until the fade is over
    const Ref<AbstractRoom> plain = make<MonsterRoom>(), boss = make<MonsterRoomBoss>(),
                            shop = make<ShopRoom>();
    for (const auto makeScene :
         {makeTheBottomScene, makeDurArivScene, makeVerOvidevScene, makeDuvAvuvirScene}) {
        Dungeon::scene = makeScene();
        for (const auto& room : {boss, shop, plain, plain, plain, plain, plain, plain}) {
            ++Dungeon::floorNum; // which wall is shown depends on the floor
            Dungeon::scene->enterRoom(*room);
            driver.frames();
            for (const float x : {4.f, 320.f, 636.f}) EXPECT_GT(driver.pixel(x, 150)[2], 4) << x;
        }
    }
}

TEST(Scenes, TheFirstRoomLooksTheSameWhenItsRunIsContinued) {
    Game game;
    support::GameDriver driver(game, support::Screen::OFFSCREEN, support::Player::NEW, {640, 360});
    driver.frameLength = 0.2f;
    support::reachMenu(driver);
    std::vector<int> before, now;
    for (int visit = 0; visit < 4; ++visit, before = std::exchange(now, {})) {
        support::startBelowMap(1);
        driver.frames(15); // until the fade is over
        for (int x = 5; x < 640; x += 10) now.push_back(driver.pixel(float(x), 140)[0]);
        if (visit == 0) continue;
        int changed = 0; // a few pixels may change: something may drift past
        for (size_t i = 0; i < now.size(); ++i) changed += std::abs(now[i] - before[i]) > 12;
        EXPECT_LT(changed, 8);
    }
}

TEST(Scenes, TheEndingLeadsToTheVictoryByItself) {
    support::Run run{.frameLength = 0.05f};
    run.beginAct("DuvAvuvir");
    Dungeon::roomOfCurrentNode()->phase = RoomPhase::COMPLETE;
    const auto room = make<TrueVictoryRoom>();
    room->enterRoom();
    int frames = 0;
    for (; frames < 1000 && Dungeon::screen == CurrentScreen::NO_INTERACT; ++frames) {
        EXPECT_TRUE(GameCursor::hidden);
        room->update();
    }
    EXPECT_GT(frames, 15 / 0.05);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::VICTORY);
    EXPECT_FALSE(GameCursor::hidden);
}

TEST(Scenes, RelicsBehindTheEndingTakeNoTap) {
    support::PlayedRoom played;
    played.enter(make<TrueVictoryRoom>());
    const Hitbox& relic = Dungeon::player->relics.front()->hitbox;
    played.tap(relic);
    EXPECT_FALSE(relic.hovered);
    EXPECT_FALSE(Game::isPopupOpen);
}

TEST(Scenes, TheCreditsLeadBackToTheirPanelOrOnToTheDoorOrZere) {
    using enum CurScreen;
    Game game;
    support::GameDriver driver(game);
    MainMenuScreen& menu = support::reachMenu(driver);
    const struct {
        CurScreen from;
        bool showDoor;
        CurScreen next;
    } ways[] = {
        {PANEL_MENU, false, PANEL_MENU}, {MAIN_MENU, true, DOOR_UNLOCK}, {MAIN_MENU, false, ZERE_SCREEN}};
    driver.frameLength = 0.1f;
    const auto waitOut = [&](CurScreen screen) {
        for (int frame = 0; frame < 900 && menu.screen == screen; ++frame) driver.frames();
    };
    for (const auto& [from, showDoor, next] : ways) {
        menu.open(from);
        Game::showDoor = showDoor;
        menu.open(CREDITS);
        waitOut(CREDITS);
        EXPECT_EQ(menu.screen, next);
    }
    waitOut(ZERE_SCREEN);
    EXPECT_NE(menu.screen, ZERE_SCREEN);
    EXPECT_FALSE(GameCursor::hidden);
}

TEST(Scenes, TextsOverNeighboursKeepApart) {
    support::Run run{};
    std::vector<Ref<StackedText>> texts;
    for (const float x : {1200.f, 1200.f, 1230.f}) {
        texts.push_back(make<PowerDebuffEffect>(x, 600.f, "Vulnerable"));
        texts.push_back(make<PowerExpireTextEffect>(x, 610.f, "Weak", nullptr));
        texts.push_back(make<TextAboveCreatureEffect>(x, 600.f, "Stunned", Color::WHITE));
    }
    for (const auto& text : texts) showEffect(text);
    run.frames(2);
    for (const auto& one : texts)
        for (const auto& other : texts) EXPECT_FALSE(one->overlaps(*other));
}

TEST(Scenes, TheFirstShuffleTipWaitsForTheBanner) {
    support::Fight fight{.hand = {"Defend_R"}};
    TipTracker::reactivateTip("SHUFFLE_TIP");
    fight.endTurn();
    EXPECT_EQ(Dungeon::screen, CurrentScreen::FTUE);
    EXPECT_EQ(countShown<TurnBanner>(Dungeon::topLevelEffects), 0);
}

TEST(Scenes, TheFirstFightIsExplainedUntilTheLastPageIsRead) {
    support::PlayedRoom room;
    TipTracker::reactivateTip("COMBAT_TIP");
    for (const int pages : {2, 3}) {
        support::startBelowMap(1);
        support::enterFight("Cultist");
        room.driver.frames(15);
        for (int i = 0; i < pages; ++i) { // quickly, and with a double press each
            for (int presses = 0; presses < 2; ++presses) {
                room.driver.press(engine::Input_Keys::ENTER);
                room.driver.frames(2);
            }
            room.driver.frames(2);
        }
        EXPECT_EQ(Dungeon::screen == CurrentScreen::FTUE, pages == 2);
        EXPECT_EQ(TipTracker::isRetired("COMBAT_TIP"), pages == 3);
    }
}

TEST(Scenes, ARisingTextRunsIntoNoOther) {
    support::Run run{};
    const auto rising = make<TextAboveCreatureEffect>(300.f, 100.f, "Stunned", Color::WHITE);
    const auto standing = make<PowerDebuffEffect>(300.f, 100.f, "Weak");
    showEffect(rising);
    showEffect(standing);
    run.frames();
    const float start = rising->lineY();
    run.frames(110);
    EXPECT_NEAR(rising->lineY() - start, scaled(58), scaled(5));
    EXPECT_GT(standing->lineY() - rising->lineY(), scaled(45));
}

TEST(Scenes, NumbersOfQuickHitsStartApart) {
    support::Run run{};
    std::vector<Ref<FlyingText>> texts;
    for (int hit = 0; hit < 5; ++hit) {
        texts.push_back(make<BlockedNumberEffect>(1200.f, 500.f, 12));
        showEffect(texts.back());
        run.frames();
        for (const auto& other : texts) EXPECT_FALSE(other->overlaps(*texts.back()));
    }
}

} // namespace
