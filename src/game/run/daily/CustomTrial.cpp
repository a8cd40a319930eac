#include "game/run/daily/CustomTrial.h"

#include "game/run/daily/TrialHelper.h"

namespace quillmarn {

CustomTrial::CustomTrial(const Ids& lines) {
    for (const std::string& id : lines) addDailyMod(id);
    for (const std::string& id : lines)
        if (const AbstractTrial* const trial = TrialHelper::trialOfLine(id)) add(*trial);
    finalActAvailable = lists("The Ending");
}

void CustomTrial::add(const AbstractTrial& more) {
    addDailyMods(more.dailyModIds);
    for (const std::string& id : more.extraStartingRelicIds) addStarterRelic(id);
    addStarterCards(more.extraStartingCardIds);
    setKeepStarterRelics(keepStarterRelics && more.keepStarterRelics);
    if (more.useRandomDailyMods) setRandomDailyMods();
    if (more.maxHpOverride > 0) setMaxHpOverride(more.maxHpOverride);
}

} // namespace quillmarn
