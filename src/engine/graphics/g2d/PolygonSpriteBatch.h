#pragma once
// The batch for animated figures: draws triangle lists besides quads.
#include "engine/graphics/g2d/Batch.h"

namespace engine {

class PolygonSpriteBatch final : public Batch {
public:
    explicit PolygonSpriteBatch(int maxVertices = 2000, int maxTriangles = 4000,
                                const ShaderProgram* defaultShader = nullptr);

    int maxTrianglesInBatch() const { return int(mostIndices); } // counted in indices

    // Vertices are x, y, Color::toFloatBits, u, v; index 0 is the first of the given vertices. One call must
    // fit into an empty batch.
    void drawTriangles(const std::shared_ptr<Texture>& texture, std::span<const float> vertices,
                       std::span<const uint16_t> indices);
};

} // namespace engine
