#pragma once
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

} // namespace quillmarn
