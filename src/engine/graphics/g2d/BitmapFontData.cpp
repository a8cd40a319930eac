#include "engine/graphics/g2d/BitmapFontData.h"

#include <stdexcept>

namespace engine {

BitmapFontData::BitmapFontData(int size)
    : lineHeight(size * 1.2f), capHeight(size * 0.7f), xHeight(size * 0.5f), spaceXadvance(size * 0.5f) {}

const Glyph* BitmapFontData::getGlyph(char32_t character) {
    auto found = glyphs.find(character);
    if (found == glyphs.end()) found = glyphs.emplace(character, createGlyph(character)).first;
    return found->second ? &*found->second : nullptr;
}

std::optional<Glyph> BitmapFontData::createGlyph(char32_t character) {
    return Glyph{.id = character, .xadvance = int(spaceXadvance)};
}

void BitmapFontData::setScaleXY(float x, float y) {
    if (x == 0) throw std::invalid_argument("scaleX cannot be 0.");
    if (y == 0) throw std::invalid_argument("scaleY cannot be 0.");
    scaleX = x;
    scaleY = y;
}

} // namespace engine
