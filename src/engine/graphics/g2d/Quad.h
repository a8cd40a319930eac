#pragma once
// The vertices of a quad, as the batches take them: x, y, Color::toFloatBits, u, v for each corner.
#include "engine/graphics/g2d/TextureRegion.h"
#include "engine/math/MathUtils.h"

namespace engine::quad {

struct Corner {
    float x, y;
};

struct Picture { // where it lies on its texture
    float left, top, right, bottom;
};

inline Picture part(const TextureRegion& region) { return {region.u, region.v, region.u2, region.v2}; }

// The corners run from bottom left up, right and down.
[[gnu::always_inline]] inline void write(float* quad, float tint, const Picture& p, Corner c1, Corner c2,
                                         Corner c3, Corner c4) {
    const auto vertex = [&](Corner corner, float u, float v) {
        *quad++ = corner.x;
        *quad++ = corner.y;
        *quad++ = tint;
        *quad++ = u;
        *quad++ = v;
    };
    vertex(c1, p.left, p.bottom);
    vertex(c2, p.left, p.top);
    vertex(c3, p.right, p.top);
    vertex(c4, p.right, p.bottom);
}

inline void writeUpright(float* quad, float tint, const Picture& picture, float x, float y, float width,
                         float height) {
    write(quad, tint, picture, {x, y}, {x, y + height}, {x + width, y + height}, {x + width, y});
}

[[gnu::always_inline]] inline void writeTurned(float* quad, float tint, const Picture& picture, float x,
                                               float y, float originX, float originY, float width,
                                               float height, float scaleX, float scaleY, float rotation) {
    const float cos = rotation == 0 ? 1 : MathUtils::cosDegLookup(rotation);
    const float sin = rotation == 0 ? 0 : MathUtils::sinDegLookup(rotation);
    const float left = -originX * scaleX, right = (width - originX) * scaleX;
    const float bottom = -originY * scaleY, top = (height - originY) * scaleY;
    const auto turn = [&](float cornerX, float cornerY) {
        return Corner{x + originX + (cos * cornerX - sin * cornerY),
                      y + originY + (sin * cornerX + cos * cornerY)};
    };
    write(quad, tint, picture, turn(left, bottom), turn(left, top), turn(right, top), turn(right, bottom));
}

} // namespace engine::quad
