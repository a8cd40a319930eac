#include "support/complaints.h"

#include <sstream>
#include <string_view>

namespace support {

// What the game logs as a warning or an error, and what a program says when it breaks down.
static bool isComplaint(std::string_view line) {
    const auto says = [&](std::string_view words) { return line.find(words) != line.npos; };
    return line.starts_with("Warning: ") || line.starts_with("ERROR: ") || says("Sanitizer") ||
           says("runtime error") || says("what():");
}

std::vector<std::string> complaintsIn(const std::string& log) {
    std::vector<std::string> complaints;
    std::string line;
    for (std::istringstream lines(log); std::getline(lines, line) && complaints.size() < 3;)
        if (isComplaint(line)) complaints.push_back(line);
    return complaints;
}

} // namespace support
