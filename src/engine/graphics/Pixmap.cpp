#include "engine/graphics/Pixmap.h"

#include "engine/FileHandle.h"
#include "engine/GL20.h"
#include "engine/utils/EngineRuntimeException.h"

#include <algorithm>
#include <array>

namespace engine {

namespace {

constexpr uint32_t MAX_SIZE = 16384; // of a side

constexpr std::array<std::string_view, 10> FORMAT_NAMES{
    "Alpha",  "Intensity", "LuminanceAlpha", "RGB565",    "RGBA4444",
    "RGB888", "RGBA8888",  "ETC2_RGB",       "ETC2_RGBA", "ETC2_RGB_A1"};
constexpr std::array FORMAT_CODES{1, 1, 2, 5, 6, 3, 4, 37492, 37496, 37494};

Format inMemory(Format format) { return format == Format::RGBA8888 ? format : Format::RGB888; }

// Bytes of an image, in 64 bits so that no size in a file can wrap. ETC2 packs blocks of 4 × 4.
uint64_t imageSize(uint64_t width, uint64_t height, Format format) {
    const uint64_t blocks = ((width + 3) / 4) * ((height + 3) / 4);
    switch (format) {
    case Format::RGB888: return width * height * 3;
    case Format::RGBA8888: return width * height * 4;
    case Format::ETC2_RGB:
    case Format::ETC2_RGB_A1: return blocks * 8;
    case Format::ETC2_RGBA: return blocks * 16;
    default: return 0; // no image is stored so
    }
}

} // namespace

Format formatFromName(std::string_view name) {
    const auto found = std::ranges::find(FORMAT_NAMES, name);
    if (found == FORMAT_NAMES.end()) throw std::invalid_argument(std::string(name));
    return Format(found - FORMAT_NAMES.begin());
}

int toNative2DPixmapFormat(Format format) { return FORMAT_CODES[int(format)]; }

Format fromNative2DPixmapFormat(int code) {
    const auto found = std::ranges::find(FORMAT_CODES, code);
    if (found == FORMAT_CODES.end())
        throw EngineRuntimeException("Unknown Native2DPixmap Format: " + std::to_string(code));
    return Format(found - FORMAT_CODES.begin());
}

Pixmap::Pixmap(int width, int height, Format wanted)
    : width(width), height(height), format(inMemory(wanted)), pixels(imageSize(width, height, format)) {}

Pixmap::Pixmap(const FileHandle& file) {
    const auto fail = [&](const char* reason) {
        throw EngineRuntimeException("Couldn't load file: " + file.path() + " (" + reason + ")");
    };
    const std::optional<std::string> bytes = file.readBytes();
    if (!bytes) fail("no such file");

    // KTX 1.1: identifier, byte order, then words; the first image of the first level is ours.
    constexpr size_t ENDIANNESS = 12, FORMAT = 28, WIDTH = 36, HEIGHT = 40, KEY_VALUE_SIZE = 60, HEADER = 64;
    if (bytes->size() < HEADER + 4) fail("too short");
    const bool bigEndian = (*bytes)[ENDIANNESS] == 4;
    const auto word = [&](size_t at) {
        uint32_t value = 0;
        for (int i = 0; i < 4; ++i) value = value << 8 | uint8_t((*bytes)[at + (bigEndian ? i : 3 - i)]);
        return value;
    };
    const uint64_t imageAt = HEADER + uint64_t(word(KEY_VALUE_SIZE)) + 4;
    if (imageAt > bytes->size()) fail("too short");

    const uint32_t w = word(WIDTH), h = word(HEIGHT);
    if (!std::ranges::count(FORMAT_CODES, int(word(FORMAT)))) fail("unknown format");
    format = fromNative2DPixmapFormat(int(word(FORMAT)));
    const uint64_t size = imageSize(w, h, format);
    if (size == 0 || w > MAX_SIZE || h > MAX_SIZE) fail("unknown format or size");
    if (word(imageAt - 4) != size || size > bytes->size() - imageAt) fail("the image is cut off");
    width = int(w);
    height = int(h);
    const auto* image = reinterpret_cast<const uint8_t*>(bytes->data()) + imageAt; // copied in one go
    pixels.assign(image, image + size);
}

int Pixmap::getGLFormat() const {
    return isCompressed() ? toNative2DPixmapFormat(format) : format == Format::RGB888 ? gl::RGB : gl::RGBA;
}

void Pixmap::convertInPlace(Format target) {
    if (isCompressed() || inMemory(target) == format) return;
    Pixmap converted(width, height, target);
    converted.drawPixmapAt(*this, 0, 0, Blending::None);
    *this = std::move(converted);
}

void Pixmap::fill(const Color& color) {
    const uint32_t rgba = color.toRgba8888();
    for (size_t i = 0; i < pixels.size(); ++i)
        pixels[i] = uint8_t(rgba >> (24 - 8 * (i % getBytesPerPixel())));
}

void Pixmap::drawPixmapAt(const Pixmap& source, int x, int y, Blending blending) {
    if (isCompressed() || source.isCompressed())
        throw EngineRuntimeException("Compressed images cannot be drawn into one another");
    const int sourceBytes = source.getBytesPerPixel(), bytes = getBytesPerPixel();
    const int left = std::max(x, 0), right = std::min(x + source.width, width);
    for (int row = std::max(y, 0); row < std::min(y + source.height, height); ++row) {
        for (int column = left; column < right; ++column) {
            const uint8_t* from =
                &source.pixels[((row - y) * size_t(source.width) + column - x) * sourceBytes];
            uint8_t* to = &pixels[(row * size_t(width) + column) * bytes];
            const int alpha = sourceBytes == 4 ? from[3] : 255;
            const int share = blending == Blending::None ? 255 : alpha;
            for (int c = 0; c < 3; ++c) to[c] = uint8_t(to[c] + share * (from[c] - to[c]) / 255);
            if (bytes == 4)
                to[3] = uint8_t(blending == Blending::None ? alpha
                                                           : (255 * (alpha + to[3]) - alpha * to[3]) / 255);
        }
    }
}

} // namespace engine
