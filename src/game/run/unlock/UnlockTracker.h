#pragma once
// What the player of the current save slot has seen and achieved. Nothing is locked yet.
#include <string_view>

#include "game/base/core/Types.h"

namespace quillmarn {

struct UnlockTracker {
    static void loadPreferenceStores(); // after the save slot has changed

    static void grantAchievement(std::string_view key); // in standard runs only
    static void unlockLuckyDay();                       // a won daily run
    static bool hasAchievement(std::string_view key);
    static bool checkAscensionAchievements(const AbstractPlayer& player); // whether that climber has ever won

    static void noteCardSeen(std::string_view id);
    static void noteRelicSeen(std::string_view id);
    static void noteBossSeen(std::string_view key);
    static bool cardWasSeen(std::string_view id);
    static bool prefersOldArt(std::string_view cardId);
    static void preferOldArt(std::string_view cardId, bool isPreferred);
    static bool relicWasSeen(std::string_view id);
    static bool bossWasSeen(std::string_view key);

    static void forceUnlock(std::string_view /*key*/) {}
    static bool cardIsLocked(std::string_view /*id*/) { return false; }
    static bool relicIsLocked(std::string_view /*id*/) { return false; }
    static bool characterIsLocked(std::string_view /*name*/) { return false; }
};

} // namespace quillmarn
