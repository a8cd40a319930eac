#include "game/run/screens/end/RunResult.h"

#include <algorithm>

#include "compat/LogManager.h"
#include "compat/toInt.h"
#include "game/base/core/Options.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/saveAndContinue/Metrics.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "game/run/unlock/CharStat.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/hud/EndEffects.h"
#include "platform/console/PublisherIntegration.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

constexpr int MOST_UNITS = 1'000'000;

const CharacterRow& character() { return Dungeon::player->character; }

int updateWinStreak(bool victory) {
    Prefs& prefs = *Services::generalPrefs;
    const int before = std::clamp(prefs.readIntOr(character().winStreak, 0), 0, MOST_UNITS);
    const int streak = victory ? before + 1 : 0;
    prefs.writeInt(character().winStreak, streak);
    prefs.save();
    return streak;
}

// A climber who got as far as the first boss is offered the full blessing next time.
void noteBlessing(RunEnding ending) {
    const bool isEarned = Dungeon::floorNum > 15 || ending == RunEnding::TRUE_VICTORY;
    compat::LogManager::obtainLogger().logInfo(isEarned ? "Zere available" : "No Zere for you");
    Services::playerPrefs->writeInt(nameOf(character().playerClass) + std::string("_SPIRITS"), isEarned);
    Services::playerPrefs->save();
}

// Each of the first three climbers opens a lock of the door with the first victory.
bool opensLock() {
    const PlayerClass climber = character().playerClass;
    if (!Settings::isStandardRun() || climber == PlayerClass::WATCHER) return false;
    const std::string key = std::string(nameOf(climber)) + "_WIN";
    const bool isFirst = !Services::playerPrefs->readBoolOr(key, false);
    constexpr const char* NAMES[] = {"Zezazuzi", "Rizedi", "Vazadi"};
    logRun("[INFO] {} {}", NAMES[int(climber)], isFirst ? "Victory: Show Door." : "Already Won: No Door.");
    if (!isFirst) return false;
    Services::playerPrefs->writeBool(key, true);
    Services::playerPrefs->save();
    return true;
}

// Only the first run of a day counts.
void submitDailyScore(int score) {
    Prefs& prefs = *Settings::dailyPrefs;
    Settings::dailySubmitted = prefs.readLongOr("LAST_DAILY", -1) == Settings::dailyDate;
    if (Settings::dailySubmitted) return;
    if (Services::publisherIntegration)
        Services::publisherIntegration->uploadDailyLeaderboardScore(Settings::dailyDate, score);
    prefs.writeLong("LAST_DAILY", Settings::dailyDate);
    prefs.save();
}

void submitScores(bool victory, int score, int streak) {
    platform::PublisherIntegration* const boards = Services::publisherIntegration.get();
    if (!boards) return;
    const std::string climber = character().classKey;
    boards->uploadLeaderboardScore(climber + "_HIGH_SCORE", score);
    if (!victory) return;
    boards->uploadLeaderboardScore(climber + "_FASTEST_WIN", compat::toInt(CurrentRun::playtime));
    boards->uploadLeaderboardScore(character().consecutiveWins, streak);
}

void raiseAscension() {
    if (!Dungeon::hadWinAtRunStart) {
        StatsCounters::unlockAscensionMode();
        return showTopEffect(make<AscensionUnlockedTextEffect>());
    }
    Prefs& prefs = *Dungeon::player->characterPrefs();
    const int level = Dungeon::ascensionLevel + 1;
    if (Dungeon::ascensionLevel != prefs.readIntOr("ASCENSION_LEVEL", 1) || level > HIGHEST_ASCENSION) return;
    showTopEffect(make<AscensionLevelUpTextEffect>());
    prefs.writeInt("ASCENSION_LEVEL", level);
    prefs.writeInt("LAST_ASCENSION_LEVEL", level);
}

std::string trueEndingKey(PlayerClass playerClass) {
    return CharacterRow::of(playerClass).finalAchievement + std::string("_PLUS");
}

void grantOldArt(const std::string& achievement, int announcement) {
    if (UnlockTracker::hasAchievement(achievement)) return;
    UnlockTracker::grantAchievement(achievement);
    if (UnlockTracker::hasAchievement(achievement))
        showTopEffect(make<BetaCardArtUnlockedTextEffect>(announcement));
}

