#pragma once
// Whom one can meet: every encounter by its key, and which of them wait in which act.
// Sources: encounters.cpp (who stands where), EncounterPools.cpp (the acts).
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/run/monsters/MonsterGroup.h"

namespace quillmarn {

struct MonsterHelper {
    static std::vector<std::string> allKeys();
    static std::unique_ptr<MonsterGroup> getEncounter(std::string_view key); // an unknown key has one, too
    static std::string encounterDisplayName(std::string_view key);

    enum class Pool : int8_t { FIRST_FLOORS, LATER, ELITE };
    // Adds encounters of the act (1 to 4) to the list. None comes again before two others have, an elite
    // before one other. LATER adds one more, first, that is no near relation of the last one there.
    static void addEncounters(std::vector<std::string>& list, int act, Pool pool, int count, Random& stream);
    static std::vector<std::string> chooseBosses(int act, Random& stream);
};

} // namespace quillmarn
