#include "platform/console/ConsoleSave.h"
#include "platform/console/ConsoleFiles.h"
#include "platform/console/packing.h"
#include "support/PlayerFolder.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <future>
#include <random>
#include <system_error>
#include <utility>

using platform::ConsoleSave;

// While set, `fsync` fails as on a network disk: only a descriptor that may write hears of the lost data.
static bool losesWrites = false;
extern "C" int fsync(int descriptor) {
    if (!losesWrites || (fcntl(descriptor, F_GETFL) & O_ACCMODE) == O_RDONLY)
        return int(syscall(SYS_fsync, descriptor));
    errno = EIO;
    return -1;
}

namespace {

struct ConsoleSaveTest : testing::Test {
    ConsoleSaveTest() { ConsoleSave::disk = support::hastyDisk.real; }
    ~ConsoleSaveTest() override { ConsoleSave::disk = &support::hastyDisk; }

    support::PlayerFolder folder;
};

TEST_F(ConsoleSaveTest, OnlyATextThatDiffersNeedsWriting) {
    const std::string path = folder.path + "preferences/KDRPlayer";
    EXPECT_TRUE(ConsoleSave::storeFileText(path, "a"));
    EXPECT_FALSE(ConsoleSave::storeFileText(path, "a"));
    ConsoleSave::cacheFileIfAbsent(path, "b");
    EXPECT_FALSE(ConsoleSave::storeFileText(path, "a"));
    EXPECT_TRUE(ConsoleSave::storeFileText(path, "b"));
    EXPECT_TRUE(ConsoleSave::forgetCachedFile(path));
    EXPECT_TRUE(ConsoleSave::storeFileText(path, "b"));
}

TEST_F(ConsoleSaveTest, AWriterKilledAtAnyMomentLeavesAWholeFile) {
    const std::string path = folder.path + "saves/DEFECT.autosave", first(300'000, '0');
    ConsoleSave::writeFile(path, first);
    std::mt19937 random(7);
    int replaced = 0;
    for (int round = 0; round < 40; ++round) {
        const pid_t writer = fork();
        if (writer == 0) {
            for (char text = 'a';; text = text == 'z' ? 'a' : char(text + 1)) {
                ConsoleSave::writeFile(path, std::string(300'000, text));
            }
        }
        usleep(random() % (replaced > 0 ? 20'000 : 200'000)); // a busy machine is slow with the first file
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);
        const std::string found = folder.read("saves/DEFECT.autosave");
        ASSERT_EQ(found, std::string(300'000, found.at(0)));
        replaced += found != first;
    }
    EXPECT_GT(replaced, 0);
    ConsoleSave::deleteUnfinished();
    EXPECT_EQ(ConsoleSave::listFiles(folder.path, "").size(), 1);
}

TEST_F(ConsoleSaveTest, NoWriterWaitsForAnotherNotEvenForOneOfTheSameFile) {
    struct SlowDisk final : platform::Disk {
        void rename(const std::string& from, const std::string& to) override {
            if (std::exchange(isFirst, false)) {
                other = std::async(std::launch::async, [to] { ConsoleSave::writeFile(to, "other"); });
                EXPECT_EQ(other.wait_for(std::chrono::seconds(9)), std::future_status::ready);
            }
            Disk::rename(from, to);
        }
        bool isFirst = true;
        std::future<void> other;
    } disk;
    ConsoleSave::disk = &disk;
    ConsoleSave::writeFile(folder.path + "f", "slow");
    EXPECT_EQ(folder.read("f"), "slow");
}

TEST_F(ConsoleSaveTest, ALogThatNobodyTakesCostsNoSave) {
    std::fflush(stdout);
    const int log = dup(STDOUT_FILENO), full = open("/dev/full", O_WRONLY);
    dup2(full, STDOUT_FILENO);
    for (int i = 0; i < 100; ++i)
        EXPECT_NO_THROW(ConsoleSave::writeFile(folder.path + "f", std::to_string(i)));
    dup2(log, STDOUT_FILENO);
    close(full);
    close(log);
    EXPECT_EQ(folder.read("f"), "99");
}

TEST_F(ConsoleSaveTest, AFailedWriteLeavesTheOldFileAndNothingElse) {
    folder.write("runs", "a file where a folder should be");
    EXPECT_THROW(ConsoleSave::writeFile(folder.path + "runs/DAILY/1.run", "text"), std::system_error);
    EXPECT_EQ(folder.read("runs"), "a file where a folder should be");

    std::filesystem::create_directories(folder.path + "saves/taken");
    EXPECT_THROW(ConsoleSave::writeFile(folder.path + "saves/taken", "text"), std::system_error);
    EXPECT_EQ(ConsoleSave::listFiles(folder.path, "").size(), 1u);

    losesWrites = true;
    EXPECT_THROW(ConsoleSave::writeFile(folder.path + "runs", "torn"), std::system_error);
    losesWrites = false;
    EXPECT_EQ(folder.read("runs"), "a file where a folder should be");
}

TEST_F(ConsoleSaveTest, TheNewestFourHundredRunsStay) {
    for (int i = 0; i < 405; ++i) {
        // the seconds of 2038 and later take more than 32 bits
        folder.write((i % 2 ? "runs/DAILY/" : "runs/1_WATCHER/") + std::to_string(2147483640LL + i) + ".run",
                     "{}");
    }
    folder.write("runs/x.run", "stray");
    ConsoleSave::pruneRunFiles();
    EXPECT_EQ(ConsoleSave::listFiles(folder.path + "runs", ".run").size(), 401u);
    EXPECT_EQ(folder.read("runs/1_WATCHER/2147483644.run"), "(missing)");
    EXPECT_EQ(folder.read("runs/DAILY/2147483645.run"), "{}");
    EXPECT_EQ(folder.read("runs/x.run"), "stray");
}

TEST_F(ConsoleSaveTest, TheSystemNamesTheFolder) {
    const char* const names[] = {"XDG_DATA_HOME", "HOME"};
    std::string kept[2];
    for (int i = 0; i < 2; ++i) kept[i] = getenv(names[i]) ? getenv(names[i]) : "";
    const auto root = [&](const char* data, const char* home) {
        data ? setenv("XDG_DATA_HOME", data, 1) : unsetenv("XDG_DATA_HOME");
        home ? setenv("HOME", home, 1) : unsetenv("HOME");
        ConsoleSave::setDocumentsRoot("");
        return ConsoleSave::documentsRoot();
    };
    EXPECT_EQ(root("/data", "/home/me"), "/data/quillmarn/");
    EXPECT_EQ(root("not/absolute", "/home/me"), "/home/me/.local/share/quillmarn/");
    EXPECT_EQ(root(nullptr, "/home/me"), "/home/me/.local/share/quillmarn/");
    EXPECT_TRUE(root(nullptr, nullptr).starts_with('/'));
    for (int i = 0; i < 2; ++i) kept[i].empty() ? unsetenv(names[i]) : setenv(names[i], kept[i].c_str(), 1);
}

TEST_F(ConsoleSaveTest, TheStartOfAnAssetIsReadWithoutItsRest) {
    std::string numbers;
    for (int i = 0; i < 5000; ++i) numbers += std::to_string(i * i);
    platform::ConsoleFiles files(folder.path + "bundle");
    for (const std::string& stored : {numbers, platform::pack(numbers)}) {
        folder.write("bundle/cut", stored.substr(0, 1000));
        EXPECT_TRUE(
            files.readStart("cut", engine::FileType::Internal, 68)->starts_with(numbers.substr(0, 68)));
    }
    folder.write("bundle/short", platform::pack("all"));
    EXPECT_EQ(files.readStart("short", engine::FileType::Internal, 68), "all");
    EXPECT_EQ(files.readStart("../bundle/cut", engine::FileType::Internal, 68), std::nullopt);
}

TEST_F(ConsoleSaveTest, AssetsComeFromTheBundleAndNowhereElse) {
    folder.write("bundle/images/a.png", "picture");
    folder.write("bundle/empty", "");
    folder.write("secret", "not an asset");
    platform::ConsoleFiles files(folder.path + "bundle");
    const auto read = [&](const std::string& path) {
        return files.readBytes(path, engine::FileType::Internal);
    };
    EXPECT_EQ(read("images/a.png"), "picture");
    const std::string plain(5000, 'x'), packed = platform::pack(plain);
    folder.write("bundle/packed", packed);
    EXPECT_EQ(read("packed"), plain);
    for (const std::string& damaged : {packed.substr(0, 6), packed.substr(0, packed.size() - 1),
                                       std::string(packed).replace(4, 4, "\xff\xff\xff\x7f")}) {
        folder.write("bundle/packed", damaged);
        EXPECT_EQ(read("packed"), std::nullopt);
    }
    EXPECT_EQ(read("empty"), "");
    EXPECT_EQ(read("images"), std::nullopt);
    EXPECT_EQ(read("none"), std::nullopt);
    for (const std::string path :
         {"../secret", "images/../../secret", "images\\..\\../secret", "/etc/hostname"}) {
        EXPECT_EQ(read(path), std::nullopt) << path;
        EXPECT_FALSE(files.exists(path, engine::FileType::Internal)) << path;
    }
    const engine::FileHandle own = files.localFile("secret");
    EXPECT_EQ(own.path(), folder.path + "secret");
    EXPECT_EQ(files.readBytes(own.path(), own.type()), "not an asset");
}

} // namespace
