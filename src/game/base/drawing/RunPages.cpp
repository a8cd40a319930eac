#include "game/base/drawing/RunPages.h"

#include "engine/graphics/g2d/TextureAtlas.h"

namespace quillmarn {

static std::vector<std::weak_ptr<engine::Texture>> pages;

void RunPages::add(const engine::TextureAtlas& atlas, std::string_view regionPrefix) {
    std::erase_if(pages, [](const auto& page) { return page.expired(); });
    for (const engine::AtlasRegion& region : atlas.getRegions())
        if (region.name.starts_with(regionPrefix) && (pages.empty() || pages.back().lock() != region.texture))
            pages.push_back(region.texture);
}

void RunPages::load() {
    for (const auto& page : pages)
        if (const auto texture = page.lock()) texture->bind();
}

} // namespace quillmarn
