#pragma once
// Turns the window's pixels into those of the screen, which may have more of them.
#include "engine/Engine.h"
#include "engine/GL20.h"

namespace engine {

struct HdpiUtils {
    static void glViewport(int x, int y, int width, int height) {
        Engine::gl->glViewport(toBackBufferX(x), toBackBufferY(y), toBackBufferX(width),
                               toBackBufferY(height));
    }
    static int toBackBufferX(int x) {
        return int(int64_t{x} * Engine::graphics->getBackBufferWidth() / Engine::graphics->getWidth());
    }
    static int toBackBufferY(int y) {
        return int(int64_t{y} * Engine::graphics->getBackBufferHeight() / Engine::graphics->getHeight());
    }
};

} // namespace engine
