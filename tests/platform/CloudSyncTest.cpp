#include "platform/console/CloudSync.h"
#include "platform/console/SaveBundle.h"
#include "support/PlayerFolder.h"

#include <gtest/gtest.h>
#include <zlib.h>

#include <chrono>
#include <future>
#include <thread>

using platform::CloudSync;
using Choice = CloudSync::Choice;

namespace {

constexpr const char* PROGRESS = "preferences/KDRPlayer";

// Two devices that share a cloud.
struct CloudSyncTest : testing::Test {
    support::PlayerFolder cloud;

    struct Device {
        support::PlayerFolder folder;
        std::unique_ptr<CloudSync> sync;
        int questions = 0;
    } desk, couch;

    static void wait(const CloudSync& sync) {
        while (sync.isSyncRunning()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    void start(Device& device, Choice answer = Choice::CANCEL) {
        device.folder.use();
        device.questions = 0;
        device.sync =
            std::make_unique<CloudSync>(platform::localCloud(cloud.path), [&device, answer](auto&, auto&) {
                ++device.questions;
                return answer;
            });
        device.sync->isSound = [](auto&, const std::string& bytes) { return !bytes.empty(); };
        device.sync->startSync();
        wait(*device.sync);
    }
    static void save(Device& device, const std::string& text, bool isOnline = true) {
        device.folder.use();
        device.sync->writeFile(device.folder.path + PROGRESS, text);
        if (isOnline) device.sync->startSync();
        wait(*device.sync);
    }
    static std::string progress(const Device& device) { return device.folder.read(PROGRESS); }
};

TEST_F(CloudSyncTest, ProgressFollowsThePlayer) {
    desk.folder.write(PROGRESS, "from the desk");
    desk.folder.write("saves/DEFECT.autosave", "a run");
    start(desk);
    start(couch);
    EXPECT_EQ(progress(couch), "from the desk");
    EXPECT_EQ(couch.folder.read("saves/DEFECT.autosave"), "a run");

    std::filesystem::remove(couch.folder.path + "saves/DEFECT.autosave"); // the run is over
    save(couch, "from the couch");
    start(desk);
    EXPECT_EQ(progress(desk), "from the couch");
    EXPECT_EQ(desk.folder.read("saves/DEFECT.autosave"), "(missing)");
    EXPECT_EQ(desk.questions + couch.questions, 0);
}

TEST_F(CloudSyncTest, ASilentCloudIsGivenUpAndThenChangesNothing) {
    struct SlowCloud final : platform::CloudStore {
        std::optional<Record> fetchSaveTime() override { return answers.wait(), real->fetchSaveTime(); }
        std::optional<std::string> loadSave() override { return real->loadSave(); }
        std::optional<Record> uploadSave(const std::string&, int64_t) override { return std::nullopt; }
        std::unique_ptr<CloudStore> real;
        std::future<void> answers;
    };
    desk.folder.write(PROGRESS, "old");
    start(desk);
    start(couch);
    save(couch, "new");

    desk.folder.use();
    std::promise<void> line;
    auto slow = std::make_unique<SlowCloud>();
    slow->real = platform::localCloud(cloud.path);
    slow->answers = line.get_future();
    desk.sync = std::make_unique<CloudSync>(std::move(slow), nullptr);
    desk.sync->patience = std::chrono::hours(1);
    desk.sync->startSync();
    EXPECT_TRUE(desk.sync->isWorthWaitingFor());
    desk.sync->patience = {};
    EXPECT_FALSE(desk.sync->isWorthWaitingFor());
    line.set_value();
    wait(*desk.sync);
    EXPECT_EQ(progress(desk), "old");
    start(desk);
    EXPECT_EQ(progress(desk), "new");
}

TEST_F(CloudSyncTest, WhatBothChangedIsThePlayersChoice) {
    desk.folder.write(PROGRESS, "old");
    start(desk);
    start(couch);
    save(couch, "couch");
    save(desk, "desk"); // the running game neither asks nor loses anything
    EXPECT_EQ(progress(desk), "desk");
    EXPECT_EQ(desk.questions, 0);

    start(desk, Choice::CANCEL);
    EXPECT_EQ(desk.questions, 1);
    save(desk, "desk again");
    EXPECT_EQ(desk.questions, 1);
    EXPECT_EQ(progress(desk), "desk again");

    start(desk, Choice::CLOUD);
    EXPECT_EQ(progress(desk), "couch");

    save(desk, "desk, offline", false);
    save(couch, "couch, later");
    start(couch, Choice::LOCAL); // nothing to ask: `desk` was offline
    EXPECT_EQ(couch.questions, 0);
    start(desk, Choice::LOCAL);
    EXPECT_EQ(desk.questions, 1);
    start(couch);
    EXPECT_EQ(progress(couch), "desk, offline");
}

TEST_F(CloudSyncTest, WhatComesDownIsAsOldAsTheRecord) {
    desk.folder.write(PROGRESS, "long ago");
    desk.folder.use();
    platform::localCloud(cloud.path)->uploadSave(platform::SaveBundle::pack(), 86400);
    start(couch);
    const auto time = std::filesystem::last_write_time(couch.folder.path + PROGRESS);
    EXPECT_EQ(std::chrono::file_clock::to_sys(time).time_since_epoch(), std::chrono::days(1));
}

TEST_F(CloudSyncTest, LostFilesComeBackAndAnEmptyDeviceSendsNothing) {
    start(couch);
    desk.folder.write(PROGRESS, "years of play");
    start(desk);
    EXPECT_EQ(desk.questions, 0);
    std::filesystem::remove_all(desk.folder.path + "preferences");
    start(desk);
    EXPECT_EQ(progress(desk), "years of play");
}

TEST_F(CloudSyncTest, ADamagedOrForeignRecordChangesNothing) {
    const auto bundle = [](const std::string& path, char length) {
        const std::string entry =
            std::string(1, char(path.size())) + path + length + std::string(7, '\0') + "evil";
        const std::string plain = std::string("\1\0\0\0", 4) + entry;
        std::string packed(compressBound(plain.size()), '\0');
        uLongf size = packed.size();
        compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(plain.data()),
                 plain.size());
        return packed.substr(0, size);
    };
    EXPECT_EQ(platform::SaveBundle::unpack(bundle(PROGRESS, 4)).at(0).bytes, "evil");
    const std::string whole = platform::SaveBundle::pack();
    const std::string records[] = {
        bundle("../evil", 4), bundle("preferences/../../evil", 4), bundle(PROGRESS, 5),
        bundle(PROGRESS, -2), whole.substr(0, whole.size() / 2),   "garbage"};
    for (const std::string& record : records) {
        platform::localCloud(cloud.path)->uploadSave(record, 0);
        desk.folder.write(PROGRESS, "mine");
        start(desk, Choice::CLOUD);
        EXPECT_EQ(desk.questions, 1);
        EXPECT_EQ(progress(desk), "mine");
    }
}

TEST_F(CloudSyncTest, ADamagedFileNeverReplacesTheGoodCopy) {
    desk.folder.write("saves/DEFECT.autosave", "a run");
    start(desk);
    desk.folder.write("saves/DEFECT.autosave", "");
    save(desk, "something else");
    EXPECT_EQ(desk.folder.read("saves/DEFECT.autosave"), "a run");
    start(couch);
    EXPECT_EQ(couch.folder.read("saves/DEFECT.autosave"), "a run");
    EXPECT_EQ(progress(couch), "something else");
}

TEST_F(CloudSyncTest, NobodyIsAskedAboutTheirOwnUpload) {
    desk.folder.write(PROGRESS, "first");
    start(desk);
    desk.folder.write("cloud.state", "");
    start(desk);
    EXPECT_EQ(desk.questions, 0) << "both sides hold the same";

    struct CutOff : platform::CloudStore { // the connection breaks before or after the upload
        std::unique_ptr<CloudStore> real;
        bool isSent = true;
        std::optional<Record> fetchSaveTime() override { return real->fetchSaveTime(); }
        std::optional<std::string> loadSave() override { return real->loadSave(); }
        std::optional<Record> uploadSave(const std::string& data, int64_t time) override {
            if (isSent) real->uploadSave(data, time);
            return {};
        }
    };
    for (const bool isSent : {true, false}) {
        auto store = std::make_unique<CutOff>();
        store->real = platform::localCloud(cloud.path);
        store->isSent = isSent;
        desk.sync = std::make_unique<CloudSync>(std::move(store), nullptr);
        save(desk, isSent ? "second" : "more");
    }
    save(desk, "third", false);
    start(desk);
    EXPECT_EQ(desk.questions, 0);
    start(couch);
    EXPECT_EQ(progress(couch), "third");
}

} // namespace
