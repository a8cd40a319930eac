#pragma once
// An image in memory, its first row on top.
#include "engine/graphics/Color.h"

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace engine {

class FileHandle;

// The numbers stand in image files. Compressed images are handed to GL as they are.
enum class Format { RGB888 = 3, RGBA8888 = 4, ETC2_RGB = 37492, ETC2_RGB_A1 = 37494, ETC2_RGBA = 37496 };

enum class Blending { None, SourceOver };

class Pixmap {
public:
    Pixmap(int width, int height, Format format); // all zero
    // Reads an image of the bundle: KTX 1.1 whatever its name ends in. Fails with "Couldn't load file: ...".
    explicit Pixmap(const FileHandle& file);

    int getWidth() const { return width; }
    int getHeight() const { return height; }
    Format getFormat() const { return format; }
    bool isCompressed() const { return format > Format::RGBA8888; }
    int getBytesPerPixel() const { return int(format); } // of an uncompressed image
    std::span<uint8_t> getPixels() { return pixels; }
    std::span<const uint8_t> getPixels() const { return pixels; }

    void fill(const Color& color);
    void drawPixmapAt(const Pixmap& source, int x, int y, Blending blending = Blending::SourceOver);

private:
    int width, height;
    Format format;
    std::vector<uint8_t> pixels;
};

} // namespace engine
