#pragma once
// Draws and measures text. A text that was drawn lately is not laid out again and needs no new memory.
#include "engine/graphics/g2d/BitmapFontCache.h"

#include <memory>

namespace engine {

class BitmapFont {
public:
    BitmapFont();
    // `integer` puts unscaled glyphs on whole pixels.
    BitmapFont(std::unique_ptr<BitmapFontData> data, bool integer);

    // Lays the text out in the font's colour and scale. Use the layout at once: later texts take its place.
    const GlyphLayout& layOut(std::string_view text, const TextFrame& frame = {}) {
        return cache.layOut(text, frame);
    }
    // (x, y) is the left end of the first line and the top of its capitals.
    const GlyphLayout& draw(Batch& batch, std::string_view text, float x, float y,
                            const TextFrame& frame = {});
    const GlyphLayout& drawAligned(Batch& batch, std::string_view text, float x, float y, float targetWidth,
                                   int halign, bool wrap) {
        return draw(batch, text, x, y, {targetWidth, halign, wrap});
    }
    void drawLayout(Batch& batch, const GlyphLayout& text, float x, float y, const TextPivot& pivot = {});
    BitmapFontCache newFontCache() { return {*data, integer}; } // for texts that are kept as they are

    const Color& getColor() const { return cache.getColor(); }
    void setColor(const Color& color) { cache.setColor(color); }
    void setUseIntegerPositions(bool isInteger) { cache.setUseIntegerPositions(integer = isInteger); }
    BitmapFontData& getData() { return *data; }
    const std::vector<TextureRegion>& getRegions() { return data->getRegions(); }
    const TextureRegion& getRegion() { return getRegions().at(0); }
    float getScaleX() const { return data->scaleX; }
    float getScaleY() const { return data->scaleY; }
    float getLineHeight() const { return data->lineHeight * data->scaleY; }
    float getCapHeight() const { return data->capHeight * data->scaleY; }

private:
    std::unique_ptr<BitmapFontData> data;
    bool integer;
    BitmapFontCache cache;
};

// Changes a font's scale until the end of the block.
class ScaledFont {
public:
    ScaledFont(BitmapFont& font, float scale) : data(font.getData()), x(data.scaleX), y(data.scaleY) {
        data.setScale(scale == 0 ? 1e-6f : scale); // 0 is no valid scale, but what pops up begins with it
    }
    ~ScaledFont() { data.setScaleXY(x, y); }
    ScaledFont(const ScaledFont&) = delete;
    ScaledFont& operator=(const ScaledFont&) = delete;

private:
    BitmapFontData& data;
    float x, y;
};

} // namespace engine
