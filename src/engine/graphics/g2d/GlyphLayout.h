#pragma once
// Places the glyphs of a text: colours, line breaks, alignment. Also the way to measure one.
//
// Texts are UTF-8. Keep a layout and fill it again: it then needs no new memory.
#include "engine/graphics/Color.h"

#include <string_view>
#include <vector>

namespace engine {

class BitmapFont;
class BitmapFontData;
struct Glyph;

class GlyphLayout {
public:
    struct PlacedGlyph {
        const Glyph* glyph;
        float x, y;  // the pen, from the left end of the first baseline
        float color; // Color::toFloatBits
    };

    GlyphLayout() = default;
    GlyphLayout(BitmapFont& font, std::string_view text) { setText(font, text); }

    void setText(BitmapFont& font, std::string_view text);
    // `halign` is Align::left, center or right within `targetWidth`. Wrapped lines end at a blank if they
    // can.
    void setTextAligned(BitmapFont& font, std::string_view text, const Color& color, float targetWidth,
                        int halign, bool wrap);
    void reset();

    float width = 0;  // of the widest line
    float height = 0; // from the top of the first line's capitals to the last baseline
    float alpha = 1;  // of the text's own colour; borders and shadows fade with it
    const std::vector<PlacedGlyph>& getGlyphs() const { return glyphs; }

private:
    bool takeMarkup(std::string_view& text);
    size_t findBreak(const BitmapFontData& data, size_t first, size_t overflow) const;

    std::vector<PlacedGlyph> glyphs;
    std::vector<Color> colorStack; // the text's own colour, then those that markup has opened
};

} // namespace engine
