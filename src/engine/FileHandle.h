#pragma once
// Names one file of the bundle or of the player's folder.
#include "engine/Engine.h"

namespace engine {

class FileHandle {
public:
    FileHandle() = default;
    FileHandle(std::string path, FileType type);

    const std::string& path() const { return filePath; } // "/" between folders, whatever was given
    std::string name() const;
    std::string extension() const;
    std::string nameWithoutExtension() const;
    std::string pathWithoutExtension() const;
    FileType type() const { return fileType; }

    std::optional<std::string> readBytes() const; // none when there is no such file
    std::string readString() const;               // fails with "File not found: ..."
    bool exists() const;
    int64_t length() const;

    FileHandle child(const std::string& name) const;
    FileHandle parent() const;
    // A file in this folder or below it. Fails for a name that leads elsewhere, as one read from a file may.
    FileHandle within(const std::string& name) const;
    FileHandle beside(const std::string& name) const { return parent().within(name); }

    bool operator==(const FileHandle&) const = default;
    int32_t hashCode() const;

private:
    std::string filePath;
    FileType fileType = FileType::Internal;
};

} // namespace engine
