#include "engine/graphics/Texture.h"

#include "compat/LogManager.h"
#include "engine/FileHandle.h"
#include "engine/GL20.h"
#include "engine/graphics/Pixmap.h"
#include "engine/utils/EngineRuntimeException.h"

#include <utility>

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

// Where there are no mipmaps to choose from, GL would draw black or refuse the filter.
float glValueOf(TextureFilter filter, bool hasMipMaps) {
    return float(FILTERS[int(isMipMap(filter) && !hasMipMaps ? TextureFilter::Linear : filter)].glValue);
}

// The endings of containers that we have no reader for.
constexpr std::pair<std::string_view, const char*> REFUSALS[] = {{".cim", "Couldn't read Pixmap from file '"},
                                                                 {".etc1", "Couldn't load pkm file '"},
                                                                 {".zktx", "Couldn't load zktx file '"}};

Pixmap readOrClear(const FileHandle& file, std::optional<Format> format) {
    try {
        for (const auto& [ending, refusal] : REFUSALS)
            if (file.path().ends_with(ending)) throw EngineRuntimeException(refusal + file.path() + "'");
        Pixmap image(file);
        if (format) image.convertInPlace(*format);
        return image;
    } catch (const EngineRuntimeException& error) {
        compat::LogManager::obtainLogger().logError(error.what());
        return Pixmap(1, 1, Format::RGBA8888);
    }
}

} // namespace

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

Texture::~Texture() {
    if (glHandle != 0 && Engine::graphics) Engine::graphics->queueTextureDelete(glHandle);
}

void Texture::load(const Pixmap& image) {
    width = image.getWidth();
    height = image.getHeight();
    const auto pixels = image.getPixels();
    bind();
    Engine::gl->glPixelStorei(gl::UNPACK_ALIGNMENT, 1);
    if (image.isCompressed())
        Engine::gl->glCompressedTexImage2D(gl::TEXTURE_2D, 0, image.getGLFormat(), width, height, 0,
                                           int(pixels.size()), pixels.data());
    else
        Engine::gl->glTexImage2D(gl::TEXTURE_2D, 0, image.getGLFormat(), width, height, 0,
                                 image.getGLFormat(), gl::UNSIGNED_BYTE, pixels.data());
    hasMipMaps = useMipMaps && !image.isCompressed();
    if (hasMipMaps) Engine::gl->glGenerateMipmap(gl::TEXTURE_2D);
    setFilter(minFilter, magFilter);
    setWrap(uWrap, vWrap);
    Engine::gl->glBindTexture(gl::TEXTURE_2D, 0);
}

void Texture::drawPixmap(const Pixmap& image, int x, int y) {
    bind();
    Engine::gl->glPixelStorei(gl::UNPACK_ALIGNMENT, 1);
    Engine::gl->glTexSubImage2D(gl::TEXTURE_2D, 0, x, y, image.getWidth(), image.getHeight(),
                                image.getGLFormat(), gl::UNSIGNED_BYTE, image.getPixels().data());
    if (hasMipMaps) Engine::gl->glGenerateMipmap(gl::TEXTURE_2D);
}

void Texture::setFilter(TextureFilter min, TextureFilter mag) {
    minFilter = min;
    magFilter = mag;
    bind();
    Engine::gl->glTexParameterf(gl::TEXTURE_2D, gl::TEXTURE_MIN_FILTER, glValueOf(min, hasMipMaps));
    Engine::gl->glTexParameterf(gl::TEXTURE_2D, gl::TEXTURE_MAG_FILTER, glValueOf(mag, false));
}

void Texture::setWrap(TextureWrap u, TextureWrap v) {
    uWrap = u;
    vWrap = v;
    bind();
    Engine::gl->glTexParameterf(gl::TEXTURE_2D, gl::TEXTURE_WRAP_S, float(u));
    Engine::gl->glTexParameterf(gl::TEXTURE_2D, gl::TEXTURE_WRAP_T, float(v));
}

void Texture::bind() const { Engine::gl->glBindTexture(gl::TEXTURE_2D, glHandle); }

void Texture::dispose() {
    if (glHandle != 0) Engine::gl->glDeleteTexture(std::exchange(glHandle, 0));
}

} // namespace engine
