#pragma once
#include "compat/LogManager.h"
#include "compat/Timer.h"
#include "engine/Engine.h"

namespace engine {

// Called every frame, it logs the frame rate once a second.
class FPSLogger {
public:
    void log() {
        const int64_t now = compat::timer::nanoTime();
        if (now - startTime <= 1'000'000'000) return;
        compat::LogManager::obtainLogger().logInfo("FPSLogger: fps: " +
                                                   std::to_string(Engine::graphics->framesPerSecond()));
        startTime = now;
    }

private:
    int64_t startTime = compat::timer::nanoTime();
};

} // namespace engine
