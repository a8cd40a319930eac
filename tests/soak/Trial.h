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
    explicit Verdict(const Outcome& outcome); // of a process whose answer is a report of `playAndReport`

    std::vector<std::string> faults;
    std::string summary; // the end of the run and its fingerprint
    std::set<std::string> met;
};

std::set<std::string> allContent(); // of the game that runs, as a Journal names it

} // namespace soak
