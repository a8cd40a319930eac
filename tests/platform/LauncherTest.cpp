#include "platform/console/Launcher.h"

#include "compat/LogManager.h"
#include "compat/WorkerPool.h"
#include "engine/Engine.h"
#include "platform/console/DisplayConfig.h"
#include "support/PlayerFolder.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/file.h>
#include <sys/resource.h>
#include <sys/stat.h>

using platform::DisplayConfig;
using testing::ExitedWithCode;

namespace {

struct LauncherTest : testing::Test {
    LauncherTest() { compat::WorkerPool::finish(); } // a fork takes no threads along
    support::PlayerFolder folder;
};

struct Intruder : engine::ApplicationListener {
    void create() override { _exit(2); }
    void render() override {}
};

TEST_F(LauncherTest, ASecondGameStaysOutOfTheFolder) {
    const int first = open(folder.path.c_str(), O_RDONLY);
    ASSERT_EQ(flock(first, LOCK_EX), 0);
    Intruder second;
    const auto start = [&] {
        dup2(STDERR_FILENO, STDOUT_FILENO);
        setenv("SDL_VIDEODRIVER", "offscreen", 1); // or the refusal would also show in a window
        close(STDIN_FILENO);                       // some launchers start the game with its input closed
        const int code = platform::Launcher::main(second);
        struct stat input;
        _exit(fstat(STDIN_FILENO, &input) == 0 && S_ISCHR(input.st_mode) ? code : 3);
    };
    EXPECT_EXIT(start(), ExitedWithCode(1), "Another game is running");
    EXPECT_EQ(folder.read("log.txt"), "(missing)") << "that is the first one's";
    close(first);
}

TEST_F(LauncherTest, TheLogGoesToAFileThatStaysSmall) {
    const auto chatter = [&] {
        dup2(STDERR_FILENO, STDOUT_FILENO);
        compat::LogManager::logToFile(folder.path + "log.txt");
        const compat::Logger logger = compat::LogManager::obtainLogger();
        const auto chat = [&] {
            for (int i = 0; i < 3000; ++i) logger.logInfo(std::string(size_t(i % 1000), 'x'));
        };
        logger.logInfo(""); // a sanitizer opens a file when it meets a class for the first time
        rlimit files;
        getrlimit(RLIMIT_NOFILE, &files);
        const rlimit none{0, files.rlim_max};
        setrlimit(RLIMIT_NOFILE, &none); // for a while no file opens
        chat();
        setrlimit(RLIMIT_NOFILE, &files);
        chat();
        logger.logError("trouble");
        _exit(0);
    };
    EXPECT_EXIT(chatter(), ExitedWithCode(0), testing::Eq("ERROR: trouble\n"));
    EXPECT_THAT(folder.read("log.txt"), testing::EndsWith("x\nERROR: trouble\n"));
    EXPECT_LE(folder.read("log.txt").size(), 1u << 20);
}

TEST_F(LauncherTest, TheDisplayConfigurationComesBackAsFarAsItMakesSense) {
    const DisplayConfig chosen{1280, 800, 30, true, false, false};
    DisplayConfig::writeDisplayConfigFile(chosen);
    EXPECT_EQ(folder.read(DisplayConfig::FILE_NAME), "1280\n800\n30\nTrue\nFalse\nFalse\n");
    EXPECT_EQ(DisplayConfig::readConfig(), chosen);

    for (const char* text : {"", "0\n-5\n1\nperhaps\n\n7", "99999999999\n100000"}) {
        folder.write(DisplayConfig::FILE_NAME, text);
        EXPECT_EQ(DisplayConfig::readConfig(), DisplayConfig()) << text;
    }
    EXPECT_EQ(DisplayConfig{.fpsLimit = 240}.framesPerSecond(), 60);
}

} // namespace
