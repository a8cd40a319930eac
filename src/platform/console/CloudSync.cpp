#include "platform/console/CloudSync.h"

#include <SDL_messagebox.h>
#include <fmt/format.h>
#include <unistd.h>
#include <zlib.h>

#include <algorithm>
#include <chrono>
#include <cstring>
#include <filesystem>
#include <stdexcept>

#include "platform/compat/Json.h"
#include "platform/compat/LogManager.h"
#include "platform/compat/Text.h"
#include "platform/console/ConsoleSave.h"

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
        if (const Json* time = head.find("time")) readJson(*time, record.time);
        if (const Json* tag = head.find("tag")) readJson(*tag, record.tag);
        return {record, file.substr(end + 1)};
    }

    const std::string path;
};

CloudSync::Choice showMessageBox(const std::string& cloudTime, const std::string& localTime) {
    using Choice = CloudSync::Choice;
    const std::string message =
        fmt::format("Save on the cloud is different than your local save.\n\nCloud:\t{}\nLocal:\t{}\n\n"
                    "Cancel to skip the cloud sync process.",
                    cloudTime, localTime);
    const SDL_MessageBoxButtonData buttons[] = {
        {0, int(Choice::CLOUD), "Cloud"},
        {0, int(Choice::LOCAL), "Local"},
        {SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT, int(Choice::CANCEL), "Cancel"},
    };
    const SDL_MessageBoxData box{0, nullptr, "Which save do you want?", message.c_str(), 3, buttons, nullptr};
    int answer = 0;
    if (SDL_ShowMessageBox(&box, &answer) != 0 || answer < 1) return Choice::CANCEL;
    return Choice(answer);
}

// ---- the bundle: all synchronised files as one zlib stream, numbers in little endian

constexpr int64_t MOST_BYTES = 64 << 20, MISSING = -1;

struct BundledFile {
    std::string path;
    std::optional<std::string> bytes; // none: there is no such file
};

template <class T> void appendNumber(std::string& out, T value) {
    for (size_t i = 0; i < sizeof value; ++i) out += char(value >> (8 * i));
}

std::string pack() {
    std::string plain;
    appendNumber(plain, int32_t(CloudSync::getSyncedFiles().size()));
    for (const std::string& path : CloudSync::getSyncedFiles()) {
        for (size_t rest = path.size(); rest > 0; rest >>= 7) plain += char(rest > 127 ? rest | 128 : rest);
        plain += path;
        const std::optional<std::string> bytes = ConsoleSave::readBytes(ConsoleSave::documentsRoot() + path);
        appendNumber(plain, bytes ? int64_t(bytes->size()) : MISSING);
        plain += bytes.value_or("");
    }
    uLongf size = compressBound(plain.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(plain.data()),
              plain.size(), 6);
    packed.resize(size);
    return packed;
}

std::string inflated(const std::string& packed) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = uInt(packed.size());
    if (inflateInit(&stream) != Z_OK) throw std::runtime_error("no memory to unpack");
    std::string plain;
    int result = Z_OK;
    while (result == Z_OK && plain.size() < MOST_BYTES) {
        char chunk[1 << 16];
        stream.next_out = reinterpret_cast<Bytef*>(chunk);
        stream.avail_out = sizeof chunk;
        result = inflate(&stream, Z_NO_FLUSH);
        plain.append(chunk, sizeof chunk - stream.avail_out);
    }
    inflateEnd(&stream);
    if (result != Z_STREAM_END) throw std::runtime_error("the cloud's record is damaged");
    return plain;
}

class Unpacker {
public:
    explicit Unpacker(std::string_view bytes) : rest(bytes) {}

    template <class T> T number() {
        T value = 0;
        const std::string_view bytes = take(sizeof value);
        for (size_t i = 0; i < sizeof value; ++i) value |= T(uint8_t(bytes[i])) << (8 * i);
        return value;
    }
    std::string_view path() {
        size_t length = 0;
        for (int shift = 0; shift < 14; shift += 7) {
            const uint8_t part = uint8_t(take(1)[0]);
            length |= size_t(part & 127) << shift;
            if (part < 128) break;
        }
        return take(length);
    }
    std::string_view take(size_t count) {
        if (count > rest.size()) throw std::runtime_error("the cloud's record is cut off");
        const std::string_view taken = rest.substr(0, count);
        rest.remove_prefix(count);
        return taken;
    }

private:
    std::string_view rest;
};

// Everything is read and checked before the first file changes.
std::vector<BundledFile> unpack(const std::string& packed) {
    const std::string plain = inflated(packed);
    Unpacker in(plain);
    std::vector<BundledFile> files;
    for (int32_t left = in.number<int32_t>(); left > 0; --left) {
        const std::string path(in.path());
        const int64_t length = in.number<int64_t>();
        BundledFile file{path, {}};
        if (length != MISSING) file.bytes = in.take(size_t(length));
        const auto& known = CloudSync::getSyncedFiles();
        if (std::find(known.begin(), known.end(), path) == known.end()) {
            throw std::runtime_error("the cloud's record holds a foreign file");
        }
        files.push_back(std::move(file));
    }
    return files;
}

