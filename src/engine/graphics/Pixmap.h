#pragma once
// An image in memory, its first row on top.
#include "engine/graphics/Color.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <utility>

namespace engine {

class FileHandle;

// An image in memory is RGBA8888, compressed as GL takes it, or RGB888 in place of any other format.
enum class Format {
    Alpha,
    Intensity,
    LuminanceAlpha,
    RGB565,
    RGBA4444,
    RGB888,
    RGBA8888,
    ETC2_RGB,
    ETC2_RGBA,
    ETC2_RGB_A1
};

Format formatFromName(std::string_view name); // fails for an unknown name
// The numbers that stand for formats in image files.
int toNative2DPixmapFormat(Format format);
Format fromNative2DPixmapFormat(int code);

enum class Blending { None, SourceOver };

class Pixmap {
public:
    Pixmap(int width, int height, Format format); // all zero
    // Reads an image of the bundle: KTX 1.1 whatever its name ends in. Fails with "Couldn't load file: ...".
    explicit Pixmap(const FileHandle& file);
    // The width and height, read from the file's head alone. Fails as the constructor does.
    static std::pair<int, int> readSize(const FileHandle& file);

    int getWidth() const { return width; }
    int getHeight() const { return height; }
    Format getFormat() const { return format; }
    bool isCompressed() const { return format > Format::RGBA8888; }
    int getBytesPerPixel() const { return format == Format::RGBA8888 ? 4 : 3; } // of an uncompressed image
    int getGLFormat() const;
    std::span<uint8_t> getPixels() {
        return {reinterpret_cast<uint8_t*>(&bytes[start]), bytes.size() - start};
    }
    std::span<const uint8_t> getPixels() const { return const_cast<Pixmap*>(this)->getPixels(); }

    void convertInPlace(Format target); // leaves a compressed image as it is
    void fill(const Color& color);
    void drawPixmapAt(const Pixmap& source, int x, int y, Blending blending = Blending::SourceOver);

private:
    int width, height;
    Format format;
    // The pixels. Those of a file still have the file's head before them, as copying them out takes time.
    std::string bytes;
    size_t start = 0; // where the pixels begin
};

} // namespace engine
