#include "engine/FileHandle.h"

#include "compat/Text.h"
#include "engine/utils/EngineRuntimeException.h"

#include <algorithm>
#include <array>

namespace engine {

FileHandle::FileHandle(std::string path, FileType type) : filePath(std::move(path)), fileType(type) {
    std::replace(filePath.begin(), filePath.end(), '\\', '/');
}

std::string FileHandle::name() const { return filePath.substr(filePath.rfind('/') + 1); }

std::string FileHandle::extension() const {
    const std::string file = name();
    const size_t dot = file.rfind('.');
    return dot == std::string::npos ? "" : file.substr(dot + 1);
}

std::string FileHandle::nameWithoutExtension() const {
    const std::string file = name();
    return file.substr(0, file.rfind('.'));
}

std::string FileHandle::pathWithoutExtension() const { return filePath.substr(0, filePath.rfind('.')); }

std::optional<std::string> FileHandle::readBytes() const {
    return Engine::files->readBytes(filePath, fileType);
}

std::string FileHandle::readString() const {
    static constexpr std::array TYPES{"Classpath", "Internal", "External", "Absolute", "Local"};
    std::optional<std::string> text = readBytes();
    if (!text)
        throw EngineRuntimeException("File not found: " + filePath + " (" + TYPES[int(fileType)] + ")");
    if (text->starts_with("\xEF\xBB\xBF")) text->erase(0, 3);
    return std::move(*text);
}

bool FileHandle::exists() const { return Engine::files->exists(filePath, fileType); }

int64_t FileHandle::length() const { return int64_t(readBytes().value_or("").size()); }

int32_t FileHandle::hashCode() const {
    return int32_t((37 + int(fileType)) * 67 + compat::textHash(filePath));
}

FileHandle FileHandle::child(const std::string& name) const {
    return {filePath.empty() || filePath.ends_with('/') ? filePath + name : filePath + "/" + name, fileType};
}

FileHandle FileHandle::parent() const {
    const size_t slash = filePath.rfind('/');
    if (slash != std::string::npos && slash > 0) return {filePath.substr(0, slash), fileType};
    return {fileType == FileType::Absolute ? "/" : "", fileType};
}

FileHandle FileHandle::within(const std::string& name) const {
    const std::string steps = "/" + FileHandle(name, fileType).path() + "/";
    if (steps.starts_with("//") || steps.find("/../") != std::string::npos)
        throw EngineRuntimeException("It lies outside the folder: " + name);
    return child(name);
}

} // namespace engine
