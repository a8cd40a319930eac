#pragma once
// Texts as quads, ready for a batch: drawn again or moved, they cost no new work.
//
// (x, y) is the left end of a text's first line and the top of its capitals. Shadows lie below all borders,
// borders below all letters.
#include "engine/graphics/g2d/BitmapFontData.h"
#include "engine/graphics/g2d/LayoutMemory.h"

#include <array>
#include <span>

namespace engine {

class Batch;

// Where a text is turned, and by how much. A text that is drawn with a pivot counts its x and y from there.
struct TextPivot {
    float x = 0, y = 0, degrees = 0;
};

class BitmapFontCache {
public:
    // `integer` puts unscaled glyphs on whole pixels. The data must outlive the cache.
    BitmapFontCache(BitmapFontData& data, bool integer) : data(&data), integer(integer) {}

    // The layout of a text in the cache's colour. It is made only when the text was not asked for lately.
    const GlyphLayout& layOut(std::string_view text, const TextFrame& frame = {}) {
        return layouts.recall(*data, text, color, frame);
    }
    const GlyphLayout& addText(std::string_view text, float x, float y, const TextFrame& frame = {});
    void addLayout(const GlyphLayout& layout, float x, float y, const TextPivot& pivot = {});
    void clear();
    void draw(Batch& batch) const;

    // Moves the texts that the cache holds, not those added later.
    void translate(float dx, float dy);
    void setPosition(float newX, float newY) { translate(newX - movedX, newY - movedY); }
    float getX() const { return movedX; }
    float getY() const { return movedY; }

    // The colour, and whether glyphs go on whole pixels, count for texts that are added later.
    const Color& getColor() const { return color; }
    void setColor(const Color& newColor) { color = newColor; }
    void setUseIntegerPositions(bool isInteger) { integer = isInteger; }

    std::span<const float> getPageVertices(int page = 0) const { return layers[LETTERS].at(page); }

private:
    enum Layer { SHADOWS, BORDERS, LETTERS };
    void addLayer(Layer layer, const GlyphLayout& layout, float x, float baseline, const TextPivot& pivot);
    Color paintOf(Layer layer, const GlyphLayout& layout, int colorIndex) const;

    BitmapFontData* data;
    bool integer;
    Color color = Color::WHITE;
    float movedX = 0, movedY = 0;
    std::array<std::vector<std::vector<float>>, 3> layers; // for each layer, the vertices on each page
    LayoutMemory layouts;
};

} // namespace engine
