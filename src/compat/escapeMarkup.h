#pragma once
#include <string>
#include <string_view>

namespace compat {

// Lets a font with markup show what a player typed as it is: "[[" draws "[", and no colour begins.
inline std::string escapeMarkup(std::string_view text) {
    std::string escaped;
    for (const char c : text) escaped.append(c == '[' ? 2 : 1, c);
    return escaped;
}

} // namespace compat
