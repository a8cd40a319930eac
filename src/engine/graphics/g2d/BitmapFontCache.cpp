#include "engine/graphics/g2d/BitmapFontCache.h"

#include "engine/graphics/g2d/Batch.h"
#include "engine/graphics/g2d/Quad.h"

#include <cmath>

namespace engine {

const GlyphLayout& BitmapFontCache::addText(std::string_view text, float x, float y, const TextFrame& frame) {
    const GlyphLayout& layout = layOut(text, frame);
    addLayout(layout, x, y);
    return layout;
}

void BitmapFontCache::addLayout(const GlyphLayout& layout, float x, float y, const TextPivot& pivot) {
    // Glyphs go on whole pixels of the screen, not on whole steps from the pivot.
    if (pivot.degrees == 0 && (pivot.x != 0 || pivot.y != 0))
        return addLayout(layout, x + pivot.x, y + pivot.y);

    const float baseline = y - data->capHeight * data->up();
    if (data->shadowColor.a > 0)
        addLayer(SHADOWS, layout, x + data->shadowX * data->scaleX, baseline - data->shadowY * data->up(),
                 pivot);
    if (data->borderColor.a > 0) addLayer(BORDERS, layout, x, baseline, pivot);
    addLayer(LETTERS, layout, x, baseline, pivot);
}

Color BitmapFontCache::paintOf(Layer layer, const GlyphLayout& layout, int colorIndex) const {
    if (layer == LETTERS) {
        const Color &own = layout.getColor(colorIndex), &ink = data->letterColor;
        return {own.r * ink.r, own.g * ink.g, own.b * ink.b, own.a * ink.a};
    }
    Color paint = layer == SHADOWS ? data->shadowColor : data->borderColor;
    paint.a *= layout.getColor().a;
    return paint;
}

void BitmapFontCache::addLayer(Layer layer, const GlyphLayout& layout, float x, float baseline,
                               const TextPivot& pivot) {
    const auto shape = layer != LETTERS && data->borderColor.a > 0 ? &Glyph::border : &Glyph::letter;
    const float across = data->scaleX, up = data->up();
    const float cos = pivot.degrees == 0 ? 1 : MathUtils::cosDegLookup(pivot.degrees);
    const float sin = pivot.degrees == 0 ? 0 : MathUtils::sinDegLookup(pivot.degrees);
    const auto corner = [&](float dx, float dy) {
        return quad::Corner{pivot.x + (cos * dx - sin * dy), pivot.y + (sin * dx + cos * dy)};
    };
    const bool isWhole = integer && across == 1 && data->scaleY == 1 && pivot.degrees == 0;
    const auto place = [=](float position) { return isWhole ? std::round(position) : position; };

    auto& pages = layers[layer];
    int colorIndex = -1;
    float paint = 0;
    for (const auto& placed : layout.getGlyphs()) {
        const Glyph::Picture& picture = placed.glyph->*shape;
        if (!picture.width || !picture.height) continue;
        if (placed.color != colorIndex)
            paint = paintOf(layer, layout, colorIndex = placed.color).toFloatBits();
        const float left = place(x + placed.x + picture.x * across), right = left + picture.width * across;
        const float bottom = place(baseline + placed.y + picture.y * up), top = bottom + picture.height * up;
        if (size_t(picture.page) >= pages.size()) pages.resize(picture.page + 1);
        auto& vertices = pages[picture.page];
        vertices.resize(vertices.size() + SPRITE_SIZE);
        quad::write(&vertices[vertices.size() - SPRITE_SIZE], paint,
                    {picture.u, picture.v2, picture.u2, picture.v}, corner(left, bottom), corner(left, top),
                    corner(right, top), corner(right, bottom));
    }
}

void BitmapFontCache::clear() {
    movedX = movedY = 0;
    for (auto& pages : layers)
        for (auto& vertices : pages) vertices.clear();
}

void BitmapFontCache::draw(Batch& batch) const {
    for (const auto& pages : layers)
        for (size_t page = 0; page < pages.size(); ++page)
            if (!pages[page].empty()) batch.drawVertices(data->getRegions().at(page).texture, pages[page]);
}

void BitmapFontCache::translate(float dx, float dy) {
    if (integer) dx = std::round(dx), dy = std::round(dy);
    movedX += dx;
    movedY += dy;
    for (auto& pages : layers)
        for (auto& vertices : pages)
            for (size_t i = 0; i < vertices.size(); i += VERTEX_SIZE)
                vertices[i] += dx, vertices[i + 1] += dy;
}

} // namespace engine
