#pragma once
// A colour of four floats from 0 to 1. A plain value: whoever wants to change one keeps a copy.
#include <algorithm>
#include <bit>
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

struct Color {
    float r = 0, g = 0, b = 0, a = 0;

    constexpr Color() = default;
    constexpr Color(float r, float g, float b, float a) : r(unit(r)), g(unit(g)), b(unit(b)), a(unit(a)) {}
    constexpr explicit Color(uint32_t rgba8888)
        : r((rgba8888 >> 24) / 255.0f), g((rgba8888 >> 16 & 255) / 255.0f), b((rgba8888 >> 8 & 255) / 255.0f),
          a((rgba8888 & 255) / 255.0f) {}
    // "#rrggbb" or "rrggbbaa"
    static Color fromHexText(std::string_view text);

    constexpr Color cpy() const { return *this; }
    constexpr Color& set(const Color& other) { return *this = other; }
    constexpr Color& setComponents(float r, float g, float b, float a) { return *this = {r, g, b, a}; }
    constexpr Color& clamp() { return setComponents(r, g, b, a); }
    constexpr Color& addComponents(float dr, float dg, float db, float da) {
        return setComponents(r + dr, g + dg, b + db, a + da);
    }
    constexpr Color& add(const Color& other) { return addComponents(other.r, other.g, other.b, other.a); }
    constexpr Color& sub(const Color& other) { return addComponents(-other.r, -other.g, -other.b, -other.a); }
    constexpr Color& lerp(const Color& target, float t) {
        return *this = {r + t * (target.r - r), g + t * (target.g - g), b + t * (target.b - b),
                        a + t * (target.a - a)};
    }

    // The colour as a vertex carries it: red, green, blue and alpha, a byte each. The lowest alpha bit stays
    // clear, so no colour is a NaN and opaque is 254; the default shader makes up for it.
    constexpr float toFloatBits() const { return std::bit_cast<float>(toIntBits() & 0xFEFFFFFFu); }
    constexpr uint32_t toIntBits() const { return byte(a) << 24 | byte(b) << 16 | byte(g) << 8 | byte(r); }
    constexpr uint32_t toRgba8888() const { return byte(r) << 24 | byte(g) << 16 | byte(b) << 8 | byte(a); }
    std::string toString() const; // "rrggbbaa"

    constexpr bool operator==(const Color& other) const { return toIntBits() == other.toIntBits(); }
    constexpr int32_t hashCode() const { return int32_t(toIntBits()); } // of what `==` compares

    static const Color CLEAR, BLACK, WHITE, LIGHT_GRAY, GRAY, DARK_GRAY, BLUE, NAVY, ROYAL, SLATE, SKY, CYAN,
        TEAL, GREEN, CHARTREUSE, LIME, FOREST, OLIVE, YELLOW, GOLD, GOLDENROD, ORANGE, BROWN, TAN, FIREBRICK,
        RED, SCARLET, CORAL, SALMON, PINK, MAGENTA, PURPLE, VIOLET, MAROON;

private:
    static constexpr float unit(float x) { return x > 0 ? std::min(x, 1.0f) : 0; } // a NaN is 0
    // Fields may have been moved past their range by a fade: without the limit such a colour would flicker.
    static constexpr uint32_t byte(float x) { return uint32_t(unit(x) * 255); }
};

inline constexpr Color Color::CLEAR{}, Color::BLACK{0, 0, 0, 1}, Color::WHITE{0xFFFFFFFF},
    Color::LIGHT_GRAY{0xBFBFBFFF}, Color::GRAY{0x7F7F7FFF}, Color::DARK_GRAY{0x3F3F3FFF},
    Color::BLUE{0, 0, 1, 1}, Color::NAVY{0, 0, 0.5f, 1}, Color::ROYAL{0x4169E1FF}, Color::SLATE{0x708090FF},
    Color::SKY{0x87CEEBFF}, Color::CYAN{0, 1, 1, 1}, Color::TEAL{0, 0.5f, 0.5f, 1}, Color::GREEN{0x00FF00FF},
    Color::CHARTREUSE{0x7FFF00FF}, Color::LIME{0x32CD32FF}, Color::FOREST{0x228B22FF},
    Color::OLIVE{0x6B8E23FF}, Color::YELLOW{0xFFFF00FF}, Color::GOLD{0xFFD700FF},
    Color::GOLDENROD{0xDAA520FF}, Color::ORANGE{0xFFA500FF}, Color::BROWN{0x8B4513FF}, Color::TAN{0xD2B48CFF},
    Color::FIREBRICK{0xB22222FF}, Color::RED{0xFF0000FF}, Color::SCARLET{0xFF341CFF},
    Color::CORAL{0xFF7F50FF}, Color::SALMON{0xFA8072FF}, Color::PINK{0xFF69B4FF}, Color::MAGENTA{1, 0, 1, 1},
    Color::PURPLE{0xA020F0FF}, Color::VIOLET{0xEE82EEFF}, Color::MAROON{0xB03060FF};

struct Colors {
    // The colour that Color has under a name such as "RED"; none for any other text.
    static const Color* lookupByName(std::string_view name);
};

} // namespace engine
