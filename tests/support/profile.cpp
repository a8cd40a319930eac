#include "support/profile.h"

#include "game/QuillmarnGame.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/unlock/UnlockTracker.h"
#include "support/GameDriver.h"

#include <stdexcept>

namespace support {

using namespace quillmarn;

void waitForProfile(GameDriver& driver) {
    while (QuillmarnGame::mode == GameMode::SPLASH || !QuillmarnGame::characterManager)
        if (!driver.frames()) throw std::logic_error("The game ended before its profile was loaded");
    TipTracker::retireEveryTip();
}

void meetEveryBoss() {
    for (const char* boss :
         {"GUARDIAN", "GHOST", "SLIME", "CHAMP", "AUTOMATON", "COLLECTOR", "CROW", "DONUT", "WIZARD"})
        UnlockTracker::noteBossSeen(boss);
}

} // namespace support
