#pragma once
// Draws text. Drawing a text again needs no new memory.
#include "engine/graphics/Color.h"
#include "engine/graphics/g2d/BitmapFontData.h"
#include "engine/graphics/g2d/GlyphLayout.h"

#include <memory>
#include <string_view>
#include <vector>

namespace engine {

class Batch;

// Where a turned text turns. What is drawn with it counts its x and y from there.
struct TextPivot {
    float x = 0, y = 0, degrees = 0;
};

class BitmapFont {
public:
    BitmapFont();
    // `integer` puts unscaled glyphs on whole pixels.
    BitmapFont(std::unique_ptr<BitmapFontData> data, bool integer);

    // (x, y) is the left end of the first line and the top of its capitals. The layout holds until the next
    // draw of a text.
    const GlyphLayout& draw(Batch& batch, std::string_view text, float x, float y);
    const GlyphLayout& drawAligned(Batch& batch, std::string_view text, float x, float y, float targetWidth,
                                   int halign, bool wrap);
    void drawLayout(Batch& batch, const GlyphLayout& text, float x, float y, const TextPivot& pivot = {});

    const Color& getColor() const { return color; }
    void setColor(const Color& newColor) { color = newColor; }
    BitmapFontData& getData() { return *data; }
    float getScaleX() const { return data->scaleX; }
    float getLineHeight() const { return data->lineHeight * data->scaleX; }
    float getCapHeight() const { return data->capHeight * data->scaleX; }

private:
    struct Layer;
    void drawLayer(Batch& batch, const GlyphLayout& text, const Layer& layer, const TextPivot& pivot);

    std::unique_ptr<BitmapFontData> data;
    bool integer = true;
    Color color = Color::WHITE;
    GlyphLayout layout;
    std::vector<std::vector<float>> pageVertices; // the corners of one layer, for each texture
};

// Changes a font's scale until the end of the block.
class ScaledFont {
public:
    ScaledFont(BitmapFont& font, float scale) : data(font.getData()), before(data.scaleX) {
        data.setScale(scale);
    }
    ~ScaledFont() { data.setScale(before); }
    ScaledFont(const ScaledFont&) = delete;
    ScaledFont& operator=(const ScaledFont&) = delete;

private:
    BitmapFontData& data;
    float before;
};

} // namespace engine
