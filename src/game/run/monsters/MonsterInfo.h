#pragma once
#include <string>
#include <vector>

namespace quillmarn {

// An encounter in a pool, and how likely it is.
struct MonsterInfo {
    std::string name;
    float weight;

    // Lightest first, the sum of them 1.
    static void scaleWeightsToUnitSum(std::vector<MonsterInfo>& pool);
    static const std::string& pickEncounterByRoll(const std::vector<MonsterInfo>& pool, float roll); // 0 to 1
};

} // namespace quillmarn
