#pragma once
#include "engine/graphics/g2d/BitmapFont.h"

namespace engine {

class FileHandle;

// A font that somebody drew: a ".fnt" text of measures, and a picture for each page beside it. Fails with
// "Error loading font file: ...".
BitmapFont readFontFile(const FileHandle& file);

} // namespace engine
