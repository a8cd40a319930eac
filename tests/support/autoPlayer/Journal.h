#pragma once
// What came of one of AutoPlayer's runs.
#include "game/run/screens/end/RunResult.h"

#include <set>
#include <string>
#include <vector>

namespace support {

struct Journal {
    void noteState();      // a line: the room, hit points, gold, deck, relics and potions
    void noteBelongings(); // counts cards, relics, potions and the event as met
    void noteMet(std::string_view kind, std::string_view id);
    uint64_t fingerprint() const; // of the lines

    std::vector<std::string> lines; // one for each save, and one for the end
    std::set<std::string> met;      // "card Bash", "relic ...", "potion", "encounter", "event", "modifier"
    quillmarn::RunEnding ending = quillmarn::RunEnding::DEATH;
    int floor = 0;
    int continues = 0;   // after Save and Quit
    bool gaveUp = false; // an endless run or an endless fight
    bool sawCredits = false, sawUnlock = false;
};

std::string whereabouts(); // of the game that runs, for a failure's message

} // namespace support
