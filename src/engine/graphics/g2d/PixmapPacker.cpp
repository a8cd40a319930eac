#include "engine/graphics/g2d/PixmapPacker.h"

#include "engine/utils/EngineRuntimeException.h"

namespace engine {

namespace {

// The image with its edge repeated by a pixel on each side.
Pixmap withBorder(const Pixmap& image) {
    Pixmap framed(image.getWidth() + 2, image.getHeight() + 2, image.getFormat());
    for (const int y : {0, 2, 1}) // each copy covers all of those before it but their outer edge
        for (const int x : {0, 2, 1}) framed.drawPixmapAt(image, x, y, Blending::None);
    return framed;
}

} // namespace

PixmapPacker::PixmapPacker(int pageWidth, int pageHeight, Format pageFormat, int padding,
                           bool duplicateBorder, Strategy strategy)
    : pageWidth(pageWidth), pageHeight(pageHeight), pageFormat(pageFormat), padding(padding),
      duplicateBorder(duplicateBorder && padding > 0), strategy(strategy) {}

PixmapPacker::Place PixmapPacker::pack(const std::string& name, const Pixmap& image) {
    if (rects.contains(name))
        throw EngineRuntimeException("Pixmap has already been packed with name: " + name);
    if (image.getWidth() > pageWidth - 3 * padding || image.getHeight() > pageHeight - 3 * padding)
        throw EngineRuntimeException("Page size too small for pixmap" + (name.empty() ? "." : ": " + name));

    const Place place = findPlace(image.getWidth(), image.getHeight());
    if (duplicateBorder)
        put(pages[place.page], withBorder(image), place.x - 1, place.y - 1);
    else
        put(pages[place.page], image, place.x, place.y);
    if (!name.empty()) rects[name] = place;
    return place;
}

std::optional<PixmapPacker::Place> PixmapPacker::getRect(const std::string& name) const {
    const auto found = rects.find(name);
    return found == rects.end() ? std::nullopt : std::optional(found->second);
}

PixmapPacker::Place PixmapPacker::findPlace(int width, int height) {
    const bool hasRows = strategy == Strategy::Skyline;
    const int w = width + padding, h = height + padding;
    for (size_t page = hasRows || pages.empty() ? 0 : pages.size() - 1; page < pages.size(); ++page) {
        auto& free = pages[page].free;
        if (const auto spot = hasRows ? takeFromRows(free, w, h) : cut(free, w, h))
            return {int(page), spot->x, spot->y, width, height};
    }

    Page& page = pages.emplace_back();
    page.image.emplace(pageWidth, pageHeight, pageFormat).fill(transparentColor);
    if (hasRows) {
        page.free = {{padding + w, padding, pageWidth - 3 * padding - w, h}};
    } else {
        page.free = {{padding, padding, pageWidth - 2 * padding, pageHeight - 2 * padding}};
        cut(page.free, w, h);
    }
    return {int(pages.size()) - 1, padding, padding, width, height};
}

// Takes the upper left corner of the first free rectangle with room. The larger part of its rest stays whole.
std::optional<PixmapPacker::Rect> PixmapPacker::cut(std::vector<Rect>& free, int width, int height) {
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

// Takes the place from the flattest row that has room, else from the last one, which may still grow, else
// from a new one.
std::optional<PixmapPacker::Rect> PixmapPacker::takeFromRows(std::vector<Rect>& rows, int width,
                                                             int height) const {
    const auto hasRoom = [&](const Rect& row) {
        return width < row.width && row.y + height < pageHeight - 2 * padding;
    };
    Rect* best = nullptr;
    for (Rect& row : std::span(rows).first(rows.size() - 1))
        if (hasRoom(row) && height <= row.height && (!best || row.height < best->height)) best = &row;
    if (!best && !hasRoom(rows.back())) {
        const int left = duplicateBorder ? padding : 0;
        const Rect below{left, rows.back().y + rows.back().height, pageWidth - 2 * padding - left, height};
        if (!hasRoom(below)) return {};
        rows.push_back(below);
    }
    Rect& row = best ? *best : rows.back();
    const Rect spot = row;
    row = {row.x + width, row.y, row.width - width, std::max(row.height, height)};
    return spot;
}

void PixmapPacker::put(Page& page, Pixmap image, int x, int y) const {
    if (page.image) return page.image->drawPixmapAt(image, x, y, Blending::None);
    image.convertInPlace(pageFormat);
    page.texture->drawPixmap(image, x, y);
}

void PixmapPacker::updatePageTextures(TextureFilter min, TextureFilter mag, bool useMipMaps) {
    for (Page& page : pages) {
        if (page.texture) continue;
        page.texture = std::make_shared<Texture>(*page.image, useMipMaps);
        page.texture->setFilter(min, mag);
        page.image.reset();
    }
}

void PixmapPacker::updateTextureRegions(std::vector<TextureRegion>& regions, TextureFilter min,
                                        TextureFilter mag, bool useMipMaps) {
    updatePageTextures(min, mag, useMipMaps);
    while (regions.size() < pages.size()) regions.emplace_back(pages[regions.size()].texture);
}

} // namespace engine
