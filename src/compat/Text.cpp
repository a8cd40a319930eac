#include "compat/Text.h"

#include "compat/Utf8.h"

#include <algorithm>
#include <charconv>
#include <clocale>
#include <cmath>
#include <ctime>
#include <cwctype>
#include <optional>

#include <fmt/format.h>
#include <strings.h>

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

std::string_view trimmed(std::string_view text) {
    constexpr std::string_view BLANKS = " \t\n\v\f\r";
    text = text.substr(0, text.find_last_not_of(BLANKS) + 1);
    return text.empty() ? text : text.substr(text.find_first_not_of(BLANKS));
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

namespace {

// The number in fixed form, or in scientific form where it is very large or small, with at most `precision`
// digits. A half is rounded away from zero.
std::string generalNumber(double value, int precision) {
    if (std::isnan(value)) return "NaN";
    const std::string sign = value < 0 ? "-" : "";
    if (std::isinf(value)) return sign + "Infinity";
    if (value == 0) return "0";

    // 17 digits say all that a double holds; the value is 0.digits * 10^point.
    const std::string exact = fmt::format("{:.16e}", std::fabs(value));
    uint64_t digits = std::stoull(exact.substr(0, 1) + exact.substr(2, 16));
    int point = std::stoi(exact.substr(19)) + 1;
    uint64_t unit = 1;
    for (int i = precision; i < 17; ++i) unit *= 10;
    std::string text = std::to_string((digits + unit / 2) / unit);
    if (int(text.size()) > precision) ++point;
    text.erase(text.find_last_not_of('0') + 1);

    if (point > precision || point < -3) {
        if (text.size() > 1) text.insert(1, ".");
        return fmt::format("{}{}E{}{:02}", sign, text, point > 0 ? '+' : '-', std::abs(point - 1));
    }
    if (point <= 0) return sign + "0." + std::string(size_t(-point), '0') + text;
    if (int(text.size()) <= point) return sign + text + std::string(size_t(point) - text.size(), '0');
    return sign + text.insert(size_t(point), ".");
}

// The UTF-16 code unit that the text begins with, as four hexadecimal digits, or none.
std::optional<uint32_t> hexadecimal(std::string_view text) {
    uint32_t code = 0;
    const char* end = text.data() + std::min<size_t>(text.size(), 4);
    if (std::from_chars(text.data(), end, code, 16).ptr != text.data() + 4) return {};
    return code;
}

} // namespace

std::string numberText(float value) { return generalNumber(value, 7); }
std::string numberText(double value) { return generalNumber(value, 15); }

bool takeEscape(std::string_view& rest, std::string& out) {
    static constexpr std::string_view LETTERS = "\"\\/nrtbf", MEANINGS = "\"\\/\n\r\t\b\f";
    if (const size_t which = LETTERS.find(rest.front()); which != LETTERS.npos) {
        out += MEANINGS[which];
        rest.remove_prefix(1);
        return true;
    }
    const std::optional<uint32_t> code = rest.front() == 'u' ? hexadecimal(rest.substr(1)) : std::nullopt;
    if (!code) return false;
    rest.remove_prefix(5);
    if (*code >> 10 == 0xD800 >> 10 && rest.starts_with("\\u")) {
        const std::optional<uint32_t> low = hexadecimal(rest.substr(2));
        if (low && *low >> 10 == 0xDC00 >> 10) {
            rest.remove_prefix(6);
            appendCharacter(out, 0x10000 + ((*code & 0x3FF) << 10) + (*low & 0x3FF));
            return true;
        }
    }
    appendCharacter(out, *code >> 11 == 0xD800 >> 11 ? 0xFFFD : *code); // half of a surrogate pair
    return true;
}

uint32_t textHash(std::string_view text) {
    uint32_t hash = 0;
    while (!text.empty()) { // hashes UTF-16 units, not bytes
        const char32_t character = takeCharacter(text);
        if (character > 0xFFFF) hash = 31 * hash + (0xD7C0 + (character >> 10));
        hash = 31 * hash + (character > 0xFFFF ? 0xDC00 + (character & 0x3FF) : character);
    }
    return hash;
}

static std::string recased(std::string_view text, bool startsWithCapital) {
    static const locale_t unicode = [] {
        const locale_t found = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
        return found ? found : newlocale(LC_CTYPE_MASK, "C", nullptr);
    }();
    std::string out;
    while (!text.empty()) {
        const char32_t letter = takeCharacter(text);
        appendCharacter(out, startsWithCapital && out.empty() ? towupper_l(letter, unicode)
                                                              : towlower_l(letter, unicode));
    }
    return out;
}

std::string lowered(std::string_view text) { return recased(text, false); }
std::string capitalized(std::string_view text) { return recased(text, true); }

int compareAlphabetically(const std::string& a, const std::string& b) {
    const int order = strcasecmp(a.c_str(), b.c_str());
    return order == 0 ? a.compare(b) : order;
}

std::string formatTime(int64_t secondsSince1970, const char* format) {
    const std::time_t time = secondsSince1970;
    std::tm parts{};
    localtime_r(&time, &parts);
    char text[128];
    return {text, std::strftime(text, sizeof text, format, &parts)};
}

} // namespace compat
