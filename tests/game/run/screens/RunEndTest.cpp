#include "game/QuillmarnGame.h"
#include "game/base/core/Options.h"
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/Prefs.h"
#include "game/base/prefs/SaveSlots.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/rooms/EventRoom.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/SaveFile.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/end/DoorUnlockScreen.h"
#include "game/run/screens/end/EndScreens.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/unlock/UnlockTracker.h"
#include "support/Run.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using Dungeon = AbstractDungeon;
using Game = QuillmarnGame;

namespace {

TEST(RunEnd, EachBossLeadsWhereItsActEnds) {
    const struct {
        const char* act;
        int ascension;
        bool isEndless;
        bool (AbstractRoom::*isNext)() const;
    } ways[] = {{"DurAriv", 20, false, &AbstractRoom::is<TreasureRoomBoss>},
                {"VerOvidev", 19, false, &AbstractRoom::is<VictoryRoom>},
                {"VerOvidev", 19, true, &AbstractRoom::is<TreasureRoomBoss>},
                {"VerOvidev", 20, false, &AbstractRoom::is<MonsterRoomBoss>},
                {"DuvAvuvir", 0, false, &AbstractRoom::is<TrueVictoryRoom>}};
    for (const auto& [act, ascension, isEndless, isNext] : ways) {
        SCOPED_TRACE(act + std::to_string(ascension));
        support::Run run{.ascension = ascension};
        Settings::isEndless = isEndless;
        run.beginAct(act);
        Dungeon::bossList.resize(3, Dungeon::bossKey); // as for a player who has met all bosses
        run.goToBoss();
        Ref<AbstractRoom> fought = &run.room();
        fought->monsters->monsters.clear();
        fought->endBattle();
        ASSERT_TRUE(run.framesUntil([&] { return fought->phase == RoomPhase::COMPLETE; }));
        ASSERT_TRUE(run.reload());
        fought = &run.room();
        ASSERT_TRUE(run.framesUntil([&] { return fought->phase == RoomPhase::COMPLETE; })) << "again?";
        Dungeon::combatRewardScreen->clear(); // with rewards left, the button would only warn
        Dungeon::overlayMenu->proceedButton->press();
        ASSERT_TRUE(run.framesUntil([&] { return &run.room() != fought; }));
        EXPECT_TRUE((run.room().*isNext)());
    }
}

TEST(RunEnd, ADeathIsScoredOnceAndTakesSaveAndStreakAlong) {
    support::Run run{};
    Settings::seedSet = false;
    const char* const streak = run.player().character.winStreak;
    Game::generalPrefs->writeInt(streak, 4);
    run.enter(RoomKind::MONSTER);
    run.winFight();
    run.enter(RoomKind::MONSTER);
    Game::goldGained = 250;
    Game::overkill = true;
    run.player().takeHit(*make<DamageInfo>(nullptr, 999, DamageType::HP_LOSS));
    const DeathScreen* const screen = Dungeon::deathScreen.get();
    DeathScreen::open();
    run.frames(300);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::DEATH);
    EXPECT_EQ(Dungeon::deathScreen.get(), screen);
    EXPECT_EQ(computeScore(false), 2 * 10 + 10 + 20 + 50);
    EXPECT_EQ(Game::generalPrefs->readInt(streak), 0);
    EXPECT_FALSE(SaveAndContinue::saveExistsAndIsValid(run.character));
}

TEST(RunEnd, ADailyClimbLeavesTheStreakAsItWas) {
    support::Run run{};
    const char* const streak = run.player().character.winStreak;
    Game::generalPrefs->writeInt(streak, 4);
    Settings::dailyPrefs = SaveSlots::getPrefs("KDRDaily");
    Settings::isDailyRun = true;
    recordRunEnd(RunEnding::DEATH);
    Settings::isDailyRun = false;
    EXPECT_EQ(Game::generalPrefs->readInt(streak), 4);
}

TEST(RunEnd, AWinOpensTheNextAscensionOnlyFromTheHighest) {
    const struct {
        bool hadWon, isSeeded;
        int played, highest, after;
    } wins[] = {{false, false, 0, 0, 1},
                {true, false, 3, 3, 4},
                {true, false, 2, 3, 3},
                {true, false, 20, 20, 20},
                {true, true, 3, 3, 3}};
    for (const auto& win : wins) {
        support::Run run{.ascension = win.played};
        Settings::seedSet = win.isSeeded;
        Dungeon::hadWinAtRunStart = win.hadWon;
        const auto prefs = run.player().characterPrefs();
        prefs->writeInt("ASCENSION_LEVEL", win.highest);
        VictoryScreen::open();
        EXPECT_EQ(prefs->readInt("ASCENSION_LEVEL"), win.after);
        EXPECT_EQ(
            UnlockTracker::hasAchievement(run.player().character.finalAchievement + std::string("_PLUS")),
            !win.isSeeded);
        // A win opens the climber's lock on the door to the last act, unless the seed was chosen.
        EXPECT_EQ(Game::playerPrefs->readBoolOr("ZEZAZUZI_WIN", false), !win.isSeeded);
    }
}

TEST(RunEnd, TheDoorLeadsIntoTheFinalAct) {
    support::Run run{.hasFinalAct = true};
    run.beginAct("VerOvidev");
    Dungeon::doorUnlockScreen->openInRun();
    EXPECT_TRUE(run.framesUntil([] { return Dungeon::actId == "DuvAvuvir"; }));
    EXPECT_EQ(Dungeon::screen, CurrentScreen::MAP);
}

} // namespace
