#pragma once
// The first-time tips of the current save slot. A retired one is never shown again.
#include <string_view>

namespace quillmarn {

struct TipTracker {
    static void readTipFlags(); // after the save slot has changed, and back in the menu
    static bool isRetired(std::string_view key);
    static void retireTip(std::string_view key);
    static void reactivateTip(std::string_view key);
    static void retireEveryTip(); // of the tutorial
    static void refreshEveryTip();

    static inline int energyUseCount = 0, shuffleCount = 0, intentCount = 0, relicTipCount = 0;
};

} // namespace quillmarn
