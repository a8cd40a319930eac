#pragma once
// The trials that a word in the seed box starts. Some are lines of the custom run screen too.
#include <memory>

#include "game/run/daily/AbstractTrial.h"

namespace quillmarn {

struct TrialHelper {
    // `text` is that of a seed, as SeedHelper::seedToText gives it.
    static bool isTrialSeed(std::string_view text) { return trialForSeed(text) != nullptr; }
    static std::unique_ptr<AbstractTrial> trialForSeed(std::string_view text); // null if the seed starts none

    // The trial behind a line of the custom run screen; null if the line is itself a modifier or a rule.
    static const AbstractTrial* trialOfLine(std::string_view id);
};

} // namespace quillmarn
