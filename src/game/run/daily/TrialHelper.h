#pragma once
// The trials: those that a word in the seed box starts, and the one that a player puts together.
#include <memory>

#include "game/run/daily/AbstractTrial.h"

namespace quillmarn {

struct TrialHelper {
    // The text is a seed's, as SeedHelper::seedToText gives it.
    static bool isTrialSeed(std::string_view text) { return trialForSeed(text) != nullptr; }
    static std::unique_ptr<AbstractTrial> trialForSeed(std::string_view text); // null for any other seed

    // Of the lines that are ticked on the custom run screen.
    static std::unique_ptr<AbstractTrial> customTrial(const AbstractTrial::Ids& chosen);
};

} // namespace quillmarn
