#include "engine/Input_Keys.h"
#include "game/QuillmarnGame.h"
#include "game/base/prefs/Prefs.h"
#include "game/menus/charSelect/CharacterSelectScreen.h"
#include "game/menus/leaderboards/LeaderboardScreen.h"
#include "game/menus/runHistory/RunHistoryScreen.h"
#include "game/menus/runHistory/runTexts.h"
#include "game/menus/stats/StatsScreen.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/end/EndScreens.h"
#include "game/run/screens/popups/SingleCardViewPopup.h"
#include "game/run/unlock/UnlockTracker.h"
#include "support/PlayedGame.h"
#include "support/Run.h"

#include <gtest/gtest.h>

#include <tuple>

using namespace quillmarn;
using Dungeon = AbstractDungeon;
using Game = QuillmarnGame;
using Keys = engine::Input_Keys;
using platform::ConsoleSave;

namespace {

struct RecordScreens : testing::Test, support::PlayedGame {
    RecordScreens() {
        support::reachMenu(driver);
        Game::saveSlotPrefs->writeInt("DEFAULT_SLOT", 0);
        Game::saveSlotPrefs->writeString("PROFILE_NAME", "Ann");
        Game::saveSlotPrefs->save();
        menu().changeProfile();
        driver.frameLength = 0.1f;
        driver.frames(20);
        pause = 10;
    }

    bool framesUntil(auto condition) {
        for (int i = 0; i < 200 && !condition(); ++i) driver.frames();
        return condition();
    }
    bool setOut() {
        auto& choice = open<CharacterSelectScreen>(CurScreen::CHAR_SELECT);
        tap(choice.options[0].hitbox);
        tap(choice.confirmButton.hitbox);
        return framesUntil([] { return Game::dungeon != nullptr; });
    }
    static void writeRun(const std::string& file, const std::string& text) {
        ConsoleSave::writeFile(ConsoleSave::documentsRoot() + "runs/" + file + ".run", text);
    }
};

TEST_F(RecordScreens, AFirstRunBringsAClimberAndIsRemembered) {
    EXPECT_EQ(open<StatsScreen>(CurScreen::STATS).columns.size(), 2u);
    EXPECT_TRUE(open<CharacterSelectScreen>(CurScreen::CHAR_SELECT).options[1].locked);
    ASSERT_TRUE(setOut());
    Dungeon::floorNum = 7;
    Dungeon::player->dead = true;
    DeathScreen::open();
    const int score = computeScore(false);

    for (const CurrentScreen next : {CurrentScreen::UNLOCK, CurrentScreen::DEATH}) {
        driver.frames(20);
        press({Keys::ENTER});
        ASSERT_EQ(Dungeon::screen, next);
    }
    press({Keys::ENTER});
    ASSERT_TRUE(framesUntil([] { return !Game::dungeon; }));
    driver.frames(20);

    const auto& options = open<CharacterSelectScreen>(CurScreen::CHAR_SELECT).options;
    EXPECT_FALSE(options[1].locked);
    EXPECT_TRUE(options[2].locked);
    EXPECT_GT(Game::saveSlotPrefs->readFloatOr("COMPLETION", 0), 0);
    EXPECT_EQ(open<StatsScreen>(CurScreen::STATS).columns.size(), 3u);
    const auto& runs = open<RunHistoryScreen>(CurScreen::RUN_HISTORY).rows;
    ASSERT_EQ(runs.size(), 1u);
    EXPECT_EQ(outcomeOf(*runs[0].run), "Ended on floor 7");
    EXPECT_EQ(runs[0].run->master_deck.size(), 10u);
    const auto& entries = open<LeaderboardScreen>(CurScreen::LEADERBOARD).table.entries;
    ASSERT_EQ(entries.size(), 1u);
    EXPECT_EQ(std::tuple(entries[0].name, entries[0].score, entries[0].isPlayer),
              std::tuple("Ann", score, true));
}

TEST_F(RecordScreens, AVictoryShowsItsClimberAndItsBundleAndComesBackEachTime) {
    using enum CurrentScreen;
    ASSERT_TRUE(setOut());
    Dungeon::floorNum = 56;
    VictoryScreen::open();
    for (const CurrentScreen next : {UNLOCK, VICTORY, ZERE_UNLOCK, VICTORY}) {
        EXPECT_EQ(UnlockTracker::cardIsLocked("Rampage"), Dungeon::screen != ZERE_UNLOCK);
        driver.frames(20);
        // Where Escape opens the settings, the second Escape leads back.
        press({Keys::ESCAPE, Keys::ESCAPE});
        press({Keys::ENTER});
        ASSERT_EQ(Dungeon::screen, next);
        EXPECT_FALSE(UnlockTracker::characterIsLocked(PlayerClass::THE_SILENT) && next != UNLOCK);
    }
    press({Keys::ENTER});
    EXPECT_TRUE(framesUntil([] { return !Game::dungeon; }));
}

TEST_F(RecordScreens, TheHistoryListsTheSlotsSoundFilesAndOpensThemByKeys) {
    for (int i = 1; i <= 400; ++i)
        writeRun("ZEZAZUZI/" + std::to_string(i),
                 R"({"character_chosen":"ZEZAZUZI","timestamp":)" + std::to_string(i) + "}");
    writeRun("DAILY/500", R"({"character_chosen":"DEFECT","is_daily":true,"timestamp":500,
                             "relics":["Nothing"],"master_deck":["Bash+1","+","Bash+1","Nothing"]})");
    writeRun("DEFECT/501", R"({"character_chosen":"DEFECT","timest)");
    writeRun("DEFECT/502", "[]");
    writeRun("1_DEFECT/503", "{}");

