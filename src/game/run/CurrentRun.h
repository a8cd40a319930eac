#pragma once
// The run being played or about to begin, and its score counters. QuillmarnGame derives from this.
#include <memory>
#include <string>

#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractTrial;
class CharacterManager;
class MetricData;

struct CurrentRun {
    // Restores the player and the run from the save; AbstractDungeon::continueAct brings back the act. False
    // without a run to continue. Source: saveAndContinue/ContinueRun.cpp.
    static bool loadPlayerSave(AbstractPlayer& player);
    // Called once the saved room is entered again. A fight won there stays won, and its rewards wait.
    // Source: saveAndContinue/ContinueRun.cpp.
    static void restorePostCombatRoom(SaveFile& save);
    static void requestReturnToMenu(float seconds = 2); // behind a fade; the save stays
    static void requestReturnToMenuWithDoor();          // after a victory: by way of the credits

    static std::unique_ptr<CharacterManager> characterManager;
    static inline PlayerClass chosenCharacter = PlayerClass::NONE;
    static std::unique_ptr<AbstractTrial> trial;
    static std::unique_ptr<AbstractDungeon> dungeon; // the current act
    static inline std::string nextDungeon;           // id of the act to enter next
    static inline bool loadingSave = false;
    static std::unique_ptr<SaveFile> saveFile; // the run that is continued
    static std::unique_ptr<MetricData> metricData;
    static inline bool showCredits = false, creditsWithMusic = false,
                       showDoor = false; // whether the credits lead on to DoorUnlockScreen

    static void resetRunScoreCounters();
    static inline int monstersSlain = 0, elites1Slain = 0, elites2Slain = 0, elites3Slain = 0,
                      elitesModdedSlain = 0, champion = 0, perfect = 0, goldGained = 0, mysteryMachine = 0;
    static inline bool overkill = false, combo = false, stopClock = false;
    static inline double playtime = 0; // a float would stand still after some days
};

} // namespace quillmarn
