#include "game/run/dungeons/Scaled.h"

#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

Scaled::operator int() const {
    int value = base;
    for (const AscensionStep& step : steps)
        if (AbstractDungeon::ascensionLevel >= step.from) value = step.value;
    return value;
}

} // namespace quillmarn
