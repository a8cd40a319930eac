#pragma once
// What a climber sets out with.
#include <string>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

struct CharSelectInfo {
    static CharSelectInfo describeLoadout(const AbstractPlayer& player);
    static std::string summarizeDeck(const std::vector<std::string>& cardIds); // as rich text

    std::string name, flavorText, hpText;
    int gold, currentHp, maxHp, maxOrbs, cardDraw;
    std::vector<std::string> relics, deck; // ids
    std::string startingDeckText;
};

} // namespace quillmarn
