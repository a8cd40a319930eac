#pragma once
// A region that knows its own place, size, turn and colour.
#include "engine/graphics/Color.h"
#include "engine/graphics/g2d/Batch.h"
#include "engine/graphics/g2d/TextureRegion.h"

#include <array>

namespace engine {

class Sprite : public TextureRegion {
public:
    explicit Sprite(const TextureRegion& region) // as large as the region, turning about its middle
        : TextureRegion(region), width(float(regionWidth)), height(float(regionHeight)), originX(width / 2),
          originY(height / 2) {}

    void setCenter(float centerX, float centerY) {
        x = centerX - width / 2;
        y = centerY - height / 2;
    }
    void setFlip(bool flipX, bool flipY) { flip(flipX != isFlipX(), flipY != isFlipY()); }

    std::array<float, SPRITE_SIZE> getVertices() const; // for Batch::drawVertices
    void draw(Batch& batch) const { batch.drawVertices(texture, getVertices()); }

    float x = 0, y = 0, width, height; // unscaled and upright
    float originX, originY;            // the point that scaling and turning keep in place, from x, y
    float scaleX = 1, scaleY = 1;
    float rotation = 0; // degrees, counter-clockwise
    Color color = Color::WHITE;
};

} // namespace engine
