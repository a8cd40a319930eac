#pragma once
// What a visit to an event gave and took: one entry of the run's record.
#include <string>
#include <string_view>
#include <vector>

#include "compat/Json.h"

namespace quillmarn {

struct EventOutcome {
    using Ids = std::vector<std::string>;
    Ids cardsObtained, cardsRemoved, cardsTransformed, cardsUpgraded, relicsObtained, potionsObtained,
        relicsLost;
    int damageTaken = 0, healed = 0, maxHpLost = 0, maxHpGained = 0, goldGained = 0, goldLost = 0;

    compat::Json::Map entry(std::string_view event, std::string_view choice) const;
};

} // namespace quillmarn
