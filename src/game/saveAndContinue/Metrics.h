#pragma once
#include <cstdint>

#include "platform/compat/Json.h"

namespace quillmarn {

// The record of a finished run, which the run history reads.
class Metrics {
public:
    // A death needs the fight it happened in to name who did it.
    void gatherAllDataAndSave(bool died, bool trueVictory, bool inFight);

private:
    void gatherAllData(bool died, bool trueVictory, bool inFight);

    compat::Json::Map record;
    int64_t recordTime = 0;
};

} // namespace quillmarn
