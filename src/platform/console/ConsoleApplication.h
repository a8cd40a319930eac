#pragma once
#include "engine/Engine.h"
#include "platform/console/ConsoleFiles.h"
#include "platform/console/ConsoleGraphics.h"
#include "platform/console/ConsoleInput.h"

#include <array>
#include <atomic>
#include <mutex>

namespace platform {

class Display;
class SystemPanels;

// Installs the engine's services, creates the game and runs its frames.
class ConsoleApplication final : public engine::Application {
public:
    ConsoleApplication(engine::ApplicationListener& listener, Display& display, engine::GL20& gl,
                       engine::Audio& audio);
    // Ends the game in order, after an error too: saves, background tasks, onShutdown's steps, the game.
    ~ConsoleApplication() override;

    void initialize();
    bool runFrame(); // false once the program has to end

    void requestExit() override { running = false; }
    void postRunnable(std::function<void()> task) override;

    // Writes what the game has not saved yet. However the game ends, this comes first.
    static inline std::function<void()> saveProgress;
    static void saveBeforeTheEnd(); // also cancels a question that waits for the player
    // Runs the step before the game is destroyed. The step that was given last runs first.
    static void onShutdown(std::function<void()> step);

    static std::array<uint8_t, 16> newRandomUuid();
    static void returnFreeMemory(); // to the system

private:
    void runPosted();
    void runSystemPanels();

    engine::ApplicationListener& listener;
    Display& display;
    ConsoleGraphics graphics;
    ConsoleFiles files;
    ConsoleInput input;
    std::unique_ptr<SystemPanels> panels; // only while one is shown
    bool isCreated = false;
    bool isSkipped = false; // whether the last frame was dropped as too long
    int longFrames = 0;     // in a row, not counting the short ones that follow a dropped one
    std::atomic<bool> running = true;
    std::mutex runnablesLock;
    std::vector<std::function<void()>> runnables;
};

} // namespace platform
