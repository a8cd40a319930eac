#include "game/QuillmarnGame.h"
#include "game/base/core/Options.h"
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/SaveSlots.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/screens/end/EndScreens.h"
#include "game/run/unlock/CharStat.h"
#include "game/run/unlock/UnlockTracker.h"
#include "support/Run.h"

#include <gtest/gtest.h>

#include <tuple>

using namespace quillmarn;
using Dungeon = AbstractDungeon;
using Tracker = UnlockTracker;
using enum PlayerClass;

namespace {

void loadProfileAgain() {
    AsyncSaver::flushAndWait();
    Tracker::loadPreferenceStores();
    Tracker::applyMissedUnlocks();
    Tracker::rebuildLockedLists();
}

bool isOffered(std::string_view id) {
    CardList cards;
    CardLibrary::addCardsToPool(CardColor::RED, cards);
    std::vector<std::string> ids;
    RelicLibrary::addTierToPool(ids, RelicTier::RARE, ZEZAZUZI);
    for (const auto& card : cards) ids.emplace_back(card->cardId);
    return std::ranges::count(ids, id) > 0;
}

TEST(Statistics, AnEnemyCountsOnceHoweverOftenItsFightIsPlayed) {
    support::Run run{};
    run.goOn();
    run.room().monsters->monsters.front()->perish();
    QuillmarnGame::leaveRun();
    EXPECT_EQ(StatsCounters::allStats().enemyKills, 0);
    ASSERT_TRUE(run.reload());
    run.winFight();
    ASSERT_TRUE(run.reload());
    EXPECT_EQ(run.player().characterPrefs()->readInt("ENEMY_KILL"), 1);
}

TEST(Statistics, ARunCountsUnlessItsSeedWasChosen) {
    const struct {
        bool isSeeded, isDaily, isWon;
        int wins, losses, seconds;
    } ends[] = {{false, false, false, 0, 1, 90}, {false, true, true, 1, 0, 90}, {true, false, true, 0, 0, 0}};
    for (const auto& end : ends) {
        support::Run run{};
        Settings::dailyPrefs = SaveSlots::getPrefs("KDRDaily");
        run.goToBoss();
        run.winFight();
        Settings::seedSet = end.isSeeded;
        Settings::isDailyRun = end.isDaily;
        QuillmarnGame::playtime = 90.5f;
        run.player().dead = !end.isWon;
        DeathScreen::open();

        const CharStat stats = StatsCounters::allStats();
        EXPECT_EQ(std::tuple(stats.floors, stats.enemyKills, stats.bossKills), std::tuple(1, 1, 1));
        EXPECT_EQ(std::tuple(stats.wins, stats.losses, stats.playSeconds),
                  std::tuple(end.wins, end.losses, end.seconds));
        EXPECT_EQ(stats.highestDaily, end.isDaily ? computeScore(true) : 0);
        EXPECT_EQ(Tracker::storedProgress(ZEZAZUZI), end.isSeeded ? 0 : computeScore(end.isWon));
    }
}

TEST(Statistics, WildNumbersInAStoreDoNoHarm) {
    support::Run run{};
    for (const char* key : {"TOTAL_FLOORS", "PLAYTIME", "ASCENSION_LEVEL"})
        run.player().characterPrefs()->writeLong(key, INT64_MAX);
    run.player().characterPrefs()->writeInt("WIN_COUNT", -5);
    run.folder.write("preferences/KDRUnlockProgress",
                     R"({"ZEZAZUZIUnlockLevel":"99","DEFECTProgress":"2147483647","DEFECTCurrentCost":"0"})");
    loadProfileAgain();
    run.goOn();
    EXPECT_GT(StatsCounters::allStats().floors, 0);
    EXPECT_EQ(StatsCounters::allStats().wins, 0);
    EXPECT_EQ(Tracker::unlockedItemCount(ZEZAZUZI), 15) << "the levels reached get their bundles";
    EXPECT_GT(Tracker::addRunScore(DEFECT, INT32_MAX).after, 0);
    EXPECT_LT(Tracker::completionPercent(), 30);
}

TEST(Achievements, OfAscensionComeWithTheWinAtTheirLevel) {
    const struct {
        int level;
        bool isWon;
        size_t earned; // of the three achievements
    } ends[] = {{0, false, 0}, {0, true, 1}, {9, true, 1}, {10, true, 2}, {19, true, 2}, {20, true, 3}};
    for (const auto& [level, isWon, earned] : ends) {
        support::Run run{.ascension = level};
        Settings::seedSet = false;
        Dungeon::hadWinAtRunStart = level > 0;
        run.player().characterPrefs()->writeInt("ASCENSION_LEVEL", level);
        run.player().dead = !isWon;
        DeathScreen::open();
        for (size_t i = 0; const char* key : {"ASCEND_0", "ASCEND_10", "ASCEND_20"})
            EXPECT_EQ(Tracker::hasAchievement(key), i++ < earned) << key << " at " << level;
    }
}

TEST(Achievements, OfTheEndingNeedsAllFourClimbers) {
    support::Run run{};
    for (const auto& [climber, key] : {std::pair(DEFECT, "SAPPHIRE"),
                                       {WATCHER, "AMETHYST"},
                                       {ZEZAZUZI, "RUBY"},
                                       {THE_SILENT, "EMERALD"}}) {
        run.character = climber;
        run.restart(1);
        Settings::seedSet = false;
        EXPECT_FALSE(Tracker::hasAchievement(key) || Tracker::hasAchievement("THE_ENDING")) << key;
        VictoryScreen::open();
        EXPECT_TRUE(Tracker::hasAchievement(key));
    }
    EXPECT_TRUE(Tracker::hasAchievement("THE_ENDING"));
}

TEST(Unlocks, BundlesHoldWhatTheirClimberCanFind) {
    support::Run run{};
    for (const PlayerClass climber : ALL_CLIMBERS) {
        std::vector<std::string> ids;
        for (const RelicTier tier : {RelicTier::UNCOMMON, RelicTier::RARE})
            RelicLibrary::addTierToPool(ids, tier, climber);
        for (const auto& card : CardLibrary::cardsOfColor(CharacterRow::of(climber).cardColor))
            ids.emplace_back(card->cardId);
        for (int level = 1; level <= Tracker::LEVELS; ++level) {
            const Unlocks bundle = Tracker::unlocksForLevel(climber, level);
            EXPECT_EQ(bundle.size(), 3u) << nameOf(climber) << level;
            for (const auto& unlock : bundle)
                EXPECT_EQ(std::ranges::count(ids, unlock->key), 1) << unlock->key;
        }
    }
}

TEST(Unlocks, EachOfTheFirstRunsBringsAClimber) {
    support::Run run{};
    loadProfileAgain();
    EXPECT_FALSE(Tracker::characterIsLocked(ZEZAZUZI));
    for (const PlayerClass next : {THE_SILENT, DEFECT, WATCHER}) {
        EXPECT_TRUE(Tracker::characterIsLocked(next));
        const UnlockGain gain = Tracker::addRunScore(ZEZAZUZI, 150);
        ASSERT_TRUE(gain.climber);
        EXPECT_EQ(gain.climber->player->chosenClass, next);
        loadProfileAgain(); // though the game was closed before the screen was seen
        EXPECT_FALSE(Tracker::characterIsLocked(next));
    }
    EXPECT_TRUE(isOffered("Rampage")) << "the third run filled the bar too";
    EXPECT_FALSE(Tracker::addRunScore(ZEZAZUZI, 150).climber);
}

TEST(Unlocks, ARunRaisesOneLevelAtMostAndTheRestCarriesOver) {
    support::Run run{};
    for (const PlayerClass climber : {THE_SILENT, DEFECT, WATCHER})
        Tracker::forceUnlock(Tracker::keyOf(climber));
    const struct {
        int score, level, progress;
        const char* brings = nullptr;
    } runs[] = {{399, 0, 399},         {1, 1, 0, "Rampage"},       {2100, 2, 1300, "Dead Branch"},
                {0, 3, 100, "Exhume"}, {1500, 4, 0, "Du-Vu Doll"}, {2000, 5, 0, "Corruption"},
                {5000, 5, 0}};
    loadProfileAgain();
    for (const auto& [score, level, progress, brings] : runs) {
        SCOPED_TRACE(score);
        EXPECT_FALSE(brings && isOffered(brings));
        EXPECT_EQ(Tracker::addRunScore(ZEZAZUZI, score).bundle.size(), brings ? 3u : 0u);
        loadProfileAgain();
        EXPECT_TRUE(!brings || isOffered(brings));
        EXPECT_EQ(Tracker::storedUnlockLevel(ZEZAZUZI), level);
        EXPECT_EQ(Tracker::storedProgress(ZEZAZUZI), progress);
    }
    EXPECT_EQ(Tracker::unlockedItemCount(THE_SILENT), 0);
}

} // namespace
