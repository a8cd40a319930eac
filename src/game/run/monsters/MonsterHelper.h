#pragma once
// Every encounter by its key. Which of them wait in which act stands in content/acts.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/run/monsters/MonsterGroup.h"

namespace quillmarn {

struct MonsterHelper {
    static std::vector<std::string> allKeys();
    static std::unique_ptr<MonsterGroup> getEncounter(std::string_view key); // unknown keys: a stand-in
    static std::string encounterDisplayName(std::string_view key);
};

} // namespace quillmarn
