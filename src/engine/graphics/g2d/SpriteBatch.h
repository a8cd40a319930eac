#pragma once
// The batch for pictures and text.
#include "engine/graphics/g2d/Batch.h"

namespace engine {

class SpriteBatch final : public Batch {
public:
    explicit SpriteBatch(int quads = 1000);
};

} // namespace engine
