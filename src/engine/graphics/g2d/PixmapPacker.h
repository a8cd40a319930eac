#pragma once
// Packs small images onto pages that become textures. Pages are only added, and what is packed stays in
// place.
#include "engine/graphics/Pixmap.h"
#include "engine/graphics/Texture.h"

#include <memory>
#include <optional>
#include <vector>

namespace engine {

class PixmapPacker {
public:
    struct Place {
        int page, x, y; // from the page's left edge and first row
    };

    PixmapPacker(int pageSize, int padding);

    // None for an image too large for a page.
    std::optional<Place> pack(const Pixmap& image);
    // Until its texture is first asked for a page lives in memory: packing alone needs no GL.
    const std::shared_ptr<Texture>& getTexture(int page);

private:
    struct Rect {
        int x, y, width, height;
    };
    struct Page {
        std::vector<Rect> free; // in the order in which it is filled
        std::unique_ptr<Pixmap> image;
        std::shared_ptr<Texture> texture;
    };
    Page& addPage();
    static std::optional<Rect> take(std::vector<Rect>& free, int width, int height);

    int pageSize, padding;
    std::vector<Page> pages;
};

} // namespace engine