std::string stateFile() { return ConsoleSave::documentsRoot() + "cloud.state"; }

int64_t newestChange() {
    fs::file_time_type newest = fs::file_time_type::min();
    for (const std::string& path : CloudSync::getSyncedFiles()) {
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

const std::vector<std::string>& CloudSync::getSyncedFiles() {
    static const std::vector<std::string> files = [] {
        std::vector<std::string> paths;
        for (const char* slot : {"", "1_", "2_"}) {
            for (const char* name :
                 {"KDRAchievements", "KDRBetaCardPreference", "KDRDaily", "KDRDataDefect", "KDRDataVodIzuzav",
                  "KDRDataVagabond", "KDRDataWatcher", "KDRPlayer", "KDRSeenBosses", "KDRSeenCards",
                  "KDRSeenRelics", "KDRTips", "KDRUnlockProgress", "KDRUnlocks"}) {
                paths.push_back(fmt::format("preferences/{}{}", slot, name));
            }
        }
        paths.insert(paths.end(), {"preferences/KDRGeneral", "preferences/KDRSaveSlots"});
        for (const char* slot : {"", "1_", "2_"}) {
            for (const char* name : {"ZEZAZUZI", "DEFECT", "THE_SILENT", "WATCHER"}) {
                paths.push_back(fmt::format("saves/{}{}.autosave", slot, name));
            }
        }
        return paths;
    }();
    return files;
}

CloudSync::CloudSync() : CloudSync(localCloud(ConsoleSave::documentsRoot() + "cloud"), showMessageBox) {}

CloudSync::CloudSync(std::unique_ptr<CloudStore> store, AskWhichSave askWhichSave)
    : store(std::move(store)), askWhichSave(std::move(askWhichSave)) {
    try {
        const Json stored = compat::JSONParser::fromJson(ConsoleSave::readBytes(stateFile()).value_or("{}"));
        if (const Json* tag = stored.find("LocalCloudChangeTag")) readJson(*tag, state.tag);
        if (const Json* isDirty = stored.find("LocalSavesDirty")) readJson(*isDirty, state.isDirty);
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

void CloudSync::writeFile(const std::string& path, std::string_view bytes) {
    const std::lock_guard guard(filesLock);
    ++changes;
    if (!state.isDirty) storeSyncState({state.tag, true}); // first: a crash must not make it look unchanged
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
    if (!mayDownload && transfer != Transfer::UPLOAD) return; // the next start settles it
    if (transfer == Transfer::ASK) {
        static constexpr const char* FORMAT = "%Y-%m-%d %H:%M";
        const Choice choice =
            askWhichSave(compat::formatTime(cloud->time, FORMAT), compat::formatTime(newestChange(), FORMAT));
        isSkipped = choice == Choice::CANCEL;
        transfer = isSkipped                 ? Transfer::NONE
                   : choice == Choice::CLOUD ? Transfer::DOWNLOAD
                                             : Transfer::UPLOAD;
    }
    if (transfer == Transfer::UPLOAD) upload();
    if (transfer == Transfer::DOWNLOAD) download(*cloud, changesSeen);
}

CloudSync::Transfer CloudSync::decideTransfers(const std::string& cloudTag) {
    const auto& files = getSyncedFiles();
    const bool hasFiles = std::any_of(
        files.begin(), files.end(),
        [root = ConsoleSave::documentsRoot()](const std::string& path) { return fs::exists(root + path); });
    if (cloudTag.empty()) return hasFiles ? Transfer::UPLOAD : Transfer::NONE;
    if (!hasFiles) return Transfer::DOWNLOAD;
    if (cloudTag == state.tag) return Transfer::UPLOAD;
    return state.tag.empty() || state.isDirty ? Transfer::ASK : Transfer::DOWNLOAD;
}

void CloudSync::upload() {
    std::unique_lock guard(filesLock);
    const int64_t changesPacked = changes;
    const std::string data = pack();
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
    const std::vector<BundledFile> files = unpack(*data);

    const std::lock_guard guard(filesLock);
    if (changes != changesSeen) return; // saved in the meantime: the next start asks
    for (const BundledFile& file : files) {
        const std::string path = ConsoleSave::documentsRoot() + file.path;
        file.bytes ? ConsoleSave::writeFile(path, *file.bytes) : void(ConsoleSave::deleteFile(path));
        ConsoleSave::forgetCachedFile(path);
    }
    storeSyncState({cloud.tag, false});
}

void CloudSync::storeSyncState(State newState) {
    const Json stored =
        Json::Map{{"LocalCloudChangeTag", newState.tag}, {"LocalSavesDirty", newState.isDirty}};
    ConsoleSave::writeFile(stateFile(), compat::JSONWriter::toJson(stored));
    state = std::move(newState);
}

} // namespace platform
