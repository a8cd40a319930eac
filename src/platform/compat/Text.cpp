#include "platform/compat/Text.h"

#include <algorithm>
#include <ctime>

namespace compat {

std::vector<std::string_view> split(std::string_view text, std::string_view delimiters) {
    std::vector<std::string_view> pieces;
    for (size_t start = 0; (start = text.find_first_not_of(delimiters, start)) != std::string_view::npos;) {
        const size_t end = std::min(text.find_first_of(delimiters, start), text.size());
        pieces.push_back(text.substr(start, end - start));
        start = end;
    }
    return pieces;
}

std::vector<std::string_view> splitLines(std::string_view text) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    std::vector<std::string_view> lines;
    while (!text.empty()) {
        const size_t end = std::min(text.find_first_of("\r\n"), text.size());
        lines.push_back(text.substr(0, end));
        text.remove_prefix(std::min(end + (text.substr(end).starts_with("\r\n") ? 2 : 1), text.size()));
    }
    return lines;
}

std::string formatTime(int64_t secondsSince1970, const char* format) {
    const std::time_t time = secondsSince1970;
    std::tm parts{};
    localtime_r(&time, &parts);
    char text[128];
    return {text, std::strftime(text, sizeof text, format, &parts)};
}

} // namespace compat
