#pragma once
// The batch for pictures and text.
#include "engine/graphics/g2d/Batch.h"

namespace engine {

class SpriteBatch final : public Batch {
public:
    // A shader that is given stays the caller's.
    explicit SpriteBatch(int quads = 1000, const ShaderProgram* defaultShader = nullptr);

    int maxSpritesInBatch() const { return int(mostIndices / 6); }
};

} // namespace engine
