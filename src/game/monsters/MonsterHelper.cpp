/*
 * Keeps the table of encounters, draws keys from it by weight and builds the monsters for a key.
 * drawEncounters() yields only names; the monsters, and with them the rolls of their hit points,
 * come when getEncounter() calls the builder of the entry.
 */
#include "game/monsters/MonsterHelper.h"

#include "game/monsters/stairHall/StairHall.h"
#include "game/random/Random.h"
#include "platform/compat/LogManager.h"

namespace quillmarn {

namespace {

using Monsters = std::vector<Ref<AbstractMonster>>;
using enum MonsterHelper::Pool;

// Side by side, from left to right. Built in that order, as each rolls its hit points.
template <class... Kinds> Monsters row() {
    constexpr float GAP = 250;
    // Begins one gap left of the first place, because += moves x before it is used. Three kinds
    // begin at -500 and stand at -250, 0 and 250; a single one stands at 0.
    float x = -GAP * float(sizeof...(Kinds) - 1) / 2 - GAP;
    // The braces keep the order: elements of a braced list are evaluated from left to right, which
    // arguments in parentheses are not.
    return Monsters{make<Kinds>(x += GAP)...};
}

// Weights count against others of the same act and pool. The first floors add up to 10, so
// Kettleback comes up in 3 of 10 draws if nothing is excluded.
constexpr MonsterHelper::Encounter ENCOUNTERS[] = {
    {"Kettleback", 1, FIRST_FLOORS, 3, row<Kettleback>},
    {"Snuffer", 1, FIRST_FLOORS, 3, row<Snuffer>},
    {"Two Runners", 1, FIRST_FLOORS, 2, row<RedRunner, GreenRunner>},
    {"Small Spill", 1, FIRST_FLOORS, 2, row<GravyDrop, CustardDrop>},

    {"Starcher", 1, LATER, 3, row<Starcher>},
    {"Two Sack Boars", 1, LATER, 3, row<SackBoar, SackBoar>},
    {"Great Spill", 1, LATER, 2, row<CustardDrop, GravyPuddle, GravyDrop>},
    {"Kitchen Door", 1, LATER, 2, row<SackBoar, Kettleback>},
    {"Lamp Round", 1, LATER, 2, row<GreenRunner, Snuffer>},

    {"Newel Goat", 1, ELITE, 1, row<NewelGoat>},
    {"Two Mirror Herons", 1, ELITE, 1, row<MirrorHeron, MirrorHeron>},
    {"Night Porter", 1, ELITE, 1, row<NightPorter>},

    {"The Rolltop", 1, BOSS, 1, row<Rolltop>}};

} // namespace

std::span<const MonsterHelper::Encounter> MonsterHelper::all() { return ENCOUNTERS; }

std::unique_ptr<MonsterGroup> MonsterHelper::getEncounter(std::string_view key) {
    for (const Encounter& encounter : ENCOUNTERS)
        if (encounter.key == key) return std::make_unique<MonsterGroup>(encounter.build());
    // An unknown key is logged and gives null, which the caller has to expect.
    compat::LogManager::obtainLogger().logError("No such encounter: " + std::string(key));
    return nullptr;
}

std::vector<std::string> MonsterHelper::drawEncounters(int act, Pool pool, int count, Random& stream,
                                                       std::string previous) {
    std::vector<std::string> keys;
    while (int(keys.size()) < count) {
        std::vector<const Encounter*> open;
        int total = 0;
        // The second pass runs only if leaving out `previous` has left nothing. The Rolltop is
        // alone in its pool, so two draws from there give it twice.
        for (const bool allowRepeat : {false, true}) {
            if (!open.empty()) break;
            for (const Encounter& it : ENCOUNTERS)
                if (it.act == act && it.pool == pool && (allowRepeat || it.key != previous)) {
                    open.push_back(&it);
                    total += it.weight;
                }
        }
        // Nothing fits this act and pool, so the list is returned shorter than `count`.
        if (open.empty()) break;
        // The roll is used up weight by weight. After Kettleback the first floors leave 3, 2 and
        // 2; a roll of 4 passes Snuffer, becomes 1 and stops at Two Runners.
        int roll = stream.random(total - 1);
        size_t at = 0;
        while (roll >= open[at]->weight) roll -= open[at++]->weight;
        // The drawn key is excluded from the next draw. `previous` is a copy, so the caller's
        // string does not change.
        keys.push_back(previous = open[at]->key);
    }
    return keys;
}

} // namespace quillmarn
