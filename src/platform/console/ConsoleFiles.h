#pragma once
// The engine's files: assets out of the bundle, the player's own out of the documents folder.
#include "engine/FileHandle.h"

namespace platform {

class ConsoleFiles final : public engine::Files {
public:
    // The bundle lies beside the program or beside its folder.
    explicit ConsoleFiles(std::string bundleFolder = findBundle());

    engine::FileHandle internalFile(const std::string& path) override;
    engine::FileHandle localFile(const std::string& path) override;
    std::optional<std::string> readBytes(const std::string& path, engine::FileType type) override;
    std::optional<std::string> readStart(const std::string& path, engine::FileType type,
                                         size_t count) override;
    bool exists(const std::string& path, engine::FileType type) override;

    static std::string findBundle();

private:
    // The file's path on the disk; empty for one that leads out of the bundle.
    std::string locate(const std::string& path, engine::FileType type) const;

    std::string bundle;
};

} // namespace platform
