#pragma once
#include <string>

namespace quillmarn {

// A card of the deck as the save file keeps it.
struct CardSave {
    std::string id;
    int upgrades = 0, misc = 0;
};

} // namespace quillmarn
