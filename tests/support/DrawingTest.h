#pragma once
// For tests of what is drawn: the GL calls are noted, the files are those the test puts there.
#include "engine/FileHandle.h"
#include "support/RecordingGL.h"
#include "support/StillGraphics.h"

#include <gtest/gtest.h>

#include <map>

namespace support {

struct MemoryFiles : engine::Files {
    std::map<std::string, std::string> contents;

    engine::FileHandle internalFile(const std::string& path) override {
        return {path, engine::FileType::Internal};
    }
    engine::FileHandle localFile(const std::string& path) override { return {path, engine::FileType::Local}; }
    std::optional<std::string> readBytes(const std::string& path, engine::FileType) override {
        const auto file = contents.find(path);
        return file == contents.end() ? std::nullopt : std::optional(file->second);
    }
    bool exists(const std::string& path, engine::FileType) override { return contents.contains(path); }
};

// An image file as the bundle has them. `format` is 3 or 4, the bytes of a pixel.
inline std::string ktx(uint32_t width, uint32_t height, uint32_t format, const std::string& pixels) {
    std::string file(12, '\0');
    for (uint32_t word :
         {0x04030201u, 0u, 0u, 0u, format, 0u, width, height, 0u, 0u, 0u, 0u, 0u, uint32_t(pixels.size())})
        for (int i = 0; i < 4; ++i) file += char(word >> (8 * i));
    return file + pixels;
}

class DrawingTest : public testing::Test {
protected:
    DrawingTest() {
        engine::Engine::gl = &gl;
        engine::Engine::files = &files;
        engine::Engine::graphics = &graphics;
        files.contents["shaders/spritebatch.vs"] = files.contents["shaders/spritebatch.fs"] = "";
    }
    ~DrawingTest() override {
        engine::Engine::gl = nullptr;
        engine::Engine::files = nullptr;
        engine::Engine::graphics = nullptr;
    }

    RecordingGL gl;
    MemoryFiles files;
    StillGraphics graphics;
};

} // namespace support
