#include "platform/console/Launcher.h"

#include "compat/LogManager.h"
#include "compat/WorkerPool.h"
#include "platform/console/ConsoleApplication.h"
#include "platform/console/ConsoleOGL20.h"
#include "platform/console/ConsoleSave.h"
#include "platform/console/Controller.h"
#include "platform/console/SplashVidController.h"
#include "platform/host/ConsoleAudio.h"
#include "platform/host/Window.h"

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <string>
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

void play(const char* what, engine::ApplicationListener& listener, Display& display, engine::Audio& audio) {
    ConsoleOGL20 gl;
    ConsoleApplication application(listener, display, gl, audio);
    application.initialize();
    if (!application.runFrame()) return;
    compat::LogManager::obtainLogger().logInfo(std::string(what) + " is on the screen");
    for (FrameLimit limit; application.runFrame();) limit.wait();
}

// However the game is made to leave, it saves first.
void prepareToLeave() {
    std::signal(SIGPIPE, SIG_IGN); // whoever read the log has gone
    // The terminal was closed; SDL takes the other signal as a wish to leave.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    compat::WorkerPool::finish(); // exists from now on, and so until after the last call
    // Xlib exits by itself when the display goes.
    std::atexit([] {
        ConsoleApplication::saveBeforeTheEnd();
        compat::WorkerPool::finish();
    });
}

} // namespace

int Launcher::main(engine::ApplicationListener& game) {
    const compat::Logger logger = compat::LogManager::obtainLogger();
    try {
        prepareToLeave();
        Window window("Quillmarn");
        ConsoleAudio audio;
        window.onAway = [&](bool isAway) { isAway ? audio.pauseAudioDevice() : audio.resumeAudioDevice(); };
        window.onFocus = [&](bool hasFocus) { audio.setFocus(hasFocus); };
        Controller::detect();

        ConsoleSave::deleteUnfinished();
        SplashVidController splash;
        play("The opening", splash, window, audio);
        if (!window.isCloseRequested()) play("The game", game, window, audio);
        return 0;
    } catch (const std::exception& error) {
        logger.logError(error.what());
        return 1;
    }
}

} // namespace platform
