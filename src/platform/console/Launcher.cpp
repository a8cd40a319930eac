#include "platform/console/Launcher.h"

#include "platform/compat/LogManager.h"
#include "platform/console/ConsoleApplication.h"
#include "platform/console/ConsoleOGL20.h"
#include "platform/console/Controller.h"
#include "platform/host/Window.h"

#include <algorithm>
#include <chrono>
#include <thread>

namespace platform {

namespace {

// Steps that are stated per frame are right at 60 frames a second; a faster screen must not hurry them.
class FrameLimit {
public:
    void wait() {
        next = std::max(next + std::chrono::microseconds(16'667), Clock::now());
        std::this_thread::sleep_until(next);
    }

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point next = Clock::now();
};

void play(engine::ApplicationListener& listener, Window& window) {
    ConsoleOGL20 gl;
    ConsoleApplication application(listener, window, gl);
    application.initialize();
    FrameLimit limit;
    if (!application.runFrame()) return;
    compat::LogManager::obtainLogger().logInfo("The first frame is on the screen");
    while (application.runFrame()) limit.wait();
}

} // namespace

int Launcher::main(engine::ApplicationListener& game) {
    const compat::Logger logger = compat::LogManager::obtainLogger();
    try {
        Window window("Quillmarn");
        Controller::detect();
        play(game, window);
        return 0;
    } catch (const std::exception& error) {
        logger.logError(error.what());
        return 1;
    }
}

} // namespace platform
