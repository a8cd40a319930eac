#pragma once
// The pictures that more than one place draws, and the loader of all others.
//
// Each picture of ImageMaster.def is a static here: ImageMaster::WHITE_SQUARE_32, a texture, or
// ImageMaster::GLOW_SPARK, a region. One that the bundle lacks is none and drawn as nothing.
#include <string>

#include "game/base/core/Types.h"

namespace quillmarn {

struct ImageMaster {
    static void initialize(); // loads them; takes a while
    // Loads anew at each call: keep the result. None, and logged once, when there is no such file.
    static TextureRef loadImage(const std::string& path);

    static void loadRelicImage(const std::string& relicId, const std::string& fileName);
    static TextureRef getRelicImage(const std::string& relicId);
    static TextureRef getRelicOutline(const std::string& relicId);

#define VFX(name, region) static const engine::AtlasRegion* name;
#define CARD_UI(name, region) static const engine::AtlasRegion* name;
#define IMAGE(name, path, filter) static TextureRef name;
#define SERIES(name, count, path) static TextureRef name[count];
#include "game/base/drawing/ImageMaster.def"

private:
    static void release();
};

} // namespace quillmarn
