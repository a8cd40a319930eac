#include "game/base/prefs/AsyncSaver.h"

#include <fmt/format.h>

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <optional>
#include <utility>
#include <vector>

#include "compat/LogManager.h"
#include "compat/WorkerPool.h"
#include "platform/console/CloudSync.h"
#include "platform/console/ConsoleSave.h"

namespace quillmarn {

using platform::ConsoleSave;

namespace {

const compat::Logger logger = compat::LogManager::obtainLogger();

struct File {
    std::string path, text;
};

struct Saver {
    std::mutex lock;
    std::condition_variable changed;
    std::vector<File> pending; // for the next flush
    std::vector<File> queue;   // for the save task, in this order
    std::optional<File> current;
    std::vector<File> failed; // only their paths count
    bool isAtWork = false;
};
Saver& saver() {
    static Saver& one = *new Saver; // the save task may outlive the main function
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

std::optional<std::string> unwrittenText(const std::string& path) {
    const std::lock_guard guard(saver().lock);
    if (const File* file = find(saver().pending, path)) return file->text;
    if (const File* file = find(saver().queue, path)) return file->text;
    if (saver().current && saver().current->path == path) return saver().current->text;
    return {};
}

// Run records and what belongs to this device stay here.
bool goesToCloud(const std::string& path) {
    const std::string name = path.substr(path.rfind('/') + 1);
    const auto holds = [&](const char* part) { return name.find(part) != name.npos; };
    return AsyncSaver::cloudSync && !holds(".run") && !holds("Settings") && !holds("Sound");
}

bool write(const File& file, bool forCloud) {
    try {
        if (forCloud) {
            AsyncSaver::cloudSync->writeFile(file.path, file.text);
        } else {
            ConsoleSave::writeFile(file.path, file.text);
        }
        return true;
    } catch (const std::exception& error) {
        logger.logErrorWithCause("Not saved, the next flush tries again: ", error);
        ConsoleSave::forgetCachedFile(file.path);
        return false;
    }
}

// The save task: writes until nothing is left.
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
        saver().current = std::move(saver().queue.front());
        saver().queue.erase(saver().queue.begin());
        const File file = *saver().current;
        const size_t left = saver().queue.size();
        guard.unlock();

        logger.logInfo(fmt::format("Dequeue: qsize={} file={}", left, file.path));
        const bool forCloud = goesToCloud(file.path);
        const bool isWritten = write(file, forCloud);
        wantsSync |= isWritten && forCloud;

        guard.lock();
        saver().current.reset();
        strike(saver().failed, file.path);
        if (!isWritten) saver().failed.push_back({file.path, ""});
        if (!isWritten && !find(saver().pending, file.path) && !find(saver().queue, file.path)) {
            saver().pending.push_back(file);
        }
        saver().changed.notify_all();
    }
    logger.logInfo("Save task will STOP now.");
    saver().isAtWork = false;
    saver().changed.notify_all();
}

} // namespace

void AsyncSaver::save(const std::string& path, const std::string& text) {
    if (!ConsoleSave::storeFileText(path, text)) return;
    ConsoleSave::unwrittenText = unwrittenText;
    const std::lock_guard guard(saver().lock);
    if (File* file = find(saver().pending, path)) {
        logger.logPlain("Async save. Updating file: " + path);
        file->text = text;
    } else {
        logger.logPlain("Async save. Adding file: " + path);
        saver().pending.push_back({path, text});
    }
}

void AsyncSaver::cancel(const std::string& path) {
    std::unique_lock guard(saver().lock);
    strike(saver().queue, path);
    saver().changed.wait(guard, [&] { return !saver().current || !covers(path, *saver().current); });
    strike(saver().pending, path);
    strike(saver().failed, path);
    ConsoleSave::forgetCachedFile(path);
}

void AsyncSaver::flush() {
    const std::lock_guard guard(saver().lock);
    if (saver().pending.empty()) {
        logger.logPlain("No files to save in Async Flush.");
        return;
    }
    logger.logPlain("Async Flush");
    for (File& file : saver().pending) {
        strike(saver().queue, file.path);
        saver().queue.push_back(std::move(file));
    }
    saver().pending.clear();
    logger.logInfo(fmt::format("Enqueue: qsize={}", saver().queue.size()));
    if (!std::exchange(saver().isAtWork, true)) compat::WorkerPool::runSave(writeQueue);
}

void AsyncSaver::flushAndWait() {
    flush();
    std::unique_lock guard(saver().lock);
    saver().changed.wait(guard, [] { return !saver().isAtWork; });
}

bool AsyncSaver::isFailing() {
    const std::lock_guard guard(saver().lock);
    return !saver().failed.empty();
}

bool AsyncSaver::isIdle() {
    const std::lock_guard guard(saver().lock);
    return !saver().isAtWork;
}

} // namespace quillmarn
