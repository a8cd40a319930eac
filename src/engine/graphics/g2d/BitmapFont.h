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

class BitmapFont {
public:
    BitmapFont();
    // `integer` puts glyphs on whole pixels.
    BitmapFont(std::unique_ptr<BitmapFontData> data, bool integer);

    // (x, y) is the left end of the first line and the top of its capitals. The layout holds until the next
    // draw.
    const GlyphLayout& draw(Batch& batch, std::string_view text, float x, float y);
    const GlyphLayout& drawAligned(Batch& batch, std::string_view text, float x, float y, float targetWidth,
                                   int halign, bool wrap);

    const Color& getColor() const { return color; }
    void setColor(const Color& newColor) { color = newColor; }
    BitmapFontData& getData() { return *data; }
    float getScaleX() const { return data->scaleX; }
    float getLineHeight() const { return data->lineHeight; }
    float getCapHeight() const { return data->capHeight; }

private:
    std::unique_ptr<BitmapFontData> data;
    bool integer = true;
    Color color = Color::WHITE;
    GlyphLayout layout;
    std::vector<std::vector<float>> pageVertices; // for each texture the corners of the text drawn last
};

} // namespace engine
