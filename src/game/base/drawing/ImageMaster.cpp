#include "game/base/drawing/ImageMaster.h"

#include "compat/LogManager.h"
#include "engine/FileHandle.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "engine/utils/Stopwatch.h"
#include "game/base/drawing/RunPages.h"
#include "game/base/drawing/VfxImages.h"
#include "platform/console/ConsoleApplication.h"

#include <fmt/format.h>

#include <unordered_map>
#include <unordered_set>

namespace quillmarn {

using engine::AtlasRegion;
using engine::Texture;
using engine::TextureAtlas;
using engine::TextureFilter;

#define VFX(name, region) const AtlasRegion* ImageMaster::name;
#define CARD_UI(name, region) const AtlasRegion* ImageMaster::name;
#define IMAGE(name, path, filter) TextureRef ImageMaster::name;
#define SERIES(name, count, path) TextureRef ImageMaster::name[count];
#include "game/base/drawing/ImageMaster.def"
#include "game/base/drawing/VfxImages.def"

namespace {

struct RelicPictures {
    TextureRef image, outline;
};
std::unordered_map<std::string, RelicPictures> relicPictures;
std::unique_ptr<TextureAtlas> vfxAtlas, cardUiAtlas;

const compat::Logger logger = compat::LogManager::obtainLogger();

const AtlasRegion* find(const TextureAtlas& atlas, const char* name) {
    const AtlasRegion* region = atlas.findRegion(name);
    if (!region) logger.logWarning(fmt::format("Missing region: {}", name));
    return region;
}

TextureRef load(const std::string& path, TextureFilter filter) {
    const engine::FileHandle file = engine::Engine::files->internalFile(path);
    if (!file.exists()) {
        static std::unordered_set<std::string> reported;
        if (reported.insert(path).second) logger.logWarning("Missing picture: " + path);
        return nullptr;
    }
    auto texture = Texture::onDemand(file);
    texture->setFilter(filter, filter);
    return texture;
}

void release() {
    using namespace ImageMaster;
#define VFX(name, region) name = nullptr;
#define CARD_UI(name, region) name = nullptr;
#define IMAGE(name, path, filter) name = nullptr;
#define SERIES(name, count, path)                                                                            \
    for (TextureRef & picture : name) picture = nullptr;
#include "game/base/drawing/ImageMaster.def"
#include "game/base/drawing/VfxImages.def"
    relicPictures.clear();
    vfxAtlas.reset();
    cardUiAtlas.reset();
}

} // namespace

void ImageMaster::initialize() {
    const engine::Stopwatch watch;
    vfxAtlas = std::make_unique<TextureAtlas>("vfx/vfx.atlas");
    cardUiAtlas = std::make_unique<TextureAtlas>("cardui/cardui.atlas");
    RunPages::add(*vfxAtlas);
    RunPages::add(*cardUiAtlas, "512/");

#define VFX(name, region) name = find(*vfxAtlas, region);
#define CARD_UI(name, region) name = find(*cardUiAtlas, region);
#define IMAGE(name, path, filter) name = load(path, TextureFilter::filter);
#define SERIES(name, count, path)                                                                            \
    for (int i = 0; i < count; ++i) name[i] = loadImage(fmt::format(path, i + 1));
#include "game/base/drawing/ImageMaster.def"
#include "game/base/drawing/VfxImages.def"

    for (const TextureRef& picture :
         {SELECT_BANNER, REWARD_REWARD_SCREEN_SHEET, EVENT_IMG_FRAME, TOP_PANEL_PROCEED_BUTTON,
          TOP_PANEL_PROCEED_BUTTON_SHADOW, TOP_PANEL_PROCEED_BUTTON_OUTLINE})
        RunPages::add(picture);
    platform::ConsoleApplication::onShutdown(release);
    logger.logInfo(fmt::format("Texture load time: {}ms", watch.millis()));
}

TextureRef ImageMaster::loadImage(const std::string& path) {
    return engine::Engine::gl ? load(path, TextureFilter::Linear) : nullptr;
}

void ImageMaster::loadRelicImage(const std::string& relicId, const std::string& fileName) {
    const auto [pictures, isNew] = relicPictures.try_emplace(relicId);
    if (isNew)
        pictures->second = {loadImage("images/relics/" + fileName),
                            loadImage("images/relics/outline/" + fileName)};
}

TextureRef ImageMaster::getRelicImage(const std::string& relicId) {
    const auto pictures = relicPictures.find(relicId);
    return pictures == relicPictures.end() ? nullptr : pictures->second.image;
}

TextureRef ImageMaster::getRelicOutline(const std::string& relicId) {
    const auto pictures = relicPictures.find(relicId);
    return pictures == relicPictures.end() ? nullptr : pictures->second.outline;
}

} // namespace quillmarn
