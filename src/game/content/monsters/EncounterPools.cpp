// Which encounters wait in which act, how likely they are, and whom one meets at its end.
#include <algorithm>
#include <map>

#include "game/base/core/Random.h"
#include "game/base/core/Settings.h"
#include "game/run/monsters/MonsterHelper.h"
#include "game/run/monsters/MonsterInfo.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

struct ActEncounters {
    std::vector<MonsterInfo> firstFloors, later, elites;
    // What may not come LATER right after the last of the first floors.
    std::map<std::string, std::vector<std::string>> relations;
    std::vector<std::string> bosses;
    struct Meeting {
        const char *seenKey, *boss;
    };
    std::vector<Meeting> firstMeetings; // one who has never met a boss meets them in this order

    ActEncounters scaled() const {
        ActEncounters copy = *this;
        for (auto* pool : {&copy.firstFloors, &copy.later, &copy.elites})
            MonsterInfo::scaleWeightsToUnitSum(*pool);
        return copy;
    }
};

const ActEncounters& encountersOf(int act) {
    static const ActEncounters ACTS[] = {
        ActEncounters{
            .firstFloors = {{"Cultist", 2}, {"Jaw Worm", 2}, {"2 Louse", 2}, {"Small Slimes", 2}},
            .later = {{"Blue Slaver", 2},
                      {"Gremlin Gang", 1},
                      {"Looter", 2},
                      {"Large Slime", 2},
                      {"Lots of Slimes", 1},
                      {"Vadidova Thugs", 1.5f},
                      {"Vadidova Wildlife", 1.5f},
                      {"Red Slaver", 1},
                      {"3 Louse", 2},
                      {"2 Fungi Beasts", 2}},
            .elites = {{"Gremlin Nob", 1}, {"Lagavulin", 1}, {"3 Sentries", 1}},
            .relations = {{"Looter", {"Vadidova Thugs"}},
                          {"Blue Slaver", {"Red Slaver", "Vadidova Thugs"}},
                          {"2 Louse", {"3 Louse"}},
                          {"Small Slimes", {"Large Slime", "Lots of Slimes"}}},
            .bosses = {"The Guardian", "Dezavuriz", "Slime Boss"},
            .firstMeetings = {{"GUARDIAN", "The Guardian"}, {"GHOST", "Dezavuriz"}, {"SLIME", "Slime Boss"}}}
            .scaled(),
        ActEncounters{
            .firstFloors = {{"Spheric Guardian", 2},
                            {"Chosen", 2},
                            {"Shell Parasite", 2},
                            {"3 Byrds", 2},
                            {"2 Thieves", 2}},
            .later = {{"Chosen and Byrds", 2},
                      {"Sentry and Sphere", 2},
                      {"Snake Plant", 6},
                      {"Snecko", 4},
                      {"Centurion and Healer", 6},
                      {"Cultist and Chosen", 3},
                      {"3 Cultists", 3},
                      {"Shelled Parasite and Fungi", 3}},
            .elites = {{"Gremlin Leader", 1}, {"Slavers", 1}, {"Book of Stabbing", 1}},
            .relations = {{"Spheric Guardian", {"Sentry and Sphere"}},
                          {"3 Byrds", {"Chosen and Byrds"}},
                          {"Chosen", {"Chosen and Byrds", "Cultist and Chosen"}}},
            .bosses = {"Automaton", "Collector", "Champ"},
            .firstMeetings = {{"CHAMP", "Champ"}, {"AUTOMATON", "Automaton"}, {"COLLECTOR", "Collector"}}}
            .scaled(),
        ActEncounters{
            .firstFloors = {{"3 Darklings", 2}, {"Orb Walker", 2}, {"3 Shapes", 2}},
            .later = {{"Drelt Growth", 1},
                      {"Transient", 1},
                      {"4 Shapes", 1},
                      {"Maw", 1},
                      {"Sphere and 2 Shapes", 1},
                      {"Jaw Worm Horde", 1},
                      {"3 Darklings", 1},
                      {"Writhing Mass", 1}},
            .elites = {{"Giant Head", 2}, {"Nemesis", 2}, {"Reptomancer", 2}},
            .relations = {{"3 Darklings", {"3 Darklings"}},
                          {"Orb Walker", {"Orb Walker"}},
                          {"3 Shapes", {"4 Shapes"}}},
            .bosses = {"Awakened One", "Time Eater", "Donu and Deca"},
            .firstMeetings = {{"CROW", "Awakened One"}, {"DONUT", "Donu and Deca"}, {"WIZARD", "Time Eater"}}}
            .scaled(),
        ActEncounters{.firstFloors = {{"Shield and Spear", 1}},
                      .later = {{"Shield and Spear", 1}},
                      .elites = {{"Shield and Spear", 1}},
                      .bosses = {"The Heart"}}
            .scaled()};
    return ACTS[std::clamp(act, 1, 4) - 1];
}

bool holds(auto from, auto to, const std::string& key) { return std::find(from, to, key) != to; }

} // namespace

void MonsterHelper::addEncounters(std::vector<std::string>& list, int act, Pool kind, int count,
                                  Random& stream) {
    const ActEncounters& encounters = encountersOf(act);
    const std::vector<MonsterInfo>& pool = kind == Pool::FIRST_FLOORS ? encounters.firstFloors
                                           : kind == Pool::LATER      ? encounters.later
                                                                      : encounters.elites;
    const auto draw = [&] { return MonsterInfo::pickEncounterByRoll(pool, stream.random()); };
    if (kind == Pool::LATER) {
        const auto relations =
            list.empty() ? encounters.relations.end() : encounters.relations.find(list.back());
        std::string key = draw();
        if (relations != encounters.relations.end())
            while (holds(relations->second.begin(), relations->second.end(), key)) key = draw();
        list.push_back(key);
    }
    const size_t distance = std::min<size_t>(kind == Pool::ELITE ? 1 : 2, pool.size() - 1);
    while (count > 0) {
        const std::string key = draw();
        if (holds(list.end() - ptrdiff_t(std::min(distance, list.size())), list.end(), key)) continue;
        list.push_back(key);
        --count;
    }
}

std::vector<std::string> MonsterHelper::chooseBosses(int act, Random& stream) {
    const ActEncounters& encounters = encountersOf(act);
    std::vector<std::string> bosses = encounters.bosses;
    const auto unseen = std::ranges::find_if(
        encounters.firstMeetings, [](const auto& it) { return !UnlockTracker::bossWasSeen(it.seenKey); });
    if (!Settings::isDailyRun && unseen != encounters.firstMeetings.end())
        bosses = {unseen->boss, unseen->boss};
    else if (bosses.size() > 1)
        stream.shuffle(bosses, Random::ShuffleSeed::WHOLE);
    return bosses;
}

} // namespace quillmarn
