#include "engine/graphics/Pixmap.h"

#include "engine/FileHandle.h"
#include "engine/GL20.h"
#include "engine/utils/EngineRuntimeException.h"

#include <algorithm>
#include <array>

namespace engine {

namespace {

constexpr uint32_t MAX_SIZE = 16384; // pixels along a side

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
    default: return 0; // no image is stored in another format
    }
}

[[noreturn]] void refuse(const FileHandle& file, const char* reason) {
    throw EngineRuntimeException("Couldn't load file: " + file.path() + " (" + reason + ")");
}

// A number of four bytes in a KTX 1.1 file, in the byte order that the file's head names.
uint32_t wordAt(std::string_view ktx, size_t at) {
    constexpr size_t ENDIANNESS = 12;
    const bool bigEndian = ktx[ENDIANNESS] == 4;
    uint32_t value = 0;
    for (int i = 0; i < 4; ++i) value = value << 8 | uint8_t(ktx[at + (bigEndian ? i : 3 - i)]);
    return value;
}

struct Head {
    static constexpr size_t FORMAT = 28, WIDTH = 36, HEIGHT = 40, KEY_VALUE_SIZE = 60, SIZE = 68;

    Head(const FileHandle& file, const std::optional<std::string>& ktx) {
        if (!ktx) refuse(file, "no such file");
        if (ktx->size() < SIZE) refuse(file, "too short");
        if (!std::ranges::count(FORMAT_CODES, int(wordAt(*ktx, FORMAT)))) refuse(file, "unknown format");
        format = fromNative2DPixmapFormat(int(wordAt(*ktx, FORMAT)));
        width = wordAt(*ktx, WIDTH);
        height = wordAt(*ktx, HEIGHT);
        imageAt = SIZE + uint64_t(wordAt(*ktx, KEY_VALUE_SIZE));
        if (imageSize(width, height, format) == 0 || width > MAX_SIZE || height > MAX_SIZE)
            refuse(file, "unknown format or size");
    }

    Format format;
    uint32_t width, height;
    uint64_t imageAt;
};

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
    : width(width), height(height), format(inMemory(wanted)), bytes(imageSize(width, height, format), 0) {}

Pixmap::Pixmap(const FileHandle& file) {
    std::optional<std::string> contents = file.readBytes();
    const Head head(file, contents);
    if (head.imageAt > contents->size()) refuse(file, "too short");
    const uint64_t size = imageSize(head.width, head.height, head.format);
    if (wordAt(*contents, head.imageAt - 4) != size || size > contents->size() - head.imageAt)
        refuse(file, "the image is cut off");
    width = int(head.width);
    height = int(head.height);
    format = head.format;
    start = head.imageAt;
    bytes = std::move(*contents);
    bytes.resize(start + size);
}

std::pair<int, int> Pixmap::readSize(const FileHandle& file) {
    const Head head(file, Engine::files->readStart(file.path(), file.type(), Head::SIZE));
    return {head.width, head.height};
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
    const auto pixels = getPixels();
    size_t done = std::min<size_t>(getBytesPerPixel(), pixels.size());
    for (size_t i = 0; i < done; ++i) pixels[i] = uint8_t(rgba >> (24 - 8 * i));
    for (; done < pixels.size(); done *= 2)
        std::copy_n(pixels.data(), std::min(done, pixels.size() - done), &pixels[done]);
}

void Pixmap::drawPixmapAt(const Pixmap& source, int x, int y, Blending blending) {
    if (isCompressed() || source.isCompressed())
        throw EngineRuntimeException("Compressed images cannot be drawn into one another");
    const int sourceBytes = source.getBytesPerPixel(), ownBytes = getBytesPerPixel();
    const int left = std::max(x, 0), right = std::min(x + source.width, width);
    for (int row = std::max(y, 0); row < std::min(y + source.height, height); ++row) {
        for (int column = left; column < right; ++column) {
            const uint8_t* from =
                &source.getPixels()[((row - y) * size_t(source.width) + column - x) * sourceBytes];
            uint8_t* to = &getPixels()[(row * size_t(width) + column) * ownBytes];
            const int alpha = sourceBytes == 4 ? from[3] : 255;
            const int share = blending == Blending::None ? 255 : alpha;
            for (int c = 0; c < 3; ++c) to[c] = uint8_t(to[c] + share * (from[c] - to[c]) / 255);
            if (ownBytes == 4)
                to[3] = uint8_t(blending == Blending::None ? alpha
                                                           : (255 * (alpha + to[3]) - alpha * to[3]) / 255);
        }
    }
}

} // namespace engine
