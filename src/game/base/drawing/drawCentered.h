#pragma once
#include "engine/graphics/Texture.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "game/base/core/Types.h"

namespace quillmarn {

// Draws the picture with its middle on (x, y). Null is drawn as nothing.
inline void drawStretched(SpriteBatch& batch, const engine::AtlasRegion* region, float x, float y,
                          float scaleX, float scaleY, float rotation = 0) {
    if (!region) return;
    const auto width = float(region->packedWidth), height = float(region->packedHeight);
    batch.drawRegionTransformed(region, x - width / 2, y - height / 2, width / 2, height / 2, width, height,
                                scaleX, scaleY, rotation);
}

inline void drawStretched(SpriteBatch& batch, const TextureRef& picture, float x, float y, float scaleX,
                          float scaleY, float rotation = 0) {
    if (!picture) return;
    const int width = picture->getWidth(), height = picture->getHeight();
    const float middleX = float(width) / 2, middleY = float(height) / 2;
    batch.drawTextureFull(picture, x - middleX, y - middleY, middleX, middleY, float(width), float(height),
                          scaleX, scaleY, rotation, 0, 0, width, height, false, false);
}

inline void drawCentered(SpriteBatch& batch, const engine::AtlasRegion* region, float x, float y, float scale,
                         float rotation = 0) {
    drawStretched(batch, region, x, y, scale, scale, rotation);
}

inline void drawCentered(SpriteBatch& batch, const TextureRef& picture, float x, float y, float scale,
                         float rotation = 0) {
    drawStretched(batch, picture, x, y, scale, scale, rotation);
}

// What is drawn in `draw` lights up what is behind it.
template <class Draw> void drawGlowing(SpriteBatch& batch, Draw&& draw) {
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE);
    draw();
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE_MINUS_SRC_ALPHA);
}

} // namespace quillmarn
