#pragma once
#include <string>
#include <vector>

namespace quillmarn {

// An encounter in a pool, and how likely it is.
struct MonsterInfo {
    std::string name;
    float weight;

    // Sorts the pool, lightest first, and scales its weights to a sum of 1.
    static void scaleWeightsToUnitSum(std::vector<MonsterInfo>& pool);
    static const std::string& pickEncounterByRoll(const std::vector<MonsterInfo>& pool, float roll); // 0 to 1
};

} // namespace quillmarn
