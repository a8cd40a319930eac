#include "engine/graphics/g2d/BitmapFont.h"

#include "engine/graphics/g2d/Batch.h"
#include "engine/graphics/g2d/Quad.h"
#include "engine/utils/Align.h"

#include <cmath>

namespace engine {

// A text is drawn as a whole three times: its shadow, its borders, its letters.
struct BitmapFont::Layer {
    Glyph::Picture Glyph::*picture;
    float x, baseline;
    const Color* paint; // none: each letter has its own
};

BitmapFont::BitmapFont() : BitmapFont(std::make_unique<BitmapFontData>(), true) {}
BitmapFont::BitmapFont(std::unique_ptr<BitmapFontData> data, bool integer)
    : data(std::move(data)), integer(integer) {}

const GlyphLayout& BitmapFont::draw(Batch& batch, std::string_view text, float x, float y) {
    return drawAligned(batch, text, x, y, 0, Align::left, false);
}

const GlyphLayout& BitmapFont::drawAligned(Batch& batch, std::string_view text, float x, float y,
                                           float targetWidth, int halign, bool wrap) {
    layout.setTextAligned(*this, text, color, targetWidth, halign, wrap);
    drawLayout(batch, layout, x, y);
    return layout;
}

void BitmapFont::drawLayout(Batch& batch, const GlyphLayout& text, float x, float y, const TextPivot& pivot) {
    // Whole pixels are those of the screen, not steps from the pivot.
    if (pivot.degrees == 0 && (pivot.x != 0 || pivot.y != 0))
        return drawLayout(batch, text, x + pivot.x, y + pivot.y);

    const float scale = data->scaleX, baseline = y - getCapHeight();
    const bool hasBorder = data->borderColor.a > 0;
    const auto faded = [&](Color paint) { return paint.a *= text.alpha, paint; };
    if (data->shadowColor.a > 0) {
        const Color paint = faded(data->shadowColor);
        drawLayer(batch, text,
                  {hasBorder ? &Glyph::border : &Glyph::letter, x + data->shadowX * scale,
                   baseline - data->shadowY * scale, &paint},
                  pivot);
    }
    if (hasBorder) {
        const Color paint = faded(data->borderColor);
        drawLayer(batch, text, {&Glyph::border, x, baseline, &paint}, pivot);
    }
    drawLayer(batch, text, {&Glyph::letter, x, baseline, nullptr}, pivot);
}

void BitmapFont::drawLayer(Batch& batch, const GlyphLayout& text, const Layer& layer,
                           const TextPivot& pivot) {
    const float scale = data->scaleX, paint = layer.paint ? layer.paint->toFloatBits() : 0;
    const float cos = pivot.degrees == 0 ? 1 : MathUtils::cosDegLookup(pivot.degrees);
    const float sin = pivot.degrees == 0 ? 0 : MathUtils::sinDegLookup(pivot.degrees);
    const auto place = [whole = integer && scale == 1 && pivot.degrees == 0](float position) {
        return whole ? std::round(position) : position;
    };

    for (const auto& placed : text.getGlyphs()) {
        const Glyph::Picture& picture = placed.glyph->*layer.picture;
        if (!picture.width) continue;
        if (size_t(picture.page) >= pageVertices.size()) pageVertices.resize(picture.page + 1);
        const auto corner = [&](float x, float y) {
            return quad::Corner{pivot.x + (cos * x - sin * y), pivot.y + (sin * x + cos * y)};
        };
        const float left = place(layer.x + placed.x + picture.x * scale);
        const float bottom = place(layer.baseline + placed.y + picture.y * scale);
        const float right = left + place(picture.width * scale), top = bottom + place(picture.height * scale);
        auto& vertices = pageVertices[picture.page];
        vertices.resize(vertices.size() + SPRITE_SIZE);
        quad::write(&vertices[vertices.size() - SPRITE_SIZE], layer.paint ? paint : placed.color,
                    {picture.u, picture.v2, picture.u2, picture.v}, corner(left, bottom), corner(left, top),
                    corner(right, top), corner(right, bottom));
    }
    for (size_t page = 0; page < pageVertices.size(); ++page) {
        if (pageVertices[page].empty()) continue;
        batch.drawVertices(data->getTexture(int(page)), pageVertices[page]);
        pageVertices[page].clear();
    }
}

} // namespace engine
