#include "engine/graphics/Texture.h"

#include "compat/LogManager.h"
#include "compat/WorkerPool.h"
#include "engine/FileHandle.h"
#include "engine/GL20.h"
#include "engine/graphics/Pixmap.h"
#include "engine/utils/EngineRuntimeException.h"

#include <algorithm>
#include <atomic>
#include <tuple>
#include <utility>
#include <vector>

namespace engine {

namespace {

constexpr struct {
    std::string_view name;
    int glValue;
} FILTERS[] = {{"Nearest", 0x2600},
               {"Linear", 0x2601},
               {"MipMap", 0x2703},
               {"MipMapNearestNearest", 0x2700},
               {"MipMapLinearNearest", 0x2701},
               {"MipMapNearestLinear", 0x2702},
               {"MipMapLinearLinear", 0x2703}};

// Without mipmaps a mipmap filter becomes Linear: GL would draw black or refuse it.
float glValueOf(TextureFilter filter, bool hasMipMaps) {
    return float(FILTERS[int(isMipMap(filter) && !hasMipMaps ? TextureFilter::Linear : filter)].glValue);
}

// The endings of image files that we have no reader for, and what the failure says.
constexpr std::pair<std::string_view, const char*> REFUSALS[] = {{".cim", "Couldn't read Pixmap from file '"},
                                                                 {".etc1", "Couldn't load pkm file '"},
                                                                 {".zktx", "Couldn't load zktx file '"}};

void requireReader(const FileHandle& file) {
    for (const auto& [ending, refusal] : REFUSALS)
        if (file.path().ends_with(ending)) throw EngineRuntimeException(refusal + file.path() + "'");
}

Pixmap readOrClear(const FileHandle& file, std::optional<Format> format) {
    try {
        requireReader(file);
        Pixmap image(file);
        if (format) image.convertInPlace(*format);
        return image;
    } catch (const EngineRuntimeException& error) {
        compat::LogManager::obtainLogger().logError(error.what());
        return Pixmap(1, 1, Format::RGBA8888);
    }
}

size_t bytesOf(const Texture& texture) { return size_t(texture.getWidth()) * texture.getHeight() * 4; }

std::vector<std::weak_ptr<Texture>> fetched; // textures on demand whose pixels are loaded
std::vector<std::weak_ptr<Texture>> expected;

// Bytes of expected textures: how much one frame uploads, and how much is read ahead at a time.
constexpr size_t MOST_TAKEN_OVER = 8 << 20, MOST_READ_AHEAD = 8 << 20;

} // namespace

// The pixels of a file. Another thread reads them, or the frame that needs them if it comes first.
struct Texture::Reading {
    const FileHandle file;
    const std::optional<Format> format;
    std::atomic<bool> isBegun = false;
    std::optional<Pixmap> image;
};

struct Texture::Source {
    FileHandle file;
    std::optional<Format> format;
    bool isFetched = false, isExpected = false;
    int64_t lastFrame = 0;                      // that drew or expected the texture
    std::shared_ptr<Reading> reading = nullptr; // while the pixels are read ahead
    compat::WorkerPool::Task task = {};

