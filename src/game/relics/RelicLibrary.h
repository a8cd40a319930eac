#pragma once
// Every relic of the game, one of each, by its id.
#include <string_view>

#include "game/core/Types.h"

namespace quillmarn {

struct RelicLibrary {
    static Ref<AbstractRelic> relicById(std::string_view id); // a Circlet for an unknown id
};

} // namespace quillmarn
