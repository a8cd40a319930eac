#pragma once
// The pictures that more than one place draws, and the loader of all others.
//
// Each picture of ImageMaster.def is a variable here: ImageMaster::WHITE_SQUARE_32, a texture, or
// ImageMaster::CARD_BACK_512, a region. VfxImages.h adds those of the effects. A picture that the bundle
// lacks is null and drawn as nothing.
#include <string>

#include "game/base/core/Types.h"

namespace quillmarn {

namespace ImageMaster {

void initialize(); // finds the pictures; their pixels are read when first drawn
// Loads a picture that its owner keeps and will draw soon: it is read ahead. Null, and logged once, when
// there is no such file.
TextureRef loadImage(const std::string& path);
void expect(const TextureRef& picture); // reads ahead a picture that will be drawn soon
void expectMenus();                     // reads ahead the pictures of the menus

void loadRelicImage(const std::string& relicId, const std::string& fileName);
TextureRef getRelicImage(const std::string& relicId);
TextureRef getRelicOutline(const std::string& relicId);

#define CARD_UI(name, region) extern const engine::AtlasRegion* name;
#define IMAGE(name, path, filter) extern TextureRef name;
#define SERIES(name, count, path) extern TextureRef name[count];
#include "game/base/drawing/ImageMaster.def"

} // namespace ImageMaster

namespace Images = ImageMaster;

} // namespace quillmarn
