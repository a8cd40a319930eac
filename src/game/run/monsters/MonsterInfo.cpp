#include "game/run/monsters/MonsterInfo.h"

#include <algorithm>

#include "compat/LogManager.h"
#include "game/base/core/Settings.h"

namespace quillmarn {

void MonsterInfo::scaleWeightsToUnitSum(std::vector<MonsterInfo>& pool) {
    std::ranges::stable_sort(pool, {}, &MonsterInfo::weight);
    float sum = 0;
    for (const MonsterInfo& info : pool) sum += info.weight;
    for (MonsterInfo& info : pool) {
        info.weight /= sum;
        if (Settings::isInfo)
            compat::LogManager::obtainLogger().logInfo(info.name + ": " + std::to_string(info.weight) + "%");
    }
}

const std::string& MonsterInfo::pickEncounterByRoll(const std::vector<MonsterInfo>& pool, float roll) {
    static const std::string NONE = "ERROR";
    if (pool.empty()) return NONE;
    float sum = 0;
    for (const MonsterInfo& info : pool) {
        sum += info.weight;
        if (sum > roll) return info.name;
    }
    return pool.back().name; // the sum may fall short of 1 by a rounding error
}

} // namespace quillmarn