void grantAchievements(RunEnding ending) {
    UnlockTracker::grantAchievement(character().finalAchievement);
    UnlockTracker::checkAscensionAchievements(*Dungeon::player);
    if (Dungeon::ascensionLevel == HIGHEST_ASCENSION) UnlockTracker::grantAchievement("ASCEND_20");
    if (Settings::isDailyRun) UnlockTracker::unlockLuckyDay();
    if (ending != RunEnding::TRUE_VICTORY) return;
    grantOldArt(trueEndingKey(character().playerClass), int(character().playerClass));
    const auto hasEnded = [](PlayerClass each) { return UnlockTracker::hasAchievement(trueEndingKey(each)); };
    if (std::ranges::all_of(ALL_CLIMBERS, hasEnded)) grantOldArt("THE_ENDING", 4);
}

} // namespace

// ---- the score

std::vector<ScoreLine> scoreLines(bool victory) {
    const struct {
        const char* id;
        int count, points = 10, unit = 1;
        bool isAlwaysShown = false;
    } rows[] = {{.id = "Floors Climbed", .count = Dungeon::floorNum, .isAlwaysShown = true},
                {.id = "Enemies Slain", .count = CurrentRun::monstersSlain, .isAlwaysShown = true},
                {.id = "First Elites", .count = CurrentRun::elites1Slain, .isAlwaysShown = true},
                {.id = "Second Elites", .count = CurrentRun::elites2Slain},
                {.id = "Third Elites", .count = CurrentRun::elites3Slain},
                {.id = "Bosses Slain", .count = Dungeon::bossCount, .isAlwaysShown = true},
                {.id = "Champion", .count = CurrentRun::champion},
                {.id = "Perfect", .count = CurrentRun::perfect},
                {.id = "Gold Gained", .count = CurrentRun::goldGained, .unit = 100, .isAlwaysShown = true},
                {.id = "Overkill", .count = CurrentRun::overkill, .points = 50},
                {.id = "Combo", .count = CurrentRun::combo, .points = 50},
                {.id = "Mystery Machine", .count = CurrentRun::mysteryMachine > 14, .points = 50},
                {.id = "Spirit Poop", .count = Dungeon::player->holdsRelic("Spirit Poop"), .points = 1},
                {.id = "Victory", .count = victory, .points = 50}};
    std::vector<ScoreLine> lines;
    for (const auto& row : rows) {
        const int points = std::clamp(row.count / row.unit, 0, MOST_UNITS) * row.points;
        if (points > 0 || row.isAlwaysShown)
            lines.push_back(
                {fillIn(LocalizedStrings::getScoreBonusStrings(row.id).NAME, {{"n", row.count}}), points});
    }
    return lines;
}

int computeScore(bool victory) {
    int score = 0;
    for (const ScoreLine& line : scoreLines(victory)) score += line.points;
    return score;
}

// ---- what stays

UnlockGain recordRunEnd(RunEnding ending) {
    const bool victory = ending != RunEnding::DEATH, counts = !Settings::isModded && Settings::isCounted();
    const int score = computeScore(victory);
    if (counts) StatsCounters::recordRunEnd(victory, score); // before the record, which tells the win rate

    const bool diedInFight = !victory && Dungeon::inCombat();
    if (diedInFight) CurrentRun::metricData->addDamageTaken();
    Metrics::gatherAllDataAndSave(!victory, diedInFight, score);

    if (Settings::isDailyRun) submitDailyScore(score);
    if (Settings::isStandardRun()) {
        noteBlessing(ending);
        submitScores(victory, score, updateWinStreak(victory));
    }
    CurrentRun::showDoor = victory && opensLock();
    if (counts && victory) {
        raiseAscension();
        grantAchievements(ending);
    }
    Dungeon::player->characterPrefs()->save();
    UnlockGain gain = counts ? UnlockTracker::addRunScore(character().playerClass, score) : UnlockGain();

    if (SaveHelper::shouldDeleteSave()) SaveAndContinue::deleteSave(character().playerClass);
    AsyncSaver::flush();
    return gain;
}

} // namespace quillmarn
