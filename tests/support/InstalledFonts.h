#pragma once
// Font files of the bundle, for tests that bring their own file system.
#include "platform/console/ConsoleFiles.h"

#include <string>

namespace support {

inline std::string installedFont(const std::string& file) {
    return platform::ConsoleFiles().readBytes("font/" + file, engine::FileType::Internal).value();
}

inline std::string textFont() { return installedFont("text.ttf"); }

} // namespace support
