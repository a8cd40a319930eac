#include "engine/graphics/g2d/BitmapFont.h"

namespace engine {

BitmapFont::BitmapFont() : BitmapFont(std::make_unique<BitmapFontData>(), true) {}
BitmapFont::BitmapFont(std::unique_ptr<BitmapFontData> ownData, bool integer)
    : data(std::move(ownData)), integer(integer), cache(newFontCache()) {}

const GlyphLayout& BitmapFont::draw(Batch& batch, std::string_view text, float x, float y,
                                    const TextFrame& frame) {
    const GlyphLayout& layout = layOut(text, frame);
    drawLayout(batch, layout, x, y);
    return layout;
}

void BitmapFont::drawLayout(Batch& batch, const GlyphLayout& text, float x, float y, const TextPivot& pivot) {
    cache.clear();
    cache.addLayout(text, x, y, pivot);
    cache.draw(batch);
}

} // namespace engine
