#pragma once
// Every relic of the game, one of each, by its id.
#include <string>
#include <string_view>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

using RelicList = std::vector<Ref<AbstractRelic>>;

struct RelicLibrary {
    static void loadAllRelics(); // called once the texts are loaded, and again for another save slot

    // The library's own relic, to be copied before use. For an unknown id, a new Circlet.
    static Ref<AbstractRelic> relicById(std::string_view id);
    static bool isRelicId(std::string_view id);

    // The relics that everybody finds (PlayerClass::NONE) or that only that character does, in the order in
    // which seeded runs draw from them.
    static const RelicList& relicsOf(PlayerClass owner);
    static RelicList relicsOfTier(RelicTier tier); // sorted by name
    // Adds the ids that a run of that character may find.
    static void addTierToPool(std::vector<std::string>& pool, RelicTier tier, PlayerClass playerClass);
    static RelicList sortByStatus(RelicList relics, bool ascending); // locked, unseen, seen

    static inline int totalCount = 0, seenCount = 0;
};

} // namespace quillmarn
