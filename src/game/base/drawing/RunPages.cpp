#include "game/base/drawing/RunPages.h"

#include "engine/graphics/g2d/TextureAtlas.h"

#include <vector>

namespace quillmarn {

static std::vector<std::weak_ptr<engine::Texture>> pages;

void RunPages::add(const engine::TextureAtlas& atlas, std::string_view regionPrefix) {
    for (const engine::AtlasRegion& region : atlas.getRegions())
        if (region.name.starts_with(regionPrefix)) add(region.texture);
}

void RunPages::add(const std::shared_ptr<engine::Texture>& picture) {
    if (!pages.empty() && pages.back().lock() == picture) return;
    std::erase_if(pages, [](const auto& page) { return page.expired(); });
    pages.push_back(picture);
}

void RunPages::expect() {
    for (const auto& page : pages)
        if (const auto picture = page.lock()) picture->expect();
}

} // namespace quillmarn
