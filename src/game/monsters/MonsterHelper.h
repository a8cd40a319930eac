#pragma once
// Whom one can meet: every encounter, by its key.
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "game/monsters/MonsterGroup.h"

namespace quillmarn {

struct MonsterHelper {
    enum class Pool : int8_t { FIRST_FLOORS, LATER, ELITE, BOSS };
    struct Encounter {
        const char* key;
        int act;
        Pool pool;
        int weight;
        std::vector<Ref<AbstractMonster>> (*build)();
    };
    static std::span<const Encounter> all();

    // None, and logged, for an unknown key.
    static std::unique_ptr<MonsterGroup> getEncounter(std::string_view key);
    // Keys for the floors to come, one draw each. None follows itself, where the pool has a choice.
    static std::vector<std::string> drawEncounters(int act, Pool pool, int count, Random& stream,
                                                   std::string previous = {});
};

} // namespace quillmarn
