#pragma once
#include "game/base/prefs/AsyncSaver.h"
#include "platform/console/ConsoleSave.h"

#include <stdlib.h>

#include <filesystem>
#include <fstream>
#include <string>
#include <utility>

namespace support {

// Does not wait for the real disk, which would slow the tests down.
struct HastyDisk final : platform::Disk {
    void sync(int, const std::string&) override {}

    platform::Disk* const real = std::exchange(platform::ConsoleSave::disk, this);
};
inline HastyDisk& hastyDisk = *new HastyDisk;

// A player's folder that lasts as long as the test. The last one made is where the game reads and writes.
class PlayerFolder {
public:
    PlayerFolder() {
        std::string name = std::filesystem::temp_directory_path() / "quillmarn-test-XXXXXX";
        path = std::string(mkdtemp(name.data())) + "/";
        use();
    }
    ~PlayerFolder() {
        quillmarn::AsyncSaver::cancel(path); // the game may still be writing there
        std::filesystem::remove_all(path);
        platform::ConsoleSave::setDocumentsRoot(before);
    }
    PlayerFolder(const PlayerFolder&) = delete;

    void use() const { platform::ConsoleSave::setDocumentsRoot(path); }
    std::string read(const std::string& file) const {
        return platform::ConsoleSave::readBytes(path + file).value_or("(missing)");
    }
    void write(const std::string& file, const std::string& text) const {
        std::filesystem::create_directories(std::filesystem::path(path + file).parent_path());
        std::ofstream(path + file) << text;
    }

    std::string path; // ends in "/"

private:
    const std::string before = platform::ConsoleSave::documentsRoot();
};

} // namespace support
