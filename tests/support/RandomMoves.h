#pragma once
// For a Fight or a Run, which have no pointer: queues whatever card can be played. The same seed makes the
// same moves on a fast machine and on a slow one. The whole game is played by AutoPlayer.
#include "compat/Random.h"
#include "game/base/core/Types.h"

#include <sstream>

namespace support {

bool gameWaitsForPlayer(); // in a fight, for a card or the end of the turn

class RandomMoves {
public:
    explicit RandomMoves(int64_t seed) : dice(seed) {}

    // To be called once a frame: makes a move when the game waits for one. False once the fight is over.
    bool update();
    std::string report() const { return text.str(); } // every move and what had come of the last one
    static void answer();                             // whatever the open screen asks

private:
    void takeTurn();

    compat::util::Random dice;
    std::ostringstream text;
};

} // namespace support
