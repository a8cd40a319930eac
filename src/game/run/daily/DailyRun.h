#pragma once
// The daily run, which is the same on every machine.
#include <string>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

struct DailyRun {
    explicit DailyRun(int64_t day); // days since 1970
    void prepare() const;           // sets the run up; QuillmarnGame::startRun starts it

    int64_t day;
    PlayerClass character;
    std::vector<std::string> modIds;
};

} // namespace quillmarn
