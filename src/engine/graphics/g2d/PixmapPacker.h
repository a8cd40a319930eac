#pragma once
// Packs small images onto pages that become textures. Pages are only added, and packed images never move.
//
// Until it has a texture a page lives in memory, so packing alone needs no GL. From then on images go
// straight into the texture.
#include "engine/graphics/Pixmap.h"
#include "engine/graphics/g2d/TextureRegion.h"

#include <map>
#include <optional>
#include <vector>

namespace engine {

class PixmapPacker {
public:
    enum class Strategy {
        Guillotine, // cuts the free room in two at each image: for images that come in any order
        Skyline     // fills rows: for images that come tallest first
    };
    struct Place {
        int page, x, y, width, height; // from the page's left edge and first row
    };

    // With `duplicateBorder` an image's edge is repeated into the padding, which must then be 2 or more.
    PixmapPacker(int pageWidth, int pageHeight, Format pageFormat, int padding, bool duplicateBorder,
                 Strategy strategy);

    // Fails, and changes nothing, for an image too large for a page and for a name that is taken.
    Place pack(const Pixmap& image) { return pack({}, image); }
    Place pack(const std::string& name, const Pixmap& image);
    std::optional<Place> getRect(const std::string& name) const;
    size_t getPageCount() const { return pages.size(); }

    // Gives a texture to the pages that have none.
    void updatePageTextures(TextureFilter min, TextureFilter mag, bool useMipMaps);
    // Gives a texture to the pages that have none, and adds the pages that `regions` lacks.
    void updateTextureRegions(std::vector<TextureRegion>& regions, TextureFilter min, TextureFilter mag,
                              bool useMipMaps);

    const int pageWidth, pageHeight;
    Color transparentColor; // fills new pages; filters mix some of it into the edges of images

private:
    struct Rect {
        int x, y, width, height;
    };
    struct Page {
        std::vector<Rect> free; // in the order in which it is filled; of a skyline, what is left of each row
        std::optional<Pixmap> image;
        std::shared_ptr<Texture> texture;
    };

    Place findPlace(int width, int height);
    static std::optional<Rect> cut(std::vector<Rect>& free, int width, int height);
    std::optional<Rect> takeFromRows(std::vector<Rect>& rows, int width, int height) const;
    void put(Page& page, Pixmap image, int x, int y) const;

    const Format pageFormat;
    const int padding;
    const bool duplicateBorder;
    const Strategy strategy;
    std::vector<Page> pages;
    std::map<std::string, Place> rects;
};

} // namespace engine
