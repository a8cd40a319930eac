#include "engine/graphics/g2d/TextureRegion.h"

#include <cmath>
#include <cstdlib>

namespace engine {

namespace {
int nearest(float x) { return int(std::lround(x)); } // halves away from zero
} // namespace

TextureRegion::TextureRegion(std::shared_ptr<Texture> whole) : texture(std::move(whole)) {
    if (texture) setRegionPixels(0, 0, texture->getWidth(), texture->getHeight());
}

TextureRegion::TextureRegion(std::shared_ptr<Texture> page, int x, int y, int width, int height)
    : texture(std::move(page)) {
    setRegionPixels(x, y, width, height);
}

void TextureRegion::setRegionPixels(int x, int y, int width, int height) {
    if (texture) {
        const float invW = 1.0f / texture->getWidth(), invH = 1.0f / texture->getHeight();
        setRegionUV(x * invW, y * invH, (x + width) * invW, (y + height) * invH);
    }
    regionWidth = std::abs(width);
    regionHeight = std::abs(height);
}

void TextureRegion::setRegionUV(float newU, float newV, float newU2, float newV2) {
    const float width = texture->getWidth(), height = texture->getHeight();
    regionWidth = nearest(std::abs(newU2 - newU) * width);
    regionHeight = nearest(std::abs(newV2 - newV) * height);
    // A single pixel is taken from its middle, or a filter would mix in its neighbours.
    const bool pixel = regionWidth == 1 && regionHeight == 1;
    const float insetU = pixel ? 0.25f / width : 0, insetV = pixel ? 0.25f / height : 0;
    u = newU + insetU;
    v = newV + insetV;
    u2 = newU2 - insetU;
    v2 = newV2 - insetV;
}

int TextureRegion::getRegionX() const { return nearest(u * texture->getWidth()); }
int TextureRegion::getRegionY() const { return nearest(v * texture->getHeight()); }

} // namespace engine
