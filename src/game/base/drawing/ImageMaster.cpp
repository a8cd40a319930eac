#include "game/base/drawing/ImageMaster.h"

#include "compat/LogManager.h"
#include "engine/FileHandle.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "engine/utils/Stopwatch.h"
#include "game/base/drawing/RunPages.h"
#include "game/base/drawing/VfxImages.h"
#include "platform/console/ConsoleApplication.h"

#include <fmt/format.h>

#include <algorithm>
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
std::shared_ptr<TextureAtlas> vfxAtlas;
std::unique_ptr<TextureAtlas> cardUiAtlas;

const compat::Logger logger = compat::LogManager::obtainLogger();

const AtlasRegion* find(const TextureAtlas& atlas, const char* name) {
    const AtlasRegion* region = atlas.findRegion(name);
    if (!region) logger.logWarning(fmt::format("Missing region: {}", name));
    return region;
}

TextureRef load(const std::string& path, TextureFilter filter) {
    if (!engine::Engine::gl) return nullptr;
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
    vfxAtlas = TextureAtlas::shared("vfx/vfx.atlas");
    cardUiAtlas = std::make_unique<TextureAtlas>("cardui/cardui.atlas");
    RunPages::add(*vfxAtlas);
    RunPages::add(*cardUiAtlas, "512/");

#define VFX(name, region) name = find(*vfxAtlas, region);
#define CARD_UI(name, region) name = find(*cardUiAtlas, region);
#define IMAGE(name, path, filter) name = load(path, TextureFilter::filter);
#define SERIES(name, count, path)                                                                            \
    for (int i = 0; i < count; ++i) name[i] = load(fmt::format(path, i + 1), TextureFilter::Linear);
#include "game/base/drawing/ImageMaster.def"
#include "game/base/drawing/VfxImages.def"

    for (const TextureRef& picture :
         {SELECT_BANNER, REWARD_REWARD_SCREEN_SHEET, EVENT_IMG_FRAME, OPTION_SETTINGS_BACKGROUND,
          TOP_PANEL_PROCEED_BUTTON, TOP_PANEL_PROCEED_BUTTON_SHADOW, TOP_PANEL_PROCEED_BUTTON_OUTLINE,
          TOP_PANEL_CANCEL_BUTTON, TOP_PANEL_CANCEL_BUTTON_SHADOW, TOP_PANEL_CANCEL_BUTTON_OUTLINE,
          DIALOG_SPEECH_BUBBLE_2, DIALOG_SPEECH_BUBBLE_3})
        RunPages::add(picture);
    platform::ConsoleApplication::onShutdown(release);
    logger.logInfo(fmt::format("Texture load time: {}ms", watch.millis()));
}

TextureRef ImageMaster::loadImage(const std::string& path) {
    static std::unordered_map<std::string, std::weak_ptr<Texture>> known;
    std::weak_ptr<Texture>& entry = known[path];
    TextureRef picture = entry.lock();
    if (!picture) entry = picture = load(path, TextureFilter::Linear);
    expect(picture);
    return picture;
}

void ImageMaster::expect(const TextureRef& picture) {
    if (picture) picture->expect();
}

void ImageMaster::expectMenus() {
    constexpr std::string_view FOLDERS[] = {"mainMenu/",       "charSelect/",     "cardlibrary/",
                                            "option/settings", "topPanel/cancel", "topPanel/confirm"};
    const auto expectFrom = [&](std::string_view path, const TextureRef& picture) {
        constexpr std::string_view ROOT = "images/ui/";
        const auto holdsIt = [&](std::string_view folder) {
            return path.starts_with(ROOT) && path.substr(ROOT.size()).starts_with(folder);
        };
        if (std::ranges::any_of(FOLDERS, holdsIt)) expect(picture);
    };
#define VFX(name, region)
#define CARD_UI(name, region)
#define IMAGE(name, path, filter) expectFrom(path, name);
#define SERIES(name, count, path)
#include "game/base/drawing/ImageMaster.def"
}

void ImageMaster::loadRelicImage(const std::string& relicId, const std::string& fileName) {
    const auto [pictures, isNew] = relicPictures.try_emplace(relicId);
    if (isNew)
        pictures->second = {load("images/relics/" + fileName, TextureFilter::Linear),
                            load("images/relics/outline/" + fileName, TextureFilter::Linear)};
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
