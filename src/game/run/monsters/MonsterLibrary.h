#pragma once
// Every monster of the game, family by family.
#include <string_view>
#include <vector>

#include "game/run/monsters/AbstractMonster.h"

namespace quillmarn {

struct MonsterEntry {
    const MonsterRow& row;
    Ref<AbstractMonster> (*build)(float x, float y);
    const char* variant = ""; // behind its id, where an encounter wants it another way: "Cultist, silent"
};
using MonsterList = std::vector<MonsterEntry>;

struct MonsterLibrary {
    static const MonsterList& all();
    static Ref<AbstractMonster> build(std::string_view id, float x = 0, float y = 0); // none if unknown
};

} // namespace quillmarn
