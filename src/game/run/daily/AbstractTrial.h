#pragma once
// A run with a start of its own, which is read once, as the run begins. See TrialHelper, CustomTrial.
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace quillmarn {

struct AbstractTrial {
    using Ids = std::vector<std::string>;

    Ids dailyModIds = {};            // modifiers, and rules that are no modifiers, like "Endless"
    bool useRandomDailyMods = false; // three random modifiers and a random seed, not dailyModIds
    bool keepStarterRelics = true, keepStarterCards = true;
    Ids extraStartingRelicIds = {}, extraStartingCardIds = {};
    int maxHpOverride = 0;          // 0: the character's own
    bool finalActAvailable = false; // true: even if the player has not opened the final act yet

    bool lists(std::string_view id) const { return std::ranges::find(dailyModIds, id) != dailyModIds.end(); }
};

} // namespace quillmarn
