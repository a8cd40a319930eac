#pragma once
// A font one can reckon with: every character is 10 wide, capitals are 14 high, lines 20 apart. It lacks "?".
#include "engine/graphics/g2d/BitmapFont.h"

namespace support {

class Typewriter : public engine::BitmapFontData {
public:
    Typewriter() {
        lineHeight = 20, capHeight = 14, spaceXadvance = 10;
        markupEnabled = true;
    }
    static engine::BitmapFont font() { return {std::make_unique<Typewriter>(), true}; }

private:
    std::optional<engine::Glyph> createGlyph(char32_t character) override {
        if (character == '?') return {};
        engine::Glyph glyph;
        glyph.id = character;
        glyph.xadvance = glyph.letter.width = 10;
        return glyph;
    }
};

} // namespace support
