#pragma once
// The colours of assets/palette.txt that the game tints with. The engine's pure ones glare beside the
// pictures.
#include "engine/graphics/Color.h"

namespace quillmarn {

struct Palette {
    static constexpr engine::Color INK{0x15121DFF}, NIGHT{0x1E1931FF};
    static constexpr engine::Color DAMAGE{0xFF5A3DFF}, HEAL{0x74DD86FF}, POISON{0xA4D93CFF};
    static constexpr engine::Color BLOOD{0xDC3F4CFF}, FIRE{0xFF9436FF}, LEAF{0x8FC24CFF}, MOSS{0x67893AFF},
        WATER{0x6FC8EAFF}, SILK{0xD374B4FF};
};

} // namespace quillmarn
