#pragma once
// Makes fonts of any size from a TrueType or OpenType file.
#include "engine/graphics/Color.h"
#include "engine/graphics/g2d/BitmapFont.h"

#include <memory>
#include <vector>

namespace engine {

class FileHandle;
class PixmapPacker;

// How hard outlines are pulled onto whole pixels: by the font's own hints, or by the automatic ones.
enum class Hinting { None, Slight, Medium, Full, AutoSlight, AutoMedium, AutoFull };

struct FreeTypeFontParameter {
    static std::string defaultCharacters(); // Latin-1 and the euro sign

    int size = 16;     // pixels
    bool mono = false; // no shades at the edges
    Hinting hinting = Hinting::AutoMedium;
    Color color = Color::WHITE;
    float gamma = 1.8f;  // above 1 letters get thinner
    int renderCount = 2; // above 1 letters get heavier
    float borderWidth = 0;
    Color borderColor = Color::BLACK;
    bool borderStraight = false; // corners are not rounded
    float borderGamma = 1.8f;
    int shadowOffsetX = 0, shadowOffsetY = 0; // to the right and down; none when both are 0
    Color shadowColor{0, 0, 0, 0.75f};
    int spaceX = 0, spaceY = 0;                   // more room between letters, and between lines
    std::string characters = defaultCharacters(); // drawn as the font is made
    bool kerning = true;
    std::shared_ptr<PixmapPacker> packer; // shared with other fonts; none: pages of its own
    int pageSize = 512; // greatest side of its own pages; a letter that does not fit is left out
    bool flip = false;  // y grows downwards
    bool genMipMaps = false;
    TextureFilter minFilter = TextureFilter::Nearest, magFilter = TextureFilter::Nearest;
    bool incremental = false; // characters that `characters` lacks are drawn when a text first asks for them
};

class FreeTypeFontGenerator {
public:
    // Fails with an EngineRuntimeException when there is no such file or it is no font with capital letters.
    explicit FreeTypeFontGenerator(const FileHandle& file);

    // Needs no GL. Fails when the file has nothing of that size. A character that it lacks comes from the
    // first of the substitutes that has it; the font's sign for what it lacks stands for one that none has.
    BitmapFont generateFont(const FreeTypeFontParameter& parameter,
                            const std::vector<FreeTypeFontGenerator>& substitutes = {}) const;
    int scaleForPixelHeight(int height) const; // the size at which letters, tails and all, are that high

private:
    struct Face;
    class Data;
    std::shared_ptr<const Face> face; // the fonts share it
};

} // namespace engine
