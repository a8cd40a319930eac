#include "support/complaints.h"

#include <algorithm>
#include <sstream>

namespace support {

static bool isComplaint(std::string_view line) {
    constexpr std::string_view SIGNS[] = {
        "ERROR",       "Warning:",          "WARNING",       "Missing",
        "MISSING",     "UNKNOWN",           "NO SUCH",       "UNSPECIFIED",
        "Eh-?",        "Sanitizer",         "runtime error", "what():",
        "INCORRECTLY", "Exception",         "save INVALID",  "Could not find monster",
        "Why are we",  "why so many cards", "No rarity"};
    constexpr std::string_view ROUTINE[] = {
        // these only sound like it
        "No cards left for type",                    // whoever asked tries the next rarity
        "Could not find Common card of type: POWER", // there is none; a shop offers a rarer one
        "music that is already playing",             // a menu follows a menu
        "MUMMIFIED HAND NOT WORKING"};               // no card in the hand costs anything
    const auto says = [&](std::string_view words) { return line.find(words) != line.npos; };
    return std::ranges::any_of(SIGNS, says) && std::ranges::none_of(ROUTINE, says);
}

std::vector<std::string> complaintsIn(const std::string& log) {
    std::vector<std::string> complaints;
    std::string line;
    for (std::istringstream lines(log); std::getline(lines, line) && complaints.size() < 3;)
        if (isComplaint(line)) complaints.push_back(line);
    return complaints;
}

} // namespace support
