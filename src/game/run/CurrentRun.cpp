#include "game/run/CurrentRun.h"

#include "game/base/core/Services.h"
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/Prefs.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/daily/AbstractTrial.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/saveAndContinue/SaveFile.h"

namespace quillmarn {

std::unique_ptr<CharacterManager> CurrentRun::characterManager;
std::unique_ptr<AbstractTrial> CurrentRun::trial;
std::unique_ptr<AbstractDungeon> CurrentRun::dungeon;
std::unique_ptr<SaveFile> CurrentRun::saveFile;
std::unique_ptr<MetricData> CurrentRun::metricData;

// Each of the first three climbers opens a lock of the door with the first victory.
static bool opensLock() {
    const PlayerClass climber = AbstractDungeon::player->chosenClass;
    if (!Settings::isStandardRun() || climber == PlayerClass::WATCHER) return false;
    const std::string key = std::string(nameOf(climber)) + "_WIN";
    const bool isFirst = !Services::playerPrefs->readBoolOr(key, false);
    constexpr const char* NAMES[] = {"Zezazuzi", "Rizedi", "Vazadi"};
    logRun("[INFO] {} {}", NAMES[int(climber)], isFirst ? "Victory: Show Door." : "Already Won: No Door.");
    if (!isFirst) return false;
    Services::playerPrefs->writeBool(key, true);
    Services::playerPrefs->save();
    return true;
}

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
    showDoor = opensLock();
    requestReturnToMenu();
}

void CurrentRun::resetRunScoreCounters() {
    monstersSlain = elites1Slain = elites2Slain = elites3Slain = elitesModdedSlain = champion = perfect =
        goldGained = mysteryMachine = 0;
    overkill = combo = stopClock = false;
    playtime = 0;
}

} // namespace quillmarn
