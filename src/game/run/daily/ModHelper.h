#pragma once
// The rule changes of daily and custom runs. A modifier does
// nothing itself: the code that it changes checks for its id.
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

// A modifier. Its name and description are the RunModStrings of its id.
struct AbstractDailyMod {
    enum Table : int8_t { FIRST, SECOND, THIRD, EXTRA }; // a day has one modifier from each but EXTRA

    const char* id;
    Table table;
    PlayerClass restrictedClass = PlayerClass::NONE; // no day of this character has it

    TextureRef loadImage() const;
};

struct ModHelper {
    static std::span<const AbstractDailyMod> allMods();
    static const AbstractDailyMod* modById(std::string_view id); // null for an unknown id
    // One modifier from each table but EXTRA. For one character,
    // five seeds in a row, from a multiple of five on, share none.
    static std::vector<std::string> modsOfSeed(int64_t seed, PlayerClass character);

    static void setMods(const std::vector<std::string>& ids); // skips repeats and what is no modifier
    static void activateModsFromSeed(int64_t seed, PlayerClass character);
    static void clearActiveMods() { activeMods.clear(); }
    static bool isModActive(std::string_view id);
    static const std::vector<std::string>& activeModIds() { return activeMods; }

    static void actAsTurnBegins(bool isFirstOfFight); // the player's turn

private:
    static inline std::vector<std::string> activeMods;
};

} // namespace quillmarn
