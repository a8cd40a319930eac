#include "platform/console/DisplayConfig.h"

#include <fmt/format.h>

#include <algorithm>

#include "compat/LogManager.h"
#include "compat/Text.h"
#include "platform/console/ConsoleSave.h"

namespace platform {

namespace {

constexpr int MOST_FPS = 60;

std::string path() { return ConsoleSave::documentsRoot() + DisplayConfig::FILE_NAME; }
const char* textOf(bool flag) { return flag ? "True" : "False"; }

void read(std::string_view line, int& to, int least, int most) {
    int number = 0;
    if (compat::readNumber(line, number) == std::errc() && number >= least && number <= most) to = number;
}

void read(std::string_view line, bool& to) {
    const std::string word = compat::lowered(line);
    if (word == "true" || word == "false") to = word == "true";
}

} // namespace

DisplayConfig DisplayConfig::readConfig() {
    DisplayConfig config;
    try {
        const std::string text = ConsoleSave::readBytes(path()).value_or("");
        std::vector<std::string_view> lines = compat::splitLines(text);
        lines.resize(6);
        read(lines[0], config.width, 640, 7680);
        read(lines[1], config.height, 360, 4320);
        read(lines[2], config.fpsLimit, 24, 1000);
        read(lines[3], config.isFullscreen);
        read(lines[4], config.wfs);
        read(lines[5], config.vsync);
    } catch (const std::exception& error) {
        compat::ExceptionHandler::logException(error);
    }
    return config;
}

void DisplayConfig::writeDisplayConfigFile(const DisplayConfig& config) try {
    ConsoleSave::writeFile(path(), fmt::format("{}\n{}\n{}\n{}\n{}\n{}\n", config.width, config.height,
                                               config.fpsLimit, textOf(config.isFullscreen),
                                               textOf(config.wfs), textOf(config.vsync)));
} catch (const std::exception& error) {
    compat::ExceptionHandler::logException(error);
}

int DisplayConfig::framesPerSecond() const { return fpsLimit > 0 ? std::min(fpsLimit, MOST_FPS) : MOST_FPS; }

std::string DisplayConfig::toString() const {
    return fmt::format("{{width={}, height={}, fps_limit={}, isFullscreen={}, wfs={}, vsync={}}}", width,
                       height, fpsLimit, textOf(isFullscreen), textOf(wfs), textOf(vsync));
}

} // namespace platform
