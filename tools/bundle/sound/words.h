#pragma once
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace bundle {

std::optional<double> numberOf(std::string_view text);
std::vector<std::string> split(const std::string& text, char at); // without empty parts

/// The pitch in Hz of a note such as "A4" or "Bb2"; a number is taken as Hz.
double pitchOf(std::string_view text);

/// Reads "name=value name=value" into the places of those names; any other name is an error.
void setNumbers(const std::string& text, std::initializer_list<std::pair<std::string_view, double*>> places);

} // namespace bundle
