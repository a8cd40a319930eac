#include "game/base/prefs/AsyncSaver.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <condition_variable>
#include <filesystem>
#include <functional>
#include <mutex>
#include <optional>
#include <utility>
#include <vector>

#include "compat/Json.h"
#include "compat/LogManager.h"
#include "compat/WorkerPool.h"
#include "platform/console/CloudSync.h"
#include "platform/console/ConsoleSave.h"

namespace quillmarn {

using platform::ConsoleSave;

namespace {

const compat::Logger logger = compat::LogManager::obtainLogger();

struct File {
    std::string path;
    std::optional<std::string> text; // none: the file is to be deleted
    bool isLate = false;             // the file should have been written before, and could not be
};

struct Saver {
    std::mutex lock;
    std::condition_variable changed;
    std::vector<File> pending; // for the next flush
    std::vector<File> queue;   // for the save task
    std::vector<File> current; // what the save task is writing; only the task changes it
    bool isAtWork = false;
    bool isCurrentSafe = true; // the bundle on the disk holds just what `current` does, or both are empty

    bool isSafe() const { return queue.empty() && isCurrentSafe; }
};
bool readUnwritten(const std::string& path, std::optional<std::string>& text);
Saver& saver() {
    static Saver& one = []() -> Saver& {
        ConsoleSave::readUnwritten = readUnwritten;
        return *new Saver; // the save task may outlive the main function
    }();
    return one;
}

File* find(std::vector<File>& files, const std::string& path) {
    const auto file = std::find_if(files.begin(), files.end(), [&](const File& f) { return f.path == path; });
    return file == files.end() ? nullptr : &*file;
}

// A path that ends in "/" covers what lies below it.
bool covers(const std::string& path, const File& file) {
    return path.ends_with('/') ? file.path.starts_with(path) : file.path == path;
}

void strike(std::vector<File>& files, const std::string& path) {
    std::erase_if(files, [&](const File& file) { return covers(path, file); });
}

// Replaces what was to be written to the same file.
void put(std::vector<File>& files, File file) {
    File* const older = find(files, file.path);
    if (!older) return files.push_back(std::move(file));
    file.isLate |= older->isLate;
    *older = std::move(file);
}

bool readUnwritten(const std::string& path, std::optional<std::string>& text) {
    const std::lock_guard guard(saver().lock);
    for (auto* files : {&saver().pending, &saver().queue, &saver().current}) {
        const File* const file = find(*files, path);
        if (!file) continue;
        text = file->text;
        return true;
    }
    return false;
}

// Run records, leaderboards and what belongs to this device alone stay out of the cloud.
bool goesToCloud(const std::string& path) {
    const std::string name = path.substr(path.rfind('/') + 1);
    const auto holds = [&](const char* part) { return name.find(part) != name.npos; };
    return AsyncSaver::cloudSync && !holds(".run") && !holds("leaderboards") && !holds("Settings") &&
           !holds("Sound");
}

bool attempt(const std::function<void()>& step) {
    try {
        step();
        return true;
    } catch (const std::exception& error) {
        logger.logErrorWithCause("Not saved, the next flush tries again: ", error);
        return false;
    }
}

// ---- together or not at all
// What is flushed together belongs together: a run that ended, and what it left. So all of it first goes into
// one file. While that exists, the next start writes all of it again. It also keeps what cannot be written to
// its own folder.

std::string bundlePath() { return ConsoleSave::documentsRoot() + "unsaved.json"; }

std::string bundled(const std::vector<File>& files) {
    compat::Json::Map bundle;
    const std::filesystem::path root = ConsoleSave::documentsRoot();
    for (const File& file : files)
        bundle[std::filesystem::path(file.path).lexically_relative(root).native()] = file.text;
    return compat::JSONWriter::toJson(bundle);
}

std::vector<File> unbundled(const std::string& text) {
    std::vector<File> files;
    compat::OrderedMap<std::optional<std::string>> bundle;
    readJson(compat::JSONParser::fromJson(text), bundle);
    for (const auto& [path, content] : bundle)
        if (path.find("..") == path.npos) files.push_back({ConsoleSave::documentsRoot() + path, content});
    return files;
}

// ---- the save task

// Returns the files that are left: those that could not be written, and those that were not reached before more
// was flushed. On a slow disk the files take long, and what is new has to be in a bundle first.
std::vector<File> write(const std::vector<File>& files, bool& wantsSync) {
    std::vector<File> left;
    const auto keepLate = [&](File file) {
        file.isLate = true;
        left.push_back(std::move(file));
    };
    const bool isBundled = files.size() > 1 || files[0].isLate || ConsoleSave::fileExists(bundlePath());
    if (isBundled) {
        if (!attempt([&] { ConsoleSave::writeFile(bundlePath(), bundled(files)); })) {
            std::ranges::for_each(files, keepLate);
            return left;
        }
        const std::lock_guard guard(saver().lock);
        saver().isCurrentSafe = true;
        saver().changed.notify_all();
    }
    for (const File& file : files) {
        if (isBundled && !AsyncSaver::isSafe()) {
            left.push_back(file);
            continue;
        }
        logger.logInfo(fmt::format("Dequeue: qsize={} file={}", &files.back() - &file, file.path));
        const bool forCloud = goesToCloud(file.path);
        const bool isWritten = attempt([&] {
            forCloud ? AsyncSaver::cloudSync->writeFile(file.path, file.text)
                     : ConsoleSave::writeFile(file.path, file.text);
        });
        wantsSync |= isWritten && forCloud;
        if (!isWritten) keepLate(file);
    }
    if (isBundled && left.empty()) attempt([] { ConsoleSave::writeFile(bundlePath(), {}); });
    return left;
}

// Writes until nothing is left.
void writeQueue() {
    logger.logInfo("Save task will START now.");
    bool wantsSync = false;
    std::unique_lock guard(saver().lock);
    while (!saver().queue.empty() || wantsSync) {
        if (saver().queue.empty()) {
            wantsSync = false;
            guard.unlock();
            AsyncSaver::cloudSync->startSync();
            guard.lock();
            continue;
        }
        saver().current = std::exchange(saver().queue, {});
        saver().isCurrentSafe = false;
        guard.unlock();
        std::vector<File> left = write(saver().current, wantsSync);
        guard.lock();
        saver().current.clear();
        saver().isCurrentSafe = true;
        // The next write makes the bundle anew, so the files that are left have to be in it.
        const bool waitsForFlush = saver().queue.empty() && std::ranges::all_of(left, &File::isLate);
        std::vector<File>& next = waitsForFlush ? saver().pending : saver().queue;
        for (File& newer : std::exchange(next, std::move(left))) put(next, std::move(newer));
        saver().changed.notify_all();
    }
    logger.logInfo("Save task will STOP now.");
    saver().isAtWork = false;
    saver().changed.notify_all();
}

} // namespace

void AsyncSaver::save(const std::string& path, const std::string& text) {
    if (!ConsoleSave::storeFileText(path, text)) return;
    const std::lock_guard guard(saver().lock);
    const bool isKnown = find(saver().pending, path);
    logger.logPlain((isKnown ? "Async save. Updating file: " : "Async save. Adding file: ") + path);
    put(saver().pending, {path, text});
}

void AsyncSaver::restore(const std::string& path) {
    const std::optional<std::string> text = ConsoleSave::knownText(path);
    if (!text || ConsoleSave::fileExists(path)) return;
    logger.logInfo("Somebody has deleted " + path);
    const std::lock_guard guard(saver().lock);
    put(saver().pending, {path, text});
}

void AsyncSaver::remove(const std::string& path) {
    ConsoleSave::forgetCachedFile(path);
    const std::lock_guard guard(saver().lock);
    put(saver().pending, {path, {}});
}

void AsyncSaver::cancel(const std::string& path) {
    std::unique_lock guard(saver().lock);
    strike(saver().queue, path);
    saver().changed.wait(guard, [&] { // also for the new bundle, since the last one may hold the file
        const auto isCovered = [&](const File& file) { return covers(path, file); };
        return saver().isCurrentSafe && std::ranges::none_of(saver().current, isCovered);
    });
    strike(saver().pending, path);
    ConsoleSave::forgetCachedFile(path);
}

void AsyncSaver::finishInterrupted() {
    try {
        const std::optional<std::string> text = ConsoleSave::readBytes(bundlePath());
        if (!text) return;
        logger.logInfo("The last game was cut off while it saved.");
        const std::vector<File> files = unbundled(*text);
        const std::lock_guard guard(saver().lock);
        for (const File& file : files) put(saver().pending, file);
    } catch (const std::exception& error) {
        logger.logErrorWithCause("What was cut off is lost: ", error);
        ConsoleSave::setAside(bundlePath());
    }
    flushAndWait();
}

void AsyncSaver::flush() {
    std::unique_lock guard(saver().lock);
    if (saver().pending.empty()) {
        logger.logPlain("No files to save in Async Flush.");
        return;
    }
    logger.logPlain("Async Flush");
    for (File& file : std::exchange(saver().pending, {})) put(saver().queue, std::move(file));
    logger.logInfo(fmt::format("Enqueue: qsize={}", saver().queue.size()));
    if (std::exchange(saver().isAtWork, true)) return;
    guard.unlock(); // the task may run right here
    compat::WorkerPool::runSave(writeQueue);
}

void AsyncSaver::flushAndWait() {
    flush();
    std::unique_lock guard(saver().lock);
    saver().changed.wait(guard, [] { return !saver().isAtWork; });
}

std::vector<std::string> AsyncSaver::listUnwritten(const std::string& folder) {
    std::vector<std::string> paths;
    const std::lock_guard guard(saver().lock);
    for (const auto* files : {&saver().pending, &saver().queue, &saver().current})
        for (const File& file : *files)
            if (file.text && covers(folder, file)) paths.push_back(file.path);
    return paths;
}

bool AsyncSaver::isSafe() {
    const std::lock_guard guard(saver().lock);
    return saver().isSafe();
}

void AsyncSaver::waitUntilSafe() {
    std::unique_lock guard(saver().lock);
    saver().changed.wait(guard, [] { return saver().isSafe(); });
}

bool AsyncSaver::isFailing() {
    const std::lock_guard guard(saver().lock);
    const auto holdsLate = [](const auto* files) { return std::ranges::any_of(*files, &File::isLate); };
    return std::ranges::any_of(std::array{&saver().pending, &saver().queue, &saver().current}, holdsLate);
}

bool AsyncSaver::isIdle() {
    const std::lock_guard guard(saver().lock);
    return !saver().isAtWork;
}

} // namespace quillmarn
