#pragma once
// A rectangle of a texture: what the game draws.
#include "engine/graphics/Texture.h"

#include <utility>

namespace engine {

class TextureRegion {
public:
    std::shared_ptr<Texture> texture; // none: drawn as nothing
    // Left, top, right and bottom on the texture, from 0 to 1; the other way round if mirrored.
    float u = 0, v = 0, u2 = 0, v2 = 0;
    int regionWidth = 0, regionHeight = 0;

    TextureRegion() = default;
    explicit TextureRegion(std::shared_ptr<Texture> texture); // the whole texture
    TextureRegion(std::shared_ptr<Texture> texture, int x, int y, int width, int height);
    virtual ~TextureRegion() = default;

    // Pixels from the texture's left edge and first row; a negative size mirrors.
    void setRegionPixels(int x, int y, int width, int height);
    void setRegionUV(float u, float v, float u2, float v2);

    int getRegionX() const;
    int getRegionY() const;
    int getRegionWidth() const { return regionWidth; }
    int getRegionHeight() const { return regionHeight; }

    virtual void flip(bool x, bool y) {
        if (x) std::swap(u, u2);
        if (y) std::swap(v, v2);
    }
    bool isFlipX() const { return u > u2; }
    bool isFlipY() const { return v > v2; }
};

} // namespace engine
