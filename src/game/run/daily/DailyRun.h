#pragma once
// The run of a day: the same on every machine.
#include <string>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

struct DailyRun {
    explicit DailyRun(int64_t day); // since 1970
    void prepare() const;           // QuillmarnGame::startRun starts it then

    int64_t day;
    PlayerClass character;
    std::vector<std::string> modIds;
};

} // namespace quillmarn
