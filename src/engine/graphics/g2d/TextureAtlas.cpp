#include "engine/graphics/g2d/TextureAtlas.h"

#include "compat/LogManager.h"
#include "compat/Text.h"
#include "engine/FileHandle.h"
#include "engine/graphics/Pixmap.h"
#include "engine/utils/EngineRuntimeException.h"

#include <algorithm>
#include <span>
#include <strings.h>
#include <unordered_map>

namespace engine {

namespace {

using compat::trimmed;

// The values of a line "key: a, b, c, d". Only a line's place says what it means; the key is never looked at.
class Fields {
public:
    explicit Fields(const std::string& line) {
        size_t start = line.find(':') + 1;
        if (start == 0) throw EngineRuntimeException("Invalid line: " + line);
        for (; values.size() < 3 && line.find(',', start) != std::string::npos;
             start = line.find(',', start) + 1)
            values.emplace_back(trimmed(line.substr(start, line.find(',', start) - start)));
        values.emplace_back(trimmed(line.substr(start)));
    }

    size_t count() const { return values.size(); }
    const std::string& text(size_t i) const {
        if (i >= values.size()) throw EngineRuntimeException("Too few values after: " + values[0]);
        return values[i];
    }
    int operator[](size_t i) const { return smallNumber(text(i)); }
    std::array<int, 4> all() const { return {(*this)[0], (*this)[1], (*this)[2], (*this)[3]}; }

private:
    std::vector<std::string> values;
};

using Lines = std::span<const std::string_view>; // those still to be read

std::string take(Lines& lines) {
    if (lines.empty()) throw EngineRuntimeException("It ends too early");
    return std::string(std::exchange(lines, lines.subspan(1)).front());
}
Fields next(Lines& lines) { return Fields(take(lines)); }

std::shared_ptr<Texture> readPage(const FileHandle& image, Lines& lines) {
    Fields format = next(lines);
    // A line of two values gives the page's size. It is skipped, as the image has its own.
    if (format.count() == 2) format = next(lines);
    const Fields filters = next(lines);
    const TextureFilter min = filterFromName(filters.text(0)), mag = filterFromName(filters.text(1));
    const std::string repeat = next(lines).text(0);

    auto page = Texture::onDemand(image, formatFromName(format.text(0)), isMipMap(min));
    page->setFilter(min, mag);
    page->setWrap(repeat == "x" || repeat == "xy" ? TextureWrap::Repeat : TextureWrap::ClampToEdge,
                  repeat == "y" || repeat == "xy" ? TextureWrap::Repeat : TextureWrap::ClampToEdge);
    return page;
}

AtlasRegion readRegion(const std::string& name, const std::shared_ptr<Texture>& page, Lines& lines) {
    const std::string rotate = next(lines).text(0);
    const bool rotated = strcasecmp(rotate.c_str(), "true") == 0;
    if (!rotated && strcasecmp(rotate.c_str(), "false") != 0)
        throw EngineRuntimeException("Neither true nor false: " + rotate);
    const Fields corner = next(lines), size = next(lines);

    AtlasRegion region(page, corner[0], corner[1], size[rotated], size[!rotated]);
    region.name = name;
    region.rotate = rotated;
    region.packedWidth = region.regionWidth;
    region.packedHeight = region.regionHeight;
    Fields original = next(lines);
    for (auto* borders : {&region.splits, &region.pads}) { // both may be missing
        if (original.count() != 4) break;
        *borders = original.all();
        original = next(lines);
    }
    region.originalWidth = original[0];
    region.originalHeight = original[1];
    const Fields offset = next(lines);
    region.offsetX = float(offset[0]);
    region.offsetY = float(offset[1]);
    region.index = next(lines)[0];
    return region;
}

} // namespace

int smallNumber(std::string_view text) {
    constexpr int MOST = 1 << 20; // larger than any page, yet no sum overflows
    int number = 0;
    if (compat::readNumber(text, number) != std::errc() || number < -MOST || number > MOST)
        throw EngineRuntimeException("Not a number: " + std::string(text));
    return number;
}

void AtlasRegion::flip(bool x, bool y) {
    TextureRegion::flip(x, y);
    if (x) offsetX = originalWidth - offsetX - getRotatedPackedWidth();
    if (y) offsetY = originalHeight - offsetY - getRotatedPackedHeight();
}

TextureAtlas::TextureAtlas(const std::string& path) : TextureAtlas(Engine::files->internalFile(path)) {}

TextureAtlas::TextureAtlas(const FileHandle& packFile) : TextureAtlas(packFile, packFile.parent()) {}

TextureAtlas::TextureAtlas(const FileHandle& packFile, const FileHandle& imagesDir) {
    try {
        const std::string text = packFile.readString();
        const auto allLines = compat::splitLines(text);
        std::shared_ptr<Texture> page;
        for (Lines lines = allLines; !lines.empty();) {
            const std::string line = take(lines);
            if (trimmed(line).empty()) {
                page = nullptr; // a blank line ends the page
            } else if (!page) {
                textures.push_back(page = readPage(imagesDir.within(line), lines));
            } else {
                regions.push_back(readRegion(line, page, lines));
            }
        }
    } catch (const std::exception& error) {
        compat::LogManager::obtainLogger().logError("Error reading pack file: " + packFile.path() + " (" +
                                                    error.what() + ")");
        textures.clear();
        regions.clear();
    }
    std::stable_sort(regions.begin(), regions.end(), [](const AtlasRegion& a, const AtlasRegion& b) {
        return uint32_t(a.index) < uint32_t(b.index); // -1 comes last
    });
}

std::shared_ptr<TextureAtlas> TextureAtlas::shared(const std::string& path) {
    static std::unordered_map<std::string, std::weak_ptr<TextureAtlas>> known;
    std::weak_ptr<TextureAtlas>& entry = known[path];
    if (auto atlas = entry.lock()) return atlas;
    const std::shared_ptr<TextureAtlas> atlas(new TextureAtlas(path));
    for (const auto& page : atlas->textures) page->expect();
    entry = atlas;
    return atlas;
}

const AtlasRegion* TextureAtlas::findRegion(std::string_view name) const {
    const auto found =
        std::find_if(regions.begin(), regions.end(), [&](const auto& r) { return r.name == name; });
    return found == regions.end() ? nullptr : &*found;
}

void TextureAtlas::dispose() {
    for (const auto& texture : textures) texture->dispose();
    textures.clear();
}

} // namespace engine
