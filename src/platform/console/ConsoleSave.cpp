#include "platform/console/ConsoleSave.h"

#include "compat/LogManager.h"
#include "compat/Text.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <mutex>
#include <system_error>
#include <unordered_map>

namespace platform {

namespace fs = std::filesystem;

namespace {

const compat::Logger logger = compat::LogManager::obtainLogger();

constexpr off_t MOST_BYTES = 256 << 20;
constexpr size_t MOST_RUNS = 400;
constexpr const char* UNFINISHED = ".new";

struct Store {
    std::mutex lock;
    std::string root;
    std::unordered_map<std::string, std::string> knownTexts;
};
Store& store() {
    static Store& one = *new Store; // outlives every thread that still saves while the program ends
    return one;
}

std::string systemFolder() {
    const auto folder = [](const char* path, const char* below) {
        return path && *path == '/' ? path + std::string(below) : "";
    };
    std::string found = folder(std::getenv("XDG_DATA_HOME"), "/quillmarn/");
    if (found.empty()) found = folder(std::getenv("HOME"), "/.local/share/quillmarn/");
    if (found.empty()) {
        const passwd* user = getpwuid(getuid());
        found = folder(user ? user->pw_dir : nullptr, "/.local/share/quillmarn/");
    }
    return found.empty() ? fmt::format("/tmp/quillmarn-{}/", getuid()) : found;
}

struct File {
    const int descriptor;
    File(const std::string& path, int flags) : descriptor(open(path.c_str(), flags | O_CLOEXEC, 0666)) {}
    File(const File&) = delete;
    ~File() {
        if (descriptor >= 0) close(descriptor);
    }
};

[[noreturn]] void fail(const std::string& path) {
    throw std::system_error(errno, std::generic_category(), path);
}

void makeFolders(const fs::path& folder) {
    if (fs::exists(folder)) return;
    makeFolders(folder.parent_path());
    logger.logPlain(fmt::format("  - Create directory {}", folder.native()));
    ConsoleSave::disk->makeFolder(folder);
    ConsoleSave::disk->settle(folder.parent_path());
}

} // namespace

// ---- the disk

void Disk::makeFolder(const std::string& path) { fs::create_directory(path); }

void Disk::write(const std::string& path, std::string_view bytes) {
    const File file(path, O_WRONLY | O_CREAT | O_TRUNC);
    if (file.descriptor < 0) fail(path);
    while (!bytes.empty()) {
        const ssize_t count = ::write(file.descriptor, bytes.data(), bytes.size());
        if (count < 0 && errno != EINTR) fail(path);
        if (count > 0) bytes.remove_prefix(size_t(count));
    }
    sync(file.descriptor, path); // some disks tell of a failed write here alone, and only once
}

void Disk::rename(const std::string& from, const std::string& to) { fs::rename(from, to); }
void Disk::remove(const std::string& path) { fs::remove(path); }

void Disk::settle(const std::string& folder) {
    const File file(folder, O_RDONLY);
    if (file.descriptor < 0 && errno == ENOENT) return;
    if (file.descriptor < 0) fail(folder);
    sync(file.descriptor, folder);
}

void Disk::sync(int descriptor, const std::string& path) {
    if (fsync(descriptor) != 0 && errno != EINVAL) fail(path); // not every disk can sync a folder
}

// ---- the player's folder

std::string ConsoleSave::documentsRoot() {
    const std::lock_guard guard(store().lock);
    if (store().root.empty()) store().root = systemFolder();
    return store().root;
}

void ConsoleSave::setDocumentsRoot(std::string folder) {
    if (!folder.empty() && !folder.ends_with('/')) folder += '/';
    const std::lock_guard guard(store().lock);
    store().root = std::move(folder);
    store().knownTexts.clear();
}

// The folder itself bears the lock, so a full or read-only one can be locked too.
bool ConsoleSave::lockFolder() {
    std::error_code ignored; // without a folder nothing is saved, and the game says that
    fs::create_directories(documentsRoot(), ignored);
    static const File& folder = *new File(documentsRoot(), O_RDONLY); // closing it would end the lock
    return flock(folder.descriptor, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

bool ConsoleSave::storeFileText(const std::string& path, std::string_view text) {
    const std::lock_guard guard(store().lock);
    const auto [known, isNew] = store().knownTexts.try_emplace(path, text);
    if (!isNew && known->second == text) {
        logger.logPlain(fmt::format("no changes for file: {}", path));
        return false;
    }
    known->second = text;
    return true;
}

std::optional<std::string> ConsoleSave::knownText(const std::string& path) {
    const std::lock_guard guard(store().lock);
    const auto known = store().knownTexts.find(path);
    return known == store().knownTexts.end() ? std::nullopt : std::optional(known->second);
}

void ConsoleSave::cacheFileIfAbsent(const std::string& path, std::string_view text) {
    const std::lock_guard guard(store().lock);
    store().knownTexts.try_emplace(path, text);
}

bool ConsoleSave::forgetCachedFile(const std::string& path) {
    const std::lock_guard guard(store().lock);
    return store().knownTexts.erase(path) > 0;
}

void ConsoleSave::clearFileCache() {
    const std::lock_guard guard(store().lock);
    store().knownTexts.clear();
}

bool ConsoleSave::fileExists(const std::string& path) {
    logger.logPlain(fmt::format("\n*CHECKING FOR FILE: {}", path));
    std::optional<std::string> text;
    if (readUnwritten && readUnwritten(path, text)) return text.has_value();
    std::error_code ignored;
    return fs::is_regular_file(path, ignored);
}

std::optional<std::string> ConsoleSave::readFileText(const std::string& path) {
    logger.logPlain(fmt::format("\n*READING FILE: {}", path));
    std::optional<std::string> text;
    return readUnwritten && readUnwritten(path, text) ? text : readBytes(path);
}

std::optional<std::string> ConsoleSave::readBytes(const std::string& path) {
    const File file(path, O_RDONLY | O_NONBLOCK); // a pipe would wait for its writer
    struct stat status {};
    if (file.descriptor < 0 || fstat(file.descriptor, &status) != 0) {
        if (errno == ENOENT || errno == ENOTDIR) return {};
        fail(path);
    }
    if (!S_ISREG(status.st_mode)) return {};
    if (status.st_size > MOST_BYTES) {
        errno = EFBIG;
        fail(path);
    }

    std::string bytes(size_t(status.st_size), '\0');
    for (size_t done = 0; done < bytes.size();) {
        const ssize_t count = read(file.descriptor, bytes.data() + done, bytes.size() - done);
        if (count < 0 && errno != EINTR) fail(path);
        if (count == 0) bytes.resize(done);
        if (count > 0) done += size_t(count);
    }
    return bytes;
}

// A crash at any moment leaves the old file or the new one.
void ConsoleSave::writeFile(const std::string& path, std::optional<std::string_view> bytes) {
    const std::string folder = fs::path(path).parent_path();
    if (bytes) {
        logger.logPlain("\nSaving File...");
        makeFolders(folder);
        logger.logPlain(fmt::format("  - Write file {}", path));
        // The thread's number tells the new file from that of another thread or a second game, the ending from a
        // finished save.
        const std::string fresh = fmt::format("{}.{}{}", path, gettid(), UNFINISHED);
        try {
            disk->write(fresh, *bytes);
            disk->rename(fresh, path);
        } catch (...) {
            unlink(fresh.c_str());
            throw;
        }
    } else {
        logger.logPlain(fmt::format("\n*DELETING FILE: {}", path));
        disk->remove(path);
    }
    disk->settle(folder);
}

bool ConsoleSave::deleteFile(const std::string& path) {
    logger.logPlain(fmt::format("\n*DELETING FILE: {}", path));
    std::error_code problem;
    fs::remove(path, problem);
    return !problem;
}

bool ConsoleSave::deleteDirectory(const std::string& path) {
    logger.logPlain(fmt::format("\n*DELETING DIRECTORY: {}", path));
    std::error_code problem;
    for (const fs::directory_entry& entry : fs::directory_iterator(path, problem)) deleteFile(entry.path());
    fs::remove(path, problem);
    return !problem;
}

void ConsoleSave::deleteUnfinished() {
    for (const std::string& path : listFiles(documentsRoot(), UNFINISHED)) deleteFile(path);
}

void ConsoleSave::setAside(const std::string& path) {
    std::error_code problem;
    forgetCachedFile(path);
    fs::rename(path, path + ".corrupt", problem);
    logger.logError(path + (problem ? " is damaged" : " is damaged, kept as .corrupt"));
}

std::vector<std::string> ConsoleSave::listFiles(const std::string& folder, std::string_view ending) {
    logger.logPlain("Getting all run files.");
    std::vector<std::string> found;
    std::error_code problem;
    for (fs::recursive_directory_iterator file(folder, problem), end; file != end; file.increment(problem)) {
        std::error_code ignored;
        if (file->path().native().ends_with(ending) && file->is_regular_file(ignored))
            found.push_back(file->path());
    }
    return found;
}

void ConsoleSave::pruneRunFiles() {
    // The records by the second in which their runs ended, which is the name of the file.
    std::vector<std::pair<int64_t, std::string>> runs;
    for (const std::string& path : listFiles(documentsRoot() + "runs", ".run")) {
        int64_t second = 0;
        if (compat::readNumber(fs::path(path).stem().native(), second) == std::errc())
            runs.emplace_back(second, path);
    }
    if (runs.size() < MOST_RUNS) return;
    std::sort(runs.begin(), runs.end());
    for (size_t i = 0; i < runs.size(); ++i)
        logger.logPlain(fmt::format("\nFile {}: {}\n", i, runs[i].second));
    for (size_t i = 0; i + MOST_RUNS < runs.size(); ++i) {
        logger.logPlain(fmt::format("\nDeleting run: {}", runs[i].second));
        deleteFile(runs[i].second);
    }
}

int ConsoleSave::deviceLanguage() {
    static constexpr std::pair<std::string_view, int> LANGUAGES[] = {
        {"en", 0},  {"nl", 1},  {"pt", 3},  {"zh", 5},  {"fr", 6},  {"de", 7},  {"it", 10}, {"ja", 11},
        {"ko", 12}, {"pl", 14}, {"ru", 15}, {"es", 16}, {"th", 19}, {"tr", 20}, {"uk", 21}, {"vi", 22}};
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* locale = std::getenv(variable);
        if (!locale || !*locale) continue;
        for (const auto& [start, number] : LANGUAGES) {
            if (std::string_view(locale).starts_with(start)) return number;
        }
        break;
    }
    return 0;
}

} // namespace platform
