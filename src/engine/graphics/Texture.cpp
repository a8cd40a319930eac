#include "engine/graphics/Texture.h"

#include "compat/LogManager.h"
#include "engine/FileHandle.h"
#include "engine/GL20.h"
#include "engine/graphics/Pixmap.h"
#include "engine/utils/EngineRuntimeException.h"

#include <utility>

namespace engine {

namespace {

Pixmap readOrClear(const FileHandle& file) {
    try {
        return Pixmap(file);
    } catch (const EngineRuntimeException& error) {
        compat::LogManager::obtainLogger().logError(error.what());
        return Pixmap(1, 1, Format::RGBA8888);
    }
}

int glFormat(const Pixmap& image) { return image.getFormat() == Format::RGB888 ? gl::RGB : gl::RGBA; }

} // namespace

Texture::Texture(const std::string& path) : Texture(Engine::files->internalFile(path)) {}
Texture::Texture(const FileHandle& file) : Texture(readOrClear(file)) {}
Texture::Texture(const Pixmap& image) : glHandle(Engine::gl->glGenTexture()) { load(image); }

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
        Engine::gl->glCompressedTexImage2D(gl::TEXTURE_2D, 0, int(image.getFormat()), width, height, 0,
                                           int(pixels.size()), pixels.data());
    else
        Engine::gl->glTexImage2D(gl::TEXTURE_2D, 0, glFormat(image), width, height, 0, glFormat(image),
                                 gl::UNSIGNED_BYTE, pixels.data());
    setFilter(minFilter, magFilter);
    setWrap(uWrap, vWrap);
}

void Texture::drawPixmap(const Pixmap& image, int x, int y) {
    bind();
    Engine::gl->glPixelStorei(gl::UNPACK_ALIGNMENT, 1);
    Engine::gl->glTexSubImage2D(gl::TEXTURE_2D, 0, x, y, image.getWidth(), image.getHeight(), glFormat(image),
                                gl::UNSIGNED_BYTE, image.getPixels().data());
}

void Texture::setFilter(TextureFilter min, TextureFilter mag) {
    minFilter = min;
    magFilter = mag;
    bind();
    Engine::gl->glTexParameterf(gl::TEXTURE_2D, gl::TEXTURE_MIN_FILTER, float(min));
    Engine::gl->glTexParameterf(gl::TEXTURE_2D, gl::TEXTURE_MAG_FILTER, float(mag));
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
