#include "engine/graphics/g2d/FontFile.h"

#include "compat/LogManager.h"
#include "compat/Text.h"
#include "engine/FileHandle.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "engine/utils/EngineRuntimeException.h"

#include <algorithm>
#include <map>

namespace engine {

namespace {

// A line of a ".fnt" file, such as "char id=77 x=8 ...".
struct Line {
    std::string_view text;

    bool has(const std::string& key) const { return text.find(" " + key + "=") != text.npos; }
    std::string_view value(const std::string& key) const { // without its quotes
        if (!has(key)) throw EngineRuntimeException("Missing: " + key);
        const std::string_view rest = text.substr(text.find(" " + key + "=") + key.size() + 2);
        if (rest.starts_with('"')) return rest.substr(1, rest.find('"', 1) - 1);
        return key == "file" ? rest : rest.substr(0, rest.find(' ')); // a file's name may hold blanks
    }
    int numberOr(const std::string& key, int otherwise) const {
        int number = 0;
        return has(key) && compat::readNumber(value(key), number) == std::errc() ? number : otherwise;
    }
    int operator[](const std::string& key) const { return smallNumber(value(key)); }
};

// (x, y) is the picture's upper left corner on its page. An atlas may have cut the page's empty edges off,
// and the glyph's with them.
void setGlyphRegion(Glyph::Picture& picture, int x, int y, const TextureRegion& page) {
    if (const auto* packed = dynamic_cast<const AtlasRegion*>(&page)) {
        x -= int(packed->offsetX);
        y -= packed->originalHeight - packed->packedHeight - int(packed->offsetY);
        const int left = std::max(-x, 0), right = std::max(x + picture.width - page.regionWidth, 0);
        const int top = std::max(-y, 0), bottom = std::max(y + picture.height - page.regionHeight, 0);
        x += left, picture.x += left, picture.width -= left + right;
        y += top, picture.y += bottom, picture.height -= top + bottom;
    }
    if (picture.width <= 0 || picture.height <= 0 || !page.texture) return void(picture = {});
    const float width = float(page.texture->getWidth()), height = float(page.texture->getHeight());
    picture.u = page.u + x / width;
    picture.u2 = page.u + (x + picture.width) / width;
    picture.v = page.v + (y + picture.height) / height;
    picture.v2 = page.v + y / height;
}

class FileData final : public BitmapFontData {
public:
    FileData(const FileHandle& file, std::span<const TextureRegion* const> given) : given(given) {
        const std::string text = file.readString();
        if (text.empty()) throw EngineRuntimeException("File is empty.");
        lineHeight = 0;
        for (const std::string_view line : compat::splitLines(text)) {
            if (line.starts_with("info ")) readPaddings({line});
            if (line.starts_with("common ")) readCommon({line});
            if (line.starts_with("page ")) readPage({line}, file);
            if (line.starts_with("char ")) readGlyph({line});
            if (line.starts_with("kerning ")) readKerning({line});
        }
        if (lineHeight <= 0) throw EngineRuntimeException("Missing common header.");
        if (std::ssize(regions) < pageCount)
            throw EngineRuntimeException("Missing additional page definitions.");
        measure();
    }

    int getKerning(const Glyph& first, const Glyph& second) const override {
        const auto found = kernings.find({int(first.id), int(second.id)});
        return found == kernings.end() ? 0 : found->second;
    }

private:
    void readPaddings(Line line) {
        const auto sides = compat::split(line.value("padding"), ",");
        if (sides.size() != 4) throw EngineRuntimeException("Invalid padding.");
        auto side = sides.begin();
        for (float* padding : {&padTop, &padRight, &padBottom, &padLeft})
            *padding = float(smallNumber(*side++));
    }

    void readCommon(Line line) {
        lineHeight = float(line["lineHeight"]);
        base = line["base"];
        pageCount = std::max(line.numberOr("pages", 1), 1);
    }

    void readPage(Line line, const FileHandle& file) {
        const size_t page = regions.size();
        if (line.has("id") && line["id"] != int(page))
            throw EngineRuntimeException("Page IDs must be indices starting at 0: " +
                                         std::string(line.value("id")));
        if (given.empty())
            regions.emplace_back(std::make_shared<Texture>(file.beside(std::string(line.value("file")))));
        else if (page < given.size() && given[page])
            regions.push_back(*given[page]);
        else
            throw EngineRuntimeException("Missing: page");
    }

    void readGlyph(Line line) {
        const auto id = char32_t(std::max(line["id"], 0));
        const int page = line.numberOr("page", 0), height = line["height"];
        if (page < 0 || page >= int(regions.size())) throw EngineRuntimeException("Missing: page");
        // The file counts from the top of the line, a Picture from the baseline.
        Glyph::Picture picture{page, line["xoffset"], base - line["yoffset"] - height, line["width"], height};
        if (picture.width > 0 && height > 0) {
            heights[id] = height;
            descent = std::min(descent, float(picture.y));
        }
        setGlyphRegion(picture, line["x"], line["y"], given.empty() ? regions[page] : *given[page]);
        drawn[id] = {.id = id, .xadvance = line["xadvance"], .letter = picture};
    }

    void readKerning(Line line) { kernings[{line["first"], line["second"]}] = line["amount"]; }

    void measure() {
        heights.erase(0);
        if (heights.empty()) throw EngineRuntimeException("No glyphs found.");
        const auto heightOf = [&](std::u32string_view characters, int otherwise) {
            const auto found =
                std::ranges::find_if(characters, [&](char32_t c) { return heights.contains(c); });
            return (found == characters.end() ? otherwise : heights[*found]) - padTop - padBottom;
        };
        const auto [first, firstHeight] = *heights.begin();
        xHeight = heightOf(xChars, firstHeight);
        const auto tallest =
            std::ranges::max_element(heights, {}, [](const auto& entry) { return entry.second; });
        capHeight = heightOf(capChars, tallest->second);
        ascent = base - capHeight;
        descent += padBottom;

        const Glyph madeUp{.id = ' ', .xadvance = drawn[drawn.contains('l') ? 'l' : first].xadvance};
        const Glyph& space = drawn.try_emplace(' ', madeUp).first->second;
        spaceXadvance = space.letter.width ? space.letter.width : padLeft + space.xadvance + padRight;
    }

    std::optional<Glyph> createGlyph(char32_t character) override {
        auto found = drawn.find(character);
        if (found == drawn.end()) found = drawn.find(0);
        return found == drawn.end() ? std::nullopt : std::optional(found->second);
    }

    std::map<char32_t, Glyph> drawn; // the one at 0 stands in for what the font lacks
    std::map<std::pair<int, int>, int> kernings;

    // The members from here on are needed only while the file is read.
    std::span<const TextureRegion* const> given;
    int base = 0, pageCount = 1;
    std::map<char32_t, int> heights; // of the visible glyphs, before an atlas cut them
};

} // namespace

BitmapFont readFontFile(const FileHandle& file, std::span<const TextureRegion* const> pages, bool flip) {
    BitmapFont font;
    try {
        font = {std::make_unique<FileData>(file, pages), true};
    } catch (const EngineRuntimeException& failure) {
        compat::LogManager::obtainLogger().logError("Error loading font file: " + file.path() + " (" +
                                                    failure.what() + ")");
    }
    font.getData().flipped = flip;
    return font;
}

} // namespace engine
