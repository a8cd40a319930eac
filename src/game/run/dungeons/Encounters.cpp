// Which monsters are met in an act, and in which order.
#include <algorithm>

#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/ActRow.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/monsters/MonsterHelper.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;
using Pool = std::vector<MonsterInfo>;

constexpr int STRONG_FIGHTS = 12, ELITE_FIGHTS = 10;

std::string drawAvoiding(Pool pool, const Dungeon::Ids& barred) {
    MonsterInfo::scaleWeightsToUnitSum(pool);
    const auto isBarred = [&](const std::string& key) { return std::ranges::count(barred, key) > 0; };
    const bool isAnyLeft = !std::ranges::all_of(pool, isBarred, &MonsterInfo::name);
    for (;;) {
        const std::string& key = MonsterInfo::pickEncounterByRoll(pool, Dungeon::monsterRng->random());
        if (!isAnyLeft || !isBarred(key)) return key;
    }
}

// No encounter comes again before `distance` others have come, if there are as many.
void fillWithoutRepeats(Dungeon::Ids& list, const Pool& pool, int count, ptrdiff_t distance) {
    for (; count > 0 && !pool.empty(); --count)
        list.push_back(drawAvoiding(pool, {list.end() - std::min(distance, std::ssize(list)), list.end()}));
}

std::unique_ptr<MonsterGroup> meet(const char* label, const Dungeon::Ids& list) {
    Dungeon::lastCombatKey = list.empty() ? "" : list.front();
    logRun("{}: {}", label, Dungeon::lastCombatKey);
    return MonsterHelper::getEncounter(Dungeon::lastCombatKey);
}

} // namespace

void AbstractDungeon::buildMonsterLists() {
    fillWithoutRepeats(monsterList, row.weak, row.weakFights, 2);
    addStrongEncounters();
    addEliteEncounters();
}

void AbstractDungeon::addStrongEncounters() {
    if (row.strong.empty()) return;
    const auto related = row.relations.find(monsterList.empty() ? "" : monsterList.back());
    monsterList.push_back(drawAvoiding(row.strong, related == row.relations.end() ? Ids() : related->second));
    fillWithoutRepeats(monsterList, row.strong, STRONG_FIGHTS, 2);
}

void AbstractDungeon::addEliteEncounters() {
    fillWithoutRepeats(eliteMonsterList, row.elites, ELITE_FIGHTS, 1);
}

void AbstractDungeon::chooseBosses() {
    const auto unseen = std::ranges::find_if(
        row.firstMeetings, [](const auto& meeting) { return !UnlockTracker::bossWasSeen(meeting.seenKey); });
    if (!Settings::isDailyRun && unseen != row.firstMeetings.end()) {
        bossList = {unseen->boss, unseen->boss};
    } else {
        bossList = row.bosses;
        monsterRng->shuffle(bossList, Random::ShuffleSeed::WHOLE);
    }
}

void AbstractDungeon::setBossIcons(const std::string& key) {
    bossKey = key; // the map fetches the pictures when it is drawn
    logRun("[BOSS] {}", key);
}

std::unique_ptr<MonsterGroup> AbstractDungeon::nextMonsterEncounter() {
    if (monsterList.empty()) addStrongEncounters();
    return meet("MONSTER", monsterList);
}

std::unique_ptr<MonsterGroup> AbstractDungeon::nextEliteEncounter() {
    if (eliteMonsterList.empty()) addEliteEncounters();
    return meet("ELITE", eliteMonsterList);
}

std::unique_ptr<MonsterGroup> AbstractDungeon::bossEncounter() {
    lastCombatKey = bossKey;
    return MonsterHelper::getEncounter(bossKey);
}

} // namespace quillmarn
