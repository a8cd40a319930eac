#pragma once
// Reads the figures that the bundle maker writes.
#include <memory>

namespace engine {
class FileHandle;
class TextureAtlas;
} // namespace engine

namespace platform {

struct SkeletonData;

class SkeletonJson {
public:
    // Without an atlas the figure moves but has no pictures.
    explicit SkeletonJson(const engine::TextureAtlas* atlas) : atlas(atlas) {}

    void setScale(float newScale) { scale = newScale; }

    // Never null. A damaged file is logged and gives what could be read: at worst a still, empty figure.
    std::shared_ptr<const SkeletonData> readSkeletonData(const engine::FileHandle& file) const;

private:
    const engine::TextureAtlas* atlas;
    float scale = 1;
};

} // namespace platform
