#pragma once
// A run with a start of its own: what it says is read once, as the run begins.
#include <string>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractTrial {
public:
    virtual ~AbstractTrial() = default;

    virtual void setupPlayer(AbstractPlayer&) {}
    virtual bool keepStarterRelics() const { return true; }
    virtual std::vector<std::string> extraStartingRelicIds() const { return {}; }
    virtual bool keepStarterCards() const { return true; }
    virtual std::vector<std::string> extraStartingCardIds() const { return {}; }
    virtual bool useRandomDailyMods() const { return false; }
    virtual std::vector<std::string> dailyModIds() const { return {}; }
};

} // namespace quillmarn
