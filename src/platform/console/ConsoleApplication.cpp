#include "platform/console/ConsoleApplication.h"

#include "compat/LogManager.h"
#include "compat/WorkerPool.h"
#include "engine/GL20.h"
#include "platform/console/SystemPanels.h"
#include "platform/host/Alert.h"
#include "platform/host/Display.h"
#include "platform/host/Keyboard.h"
#include "platform/host/TextBox.h"

#include <malloc.h>

#include <random>
#include <utility>

namespace platform {

using engine::Engine;

namespace {
constexpr float LONGEST_FRAME = 0.25f; // seconds

std::vector<std::function<void()>> shutdownSteps;

// At the end one failure must not keep the rest from being saved.
void attempt(const std::function<void()>& step) {
    try {
        step();
    } catch (const std::exception& error) {
        compat::LogManager::obtainLogger().logErrorWithCause("While leaving: ", error);
    }
}
} // namespace

ConsoleApplication::ConsoleApplication(engine::ApplicationListener& listener, Display& display,
                                       engine::GL20& gl, engine::Audio& audio)
    : listener(listener), display(display), graphics(display) {
    // Left to itself the allocator carves pictures from its heap, whose holes never go back to the system.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    Engine::app = this;
    Engine::graphics = &graphics;
    Engine::gl = &gl;
    Engine::files = &files;
    Engine::input = &input;
    Engine::audio = &audio;
    Alert::setCanBeShown(true);
}

ConsoleApplication::~ConsoleApplication() {
    saveBeforeTheEnd(); // at once: a task may take long
    compat::WorkerPool::finish();
    saveBeforeTheEnd(); // what the tasks added
    saveProgress = nullptr;
    TextBox::finish();
    panels = nullptr;
    while (!shutdownSteps.empty()) {
        const auto step = std::move(shutdownSteps.back());
        shutdownSteps.pop_back();
        attempt(step);
    }
    if (isCreated) attempt([this] { listener.dispose(); });
    compat::WorkerPool::finish();
    graphics.updateTime(); // deletes the textures that went with the game
    Engine::forgetServices();
}

void ConsoleApplication::initialize() {
    listener.create();
    isCreated = true;
    Engine::gl->glClearColor(0, 0, 0, 1);
    Engine::gl->glClear(engine::gl::COLOR_BUFFER_BIT);
    graphics.updateTime(); // or the first frame would be dropped as too long
}

bool ConsoleApplication::runFrame() {
    display.processMessages();
    if (display.isCloseRequested()) requestExit();
    runPosted();
    if (!running) return false;

    graphics.updateTime();
    // The game was loading, and nothing may leap: no frame is drawn, and presses wait for the next one. After
    // several such frames in a row it is the machine that is slow, and time has to pass.
    const bool isLong = graphics.frameDelta() > LONGEST_FRAME;
    if (!isLong && !isSkipped) longFrames = 0;
    isSkipped = isLong && ++longFrames < 5;
    if (isSkipped) return true;
    graphics.shortenFrame(LONGEST_FRAME);

    input.processEvents();
    Engine::gl->glViewport(0, 0, display.getWidth(), display.getHeight()); // the window may have a new size
    listener.render();
    runSystemPanels();
    display.update();
    Keyboard::endFrame();
    return running;
}

void ConsoleApplication::runSystemPanels() {
    if (!SystemPanels::isNeeded()) return panels.reset();
    if (!panels) panels = std::make_unique<SystemPanels>();
    panels->runFrame();
}

void ConsoleApplication::postRunnable(std::function<void()> task) {
    std::lock_guard lock(runnablesLock);
    runnables.push_back(std::move(task));
}

void ConsoleApplication::runPosted() {
    std::vector<std::function<void()>> tasks;
    {
        std::lock_guard lock(runnablesLock);
        tasks.swap(runnables);
    }
    for (const auto& task : tasks) task(); // without the lock: a task may post another
}

void ConsoleApplication::onShutdown(std::function<void()> step) { shutdownSteps.push_back(std::move(step)); }

void ConsoleApplication::saveBeforeTheEnd() {
    Alert::setCanBeShown(false);
    if (saveProgress) attempt(saveProgress);
}

void ConsoleApplication::returnFreeMemory() { malloc_trim(0); }

std::array<uint8_t, 16> ConsoleApplication::newRandomUuid() {
    std::random_device random;
    std::array<uint8_t, 16> uuid;
    for (uint8_t& byte : uuid) byte = uint8_t(random());
    return uuid;
}

} // namespace platform
