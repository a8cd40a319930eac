#include "game/run/unlock/CharStat.h"

#include <fmt/format.h>

#include <algorithm>

#include "compat/toInt.h"
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/Prefs.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

constexpr int64_t MOST = 500'000'000; // the sum of four climbers fits an int

int read(const Prefs& prefs, const char* key, int64_t most = MOST) {
    return int(std::clamp<int64_t>(prefs.readLongOr(key, 0), 0, most));
}

Prefs& ownPrefs() { return *AbstractDungeon::player->characterPrefs(); }

void add(const char* key, int64_t amount = 1) {
    ownPrefs().writeLong(key, std::min(read(ownPrefs(), key) + amount, MOST));
}

void raiseTo(const char* key, int value) { add(key, std::max(value - read(ownPrefs(), key), 0)); }

} // namespace

CharStat::CharStat(const AbstractPlayer& player) {
    const Prefs& prefs = *player.characterPrefs();
    playSeconds = read(prefs, "PLAYTIME");
    wins = read(prefs, "WIN_COUNT");
    losses = read(prefs, "LOSE_COUNT");
    floors = read(prefs, "TOTAL_FLOORS");
    enemyKills = read(prefs, "ENEMY_KILL");
    bossKills = read(prefs, "BOSS_KILL");
    highestDaily = read(prefs, "HIGHEST_DAILY");
    ascension = read(prefs, "ASCENSION_LEVEL", HIGHEST_ASCENSION);
    unlockedItems = player.unlockedItemCount();
    lockableItems = UnlockTracker::LEVELS * UnlockTracker::ITEMS_PER_LEVEL;
    seenCards = player.seenCardCount();
    allCards = player.colourCardCount();
}

CharStat::CharStat(const std::vector<CharStat>& each) {
    using S = CharStat;
    for (const CharStat& one : each) {
        for (const auto count : {&S::wins, &S::losses, &S::floors, &S::enemyKills, &S::bossKills,
                                 &S::unlockedItems, &S::lockableItems, &S::seenCards, &S::allCards})
            this->*count += one.*count;
        playSeconds += one.playSeconds;
        highestDaily = std::max(highestDaily, one.highestDaily);
        ascension = std::max(ascension, one.ascension);
    }
}

std::string CharStat::formatTime(int64_t seconds) {
    const std::string rest = fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60);
    return seconds < 3600 ? rest : fmt::format("{:02}:{}", seconds / 3600, rest);
}

std::string CharStat::formatTimeLong(int64_t seconds) {
    return fmt::format("{}:{}", seconds / 3600, formatTime(seconds % 3600));
}

void StatsCounters::countEnemyKill() { add("ENEMY_KILL"); }
void StatsCounters::countBossKill() { add("BOSS_KILL"); }
void StatsCounters::countFloorClimbed() { add("TOTAL_FLOORS"); }

void StatsCounters::recordRunEnd(bool victory, int score) {
    add(victory ? "WIN_COUNT" : "LOSE_COUNT");
    add("PLAYTIME", std::max(compat::toInt(CurrentRun::playtime), 0));
    if (Settings::isDailyRun) raiseTo("HIGHEST_DAILY", score);
}

void StatsCounters::unlockAscensionMode() {
    raiseTo("ASCENSION_LEVEL", 1);
    raiseTo("LAST_ASCENSION_LEVEL", 1);
}

CharStat StatsCounters::allStats() { return CharStat(CurrentRun::characterManager->allCharStats()); }

bool StatsCounters::anyBossKillOrLoss() {
    return std::ranges::any_of(CurrentRun::characterManager->allCharacterPrefs(), [](const auto& prefs) {
        return read(*prefs, "BOSS_KILL") > 0 || read(*prefs, "LOSE_COUNT") > 0;
    });
}

} // namespace quillmarn
