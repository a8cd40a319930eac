#pragma once
// Places the glyphs of a text: colours, line breaks, alignment. Texts are UTF-8.
//
// BitmapFont::layOut remembers the layouts of texts that are drawn frame after frame. A GlyphLayout of your
// own needs no new memory when it is filled again.
#include "engine/graphics/Color.h"
#include "engine/utils/Align.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class BitmapFont;
class BitmapFontData;
struct Glyph;

// The room that a text has.
struct TextFrame {
    float targetWidth = 0;
    int halign = Align::left; // or center or right
    bool wrap = false;        // at a blank, if there is one
    // If given, the first line that is too long is not wrapped but ends in this, and the text with it.
    std::optional<std::string_view> truncate;

    bool operator==(const TextFrame&) const = default;
};

class GlyphLayout {
public:
    struct PlacedGlyph {
        const Glyph* glyph;
        float x, y;  // the pen, from the left end of the first baseline
        float width; // the room that the glyph takes
        int color;   // the colour's index for getColor
    };

    GlyphLayout() = default;
    GlyphLayout(BitmapFont& font, std::string_view text) { setText(font, text); }

    void setText(BitmapFont& font, std::string_view text);
    void setTextAligned(BitmapFont& font, std::string_view text, const Color& color, float targetWidth,
                        int halign, bool wrap);
    void setTextRange(BitmapFontData& data, std::string_view text, const Color& color,
                      const TextFrame& frame);
    void reset();

    float width = 0;  // of the widest line
    float height = 0; // from the top of the first line's capitals to the last baseline
    const std::vector<PlacedGlyph>& getGlyphs() const { return glyphs; }
    // Colour 0 is the text's own, with which borders and shadows fade; the others come from markup.
    const Color& getColor(int index = 0) const { return index == 0 ? color : marks[index - 1].color; }
    void setColor(const Color& own) { color = own; }
    std::string toString() const; // the layout's size, then a line for each run of one colour

private:
    class Typesetter;
    struct Mark {
        Color color;
        int outer; // the colour that holds again when this one is closed
    };

    std::vector<PlacedGlyph> glyphs;
    Color color;
    std::vector<Mark> marks;
};

} // namespace engine
