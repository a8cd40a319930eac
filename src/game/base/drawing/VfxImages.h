#pragma once
// The pictures of effects: Images::GLOW_SPARK is a region that assets/tables/vfx.txt describes. A new one
// takes a row in VfxImages.def, too.
#include "game/base/core/Types.h"

namespace quillmarn {

namespace ImageMaster {

#define VFX(name, region) extern const engine::AtlasRegion* name;
#include "game/base/drawing/VfxImages.def"

} // namespace ImageMaster

namespace Images = ImageMaster;

} // namespace quillmarn
