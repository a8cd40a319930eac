#pragma once
// Reads a UTF-8 text character by character. Damaged bytes count as one U+FFFD each.
#include <string>
#include <string_view>

namespace compat {

// Takes the first character off a text that is not empty.
inline char32_t takeCharacter(std::string_view& text) {
    constexpr char32_t DAMAGED = 0xFFFD, SMALLEST[] = {0, 0, 0x80, 0x800, 0x10000};
    const auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char lead = byte(0);
    const size_t length = lead < 0x80    ? 1
                          : lead >= 0xF8 ? 0
                          : lead >= 0xF0 ? 4
                          : lead >= 0xE0 ? 3
                          : lead >= 0xC0 ? 2
                                         : 0;
    char32_t character = length == 1 ? lead : lead & (0x7F >> length);
    bool whole = length > 0 && length <= text.size();
    for (size_t i = 1; whole && i < length; ++i) {
        whole = (byte(i) & 0xC0) == 0x80;
        character = character << 6 | (byte(i) & 0x3F);
    }
    whole =
        whole && character >= SMALLEST[length] && character <= 0x10FFFF && character >> 11 != 0xD800 >> 11;
    text.remove_prefix(whole ? length : 1);
    return whole ? character : DAMAGED;
}

inline void appendCharacter(std::string& text, char32_t character) {
    int following = (character >= 0x80) + (character >= 0x800) + (character >= 0x10000);
    text += char((following ? 0xFF80 >> following : 0) | character >> 6 * following);
    while (following-- > 0) text += char(0x80 | (character >> 6 * following & 0x3F));
}

} // namespace compat
