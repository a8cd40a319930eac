#pragma once
// What a font knows of its characters. Glyphs are made when a text first asks for them.
#include "engine/graphics/Color.h"
#include "engine/graphics/g2d/TextureRegion.h"

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

struct Glyph {
    struct Picture {
        int page = 0;                       // index of the font's region that shows it
        int x = 0, y = 0;                   // the picture's lower left corner, from the pen on the baseline
        int width = 0, height = 0;          // 0 when there is nothing to draw
        float u = 0, v = 0, u2 = 0, v2 = 0; // left, bottom, right, top
    };
    char32_t id = 0;
    uint32_t index = 0; // in the font file
    int file = 0;       // 0 is the font's own, others are its substitutes
    int xadvance = 0;
    Picture letter, border; // the border is a wider letter to put below
};

// The characters of a font, and its measures. Without a subclass these are the data of a font whose file
// could not be read: its texts take room and show nothing. Layouts are remembered: once there are texts, only
// the scale, the markup and the colours may change.
class BitmapFontData {
public:
    static constexpr std::u32string_view xChars = U"xeaonsrcumvwz", capChars = U"MNBDCEFKAGHIJLOPQRSTUVWXYZ";

    explicit BitmapFontData(int size = 16);
    virtual ~BitmapFontData() = default;

    // None for a character the font lacks. Glyphs stay where they are as long as the data lives.
    const Glyph* getGlyph(char32_t character);
    virtual const std::vector<TextureRegion>& getRegions() { return regions; } // one for each page
    // Pixels to add between the two glyphs: below 0 where they move together, as in "To".
    virtual int getKerning(const Glyph& /*first*/, const Glyph& /*second*/) const { return 0; }

    void setScale(float scale) { setScaleXY(scale, scale); }
    void setScaleXY(float x, float y);                      // neither may be 0
    float up() const { return flipped ? -scaleY : scaleY; } // what a pixel upwards adds to y
    bool isBreakChar(char32_t character) const { return breakChars.find(character) != breakChars.npos; }
    static bool isWhitespace(char32_t c) { return c == ' ' || c == '\t' || c == '\n' || c == '\r'; }

    float scaleX = 1, scaleY = 1; // all other measures here are unscaled
    bool flipped = false;         // y grows downwards
    float lineHeight, capHeight, xHeight, spaceXadvance;
    float ascent = 0;  // from the top of the capitals up to that of the line
    float descent = 0; // from the baseline to the lowest glyph's bottom: 0 or less
    float blankLineScale = 1;
    float padTop = 0, padRight = 0, padBottom = 0, padLeft = 0; // empty pixels in every glyph's picture
    bool markupEnabled = false; // "[RED]", "[#rrggbbaa]" and "[]" colour the text, "[[" is a bracket
    std::u32string breakChars;  // lines may also end after these

    Color letterColor = Color::WHITE; // multiplied into the text's colours
    Color borderColor, shadowColor;   // drawn below the letters where they are not clear
    int shadowX = 0, shadowY = 0;     // to the right and down

protected:
    virtual std::optional<Glyph> createGlyph(char32_t character);

    std::vector<TextureRegion> regions;

private:
    std::unordered_map<char32_t, std::optional<Glyph>> glyphs; // also remembers what the font lacks
};

} // namespace engine
