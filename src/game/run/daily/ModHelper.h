#pragma once
// The rule changes of daily and custom runs. A modifier does nothing itself: its rule stands where its id is
// asked for.
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

// Its name and description are the RunModStrings of its id.
struct AbstractDailyMod {
    enum Table : int8_t { FIRST, SECOND, THIRD, EXTRA }; // a day draws one from each but the last

    const char* id;
    Table table;
    PlayerClass restrictedClass = PlayerClass::NONE; // never draws it

    TextureRef loadImage() const;
};

struct ModHelper {
    static std::span<const AbstractDailyMod> allMods();
    static const AbstractDailyMod* modById(std::string_view id); // null for an unknown id
    // Five seeds in a row, from a multiple of five on, share no modifier.
    static std::vector<std::string> modsOfSeed(int64_t seed, PlayerClass character);

    static void setMods(const std::vector<std::string>& ids); // those that are modifiers, each once
    static void activateModsFromSeed(int64_t seed, PlayerClass character);
    static void clearActiveMods() { activeMods.clear(); }
    static bool isModActive(std::string_view id);
    static const std::vector<std::string>& activeModIds() { return activeMods; }

    static void actAsTurnBegins(bool isFirstOfFight); // the player's

private:
    static inline std::vector<std::string> activeMods;
};

} // namespace quillmarn
