#pragma once
// A layer is a large picture that lies in its atlas in pieces, without the air between them.
#include <algorithm>
#include <cmath>
#include <string_view>

#include "engine/graphics/g2d/Quad.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "game/base/core/Types.h"
#include "game/base/drawing/Edges.h"

namespace quillmarn {

struct LayerPlace {
    float left, bottom; // of the whole picture, on the screen
    float pixel;        // the size of the picture's pixels on the screen
};

// Draws a piece of a layer between the edges `at`. Where two pieces meet, both must be given exactly the same
// edge, or a gap would show.
inline void drawBetween(SpriteBatch& batch, const engine::TextureRegion& region, const Edges& at,
                        const Color& tint = Color::WHITE) {
    float quad[engine::SPRITE_SIZE];
    engine::quad::write(quad, tint.toFloatBits(), engine::quad::part(region), {at.left, at.bottom},
                        {at.left, at.top}, {at.right, at.top}, {at.right, at.bottom});
    batch.drawVertices(region.texture, quad);
}

// Like drawBetween, but leaves out `covered`, where something without holes will be drawn.
inline void drawRound(SpriteBatch& batch, const engine::TextureRegion& region, const Edges& at,
                      const Edges& covered, const Color& tint) {
    const Edges hole{std::max(at.left, covered.left), std::max(at.bottom, covered.bottom),
                     std::min(at.right, covered.right), std::min(at.top, covered.top)};
    if (hole.isEmpty()) return drawBetween(batch, region, at, tint);
    const auto strip = [&](const Edges& kept) {
        if (kept.isEmpty()) return;
        const auto across = [&](float x) {
            return std::lerp(region.u, region.u2, (x - at.left) / (at.right - at.left));
        };
        const auto up = [&](float y) {
            return std::lerp(region.v2, region.v, (y - at.bottom) / (at.top - at.bottom));
        };
        engine::TextureRegion part = region;
        part.u = across(kept.left), part.u2 = across(kept.right);
        part.v = up(kept.top), part.v2 = up(kept.bottom);
        drawBetween(batch, part, kept, tint);
    };
    strip({at.left, at.bottom, at.right, hole.bottom});
    strip({at.left, hole.top, at.right, at.top});
    strip({at.left, hole.bottom, hole.left, hole.top});
    strip({hole.right, hole.bottom, at.right, hole.top});
}

template <class Each>
void forEachPiece(const engine::TextureAtlas& atlas, std::string_view name, const LayerPlace& place,
                  Each&& each) {
    for (const engine::AtlasRegion& piece : atlas.getRegions()) {
        if (piece.name != name) continue;
        const float right = piece.offsetX + float(piece.packedWidth),
                    top = piece.offsetY + float(piece.packedHeight);
        each(piece,
             Edges{place.left + piece.offsetX * place.pixel, place.bottom + piece.offsetY * place.pixel,
                   place.left + right * place.pixel, place.bottom + top * place.pixel});
    }
}

} // namespace quillmarn
