#pragma once
// Many pictures on a few textures, described by a text file beside the page images.
#include "engine/graphics/g2d/TextureRegion.h"

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class FileHandle;

// A number in the texts beside page images. Fails for what is none, or beyond the size of any page.
int smallNumber(std::string_view text);

class AtlasRegion : public TextureRegion {
public:
    using TextureRegion::TextureRegion;

    std::string name;
    int index = -1; // of a picture in a series; -1 for a single one
    // Where the packed picture lies in the whole one, from its left and bottom edge.
    float offsetX = 0, offsetY = 0;
    int packedWidth = 0, packedHeight = 0;     // on the page, where a rotated picture lies on its side
    int originalWidth = 0, originalHeight = 0; // before its empty edges were cut off
    bool rotate = false;
    std::optional<std::array<int, 4>> splits, pads; // left, right, top, bottom

    void flip(bool x, bool y) override;
    float getRotatedPackedWidth() const { return float(rotate ? packedHeight : packedWidth); }
    float getRotatedPackedHeight() const { return float(rotate ? packedWidth : packedHeight); }
};

class TextureAtlas {
public:
    // An atlas that is missing or damaged is logged and has no regions.
    explicit TextureAtlas(const std::string& path);
    explicit TextureAtlas(const FileHandle& packFile); // its pages lie beside it
    TextureAtlas(const FileHandle& packFile, const FileHandle& imagesDir);
    TextureAtlas(const TextureAtlas&) = delete;
    TextureAtlas& operator=(const TextureAtlas&) = delete;

    // One atlas for all who hold it at the same time; its pages are read ahead.
    static std::shared_ptr<TextureAtlas> shared(const std::string& path);

    // The first region of that name, those with an index before the others; none for an unknown name. Lives
    // as long as the atlas.
    const AtlasRegion* findRegion(std::string_view name) const;
    const std::vector<AtlasRegion>& getRegions() const { return regions; }
    void dispose(); // frees the page textures

private:
    std::vector<std::shared_ptr<Texture>> textures;
    std::vector<AtlasRegion> regions;
};

} // namespace engine
