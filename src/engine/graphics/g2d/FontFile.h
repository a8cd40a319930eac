#pragma once
#include "engine/graphics/g2d/BitmapFont.h"

namespace engine {

class FileHandle;

// Reads a font that somebody drew: a ".fnt" text of measures, and a picture for each page, which lies beside
// the text unless `pages` are given. A damaged font is logged, and its texts take room and show nothing.
BitmapFont readFontFile(const FileHandle& file, std::span<const TextureRegion* const> pages = {},
                        bool flip = false);

} // namespace engine
