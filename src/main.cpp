#include "engine/Engine.h"
#include "engine/GL20.h"
#include "platform/console/Launcher.h"

#include <cmath>

namespace {
// Stands in until there is a game: a screen that breathes.
struct Dawn : engine::ApplicationListener {
    void create() override {}
    void render() override {
        time += engine::Engine::graphics->frameDelta();
        const float light = 0.5f + 0.5f * std::sin(time);
        engine::Engine::gl->glClearColor(0.1f + 0.2f * light, 0.1f, 0.2f, 1);
        engine::Engine::gl->glClear(engine::gl::COLOR_BUFFER_BIT);
    }
    float time = 0;
};
} // namespace

int main() {
    Dawn game;
    return platform::Launcher::main(game);
}
