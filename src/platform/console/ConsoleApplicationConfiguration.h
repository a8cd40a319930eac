#pragma once
// How the game wishes to be started. The launcher takes what this machine has a use for.
#include "engine/Engine.h"
#include "engine/graphics/Color.h"

namespace platform {

struct ConsoleApplicationConfiguration {
    bool useGl30Context = false;
    int gl30MajorVersion = 3, gl30MinorVersion = 2;
    int redBits = 8, greenBits = 8, blueBits = 8, alphaBits = 8, depthBits = 16, stencilBits = 0, samples = 0;

    int width = 640, height = 480;
    int windowX = -1, windowY = -1; // -1: in the middle
    bool fullscreen = false;
    int densityOverride = -1;
    bool vsyncEnabled = true;
    std::string title;
    bool forceExit = true, resizable = true;

    int audioSources = 16, audioBufferSize = 512, audioBufferCount = 9;
    engine::Color initialBackgroundColor = engine::Color::BLACK;
    int foregroundFps = 0, backgroundFps = -1;
    std::string preferencesDirectory = ".prefs/";
    engine::FileType preferencesFileType = engine::FileType::External;

    std::vector<std::pair<std::string, engine::FileType>> icons;
    void addIcon(std::string path, engine::FileType type) { icons.emplace_back(std::move(path), type); }
};

} // namespace platform
