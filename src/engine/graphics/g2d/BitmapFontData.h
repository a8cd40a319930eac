#pragma once
// What a font knows of its characters. Glyphs are made when a text first asks for them.
#include <memory>
#include <optional>
#include <string_view>
#include <unordered_map>

namespace engine {

class Texture;

struct Glyph {
    char32_t id = 0;
    int page = 0;                       // the texture its picture lies on
    int width = 0, height = 0;          // of the picture; without one the glyph only takes room
    float u = 0, v = 0, u2 = 0, v2 = 0; // left, bottom, right, top
    int xoffset = 0, yoffset = 0;       // from the pen on the baseline to the picture's lower left corner
    int xadvance = 0;
};

// By itself the data of a font whose file could not be read: its texts take room and show nothing.
class BitmapFontData {
public:
    explicit BitmapFontData(int size = 16);
    virtual ~BitmapFontData() = default;

    // None for a character the font lacks. Glyphs stay where they are as long as the data lives.
    const Glyph* getGlyph(char32_t character);
    virtual const std::shared_ptr<Texture>& getTexture(int page);

    void setScale(float scale);
    bool isBreakChar(char32_t character) const { return breakChars.find(character) != breakChars.npos; }
    static bool isWhitespace(char32_t character) {
        return character == ' ' || character == '\n' || character == '\t' || character == '\r';
    }

    float scaleX = 1; // change it by setScale only; glyphs are measured without it, the rest with it
    float lineHeight, capHeight, spaceXadvance;
    bool markupEnabled = false;     // "[RED]", "[#rrggbbaa]" and "[]" colour the text, "[[" is a bracket
    std::u32string_view breakChars; // lines may also end after these

protected:
    virtual std::optional<Glyph> createGlyph(char32_t character);

private:
    std::unordered_map<char32_t, std::optional<Glyph>> glyphs; // also remembers what the font lacks
};

} // namespace engine
