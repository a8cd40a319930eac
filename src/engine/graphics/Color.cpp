#include "engine/graphics/Color.h"

#include "engine/utils/EngineRuntimeException.h"

#include <fmt/format.h>

#include <charconv>
#include <utility>

namespace engine {

Color Color::fromHexText(std::string_view text) {
    std::string_view digits = text;
    if (digits.starts_with('#')) digits.remove_prefix(1);
    const size_t length = digits.size() == 8 ? 8 : 6;
    uint32_t value = 0;
    const char* end = digits.data() + length;
    if (digits.size() < length || std::from_chars(digits.data(), end, value, 16).ptr != end)
        throw EngineRuntimeException(fmt::format("Not a colour: {}", text));
    return Color(length == 8 ? value : value << 8 | 255);
}

std::string Color::toString() const { return fmt::format("{:08x}", toRgba8888()); }

const Color* Colors::lookupByName(std::string_view name) {
    static constexpr std::pair<std::string_view, const Color*> COLORS[] = {
        {"CLEAR", &Color::CLEAR},
        {"BLACK", &Color::BLACK},
        {"WHITE", &Color::WHITE},
        {"LIGHT_GRAY", &Color::LIGHT_GRAY},
        {"GRAY", &Color::GRAY},
        {"DARK_GRAY", &Color::DARK_GRAY},
        {"BLUE", &Color::BLUE},
        {"NAVY", &Color::NAVY},
        {"ROYAL", &Color::ROYAL},
        {"SLATE", &Color::SLATE},
        {"SKY", &Color::SKY},
        {"CYAN", &Color::CYAN},
        {"TEAL", &Color::TEAL},
        {"GREEN", &Color::GREEN},
        {"CHARTREUSE", &Color::CHARTREUSE},
        {"LIME", &Color::LIME},
        {"FOREST", &Color::FOREST},
        {"OLIVE", &Color::OLIVE},
        {"YELLOW", &Color::YELLOW},
        {"GOLD", &Color::GOLD},
        {"GOLDENROD", &Color::GOLDENROD},
        {"ORANGE", &Color::ORANGE},
        {"BROWN", &Color::BROWN},
        {"TAN", &Color::TAN},
        {"FIREBRICK", &Color::FIREBRICK},
        {"RED", &Color::RED},
        {"SCARLET", &Color::SCARLET},
        {"CORAL", &Color::CORAL},
        {"SALMON", &Color::SALMON},
        {"PINK", &Color::PINK},
        {"MAGENTA", &Color::MAGENTA},
        {"PURPLE", &Color::PURPLE},
        {"VIOLET", &Color::VIOLET},
        {"MAROON", &Color::MAROON},
    };
    for (const auto& [known, color] : COLORS)
        if (known == name) return color;
    return nullptr;
}

} // namespace engine
