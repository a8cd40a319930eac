#include "engine/Input_Keys.h"
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/menus/charSelect/CharacterSelectScreen.h"
#include "game/menus/custom/CustomModeScreen.h"
#include "game/menus/daily/DailyScreen.h"
#include "game/menus/daily/TimeHelper.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/daily/SeedHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "support/Title.h"

#include <gtest/gtest.h>

#include <thread>

using namespace quillmarn;
using Game = QuillmarnGame;
using Ids = std::vector<std::string>;
using Keys = engine::Input_Keys;

namespace {

TEST(CustomRun, IsPutTogetherByFinger) {
    support::Title title;
    auto& screen = title.open<CustomModeScreen>(CurScreen::CUSTOM);
    title.tap(screen.options[1]); // locked
    title.tap(screen.lower);
    title.tap(screen.ascensionBox);
    title.tap(screen.seedButton);
    title.driver.type("Hexxed");

    const Hitbox& first = screen.modList[0].hitbox;
    title.driver.drag(first.cX, first.cY, first.cX, first.cY + 400);
    title.driver.frames(10);
    title.tap(screen.modList[1]);
    title.tap(screen.modList[2]); // takes the place of modList[1], which it excludes
    title.tap(screen.confirmButton);
    title.waitForFade();

    ASSERT_TRUE(Game::isInRun());
    EXPECT_EQ(AbstractDungeon::player->chosenClass, PlayerClass::ZEZAZUZI);
    EXPECT_EQ(AbstractDungeon::ascensionLevel, 20);
    EXPECT_EQ(SeedHelper::seedDisplayText(), "HEXXED") << "here it is a seed like any other";
    EXPECT_EQ(ModHelper::activeModIds(), Ids{"SealedDeck"});
}

TEST(CustomRun, KeysReachTheLastRule) {
    support::Title title;
    auto& screen = title.open<CustomModeScreen>(CurScreen::CUSTOM);
    EXPECT_EQ(screen.modList.size(), 35u) << "two have to be earned";
    title.press(Keys::RIGHT, 2), title.press(Keys::ENTER); // locked
    title.press(Keys::DOWN), title.press(Keys::RIGHT, 2);
    title.press(Keys::DOWN, 40), title.press(Keys::ENTER);
    title.driver.frames(20);
    EXPECT_GT(screen.modList.back().hitbox.y, 0);
    title.press(Keys::E);
    title.waitForFade();

    ASSERT_TRUE(Game::isInRun());
    EXPECT_EQ(AbstractDungeon::player->chosenClass, PlayerClass::ZEZAZUZI);
    EXPECT_EQ(AbstractDungeon::ascensionLevel, 2);
    EXPECT_TRUE(AbstractDungeon::player->holdsRelic("Busted Crown"));
    EXPECT_FALSE(Settings::seedSet);
}

TEST(TrialRun, StartsByItsWordInTheSeedBox) {
    support::Title title;
    auto& screen = title.open<CharacterSelectScreen>(CurScreen::CHAR_SELECT);
    title.tap(screen.options[0].hitbox);
    title.tap(screen.seedHb);
    title.driver.type("dawdledawdle");
    title.tap(screen.confirmButton);
    title.waitForFade();
    EXPECT_EQ(ModHelper::activeModIds(), Ids{"Time Dilation"});
    EXPECT_NE(SeedHelper::seedDisplayText(), "DAWDLEDAWDLE");
}

TEST(DailyScreen, ShowsTheBoardAndStartsTheRunOfTheDayThatItIs) {
    support::Title title;
    Game::playerPrefs->writeString("name", "Ann"); // the leaderboards need a name
    Game::playerPrefs->save();
    AsyncSaver::flushAndWait();
    Game::reloadSaveSlotProfile();
    auto& screen = title.open<DailyScreen>(CurScreen::DAILY);
    const int64_t tomorrow = screen.today->day + 1;
    Game::publisherIntegration->uploadDailyLeaderboardScore(tomorrow, 77);
    const auto hasRows = [&] { return !screen.table.entries.empty(); };
    for (int tries = 0; tries < 200 && !hasRows(); ++tries) { // the score travels on another thread
        screen.open();
        TimeHelper::setServerTime(tomorrow * 86'400);
        title.driver.frames();
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        title.driver.frames();
    }
    ASSERT_TRUE(hasRows());
    EXPECT_EQ(screen.table.entries.front().score, 77);
    EXPECT_TRUE(ModHelper::activeModIds().empty()) << "looking changes nothing";

    const DailyRun shown = *screen.today;
    title.press(Keys::DOWN), title.press(Keys::ENTER);
    title.waitForFade();
    ASSERT_TRUE(Game::isInRun());
    EXPECT_EQ(Settings::dailyDate, tomorrow);
    EXPECT_EQ(AbstractDungeon::player->chosenClass, shown.character);
    EXPECT_EQ(ModHelper::activeModIds(), shown.modIds);
}

} // namespace
