#pragma once
// What the player of the current save slot has seen, achieved and unlocked.
// Sources: UnlockTracker.cpp, UnlockProgress.cpp (locks, levels and their bundles).
#include <span>
#include <string_view>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractUnlock;
using Unlocks = std::vector<Ref<AbstractUnlock>>;
struct UnlockGain;

struct UnlockTracker {
    static void loadPreferenceStores(); // after the save slot has changed

    // ---- achievements
    static std::span<const char* const> allAchievements();
    static void grantAchievement(std::string_view key); // in standard runs only
    static void unlockLuckyDay();                       // a won daily run
    static bool hasAchievement(std::string_view key);
    static bool checkAscensionAchievements(const AbstractPlayer& player); // whether the climber has ever won

    // ---- what was seen
    static void noteCardSeen(std::string_view id);
    static void noteRelicSeen(std::string_view id);
    static void noteBossSeen(std::string_view key);
    static bool cardWasSeen(std::string_view id);
    static bool prefersOldArt(std::string_view cardId);
    static void preferOldArt(std::string_view cardId, bool isPreferred);
    static bool relicWasSeen(std::string_view id);
    static bool bossWasSeen(std::string_view key);

    // ---- locks
    static void rebuildLockedLists(); // called for each new menu; before the first, nothing is locked
    static bool cardIsLocked(std::string_view id) { return isLocked(id); }
    static bool relicIsLocked(std::string_view id) { return isLocked(id); }
    static bool characterIsLocked(std::string_view name) { return isLocked(name); }
    static bool characterIsLocked(PlayerClass playerClass) { return isLocked(keyOf(playerClass)); }
    static std::string_view keyOf(PlayerClass playerClass); // empty for the climber who is never locked
    static std::vector<std::string_view> lockableKeys();

    static void forceUnlock(std::string_view key);
    static void promoteUnlock(std::string_view key); // opens what a run earned, once the player has seen it
    static void unlockCardNow(std::string_view id);
    static void applyMissedUnlocks(); // of the levels reached: their bundles may have changed since

    // ---- each climber's levels, from 1
    static constexpr int LEVELS = 5, ITEMS_PER_LEVEL = 3;
    static int storedUnlockLevel(PlayerClass owner);
    static int storedProgress(PlayerClass owner);
    static int storedUnlockCost(PlayerClass owner); // of the next level
    static int unlockedItemCount(PlayerClass owner);
    static Unlocks unlocksForLevel(PlayerClass owner, int level);
    // A run brings one level at most, and the next climber while one is locked.
    static UnlockGain addRunScore(PlayerClass owner, int score);

    // ---- the save slot at a glance
    static float completionPercent();
    static int64_t totalPlaySeconds();

private:
    static bool isLocked(std::string_view key);
};

} // namespace quillmarn
