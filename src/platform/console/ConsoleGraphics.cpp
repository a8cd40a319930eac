#include "platform/console/ConsoleGraphics.h"

#include "compat/Timer.h"
#include "engine/GL20.h"
#include "platform/host/Display.h"

#include <utility>

namespace platform {

ConsoleGraphics::ConsoleGraphics(Display& display) : display(display), lastTime(compat::timer::nanoTime()) {}

int ConsoleGraphics::getWidth() const { return display.getWidth(); }
int ConsoleGraphics::getHeight() const { return display.getHeight(); }
void ConsoleGraphics::setVerticalSync(bool isOn) { display.setVerticalSync(isOn); }

void ConsoleGraphics::queueTextureDelete(int texture) {
    if (texture == 0) return;
    std::lock_guard lock(deleteLock);
    pendingTextureDeletes.push_back(texture);
}

void ConsoleGraphics::updateTime() {
    const int64_t now = compat::timer::nanoTime();
    deltaTime = float(now - lastTime) / 1e9f;
    lastTime = now;
    if (now - frameStart >= 1'000'000'000) {
        fps = std::exchange(frames, 0);
        frameStart = now;
    }
    ++frames;
    ++frameId;

    std::lock_guard lock(deleteLock);
    for (int texture : std::exchange(pendingTextureDeletes, {})) engine::Engine::gl->glDeleteTexture(texture);
}

} // namespace platform
