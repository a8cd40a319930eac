#pragma once
// A run with a start of its own: what it says is read once, as the run begins. See TrialHelper, CustomTrial.
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace quillmarn {

struct AbstractTrial {
    using Ids = std::vector<std::string>;

    Ids dailyModIds = {};            // modifiers, and rules that are no modifiers, like "Endless"
    bool useRandomDailyMods = false; // three random ones and a random seed, in place of the modifiers above
    bool keepStarterRelics = true, keepStarterCards = true;
    Ids extraStartingRelicIds = {}, extraStartingCardIds = {};
    int maxHpOverride = 0;          // 0: the character's own
    bool finalActAvailable = false; // whatever the player has won so far

    bool lists(std::string_view id) const { return std::ranges::find(dailyModIds, id) != dailyModIds.end(); }
};

} // namespace quillmarn
