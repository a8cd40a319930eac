#include "engine/graphics/g2d/FontFile.h"

#include "compat/Text.h"
#include "engine/FileHandle.h"
#include "engine/graphics/Texture.h"
#include "engine/utils/EngineRuntimeException.h"

#include <algorithm>
#include <map>

namespace engine {

namespace {

// What stands behind " key=" in a line, without its quotes.
std::string_view valueOf(std::string_view line, const std::string& key) {
    const size_t start = line.find(" " + key + "=");
    if (start == line.npos) throw EngineRuntimeException("Missing: " + key);
    line.remove_prefix(start + key.size() + 2);
    if (!line.starts_with('"')) return line.substr(0, line.find(' '));
    line.remove_prefix(1);
    return line.substr(0, line.find('"'));
}

int toNumber(std::string_view text) {
    constexpr int MOST = 1 << 20; // far more than any page, and sums cannot overflow
    int number = 0;
    if (compat::readNumber(text, number) != std::errc() || number < -MOST || number > MOST)
        throw EngineRuntimeException("Not a number: " + std::string(text));
    return number;
}

class FileData final : public BitmapFontData {
public:
    explicit FileData(const FileHandle& file) {
        const std::string text = file.readString();
        int base = 0, padding = 0;
        lineHeight = 0;
        for (const std::string_view line : compat::splitLines(text)) {
            const auto number = [&](const char* key) { return toNumber(valueOf(line, key)); };
            if (line.starts_with("info ")) {
                const auto sides = compat::split(valueOf(line, "padding"), ","); // top, right, bottom, left
                if (sides.size() != 4) throw EngineRuntimeException("Invalid padding.");
                padding = toNumber(sides[0]) + toNumber(sides[2]);
            } else if (line.starts_with("common ")) {
                lineHeight = float(number("lineHeight"));
                base = number("base");
            } else if (line.starts_with("page ")) {
                if (number("id") != int(pages.size()))
                    throw EngineRuntimeException("Page IDs must be indices starting at 0: " +
                                                 std::string(valueOf(line, "id")));
                pages.push_back(std::make_shared<Texture>(file.beside(std::string(valueOf(line, "file")))));
            } else if (line.starts_with("char ")) {
                const int id = number("id");
                const int page = line.find(" page=") == line.npos ? 0 : number("page");
                if (page < 0 || page >= int(pages.size())) throw EngineRuntimeException("Missing: page");
                const float width = float(pages[page]->getWidth()), height = float(pages[page]->getHeight());
                const int x = number("x"), y = number("y"), w = number("width"), h = number("height");
                // Offsets count from the top of the line.
                drawn[char32_t(std::max(id, 0))] = {
                    .id = char32_t(std::max(id, 0)),
                    .xadvance = number("xadvance"),
                    .letter = {page, number("xoffset"), base - number("yoffset") - h, w, h, float(x) / width,
                               float(y + h) / height, float(x + w) / width, float(y) / height}};
            } else if (line.starts_with("kerning ")) {
                kernings[{number("first"), number("second")}] = number("amount");
            }
        }
        if (lineHeight <= 0) throw EngineRuntimeException("Missing common header.");
        if (drawn.empty()) throw EngineRuntimeException("No glyphs found.");

        const Glyph& space = firstOf(U" l");
        spaceXadvance = float(space.xadvance);
        drawn.try_emplace(U' ', Glyph{.id = U' ', .xadvance = space.xadvance});
        capHeight = float(firstOf(U"MNBDCEFKAGHIJLOPQRSTUVWXYZ").letter.height - padding);
    }

    const std::shared_ptr<Texture>& getTexture(int page) override { return pages[page]; }
    int getKerning(const Glyph& first, const Glyph& second) const override {
        const auto found = kernings.find({int(first.id), int(second.id)});
        return found == kernings.end() ? 0 : found->second;
    }

private:
    std::vector<std::shared_ptr<Texture>> pages;
    std::map<char32_t, Glyph> drawn; // 0: in place of what it lacks
    std::map<std::pair<int, int>, int> kernings;

    const Glyph& firstOf(std::u32string_view characters) const { // any that there is, if need be
        for (const char32_t character : characters)
            if (const auto found = drawn.find(character); found != drawn.end()) return found->second;
        return drawn.rbegin()->second;
    }
    std::optional<Glyph> createGlyph(char32_t character) override {
        auto found = drawn.find(character);
        if (found == drawn.end()) found = drawn.find(0);
        return found == drawn.end() ? std::nullopt : std::optional(found->second);
    }
};

} // namespace

BitmapFont readFontFile(const FileHandle& file) {
    try {
        return {std::make_unique<FileData>(file), true};
    } catch (const EngineRuntimeException& failure) {
        throw EngineRuntimeException("Error loading font file: " + file.path() + " (" + failure.what() + ")");
    }
}

} // namespace engine
