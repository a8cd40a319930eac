#pragma once
// The font files that the bundle gets, straight from the packages that bring them.
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <string>

namespace support {

inline std::string installedFont(const std::string& file) {
    std::ifstream in("/usr/share/fonts/" + file, std::ios::binary);
    if (!in) throw std::runtime_error("Not installed: " + file);
    std::ostringstream bytes;
    bytes << in.rdbuf();
    return bytes.str();
}

inline std::string textFont() { return installedFont("truetype/averia-gwf/AveriaSerifGWF-Bold.ttf"); }
inline std::string numberFont() { return installedFont("opentype/arapey/Arapey-Black.otf"); }

} // namespace support
