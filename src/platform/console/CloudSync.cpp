#include "platform/console/CloudSync.h"

#include <fmt/format.h>
#include <unistd.h>
#include <zlib.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <stdexcept>

#include "compat/Json.h"
#include "compat/LogManager.h"
#include "compat/Text.h"
#include "platform/console/ConsoleSave.h"
#include "platform/console/SaveBundle.h"
#include "platform/host/Alert.h"

namespace platform {

using compat::Json;
using compat::LogManager;
namespace fs = std::filesystem;

namespace {

int64_t now() { return std::chrono::system_clock::now().time_since_epoch() / std::chrono::seconds(1); }

// ---- the record as a file: a line of JSON, then the data

class LocalCloud final : public CloudStore {
public:
    explicit LocalCloud(std::string folder) : path(std::move(folder) + "/DreltSaveRecord") {}

    std::optional<Record> fetchSaveTime() override { return read().first; }
    std::optional<std::string> loadSave() override { return read().second; }
    std::optional<Record> uploadSave(const std::string& data, int64_t time) override {
        const auto moment = std::chrono::system_clock::now().time_since_epoch().count();
        const Record record{time, fmt::format("{}-{}", moment, getpid())};
        const Json head = Json::Map{{"time", record.time}, {"tag", record.tag}};
        ConsoleSave::writeFile(path, compat::JSONWriter::toJson(head) + '\n' + data);
        return record;
    }

private:
    std::pair<Record, std::string> read() const {
        const std::string file = ConsoleSave::readBytes(path).value_or("");
        const size_t end = file.find('\n');
        if (end == file.npos) return {};
        bool damaged;
        const Json head = compat::JSONParser::recover(file.substr(0, end), damaged);
        Record record;
        readJson(head, "time", record.time);
        readJson(head, "tag", record.tag);
        return {record, file.substr(end + 1)};
    }

