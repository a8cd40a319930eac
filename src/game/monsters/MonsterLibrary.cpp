/*
 * Gathers the monsters of all families into one list and builds them by id. build wants the row's
 * id followed directly by the variant, with nothing left over; failing that, standInFor picks a
 * substitute, so an unknown id still yields a monster.
 */
#include "game/monsters/MonsterLibrary.h"

#include <string>

#include "platform/compat/LogManager.h"

namespace quillmarn {

// A family belongs to the library only once it is listed here.
static constexpr MonsterList (*FAMILIES[])() = {
    vadidovaWildlife,
};

// Encounters name monsters that are still to be written; until then others come in their place.
static const MonsterEntry& standInFor(std::string_view id) {
    const MonsterList& monsters = MonsterLibrary::all();
    // Depends on the length of the id alone, so an id keeps its substitute while the list is
    // unchanged: 12 letters among 5 monsters give index 2.
    const MonsterEntry& entry = monsters[id.size() % monsters.size()];
    compat::LogManager::obtainLogger().logWarning("There is no " + std::string(id) + " yet: " + entry.row.id +
                                                  entry.variant + " comes instead");
    return entry;
}

const MonsterList& MonsterLibrary::all() {
    static const MonsterList monsters = [] {
        MonsterList all;
        for (const auto family : FAMILIES)
            for (const MonsterEntry& entry : family()) all.push_back(entry);
        return all;
    }();
    return monsters;
}

Ref<AbstractMonster> MonsterLibrary::build(std::string_view id, float x, float y) {
    for (const MonsterEntry& entry : all())
        if (id.starts_with(entry.row.id) && id.substr(std::string_view(entry.row.id).size()) == entry.variant)
            return entry.build(x, y);
    return standInFor(id).build(x, y);
}

} // namespace quillmarn
