#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace compat {

// The pieces between any of the delimiters; empty pieces are left out.
std::vector<std::string_view> split(std::string_view text, std::string_view delimiters = " ");
// Without line ends ("\n", "\r" or "\r\n") and without a byte-order mark; empty lines stay.
std::vector<std::string_view> splitLines(std::string_view text);

// The shorter of fixed and scientific form with at most 7 digits, 15 for a double; always with a full stop.
std::string numberText(float value);
std::string numberText(double value);

// Appends the character of a \u escape, both halves of it where it takes two. `rest` starts with the digits, which
// are taken off it; false when they are none.
bool takeUnicodeEscape(std::string_view& rest, std::string& out);

// A moment in the player's time zone, in a format of strftime.
std::string formatTime(int64_t secondsSince1970, const char* format);

} // namespace compat
