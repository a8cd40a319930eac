#pragma once
// How the player wants the window. It is read as the game starts: a change shows at the next start.
#include <string>

namespace platform {

struct DisplayConfig {
    static constexpr const char* FILE_NAME = "info.displayconfig"; // in the player's folder
    static constexpr int DEFAULT_WIDTH = 1920, DEFAULT_HEIGHT = 1080;

    static DisplayConfig readConfig(); // what is missing or makes no sense keeps its default
    static void writeDisplayConfigFile(const DisplayConfig& config); // a failure is only logged

    int framesPerSecond() const; // never more than 60: steps that are stated per frame are right then
    std::string toString() const;
    bool operator==(const DisplayConfig&) const = default;

    int width = DEFAULT_WIDTH, height = DEFAULT_HEIGHT;
    int fpsLimit = 0;          // 0: none of the player's own
    bool isFullscreen = false; // the screen changes to this size
    bool wfs = false;          // a window without a frame covers the desktop, whatever the size
    bool vsync = true;
};

} // namespace platform
