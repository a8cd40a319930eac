#pragma once
// A first-time tip: stops the game and explains what has just come up. Whoever opens one retires it.
#include <string>

#include "game/core/Types.h"

namespace quillmarn {

class FtueTip {
public:
    enum class TipType : int8_t {
        ENERGY,
        CREATURE,
        CARD,
        POTION,
        CARD_REWARD,
        INTENT,
        SHUFFLE,
        RELIC,
        POWER
    };

    virtual ~FtueTip() = default;
    static void open(TipType type, const std::string& header, const std::string& body, float x, float y);
    static void openCombatTutorial(); // three pages for the first fight
};

} // namespace quillmarn
