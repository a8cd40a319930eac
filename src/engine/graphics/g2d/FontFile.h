#pragma once
#include "engine/graphics/g2d/BitmapFont.h"

namespace engine {

class FileHandle;

// A font that somebody drew: a ".fnt" text of measures, and a picture for each page. These lie beside it
// unless they are given. A damaged one is logged, and its texts take room and show nothing.
BitmapFont readFontFile(const FileHandle& file, std::span<const TextureRegion* const> pages = {},
                        bool flip = false);

} // namespace engine
