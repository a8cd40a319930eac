#pragma once
// One seed of the soak: which run it stands for, and how that went.
#include "Processes.h"
#include "support/autoPlayer/Hands.h"
#include "support/autoPlayer/Plan.h"

#include <set>
#include <vector>

namespace soak {

support::Plan planOf(int64_t seed);

// Called in the run's own process: plays the run and reports how it went. `meddle` is called before each move
// of a fight.
std::string playAndReport(
    support::Hands& hands, const support::Plan& plan, const std::function<void()>& meddle = [] {});

struct Verdict {
    // Judges a process whose answer came from `playAndReport`.
    explicit Verdict(const Outcome& outcome);

    std::vector<std::string> faults;
    std::string summary; // how the run ended, and its fingerprint
    std::set<std::string> met;
};

// All that can be met in the running game, named as in Journal::met.
std::set<std::string> allContent();

} // namespace soak