    const std::string path;
};

CloudSync::Choice askThePlayer(const std::string& cloudTime, const std::string& localTime) {
    using Choice = CloudSync::Choice;
    const std::string message =
        fmt::format("Save on the cloud is different than your local save.\n\nCloud: {}\nLocal: {}\n\n"
                    "Cancel to skip the cloud sync process.",
                    cloudTime, localTime);
    constexpr Choice CHOICES[] = {Choice::CLOUD, Choice::LOCAL, Choice::CANCEL};
    return CHOICES[Alert{"Which save do you want?", message, {"Cloud", "Local", "Cancel"}}.ask()];
}

std::string stateFile() { return ConsoleSave::documentsRoot() + "cloud.state"; }

void setChangeTime(const std::string& path, int64_t time) {
    const std::chrono::sys_seconds moment{std::chrono::seconds(std::clamp<int64_t>(time, 0, now()))};
    std::error_code ignored;
    fs::last_write_time(path, std::chrono::file_clock::from_sys(moment), ignored);
}

int64_t checksum(const std::string& data) {
    return int64_t(crc32_z(0, reinterpret_cast<const Bytef*>(data.data()), data.size()));
}

int64_t newestChange() {
    fs::file_time_type newest = fs::file_time_type::min();
    for (const std::string& path : SaveBundle::getSyncedFiles()) {
        std::error_code problem;
        const auto time = fs::last_write_time(ConsoleSave::documentsRoot() + path, problem);
        if (!problem) newest = std::max(newest, time);
    }
    return std::chrono::file_clock::to_sys(newest).time_since_epoch() / std::chrono::seconds(1);
}

} // namespace

std::unique_ptr<CloudStore> localCloud(std::string folder) {
    return std::make_unique<LocalCloud>(std::move(folder));
}

CloudSync::CloudSync() : CloudSync(localCloud(ConsoleSave::documentsRoot() + "cloud"), askThePlayer) {}

CloudSync::CloudSync(std::unique_ptr<CloudStore> store, AskWhichSave askWhichSave)
    : store(std::move(store)), askWhichSave(std::move(askWhichSave)) {
    try {
        const Json stored = compat::JSONParser::fromJson(ConsoleSave::readBytes(stateFile()).value_or("{}"));
        readJson(stored, "LocalCloudChangeTag", state.tag);
        readJson(stored, "LocalSavesDirty", state.isDirty);
        readJson(stored, "LocalUploadChecksum", state.sent);
    } catch (const std::exception& error) {
        LogManager::obtainLogger().logErrorWithCause("Cloud state: ", error);
        state = {};
    }
}

CloudSync::~CloudSync() { task.wait(); }

void CloudSync::startSync() {
    const std::lock_guard guard(taskLock);
    isWanted = true;
    if (std::exchange(isRunning, true)) return;
    waitingSince = std::chrono::steady_clock::now();
    task = compat::WorkerPool::run([this] {
        for (;;) {
            {
                const std::lock_guard guard(taskLock);
                isRunning = std::exchange(isWanted, false);
                if (!isRunning) return;
            }
            try {
                runSync();
            } catch (const std::exception& error) {
                LogManager::obtainLogger().logErrorWithCause("Cloud sync: ", error);
            }
        }
    });
}

bool CloudSync::isSyncRunning() const {
    const std::lock_guard guard(taskLock);
    return isRunning;
}

bool CloudSync::isWorthWaitingFor() {
    const std::scoped_lock guard(taskLock, filesLock);
    if (!isRunning || isGivenUp) return false;
    isGivenUp = !isAsking && std::chrono::steady_clock::now() - waitingSince > patience;
    if (isGivenUp) LogManager::obtainLogger().logInfo("The cloud does not answer: playing without it.");
    return !isGivenUp;
}

void CloudSync::writeFile(const std::string& path, std::optional<std::string_view> bytes) {
    const std::lock_guard guard(filesLock);
    ++changes;
    // Noted before the write: after a crash the files must not pass for unchanged.
    if (!state.isDirty) storeSyncState({state.tag, true, state.sent});
    ConsoleSave::writeFile(path, bytes);
}

void CloudSync::runSync() {
    const bool mayDownload = std::exchange(isFirst, false);
    if (isSkipped) return;
    const std::optional<CloudStore::Record> cloud = store->fetchSaveTime();
    if (!cloud) return;
    int64_t changesSeen;
    Transfer transfer;
    {
        const std::lock_guard guard(filesLock);
        changesSeen = changes;
        transfer = decideTransfers(cloud->tag);
    }
    if ((transfer == Transfer::ASK || transfer == Transfer::DOWNLOAD) && holdsNothingNew()) {
        const std::lock_guard guard(filesLock);
        state.tag = cloud->tag; // else the record would look foreign if the next upload is cut off
        transfer = Transfer::UPLOAD;
    }
    if (!mayDownload && transfer != Transfer::UPLOAD) return; // the next start downloads or asks
    if (transfer == Transfer::ASK) transfer = askForTransfer(*cloud);
    if (transfer == Transfer::UPLOAD) upload();
    if (transfer == Transfer::DOWNLOAD || transfer == Transfer::RESTORE) download(*cloud, changesSeen);
}

CloudSync::Transfer CloudSync::askForTransfer(const CloudStore::Record& cloud) {
    static constexpr const char* FORMAT = "%Y-%m-%d %H:%M";
    const std::string cloudTime = compat::formatTime(cloud.time, FORMAT),
                      localTime = compat::formatTime(newestChange(), FORMAT);
    {
        const std::scoped_lock guard(taskLock, filesLock);
        if (isGivenUp) return Transfer::NONE;
        isAsking = true;
    }
    const Choice choice = askWhichSave(cloudTime, localTime);
    const std::lock_guard guard(taskLock);
    isAsking = false;
    waitingSince = std::chrono::steady_clock::now();
    isSkipped = choice == Choice::CANCEL;
    return isSkipped ? Transfer::NONE : choice == Choice::CLOUD ? Transfer::DOWNLOAD : Transfer::UPLOAD;
}

CloudSync::Transfer CloudSync::decideTransfers(const std::string& cloudTag) {
    const auto& files = SaveBundle::getSyncedFiles();
    const bool hasFiles = std::any_of(
        files.begin(), files.end(),
        [root = ConsoleSave::documentsRoot()](const std::string& path) { return fs::exists(root + path); });
    if (cloudTag.empty()) return hasFiles ? Transfer::UPLOAD : Transfer::NONE;
    if (!hasFiles) return Transfer::RESTORE;
    if (cloudTag == state.tag) return Transfer::UPLOAD;
    return state.tag.empty() || state.isDirty ? Transfer::ASK : Transfer::DOWNLOAD;
}

// Whether the record is what the folder holds, or what this device sent before it could note the tag.
bool CloudSync::holdsNothingNew() {
    const std::optional<std::string> data = store->loadSave();
    if (!data || data->empty()) return false;
    const std::lock_guard guard(filesLock);
    return checksum(*data) == state.sent || *data == SaveBundle::pack();
}

void CloudSync::restoreDamagedFiles() try {
    const std::string root = ConsoleSave::documentsRoot();
    const auto isDamaged = [&](const std::string& path) {
        try {
            const std::optional<std::string> bytes = ConsoleSave::readBytes(root + path);
            return bytes && !isSound(path, *bytes);
        } catch (const std::system_error&) {
            return true;
        }
    };
    if (!isSound || std::ranges::none_of(SaveBundle::getSyncedFiles(), isDamaged)) return;
    const std::string data = store->loadSave().value_or("");
    if (data.empty()) return;
    const std::lock_guard guard(filesLock);
    for (const SaveBundle::File& copy : SaveBundle::unpack(data)) {
        if (!copy.bytes || !isDamaged(copy.path) || !isSound(copy.path, *copy.bytes)) continue;
        ConsoleSave::setAside(root + copy.path);
        ConsoleSave::writeFile(root + copy.path, *copy.bytes);
    }
} catch (const std::exception& error) {
    LogManager::obtainLogger().logErrorWithCause("Restoring a damaged file: ", error);
}

void CloudSync::upload() {
    restoreDamagedFiles();
    std::unique_lock guard(filesLock);
    const int64_t changesPacked = changes;
    const std::string data = SaveBundle::pack();
    storeSyncState({state.tag, state.isDirty, checksum(data)});
    guard.unlock();
    const std::optional<CloudStore::Record> record = store->uploadSave(data, now());
    if (!record) throw std::runtime_error("the upload failed");
    guard.lock();
    storeSyncState({record->tag, changes != changesPacked});
}

void CloudSync::download(const CloudStore::Record& cloud, int64_t changesSeen) {
    const std::optional<std::string> data = store->loadSave();
    if (!data) throw std::runtime_error("the download failed");
    if (data->empty()) return;
    const std::vector<SaveBundle::File> files = SaveBundle::unpack(*data);

    const std::lock_guard guard(filesLock);
    if (changes != changesSeen || isGivenUp)
        return; // files were saved or read in the meantime: the next start decides anew
    for (const SaveBundle::File& file : files) {
        const std::string path = ConsoleSave::documentsRoot() + file.path;
        ConsoleSave::writeFile(path, file.bytes);
        ConsoleSave::forgetCachedFile(path);
        // A player who has to choose between saves sees when each was played, not when it was downloaded.
        setChangeTime(path, cloud.time);
    }
    storeSyncState({cloud.tag, false});
}

void CloudSync::storeSyncState(State newState) {
    const Json stored = Json::Map{{"LocalCloudChangeTag", newState.tag},
                                  {"LocalSavesDirty", newState.isDirty},
                                  {"LocalUploadChecksum", newState.sent}};
    ConsoleSave::writeFile(stateFile(), compat::JSONWriter::toJson(stored));
    state = std::move(newState);
}

} // namespace platform
