#include "engine/graphics/g2d/Sprite.h"

#include "engine/graphics/g2d/Quad.h"

namespace engine {

std::array<float, SPRITE_SIZE> Sprite::getVertices() const {
    std::array<float, SPRITE_SIZE> vertices;
    quad::writeTurned(vertices.data(), color.toFloatBits(), quad::part(*this), x, y, originX, originY, width,
                      height, scaleX, scaleY, rotation);
    return vertices;
}

} // namespace engine
