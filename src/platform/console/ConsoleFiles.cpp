#include "platform/console/ConsoleFiles.h"

#include "compat/LogManager.h"
#include "compat/Text.h"
#include "platform/console/ConsoleSave.h"
#include "platform/console/packing.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <system_error>

namespace platform {

using engine::FileHandle;
using engine::FileType;
namespace fs = std::filesystem;

ConsoleFiles::ConsoleFiles(std::string bundleFolder) : bundle(std::move(bundleFolder)) {}

std::string ConsoleFiles::findBundle() {
    std::error_code problem;
    const fs::path program = fs::read_symlink("/proc/self/exe", problem).parent_path();
    const fs::path beside = program / "bundle";
    return fs::is_directory(beside, problem) ? beside : program.parent_path() / "bundle";
}

FileHandle ConsoleFiles::internalFile(const std::string& path) { return {path, FileType::Internal}; }
FileHandle ConsoleFiles::localFile(const std::string& path) {
    return {ConsoleSave::documentsRoot() + path, FileType::Local};
}

std::optional<std::string> ConsoleFiles::readBytes(const std::string& path, FileType type) {
    const std::string place = locate(path, type);
    if (place.empty()) return {};
    try {
        std::optional<std::string> bytes = ConsoleSave::readBytes(place);
        return bytes && type == FileType::Internal ? unpack(std::move(*bytes)) : std::move(bytes);
    } catch (const std::system_error& error) {
        compat::LogManager::obtainLogger().logErrorWithCause("Error reading file: ", error);
        return {};
    }
}

std::optional<std::string> ConsoleFiles::readStart(const std::string& path, FileType type, size_t count) {
    std::string start(PACKED_HEAD + 2 * count, 0); // packing makes nothing twice as long
    std::ifstream file(locate(path, type), std::ios::binary);
    if (type != FileType::Internal || !file.read(start.data(), std::ssize(start)))
        return readBytes(path, type);
    if (!start.starts_with(PACKED_MARK)) return start;

    std::string bytes(count, 0);
    const int got = LZ4_decompress_safe_partial(&start[PACKED_HEAD], bytes.data(), int(2 * count), int(count),
                                                int(count));
    return got == int(count) ? bytes : readBytes(path, type);
}

bool ConsoleFiles::exists(const std::string& path, FileType type) {
    std::error_code ignored;
    return fs::is_regular_file(locate(path, type), ignored);
}

std::string ConsoleFiles::locate(const std::string& path, FileType type) const {
    if (type != FileType::Internal && type != FileType::Classpath) return path;
    const auto steps = compat::split(path, "/\\");
    const bool leaves = std::find(steps.begin(), steps.end(), "..") != steps.end();
    return leaves || path.starts_with('/') || path.find('\0') != path.npos ? "" : bundle + "/" + path;
}

} // namespace platform
