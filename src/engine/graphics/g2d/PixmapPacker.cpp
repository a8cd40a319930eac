#include "engine/graphics/g2d/PixmapPacker.h"

namespace engine {

PixmapPacker::PixmapPacker(int pageSize, int padding) : pageSize(pageSize), padding(padding) {}

std::optional<PixmapPacker::Place> PixmapPacker::pack(const Pixmap& image) {
    const int width = image.getWidth() + padding, height = image.getHeight() + padding;
    if (std::max(width, height) > pageSize - 2 * padding) return {};
    auto spot = pages.empty() ? std::nullopt : take(pages.back().free, width, height);
    if (!spot) spot = take(addPage().free, width, height);

    Page& page = pages.back();
    if (page.texture)
        page.texture->drawPixmap(image, spot->x, spot->y);
    else
        page.image->drawPixmapAt(image, spot->x, spot->y, Blending::None);
    return Place{int(pages.size()) - 1, spot->x, spot->y};
}

PixmapPacker::Page& PixmapPacker::addPage() {
    const int side = pageSize - 2 * padding;
    Page& page = pages.emplace_back();
    page.free = {{padding, padding, side, side}};
    page.image = std::make_unique<Pixmap>(pageSize, pageSize, Format::RGBA8888);
    page.image->fill({1, 1, 1, 0}); // what is scaled takes some of the colour around it
    return page;
}

// Takes the upper left corner of the first free rectangle with room. Of what is left of it, the larger part
// stays whole.
std::optional<PixmapPacker::Rect> PixmapPacker::take(std::vector<Rect>& free, int width, int height) {
    const auto found = std::ranges::find_if(
        free, [&](const Rect& rect) { return rect.width >= width && rect.height >= height; });
    if (found == free.end()) return {};
    const Rect rect = *found;
    const int right = rect.width - width, below = rect.height - height;
    const bool rightIsWhole = right > below;
    const Rect besideIt{rect.x + width, rect.y, right, rightIsWhole ? rect.height : height};
    const Rect belowIt{rect.x, rect.y + height, rightIsWhole ? width : rect.width, below};
    *found = rightIsWhole ? belowIt : besideIt;
    free.insert(found + 1, rightIsWhole ? besideIt : belowIt);
    std::erase_if(free, [](const Rect& part) { return part.width == 0 || part.height == 0; });
    return rect;
}

const std::shared_ptr<Texture>& PixmapPacker::getTexture(int page) {
    auto& [free, image, texture] = pages[page];
    if (!texture) {
        texture = std::make_shared<Texture>(*image);
        texture->setFilter(TextureFilter::Linear, TextureFilter::Linear);
        image.reset();
    }
    return texture;
}

} // namespace engine
