#pragma once
// What the climbers have done, over all runs of the save slot.
#include <cstdint>
#include <string>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

inline constexpr int HIGHEST_ASCENSION = 20;

// The figures of one climber or of several together, as they were stored when this was made.
struct CharStat {
    explicit CharStat(const AbstractPlayer& player);
    explicit CharStat(const std::vector<CharStat>& each); // sums; of the daily score and ascension the best

    static std::string formatTime(int64_t seconds);     // "07:05", "01:07:05"
    static std::string formatTimeLong(int64_t seconds); // "0:07:05"

    int64_t playSeconds = 0;
    int wins = 0, losses = 0, floors = 0, enemyKills = 0, bossKills = 0, highestDaily = 0, ascension = 0;
    int unlockedItems = 0, lockableItems = 0, seenCards = 0, allCards = 0;
};

// Counts what a run adds to its climber's statistics. They are stored together with the run, or a fight that
// is left and played again would count twice.
struct StatsCounters {
    static void countEnemyKill();
    static void countBossKill();
    static void countFloorClimbed();
    static void recordRunEnd(bool victory, int score);
    static void unlockAscensionMode();

    static CharStat allStats();
    static bool anyBossKillOrLoss();
};

} // namespace quillmarn