    auto& history = open<RunHistoryScreen>(CurScreen::RUN_HISTORY);
    ASSERT_EQ(history.rows.size(), 401u);
    EXPECT_EQ(history.rows[1].run->timestamp, 400);
    driver.drag(900, 300, 900, 360);
    EXPECT_FALSE(history.shownRun);
    driver.drag(900, 300, 900, 100);
    settle();
    tap(history.filter.buttons[3].hitbox);
    ASSERT_EQ(history.rows.size(), 1u);

    press({Keys::DOWN, Keys::DOWN, Keys::ENTER});
    ASSERT_TRUE(history.shownRun);
    EXPECT_TRUE(history.shownRun->relics.empty());
    ASSERT_EQ(history.shownRun->deck.size(), 1u);
    EXPECT_EQ(history.shownRun->deck[0].count, 2);
    press({Keys::ENTER});
    ASSERT_TRUE(Game::cardPopup->isOpen);
    EXPECT_EQ(Game::cardPopup->shownCard()->timesUpgraded, 1);
    press({Keys::ESCAPE});
    for (int i = 0; i < 2; ++i) driver.tap(148, 186); // a double click on Back
    settle();
    EXPECT_FALSE(history.shownRun);
    EXPECT_EQ(menu().screen, CurScreen::RUN_HISTORY);
}

TEST_F(RecordScreens, DeedsGoToTheirFloorsAndWildNumbersNowhere) {
    const auto run =
        RunData::parse(R"({"score":1e99,"playtime":-4,"timestamp":9223372036854775807,"victory":"x",
        "path_per_floor":["M","B","","$",7],"path_taken":["M","BOSS","?"],"gold_per_floor":[1,2,3,4,5,6,7],
        "damage_taken":[{"floor":1,"enemies":"Cultist","damage":99999999999,"turns":3},{"floor":0},{"floor":-9},3],
        "card_choices":[{"floor":1,"picked":"SKIP"},{"floor":2,"picked":"Bash+1"},{"floor":2147483648}],
        "boss_relics":[{"picked":"Ectoplasm","not_picked":["Runic Dome"]},{},{},{"picked":"Astrolabe"}],
        "zere_bonus":"ONE_RARE_RELIC","zere_cost":"NO_GOLD",
        "items_purchased":["Anchor","Vajra"],"item_purchase_floors":[4]})");
    ASSERT_TRUE(run);
    EXPECT_EQ(std::tuple(run->score, run->playtime, run->victory), std::tuple(0, 0, false));
    EXPECT_FALSE(dateOf(*run).empty());
    ASSERT_EQ(run->floors.size(), 5u);
    EXPECT_EQ(storyOf(run->floors[0]), "Snuffer NL Damage taken: #b9999999 NL Turns: #b3");
    EXPECT_EQ(run->floors[1].gained, std::vector<std::string>{"Bash+1"});
    EXPECT_EQ(run->floors[2].gained, std::vector<std::string>{"Ectoplasm"}) << "behind the boss";
    EXPECT_EQ(run->floors[2].passedOver, std::vector<std::string>{"Runic Dome"});
    EXPECT_TRUE(factsOf(*run).ends_with("a rare relic, at the price of all gold"));
    EXPECT_FALSE(run->floors[2].wasUnknown);
    EXPECT_TRUE(run->floors[3].wasUnknown);
    EXPECT_EQ(run->floors[3].gained, std::vector<std::string>{"Anchor"});
}

TEST_F(RecordScreens, WhoIsNotSignedInWaitsForNoBoard) {
    Game::publisherIntegration =
        std::make_unique<platform::PublisherIntegration>(platform::GameService::Player{});
    const LeaderboardTable& table = open<LeaderboardScreen>(CurScreen::LEADERBOARD).table;
    EXPECT_FALSE(table.waiting);
    EXPECT_TRUE(table.previous.isDisabled && table.myRank.isDisabled && table.next.isDisabled);
}

TEST_F(RecordScreens, ABoardIsPagedAndFindsThePlayer) {
    for (int i = 1; i <= 45; ++i)
        platform::localGameService(ConsoleSave::documentsRoot() + "cloud", {"Other", std::to_string(i)})
            ->submitScore("grp.KDR.SILENT_FASTEST_WIN", 100 * i);
    Game::publisherIntegration->uploadLeaderboardScore("SILENT_FASTEST_WIN", 3050);
    auto& boards = open<LeaderboardScreen>(CurScreen::LEADERBOARD);
    const LeaderboardTable& table = boards.table;
    EXPECT_TRUE(table.entries.empty());
    press({Keys::RIGHT, Keys::RIGHT, Keys::ENTER, Keys::DOWN, Keys::ENTER});

    const std::pair<const Button&, int> steps[] = {{table.previous, 1}, {table.next, 21},
                                                   {table.next, 41},    {table.next, 41},
                                                   {table.myRank, 22},  {table.previous, 2}};
    for (const auto& [button, firstRank] : steps) {
        tap(button.hitbox);
        ASSERT_FALSE(table.entries.empty());
        EXPECT_EQ(table.entries.front().rank, firstRank);
    }
    menu().open(CurScreen::LEADERBOARD);
    // The leaderboard's rows come when its screen is gone.
    Game::mainMenuScreen = std::make_unique<MainMenuScreen>();
    settle();
}

} // namespace
