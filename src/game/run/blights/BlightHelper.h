#pragma once
// Every blight of the game by its id.
#include <string>
#include <string_view>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

using BlightList = std::vector<Ref<AbstractBlight>>;

struct BlightHelper {
    static Ref<AbstractBlight> blightById(std::string_view id); // a new one; none (logged) for an unknown id
    static std::vector<std::string> allBlightIds();

    // A random one of those that a boss chest may hold, from the run's relic stream.
    static Ref<AbstractBlight> randomChestBlight();
    static Ref<AbstractBlight> chestBlightNotIn(const std::vector<std::string>& excluded);
};

// endlessBlights and chestBlights together hold one of each blight; content/blights/blights.cpp lists them.
BlightList endlessBlights(); // given at the start of each further round
BlightList chestBlights();

} // namespace quillmarn
