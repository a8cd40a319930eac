#include "support/autoPlayer/Plan.h"

#include <fmt/format.h>

namespace support {

std::string describe(const Plan& plan) {
    std::string text = fmt::format("{}, ascension {}, {}", nameOf(plan.climber), plan.ascension,
                                   plan.isHelped ? "helped" : "honest");
    for (const auto& [holds, word] : {std::pair(plan.modifiers > 0, "custom"),
                                      {plan.isNewcomer, "newcomer"},
                                      {plan.isRestless, "restless"},
                                      {plan.hasQuickHands, "quick"},
                                      {plan.holdsOddThings, "odd things"},
                                      {plan.quitsAtEverySave, "quitting"},
                                      {!plan.hasTouchscreen, "mouse"},
                                      {plan.isInFastMode, "fast"},
                                      {plan.drawsEvery > 0, "drawn"}})
        if (holds) text += fmt::format(", {}", word);
    return text;
}

} // namespace support
