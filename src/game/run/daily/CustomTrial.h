#pragma once
// The trial that a player puts together on the custom run screen.
#include <memory>

#include "game/run/daily/AbstractTrial.h"

namespace quillmarn {

// CustomTrial adds no field, so a copy as an AbstractTrial loses nothing.
struct CustomTrial final : AbstractTrial {
    explicit CustomTrial(const Ids& lines); // those that are ticked on the custom run screen

    void addDailyMod(std::string id) { dailyModIds.push_back(std::move(id)); }
    void addDailyMods(const Ids& ids) { dailyModIds.insert(dailyModIds.end(), ids.begin(), ids.end()); }
    void addStarterRelic(std::string id) { extraStartingRelicIds.push_back(std::move(id)); }
    void addStarterCards(const Ids& ids) {
        extraStartingCardIds.insert(extraStartingCardIds.end(), ids.begin(), ids.end());
    }
    void setKeepStarterRelics(bool isKept) { keepStarterRelics = isKept; }
    void setMaxHpOverride(int hp) { maxHpOverride = hp; }
    void setRandomDailyMods() { useRandomDailyMods = true; }

    std::unique_ptr<AbstractTrial> forRun() const { return std::make_unique<AbstractTrial>(*this); }

private:
    void add(const AbstractTrial& more);
};

} // namespace quillmarn
