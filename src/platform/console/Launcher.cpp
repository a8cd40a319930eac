#include "platform/console/Launcher.h"

#include "compat/LogManager.h"
#include "compat/WorkerPool.h"
#include "engine/graphics/Pixmap.h"
#include "platform/console/ConsoleApplication.h"
#include "platform/console/ConsoleApplicationConfiguration.h"
#include "platform/console/ConsoleOGL20.h"
#include "platform/console/ConsoleSave.h"
#include "platform/console/DisplayConfig.h"
#include "platform/console/SplashVidController.h"
#include "platform/host/ConsoleAudio.h"
#include "platform/host/Controller.h"
#include "platform/host/Window.h"

#include <SDL.h>
#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <clocale>
#include <csignal>
#include <cstdlib>
#include <stdexcept>
#include <string>
#include <thread>

namespace platform {

namespace {

// Steps that are stated per frame must not be hurried by a faster screen.
class FrameLimit {
public:
    explicit FrameLimit(int framesPerSecond) : length(1'000'000 / framesPerSecond) {}

    void wait() {
        next = std::max(next + length, Clock::now());
        std::this_thread::sleep_until(next);
    }

private:
    using Clock = std::chrono::steady_clock;
    const std::chrono::microseconds length;
    Clock::time_point next = Clock::now();
};

void showIcon(Window& window) {
    const engine::FileHandle file = engine::Engine::files->internalFile("images/icon.png");
    if (!file.exists()) return;
    try {
        engine::Pixmap icon(file);
        icon.convertInPlace(engine::Format::RGBA8888);
        if (!icon.isCompressed()) window.setIcon(icon.getWidth(), icon.getHeight(), icon.getPixels().data());
    } catch (const std::exception& problem) { // the game can be played without it
        compat::LogManager::obtainLogger().logError(problem.what());
    }
}

void play(const char* what, engine::ApplicationListener& listener, Window& window, engine::Audio& audio,
          FrameLimit limit) {
    ConsoleOGL20 gl;
    ConsoleApplication application(listener, window, gl, audio);
    application.initialize();
    showIcon(window); // files can be read from here on
    if (!application.runFrame()) return;
    compat::LogManager::obtainLogger().logInfo(std::string(what) + " is on the screen");
    while (application.runFrame()) limit.wait();
}

// Fails where the game cannot be played; else locks the player's folder and has the log written there.
void moveIn() {
    const std::string bundle = ConsoleFiles::findBundle(), folder = ConsoleSave::documentsRoot();
    if (!ConsoleFiles(bundle).exists("contents.txt", engine::FileType::Internal))
        throw std::runtime_error("The game's pictures, sounds and texts are not in " + bundle + ".");
    if (!ConsoleSave::lockFolder()) throw std::runtime_error("Another game is running in " + folder + ".");
    compat::LogManager::logToFile(folder + "log.txt");
}

ConsoleApplicationConfiguration configure(const DisplayConfig& display) {
    return {.width = display.width,
            .height = display.height,
            .fullscreen = display.isFullscreen,
            .vsyncEnabled = display.vsync,
            .title = "Quillmarn",
            .resizable = false,
            .foregroundFps = display.framesPerSecond()};
}

WindowMode modeOf(const ConsoleApplicationConfiguration& config, bool coversDesktop) {
    using enum WindowMode::Kind;
    const WindowMode::Kind windowed = coversDesktop ? WHOLE_DESKTOP : FRAMED;
    return {config.width, config.height, config.fullscreen ? FULL_SCREEN : windowed, config.vsyncEnabled};
}

// If standard input, output or error was closed at the start, the next file or connection would get its
// number, and with it whatever a library prints.
void occupyStandardDescriptors() {
    int descriptor;
    do descriptor = open("/dev/null", O_RDWR);
    while (descriptor >= 0 && descriptor <= STDERR_FILENO);
    close(descriptor);
}

// However the game is made to leave, it saves first.
void prepareToLeave() {
    std::signal(SIGPIPE, SIG_IGN); // whoever read the log has gone
    std::signal(SIGXFSZ, SIG_IGN); // a file may grow no more: its write fails, as on a full disk
    // SIGHUP: the terminal was closed. SDL takes SIGTERM as a wish to leave.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    compat::WorkerPool::finish(); // constructs the pool now, so that it outlives the step below
    // Xlib ends the program by itself when the display goes; the game is saved even then.
    std::atexit([] {
        ConsoleApplication::saveBeforeTheEnd();
        compat::WorkerPool::finish();
        if (engine::Engine::app) std::_Exit(1); // the music's thread must not meet what libraries clear away
    });
}

// Shows a failure to those who started the game without a terminal. With SDL_VIDEODRIVER set there may be
// nobody to close the message.
void showError(const char* what) {
    if (isatty(STDERR_FILENO) || SDL_getenv("SDL_VIDEODRIVER")) return;
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Quillmarn", what, nullptr);
}

} // namespace

int Launcher::main(engine::ApplicationListener& game) {
    const compat::Logger logger = compat::LogManager::obtainLogger();
    try {
        std::setlocale(LC_CTYPE, "C.UTF-8"); // or Xlib may read an input method's letters without end
        occupyStandardDescriptors();
        prepareToLeave();
        moveIn();
        const DisplayConfig display = DisplayConfig::readConfig();
        logger.logInfo("Display: " + display.toString());
        const ConsoleApplicationConfiguration config = configure(display);
        const FrameLimit limit(config.foregroundFps);
        Window window(config.title, modeOf(config, display.wfs));
        ConsoleAudio audio;
        window.onAway = [&](bool isAway) { isAway ? audio.pauseAudioDevice() : audio.resumeAudioDevice(); };
        window.onFocus = [&](bool hasFocus) { audio.setFocus(hasFocus); };
        Controller::detect();

        ConsoleSave::deleteUnfinished();
        SplashVidController splash;
        play("The opening", splash, window, audio, limit);
        if (!window.isCloseRequested()) play("The game", game, window, audio, limit);
        return 0;
    } catch (const std::exception& error) {
        logger.logError(error.what());
        showError(error.what());
        return 1;
    }
}

} // namespace platform
