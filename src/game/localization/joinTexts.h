#pragma once
#include <span>
#include <string>

#include "game/localization/LocalizedStrings.h"

namespace quillmarn {

// "Heal ", 6, " HP.": texts with numbers between them, from the first text on.
inline std::string joinTexts(const Texts& texts, std::span<const int> numbers, size_t first = 0) {
    std::string joined = texts[first];
    for (int number : numbers) joined += std::to_string(number) + texts[++first];
    return joined;
}

} // namespace quillmarn
