#include "game/run/daily/DailyRun.h"

#include <fmt/ranges.h>

#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/daily/AbstractTrial.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/daily/SeedHelper.h"
#include "game/run/dungeons/runLog.h"

namespace quillmarn {

static PlayerClass climberOf(int64_t day) {
    Random generator(day);
    return CurrentRun::characterManager->randomCharacter(generator).chosenClass;
}

DailyRun::DailyRun(int64_t day)
    : day(day), character(climberOf(day)), modIds(ModHelper::modsOfSeed(day, character)) {}

void DailyRun::prepare() const {
    CurrentRun::chosenCharacter = character;
    CurrentRun::trial = nullptr;
    Settings::isDailyRun = true;
    Settings::isTrial = Settings::isEndless = Settings::seedSet = false;
    Settings::specialSeed = Settings::dailyDate = day;
    Random generator(day);
    Settings::seed = SeedHelper::drawCleanSeed(generator);
    ModHelper::setMods(modIds);
    logRun("Today's mods: {}", fmt::join(modIds, ", "));
}

} // namespace quillmarn