    void readAhead();
    Pixmap takePixels();
};

void Texture::Source::readAhead() {
    reading.reset(new Reading{file, format});
    task = compat::WorkerPool::run([awaited = std::weak_ptr(reading)] {
        const auto still = awaited.lock();
        if (still && !still->isBegun.exchange(true)) still->image = readOrClear(still->file, still->format);
    });
}

Pixmap Texture::Source::takePixels() {
    const auto ahead = std::exchange(reading, nullptr);
    if (ahead && ahead->isBegun.exchange(true)) {
        task.wait();
        if (ahead->image) return std::move(*ahead->image);
    }
    return readOrClear(file, format);
}

size_t Texture::budget = 224 << 20;

TextureFilter filterFromName(std::string_view name) {
    for (const auto& filter : FILTERS)
        if (filter.name == name) return TextureFilter(&filter - FILTERS);
    throw std::invalid_argument(std::string(name));
}

Texture::Texture(const std::string& path) : Texture(Engine::files->internalFile(path)) {}
Texture::Texture(const FileHandle& file, bool useMipMaps) : Texture(file, std::nullopt, useMipMaps) {}
Texture::Texture(const FileHandle& file, std::optional<Format> format, bool useMipMaps)
    : Texture(readOrClear(file, format), useMipMaps) {}
Texture::Texture(const Pixmap& image, bool useMipMaps)
    : glHandle(Engine::gl->glGenTexture()), useMipMaps(useMipMaps) {
    load(image);
}

Texture::Texture(std::unique_ptr<Source> from, bool useMipMaps)
    : source(std::move(from)), useMipMaps(useMipMaps) {
    requireReader(source->file);
    std::tie(width, height) = Pixmap::readSize(source->file);
    glHandle = Engine::gl->glGenTexture();
}

std::shared_ptr<Texture> Texture::onDemand(const FileHandle& file, std::optional<Format> format,
                                           bool useMipMaps) {
    try {
        return std::shared_ptr<Texture>(
            new Texture(std::make_unique<Source>(Source{file, format}), useMipMaps));
    } catch (const EngineRuntimeException&) {
        // The file cannot be read: this constructor logs why, and makes a clear pixel.
        return std::make_shared<Texture>(file, format, useMipMaps);
    }
}

Texture::~Texture() {
    if (glHandle != 0 && Engine::graphics) Engine::graphics->queueTextureDelete(glHandle);
}

void Texture::load(const Pixmap& image) {
    source = nullptr;
    width = image.getWidth();
    height = image.getHeight();
    bind();
    upload(image);
    Engine::gl->glBindTexture(gl::TEXTURE_2D, 0);
}

void Texture::upload(const Pixmap& image) {
    const auto pixels = image.getPixels();
    Engine::gl->glPixelStorei(gl::UNPACK_ALIGNMENT, 1);
    if (image.isCompressed())
        Engine::gl->glCompressedTexImage2D(gl::TEXTURE_2D, 0, image.getGLFormat(), image.getWidth(),
                                           image.getHeight(), 0, int(pixels.size()), pixels.data());
    else
        Engine::gl->glTexImage2D(gl::TEXTURE_2D, 0, image.getGLFormat(), image.getWidth(), image.getHeight(),
                                 0, image.getGLFormat(), gl::UNSIGNED_BYTE, pixels.data());
    hasMipMaps = useMipMaps && !image.isCompressed();
    if (hasMipMaps) Engine::gl->glGenerateMipmap(gl::TEXTURE_2D);
    sendParameters();
}

void Texture::drawPixmap(const Pixmap& image, int x, int y) {
    bind();
    source = nullptr; // or reading the file again would undo the change
    Engine::gl->glPixelStorei(gl::UNPACK_ALIGNMENT, 1);
    Engine::gl->glTexSubImage2D(gl::TEXTURE_2D, 0, x, y, image.getWidth(), image.getHeight(),
                                image.getGLFormat(), gl::UNSIGNED_BYTE, image.getPixels().data());
    if (hasMipMaps) Engine::gl->glGenerateMipmap(gl::TEXTURE_2D);
}

void Texture::setFilter(TextureFilter min, TextureFilter mag) {
    minFilter = min;
    magFilter = mag;
    sendParameters();
}

void Texture::setWrap(TextureWrap u, TextureWrap v) {
    uWrap = u;
    vWrap = v;
    sendParameters();
}

void Texture::sendParameters() const {
    if (source && !source->isFetched) return;
    Engine::gl->glBindTexture(gl::TEXTURE_2D, glHandle);
    Engine::gl->glTexParameterf(gl::TEXTURE_2D, gl::TEXTURE_MIN_FILTER, glValueOf(minFilter, hasMipMaps));
    Engine::gl->glTexParameterf(gl::TEXTURE_2D, gl::TEXTURE_MAG_FILTER, glValueOf(magFilter, false));
    Engine::gl->glTexParameterf(gl::TEXTURE_2D, gl::TEXTURE_WRAP_S, float(uWrap));
    Engine::gl->glTexParameterf(gl::TEXTURE_2D, gl::TEXTURE_WRAP_T, float(vWrap));
}

void Texture::bind() {
    Engine::gl->glBindTexture(gl::TEXTURE_2D, glHandle);
    if (!source) return;
    source->lastFrame = Engine::graphics->getFrameId();
    if (!source->isFetched) fetch();
}

void Texture::fetch() {
    makeRoom(bytesOf(*this));
    source->isFetched = true;
    source->isExpected = false;
    fetched.push_back(weak_from_this());
    upload(source->takePixels());
}

void Texture::expect() {
    if (!source) return;
    source->lastFrame = Engine::graphics->getFrameId(); // counts as drawn: others are released before it
    if (source->isFetched || std::exchange(source->isExpected, true)) return;
    // Textures that are gone leave the list here, or it would grow for ever while no frame is drawn.
    if (expected.size() == expected.capacity())
        std::erase_if(expected, [](const auto& entry) { return entry.expired(); });
    expected.push_back(weak_from_this());
}

void Texture::takeOverExpected() {
    size_t takenOver = 0, readAhead = 0;
    std::erase_if(expected, [&](const auto& entry) {
        const auto texture = entry.lock();
        if (!texture || !texture->source || texture->source->isFetched) return true;
        Source& awaited = *texture->source;
        const size_t bytes = bytesOf(*texture);
        if (awaited.reading && awaited.task.isFinished() && takenOver < MOST_TAKEN_OVER) {
            takenOver += bytes;
            texture->bind();
            return true;
        }
        if (!awaited.reading && (readAhead == 0 || readAhead + bytes <= MOST_READ_AHEAD)) awaited.readAhead();
        if (awaited.reading) readAhead += bytes;
        return false;
    });
}

void Texture::release() {
    Engine::gl->glDeleteTexture(std::exchange(glHandle, Engine::gl->glGenTexture()));
    source->isFetched = false;
}

void Texture::releaseAllOnDemand() {
    if (!Engine::gl) return;
    for (const auto& entry : std::exchange(expected, {}))
        if (const auto texture = entry.lock(); texture && texture->source) {
            texture->source->reading = nullptr;
            texture->source->isExpected = false;
        }
    for (const auto& entry : std::exchange(fetched, {}))
        if (const auto texture = entry.lock(); texture && texture->source) texture->release();
}

void Texture::makeRoom(size_t bytes) {
    std::vector<std::shared_ptr<Texture>> held;
    for (const auto& entry : std::exchange(fetched, {}))
        if (const auto texture = entry.lock(); texture && texture->source) {
            held.push_back(texture);
            bytes += bytesOf(*texture);
        }
    std::ranges::stable_sort(held, {}, [](const auto& texture) { return texture->source->lastFrame; });
    for (const auto& texture : held) {
        if (bytes > budget && texture->source->lastFrame + 1 < Engine::graphics->getFrameId()) {
            texture->release();
            bytes -= bytesOf(*texture);
        } else {
            fetched.push_back(texture);
        }
    }
}

void Texture::dispose() {
    source = nullptr;
    if (glHandle != 0) Engine::gl->glDeleteTexture(std::exchange(glHandle, 0));
}

} // namespace engine
