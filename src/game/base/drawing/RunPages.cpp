#include "game/base/drawing/RunPages.h"

#include "engine/graphics/g2d/TextureAtlas.h"

#include <utility>
#include <vector>

namespace quillmarn {

namespace {

using Pictures = std::vector<std::weak_ptr<engine::Texture>>;
Pictures pages, expected;

void append(Pictures& list, const std::shared_ptr<engine::Texture>& picture) {
    if (!list.empty() && list.back().lock() == picture) return;
    std::erase_if(list, [](const auto& entry) { return entry.expired(); });
    list.push_back(picture);
}

void loadAll(const Pictures& list) {
    for (const auto& entry : list)
        if (const auto picture = entry.lock()) picture->bind();
}

} // namespace

void RunPages::add(const engine::TextureAtlas& atlas, std::string_view regionPrefix) {
    for (const engine::AtlasRegion& region : atlas.getRegions())
        if (region.name.starts_with(regionPrefix)) add(region.texture);
}

void RunPages::add(const std::shared_ptr<engine::Texture>& picture) { append(pages, picture); }
void RunPages::load() { loadAll(pages); }

void RunPages::expect(const std::shared_ptr<engine::Texture>& picture) { append(expected, picture); }
void RunPages::loadExpected() { loadAll(std::exchange(expected, {})); }

} // namespace quillmarn
