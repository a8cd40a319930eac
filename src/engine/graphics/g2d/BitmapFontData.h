#pragma once
// What a font knows of its characters. Glyphs are made when a text first asks for them.
#include "engine/graphics/Color.h"

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>

namespace engine {

class Texture;

struct Glyph {
    struct Picture {
        int page = 0;                       // the texture it lies on
        int x = 0, y = 0;                   // its lower left corner, from the pen on the baseline
        int width = 0, height = 0;          // without them there is none
        float u = 0, v = 0, u2 = 0, v2 = 0; // left, bottom, right, top
    };
    char32_t id = 0;
    uint32_t index = 0; // in the font file
    int xadvance = 0;
    Picture letter, border; // the border is a wider letter to put below
};

// By itself the data of a font whose file could not be read: its texts take room and show nothing.
class BitmapFontData {
public:
    explicit BitmapFontData(int size = 16);
    virtual ~BitmapFontData() = default;

    // None for a character the font lacks. Glyphs stay where they are as long as the data lives.
    const Glyph* getGlyph(char32_t character);
    virtual const std::shared_ptr<Texture>& getTexture(int page);
    // How much farther right than usual the second one stands behind the first: "To" moves together.
    virtual int getKerning(const Glyph& /*first*/, const Glyph& /*second*/) const { return 0; }

    void setScale(float scale) { scaleX = scale; }
    bool isBreakChar(char32_t character) const { return breakChars.find(character) != breakChars.npos; }

    float scaleX = 1; // of both axes; everything else here is measured without it
    float lineHeight, capHeight, spaceXadvance;
    bool markupEnabled = false; // "[RED]", "[#rrggbbaa]" and "[]" colour the text, "[[" is a bracket
    std::u32string breakChars;  // lines may also end after these

    Color borderColor, shadowColor; // drawn below the letters where they are not clear
    int shadowX = 0, shadowY = 0;   // to the right and down

protected:
    virtual std::optional<Glyph> createGlyph(char32_t character);

private:
    std::unordered_map<char32_t, std::optional<Glyph>> glyphs; // also remembers what the font lacks
};

} // namespace engine
