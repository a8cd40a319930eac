#pragma once
// What the cloud's record holds: the synchronised files in one zlib stream. Its numbers are little-endian.
#include <optional>
#include <string>
#include <vector>

namespace platform {

struct SaveBundle {
    struct File {
        std::string path;                 // relative to the documents folder, one of getSyncedFiles
        std::optional<std::string> bytes; // none: there is no such file
    };

    static const std::vector<std::string>& getSyncedFiles();
    static std::string pack(); // the files as they are now
    // Fails with std::runtime_error unless all of it is sound: the record comes from outside.
    static std::vector<File> unpack(const std::string& packed);
};

} // namespace platform
