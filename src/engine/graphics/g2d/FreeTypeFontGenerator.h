#pragma once
// Makes fonts of any size from a TrueType or OpenType file. Characters are drawn when a text first asks for
// them.
#include "engine/graphics/Color.h"
#include "engine/graphics/g2d/BitmapFont.h"

#include <memory>

namespace engine {

class FileHandle;

struct FreeTypeFontParameter {
    int size = 16;       // pixels
    bool integer = true; // glyphs stand on whole pixels: sharp, but text that moves slowly jerks
    float borderWidth = 0;
    Color borderColor = Color::BLACK;
    int shadowOffsetX = 0, shadowOffsetY = 0; // to the right and down; none when both are 0
    Color shadowColor{0, 0, 0, 0.75f};
};

class FreeTypeFontGenerator {
public:
    // Fails with an EngineRuntimeException when there is no such file or it is no font with capital letters.
    explicit FreeTypeFontGenerator(const FileHandle& file);

    BitmapFont generateFont(const FreeTypeFontParameter& parameter) const;

private:
    struct Face;
    class Data;
    std::shared_ptr<const Face> face; // the fonts share it
};

} // namespace engine
