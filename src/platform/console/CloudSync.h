#pragma once
// Keeps the player's progress the same on every device: one record in the cloud holds the synchronised files.
#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

#include "compat/WorkerPool.h"

namespace platform {

// Where the cloud's record is kept. Every call may take its time, but not for ever.
class CloudStore {
public:
    struct Record {
        int64_t time = 0; // of the upload, in seconds since 1970
        std::string tag;  // another one after every upload; empty when there is no record yet
    };

    virtual ~CloudStore() = default;
    virtual std::optional<Record> fetchSaveTime() = 0; // none: no account, or the cloud cannot be reached
    virtual std::optional<std::string> loadSave() = 0;
    virtual std::optional<Record> uploadSave(const std::string& data, int64_t time) = 0;
};

// Keeps the record as a file in the folder. Devices that share the folder share the progress.
std::unique_ptr<CloudStore> localCloud(std::string folder);

class CloudSync {
public:
    enum class Choice { CANCEL = 1, LOCAL, CLOUD };
    using AskWhichSave = std::function<Choice(const std::string& cloudTime, const std::string& localTime)>;

    CloudSync(); // the record lies in the player's own folder, an alert asks which save to take
    CloudSync(std::unique_ptr<CloudStore> store, AskWhichSave askWhichSave);
    ~CloudSync();

    // The first synchronisation may bring files from the cloud; whoever read them before must read them
    // again. Later ones only send, since the game works with what it has read. While one runs, the next has
    // to wait for it.
    void startSync();
    bool isSyncRunning() const;
    // Whether files may still come from the cloud. Once it has been silent for longer than `patience` none
    // will, until the next start; the time that the player takes to answer a question does not count.
    bool isWorthWaitingFor();
    std::chrono::milliseconds patience{5000};

    // Writes a file that other devices shall get too. Without bytes it is deleted, there as well.
    void writeFile(const std::string& path, std::optional<std::string_view> bytes);

    // Tells whether a file's bytes are sound; may be called on any thread. The record's copy takes a damaged
    // file's place before every upload, and whenever the game calls restoreDamagedFiles.
    std::function<bool(const std::string& path, const std::string& bytes)> isSound;
    void restoreDamagedFiles();

private:
    enum class Transfer { NONE, UPLOAD, DOWNLOAD, RESTORE, ASK }; // RESTORE: into an empty folder
    struct State {                                                // what this device knows of the record
        std::string tag;
        bool isDirty = true; // the files may hold what the cloud lacks
        int64_t sent = 0;    // checksum of an upload whose tag has not come back
    };

    void runSync();
    Transfer askForTransfer(const CloudStore::Record& cloud);
    Transfer decideTransfers(const std::string& cloudTag);
    bool holdsNothingNew();
    void upload();
    void download(const CloudStore::Record& cloud, int64_t changesSeen);
    void storeSyncState(State newState);

    const std::unique_ptr<CloudStore> store;
    const AskWhichSave askWhichSave;

    mutable std::mutex taskLock;
    compat::WorkerPool::Task task;
    bool isRunning = false, isWanted = false, isAsking = false;
    std::chrono::steady_clock::time_point waitingSince;

    std::mutex filesLock; // for the synchronised files and what we know of them
    State state;
    int64_t changes = 0;
    bool isGivenUp = false; // the game went on without the cloud's files

    bool isSkipped = false, isFirst = true; // used by the task alone
};

} // namespace platform
