#pragma once
#include <cmath>

#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ImageMaster.h"

namespace quillmarn {

// Lays a colour over everything.
inline void coverScreen(SpriteBatch& batch, const Color& color) {
    batch.setTint(color);
    batch.drawTextureRect(ImageMaster::WHITE_SQUARE_32, 0, 0, float(Settings::screenWidth),
                          float(Settings::screenHeight));
}

// Covers a strip along an edge of the screen, with a soft end: hides what has scrolled behind a bar.
inline void coverEdge(SpriteBatch& batch, float edge, float height, float alpha = 1) {
    const float width = float(Settings::screenWidth), fade = std::copysign(50 * Settings::scale, height);
    batch.setTint({0, 0, 0, alpha});
    batch.drawTextureRect(ImageMaster::WHITE_SQUARE_32, 0, edge, width, height);
    batch.drawTextureRect(ImageMaster::SCROLL_GRADIENT, 0, edge + height + fade, width, -fade);
}

} // namespace quillmarn
