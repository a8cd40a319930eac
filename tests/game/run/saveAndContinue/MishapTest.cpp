// The disk fails, or the game ends, at each step of a save and of a run's end.
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/base/prefs/SaveSlots.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "game/run/screens/end/RunResult.h"
#include "game/run/unlock/CharStat.h"
#include "support/Run.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <system_error>
#include <thread>

using namespace quillmarn;
using platform::ConsoleSave;
namespace fs = std::filesystem;

namespace {

enum class Mishap {
    FAILS_ONCE,
    FAILS_ONCE_WHILE_MORE_IS_SAVED, // and then the game is killed
    FAILS_FROM_THEN_ON,             // until the game is closed
    KILLED,
    KILLED_WHILE_MORE_IS_SAVED, // again and again, so that the writer turns from what it has begun
    POWER_CUT,                  // undoes what had not settled on the disk
    UNEVEN_POWER_CUT            // undoes what had not settled, except deletions
};

class FaultyDisk final : public platform::Disk {
public:
    ~FaultyDisk() override { ConsoleSave::disk = sound; }

    void strikeAt(int newStep, Mishap newMishap) {
        steps = 0;
        step = newStep;
        mishap = newMishap;
    }
    bool hasStruck() const { return steps >= step; }
    void recover() {
        const bool isCut = mishap == Mishap::POWER_CUT || mishap == Mishap::UNEVEN_POWER_CUT;
        for (; !loose.empty(); loose.pop_back()) {
            const auto& [path, before, isDeletion] = loose.back();
            if (!isCut || (isDeletion && mishap == Mishap::UNEVEN_POWER_CUT)) continue;
            fs::remove_all(path);
            if (before) std::ofstream(path) << *before;
        }
        step = INT_MAX;
    }

    void makeFolder(const std::string& path) override {
        if (!isDone()) return;
        loose.push_back({path});
        fs::create_directory(path);
    }
    void write(const std::string& path, std::string_view bytes) override {
        const std::string half(bytes.substr(0, bytes.size() / 2));
        std::ofstream(path) << half;
        if (isDone()) std::ofstream(path) << bytes;
    }
    void rename(const std::string& from, const std::string& to) override {
        if (!isDone()) return;
        loose.push_back({to, ConsoleSave::readBytes(to)});
        fs::rename(from, to);
    }
    void remove(const std::string& path) override {
        if (!isDone()) return;
        loose.push_back({path, ConsoleSave::readBytes(path), true});
        fs::remove(path);
    }
    void settle(const std::string& folder) override {
        if (!isDone()) return;
        std::erase_if(loose, [&](const Change& it) { return fs::path(it.path).parent_path() == folder; });
    }

private:
    struct Change {
        std::string path;
        std::optional<std::string> before = {};
        bool isDeletion = false;
    };

    void saveMore() const {
        AsyncSaver::save(ConsoleSave::documentsRoot() + "more", std::to_string(steps));
        AsyncSaver::flush();
    }

    // Whether this step succeeds. A failing disk throws; a killed game does no more, and hears of no failure.
    bool isDone() {
        ++steps;
        if (mishap == Mishap::KILLED_WHILE_MORE_IS_SAVED && steps < step && steps % 7 == 0) saveMore();
        if (steps < step || (steps > step && mishap <= Mishap::FAILS_ONCE_WHILE_MORE_IS_SAVED)) return true;
        if (mishap == Mishap::FAILS_ONCE_WHILE_MORE_IS_SAVED) saveMore();
        if (mishap <= Mishap::FAILS_FROM_THEN_ON) throw std::system_error(ENOSPC, std::generic_category());
        return false;
    }

    platform::Disk* const sound = std::exchange(ConsoleSave::disk, this);
    Mishap mishap{};
    int steps = 0, step = INT_MAX;
    std::vector<Change> loose; // what has not settled on the disk
};

struct Progress {
    int savedGold, floors, losses; // savedGold 0: there is no run to continue
    size_t records;

    static Progress read(PlayerClass climber) {
        const auto save = SaveAndContinue::loadSaveFile(climber);
        const auto statistics = SaveSlots::getPrefs("KDRDataVagabond");
        return {save ? save->gold : 0, statistics->readIntOr("TOTAL_FLOORS", 0),
                statistics->readIntOr("LOSE_COUNT", 0),
                ConsoleSave::listFiles(ConsoleSave::documentsRoot(), ".run").size()};
    }
    bool operator==(const Progress&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Progress& it) {
    return out << it.savedGold << " gold, " << it.floors << " floors, " << it.losses << " losses, "
               << it.records << " records";
}

TEST(Mishaps, WhatIsSavedTogetherIsThereTogether) {
    FaultyDisk disk;
    support::Run run{};
    Settings::seedSet = false;
    const auto save = [&] {
        ++run.player().gold;
        StatsCounters::countFloorClimbed();
        SaveHelper::saveIfAppropriate(SaveFile::SaveType::POST_ZERE);
    };
    const auto end = [] { recordRunEnd(RunEnding::DEATH); };
    const auto closeGame = [&] {
        AsyncSaver::cancel(run.folder.path);
        ConsoleSave::clearFileCache();
    };

    for (const bool isEnd : {false, true})
        for (const Mishap mishap :
             {Mishap::FAILS_ONCE, Mishap::FAILS_ONCE_WHILE_MORE_IS_SAVED, Mishap::FAILS_FROM_THEN_ON,
              Mishap::KILLED, Mishap::KILLED_WHILE_MORE_IS_SAVED, Mishap::POWER_CUT,
              Mishap::UNEVEN_POWER_CUT})
            for (int step = 1;; ++step) {
                SCOPED_TRACE(testing::Message()
                             << (isEnd ? "end " : "save ") << int(mishap) << " at " << step);
                closeGame();
                fs::remove_all(run.folder.path + "runs");
                save();
                AsyncSaver::flushAndWait();
                const Progress before = Progress::read(run.character);
                Progress after{before.savedGold + 1, before.floors + 1, before.losses, 0};
                if (isEnd) after = {0, before.floors, before.losses + 1, 1};

                disk.strikeAt(step, mishap);
                isEnd ? end() : save();
                if (mishap != Mishap::FAILS_ONCE_WHILE_MORE_IS_SAVED) AsyncSaver::flushAndWait();
                while (!AsyncSaver::isIdle()) std::this_thread::yield();
                const bool hasStruck = disk.hasStruck();
                if (mishap != Mishap::FAILS_ONCE) closeGame();
                disk.recover();
                mishap == Mishap::FAILS_ONCE ? AsyncSaver::flushAndWait() : AsyncSaver::finishInterrupted();

                const Progress found = Progress::read(run.character);
                EXPECT_FALSE(AsyncSaver::isFailing());
                if (!hasStruck || mishap == Mishap::FAILS_ONCE || found != before) {
                    ASSERT_EQ(found, after);
                }
                if (!hasStruck) break;
            }
}

} // namespace
