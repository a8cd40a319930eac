#pragma once
#include "game/base/core/Settings.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"

namespace quillmarn {

// The colour of the climber who alone finds this relic; dark for a relic that everybody finds.
inline Color outlineOf(const AbstractRelic& relic) {
    constexpr std::pair<PlayerClass, Color> OWNERS[] = {{PlayerClass::ZEZAZUZI, Settings::RED_TINT_COLOR},
                                                        {PlayerClass::THE_SILENT, Settings::GREEN_TINT_COLOR},
                                                        {PlayerClass::DEFECT, Settings::BLUE_TINT_COLOR},
                                                        {PlayerClass::WATCHER, Settings::PURPLE_TINT_COLOR}};
    for (const auto& [owner, color] : OWNERS)
        for (const auto& own : RelicLibrary::relicsOf(owner))
            if (&own->row == &relic.row) return color;
    return Settings::TWO_THIRDS_BLACK_COLOR;
}

} // namespace quillmarn
