#pragma once
#include "compat/Json.h"

namespace quillmarn {

// Writes the record of a finished run, which the run history reads. A death in a fight names who did it.
struct Metrics {
    static void gatherAllDataAndSave(bool died, bool inFight, int score);
    static compat::Json::Map gatherAllData(bool died, bool inFight, int score, int64_t recordTime);
};

} // namespace quillmarn
