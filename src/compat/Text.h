#pragma once
#include <charconv>
#include <cstdint>
#include <string>
#include <string_view>
#include <system_error>
#include <vector>

namespace compat {

// The pieces between any of the delimiters; empty pieces are left out.
std::vector<std::string_view> split(std::string_view text, std::string_view delimiters = " ");
// The lines without their ends ("\n", "\r" or "\r\n") and without a byte-order mark; empty lines stay.
std::vector<std::string_view> splitLines(std::string_view text);

std::string_view trimmed(std::string_view text); // without white space at its ends

// At most 7 digits, 15 for a double; in scientific form where the number is very large or small. The decimal
// point is a full stop in every locale.
std::string numberText(float value);
std::string numberText(double value);

// Reads a text that is one number and nothing else; a leading plus is fine.
template <class Number> std::errc readNumber(std::string_view text, Number& to) {
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    const auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), to);
    return end == text.data() + text.size() ? problem : std::errc::invalid_argument;
}

// Appends the character of an escape such as \n or \u20AC, or of two that make one character. `rest` is what
// stands behind the "\", at least one byte, and loses what was read. False when that is no escape.
bool takeEscape(std::string_view& rest, std::string& out);

uint32_t textHash(std::string_view text); // the same on every machine

// The text in small letters, in every alphabet that has capitals, whatever the player's locale.
std::string lowered(std::string_view text);
std::string capitalized(std::string_view text); // the first letter a capital, and no other

// Capitals count only between texts that are the same otherwise. Below 0: `a` comes first.
int compareAlphabetically(const std::string& a, const std::string& b);

// A moment in the player's time zone, in a format of strftime.
std::string formatTime(int64_t secondsSince1970, const char* format);

} // namespace compat
