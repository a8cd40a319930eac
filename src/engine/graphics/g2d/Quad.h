#pragma once
// The vertices of a quad, as the batches take them: x, y, Color::toFloatBits, u, v for each corner.
#include "engine/graphics/g2d/TextureRegion.h"
#include "engine/math/MathUtils.h"

#include <cstring>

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

// Writes a scaled and turned quad, with all four corners computed at once.
[[gnu::always_inline]] inline void writeTurned(float* quad, float tint, const Picture& p, float x, float y,
                                               float originX, float originY, float width, float height,
                                               float scaleX, float scaleY, float rotation) {
    using Four [[gnu::vector_size(16)]] = float;
    const float left = -originX, right = width - originX, bottom = -originY, top = height - originY;
    Four xs = Four{left, left, right, right} * scaleX, ys = Four{bottom, top, top, bottom} * scaleY;
    if (rotation != 0) {
        const auto [sin, cos] = MathUtils::sinCosDegLookup(rotation);
        const Four turned = cos * xs - sin * ys;
        ys = sin * xs + cos * ys;
        xs = turned;
    }
    xs += x + originX;
    ys += y + originY;

    // Each vertex is written as its first four floats in one piece, and then v.
    const Four first = __builtin_shufflevector(xs, ys, 0, 4, 1, 5),
               last = __builtin_shufflevector(xs, ys, 2, 6, 3, 7);
    const Four tintAndU{tint, p.left, tint, p.right};
    const auto vertex = [&](Four start, float v) {
        std::memcpy(quad, &start, sizeof start);
        quad[4] = v;
        quad += 5;
    };
    vertex(__builtin_shufflevector(first, tintAndU, 0, 1, 4, 5), p.bottom);
    vertex(__builtin_shufflevector(first, tintAndU, 2, 3, 4, 5), p.top);
    vertex(__builtin_shufflevector(last, tintAndU, 0, 1, 6, 7), p.top);
    vertex(__builtin_shufflevector(last, tintAndU, 2, 3, 6, 7), p.bottom);
}

} // namespace engine::quad
