#pragma once
// Which run AutoPlayer plays, and in what manner.
#include "game/base/core/Types.h"
#include <string>

namespace support {

struct Plan {
    int64_t seed = 1; // of the run and of the player's choices
    quillmarn::PlayerClass climber = quillmarn::PlayerClass::ZEZAZUZI;
    int ascension = 0;
    int modifiers = 0; // so many lines of the custom run screen are ticked, at random
    int lastAct = 5;   // an endless run is given up after this act

    // The climber cannot die: it has 1000 hit points or more, gets them back when half are gone, and is
    // spared the death that a card has promised. And since a deck put together at random may never kill
    // anybody, the monsters lose hit points at the start of each turn from the fifth on, more each time.
    bool isHelped = false;
    bool seeksKeys = true;
    // Has never played: meets the tips, and has no blessing, no last act and nothing unlocked. Anybody else
    // has all that can be earned.
    bool isNewcomer = false;
    // Does not wait for what is still flying about, and opens the map, the deck and the piles at odd moments.
    // Such a run hangs on the length of the frames.
    bool isRestless = false;
    // For seconds at a time the player presses whatever lies there, faster than it can be read.
    bool hasQuickHands = false;
    // Finds cards, relics and potions of all kinds and colours, uses them, and stops to look at what it has.
    bool holdsOddThings = false;
    bool quitsAtEverySave = false; // to the menu, and continues from there

    bool hasTouchscreen = true; // else a click takes what a tap only selects
    bool isInFastMode = false;
    int drawsEvery = 0;        // draws one frame in so many; 0: none
    float frameLength = 0.18f; // a tap takes two frames; with longer ones it would be too slow to count
};

std::string describe(const Plan& plan);

} // namespace support
