#include "game/run/CurrentRun.h"

#include "game/base/core/Services.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/daily/AbstractTrial.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/saveAndContinue/SaveFile.h"

namespace quillmarn {

std::unique_ptr<CharacterManager> CurrentRun::characterManager;
std::unique_ptr<AbstractTrial> CurrentRun::trial;
std::unique_ptr<AbstractDungeon> CurrentRun::dungeon;
std::unique_ptr<SaveFile> CurrentRun::saveFile;
std::unique_ptr<MetricData> CurrentRun::metricData;

void CurrentRun::requestReturnToMenu(float seconds) {
    if (Services::startOver) return;
    Services::startOver = true;
    Services::fadeIn = false;
    Services::screenColor.a = 0;
    Services::screenTime = Services::screenTimer = seconds;
}

void CurrentRun::requestReturnToMenuWithDoor() {
    if (Services::startOver) return;
    showCredits = true;
    requestReturnToMenu();
}

void CurrentRun::resetRunScoreCounters() {
    monstersSlain = elites1Slain = elites2Slain = elites3Slain = elitesModdedSlain = champion = perfect =
        goldGained = mysteryMachine = 0;
    overkill = combo = stopClock = false;
    playtime = 0;
}

} // namespace quillmarn
