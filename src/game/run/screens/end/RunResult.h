#pragma once
// What a finished run is worth, and what stays of it.
#include <string>
#include <vector>

#include "game/base/core/Types.h"
#include "game/run/unlock/AbstractUnlock.h"

namespace quillmarn {

enum class RunEnding : int8_t { DEATH, VICTORY, TRUE_VICTORY };

struct ScoreLine {
    std::string text;
    int points;
};
std::vector<ScoreLine> scoreLines(bool victory);
int computeScore(bool victory);

// Writes statistics, the run's record, leaderboards and unlocks, and deletes the saved run. Once for a run.
UnlockGain recordRunEnd(RunEnding ending);

} // namespace quillmarn
