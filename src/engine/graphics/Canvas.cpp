#include "engine/graphics/Canvas.h"

#include "compat/LogManager.h"
#include "engine/Engine.h"
#include "engine/GL20.h"
#include "engine/graphics/Pixmap.h"

namespace engine {

Canvas::Canvas(int width, int height)
    : texture(std::make_shared<Texture>(Pixmap(width, height, Format::RGBA8888))) {
    texture->setFilter(TextureFilter::Linear, TextureFilter::Linear);
    texture->bind();
    if (painter) canvas = painter->createCanvas();
    if (!isUsable()) compat::LogManager::obtainLogger().logInfo("Paints on nothing but the screen");
}

Canvas::~Canvas() {
    if (isUsable() && painter) painter->deleteCanvas(canvas);
}

void Canvas::begin(bool glows) {
    GL20& gl = *Engine::gl;
    painter->paintOn(canvas);
    gl.glViewport(0, 0, texture->getWidth(), texture->getHeight());
    gl.glClearColor(0, 0, 0, 0);
    gl.glClear(gl::COLOR_BUFFER_BIT);
    gl.glClearColor(0, 0, 0, 1);
    painter->blendOnCanvas(gl::SRC_ALPHA, glows ? gl::ONE : gl::ONE_MINUS_SRC_ALPHA);
}

void Canvas::end() { painter->paintOn(0); }

} // namespace engine
