#include "engine/graphics/g2d/BitmapFontData.h"

namespace engine {

BitmapFontData::BitmapFontData(int size)
    : lineHeight(size * 1.2f), capHeight(size * 0.7f), spaceXadvance(size * 0.5f) {}

const Glyph* BitmapFontData::getGlyph(char32_t character) {
    auto found = glyphs.find(character);
    if (found == glyphs.end()) found = glyphs.emplace(character, createGlyph(character)).first;
    return found->second ? &*found->second : nullptr;
}

std::optional<Glyph> BitmapFontData::createGlyph(char32_t character) {
    return Glyph{.id = character, .xadvance = int(spaceXadvance)};
}

const std::shared_ptr<Texture>& BitmapFontData::getTexture(int) {
    static const std::shared_ptr<Texture> none;
    return none;
}

} // namespace engine
