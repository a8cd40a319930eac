#include "compat/Json.h"
#include "compat/WorkerPool.h"
#include "game/QuillmarnGame.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "game/run/saveAndContinue/SavedRun.h"
#include "support/PlayerFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <pthread.h>

#include <chrono>
#include <semaphore>
#include <tuple>
#include <utility>

using namespace quillmarn;
using platform::ConsoleSave;
using support::SAVED_RUN;

namespace {

struct SavingTest : testing::Test {
    support::PlayerFolder folder;
    const std::string savePath = folder.path + "saves/DEFECT.autosave";

    SavingTest() { AsyncSaver::flushAndWait(); } // finishes what other tests have left
    ~SavingTest() override { QuillmarnGame::saveSlot = 0; }
};

// ---- the writer

TEST_F(SavingTest, OnASlowDiskWhatIsNewIsSafeBeforeTheFilesInFrontOfIt) {
    struct SlowDisk final : platform::Disk {
        ~SlowDisk() override { ConsoleSave::disk = usual; }
        void write(const std::string& path, std::string_view bytes) override {
            if (path.find("unsaved.json") == path.npos) {
                begun.release();
                std::ignore = turns.try_acquire_for(std::chrono::seconds(2));
            }
            usual->write(path, bytes);
        }
        platform::Disk* const usual = std::exchange(ConsoleSave::disk, this);
        std::counting_semaphore<> begun{0}, turns{0}; // files whose writing has begun, and may end
    } disk;
    for (const char* file : {"1", "2", "3"}) AsyncSaver::save(folder.path + file, "old");
    AsyncSaver::flush();
    disk.begun.acquire();
    AsyncSaver::save(folder.path + "2", "new");
    AsyncSaver::remove(savePath);
    AsyncSaver::flush();
    EXPECT_FALSE(AsyncSaver::isSafe());
    disk.turns.release();
    AsyncSaver::waitUntilSafe();
    EXPECT_EQ(folder.read("unsaved.json"), R"({"2":"new","3":"old","saves/DEFECT.autosave":null})");
    EXPECT_EQ(folder.read("2"), "(missing)");

    disk.turns.release(9);
    AsyncSaver::flushAndWait();
    EXPECT_EQ(folder.read("1") + folder.read("2") + folder.read("3"), "oldnewold");
    EXPECT_EQ(folder.read("unsaved.json"), "(missing)");
}

TEST_F(SavingTest, OfTwoSavesTheSecondIsWritten) {
    AsyncSaver::save(savePath, "first");
    AsyncSaver::save(savePath, "second");
    testing::internal::CaptureStdout();
    AsyncSaver::flushAndWait();
    const std::string lines = testing::internal::GetCapturedStdout(), written = "Write file " + savePath;
    EXPECT_EQ(folder.read("saves/DEFECT.autosave"), "second");
    EXPECT_EQ(lines.find(written), lines.rfind(written));
}

TEST_F(SavingTest, AFailedWriteIsTriedAgain) {
    folder.write("saves", "in the way");
    AsyncSaver::save(savePath, "run");
    AsyncSaver::save(folder.path + "preferences/KDRPlayer", "{}");
    AsyncSaver::flushAndWait();
    EXPECT_EQ(folder.read("preferences/KDRPlayer"), "{}"); // other files do not wait for the one that failed
    EXPECT_EQ(ConsoleSave::readFileText(savePath), "run"); // the game goes on with what it saved
    EXPECT_TRUE(AsyncSaver::isFailing());

    std::filesystem::remove(folder.path + "saves");
    AsyncSaver::save(savePath, "run");
    AsyncSaver::flushAndWait();
    EXPECT_EQ(folder.read("saves/DEFECT.autosave"), "run");
    EXPECT_FALSE(AsyncSaver::isFailing());
}

TEST_F(SavingTest, WhereNoThreadCanBeHadItIsWrittenAllTheSame) {
    compat::WorkerPool::finish();
    pthread_attr_t usual, tooLarge;
    pthread_getattr_default_np(&usual);
    tooLarge = usual;
    pthread_attr_setstacksize(&tooLarge, size_t(1) << 47);
    pthread_setattr_default_np(&tooLarge);
    bool isOtherDone = false;
    compat::WorkerPool::run([&] { isOtherDone = true; });
    AsyncSaver::save(savePath, "run");
    AsyncSaver::flush();
    EXPECT_EQ(folder.read("saves/DEFECT.autosave"), "run");
    EXPECT_FALSE(isOtherDone) << "it may take long";
    compat::WorkerPool::finish();
    EXPECT_TRUE(isOtherDone);
    pthread_setattr_default_np(&usual);
}

TEST_F(SavingTest, ADeletedSaveStaysDeleted) {
    for (int round = 0; round < 100; ++round) {
        SaveFile run;
        run.playerClass = PlayerClass::DEFECT;
        run.gold = round;
        SaveAndContinue::save(run);
        SaveAndContinue::deleteSave(PlayerClass::DEFECT);
        AsyncSaver::flushAndWait();
        ASSERT_EQ(folder.read("saves/DEFECT.autosave"), "(missing)");
    }
}

// ---- preference stores

TEST_F(SavingTest, StoresAreWrittenByteForByte) {
    const auto prefs = SaveHelper::getPrefs("KDRPlayer");
    prefs->writeString("name", "A\"b");
    prefs->writeInt("slot", 1);
    prefs->writeFloat("f", 1.0f / 3);
    prefs->writeBool("b", true);
    prefs->save();
    EXPECT_EQ(SaveHelper::getPrefs("KDRPlayer")->readString("name"), "A\"b"); // known before it is on disk
    AsyncSaver::flushAndWait();
    EXPECT_EQ(folder.read("preferences/KDRPlayer"),
              R"({"name":"A\"b","slot":"1","f":"0.3333333","b":"True"})");
}

TEST_F(SavingTest, StoresReadWhatMakesSense) {
    folder.write("preferences/KDRPlayer",
                 R"({"int":" 12 ","float":"1,234.5","bool":" TRUE ","bad":"12x","inf":"inf"})");
    const auto prefs = SaveHelper::getPrefs("KDRPlayer");
    EXPECT_EQ(prefs->readInt("int"), 12);
    EXPECT_EQ(prefs->readFloatOr("float", 0), 1234.5f);
    EXPECT_TRUE(prefs->readBool("bool"));
    EXPECT_EQ(prefs->readInt("bad"), -999);
    EXPECT_EQ(prefs->readFloatOr("inf", 0.5f), 0.5f);
    EXPECT_EQ(prefs->readInt("none"), -999);
    EXPECT_THROW(prefs->readBool("bad"), std::runtime_error);
    EXPECT_THROW(prefs->readBool("none"), std::runtime_error);
}

TEST_F(SavingTest, ADamagedStoreKeepsWhatCanBeRead) {
    const std::string cutOff = R"({"WIN_COUNT":"31","LOSE_COUNT":"4)";
    folder.write("preferences/KDRPlayer", cutOff);
    EXPECT_EQ(SaveHelper::getPrefs("KDRPlayer")->readInt("WIN_COUNT"), 31);
    AsyncSaver::flushAndWait();
    EXPECT_EQ(folder.read("preferences/KDRPlayer"), R"({"WIN_COUNT":"31"})");
    EXPECT_EQ(folder.read("preferences/KDRPlayer.corrupt"), cutOff);

    const std::string repeated = R"({"a":"1","a":"2","b":"3"})";
    folder.write("preferences/KDRTips", repeated);
    EXPECT_EQ(SaveHelper::getPrefs("KDRTips")->readInt("b"), 3);
    EXPECT_EQ(folder.read("preferences/KDRTips.corrupt"), repeated);
}

TEST_F(SavingTest, EachSlotHasItsOwnStores) {
    QuillmarnGame::saveSlot = 2;
    for (const char* name : {"KDRPlayer", "KDRGeneral", "KDRSaveSlots"}) {
        const auto prefs = SaveHelper::getPrefs(name);
        prefs->writeInt("slot", 2);
        prefs->save();
    }
    AsyncSaver::flushAndWait();
    for (const char* file : {"2_KDRPlayer", "KDRGeneral", "KDRSaveSlots"}) {
        EXPECT_EQ(folder.read("preferences/" + std::string(file)), R"({"slot":"2"})") << file;
    }
    EXPECT_EQ(SaveAndContinue::getSavePath(PlayerClass::WATCHER), "saves/2_WATCHER.autosave");
    EXPECT_EQ(SaveHelper::slotFileName("KDRPlayer", -1), "KDRPlayer");
}

TEST_F(SavingTest, ADeletedSlotLeavesNothingBehind) {
    QuillmarnGame::saveSlot = 1;
    const auto slots = SaveHelper::getPrefs("KDRSaveSlots");
    slots->writeString("1_PROFILE_NAME", "Ann");
    slots->writeString("2_PROFILE_NAME", "Bob");
    for (const char* file :
         {"preferences/1_KDRPlayer", "preferences/1_KDRInputSettings", "saves/1_DEFECT.autosave",
          "runs/1_DAILY/1577836800.run", "preferences/KDRPlayer", "runs/DAILY/1577836800.run"}) {
        folder.write(file, "{}");
        AsyncSaver::save(folder.path + file, R"({"still":"to be written"})");
    }
    EXPECT_TRUE(SaveHelper::deleteSaveSlot(1, *slots));
    AsyncSaver::flushAndWait();
    EXPECT_THAT(ConsoleSave::listFiles(folder.path, ""),
                testing::UnorderedElementsAre(folder.path + "preferences/KDRPlayer",
                                              folder.path + "runs/DAILY/1577836800.run",
                                              folder.path + "preferences/KDRSaveSlots"));
    EXPECT_EQ(slots->readInt("DEFAULT_SLOT"), 2);
    EXPECT_EQ(slots->readString("1_PROFILE_NAME"), "");

    EXPECT_FALSE(SaveHelper::deleteSaveSlot(0, *slots)); // slot 2 stays the one that the game starts with
    EXPECT_EQ(slots->readInt("DEFAULT_SLOT"), 2);
    EXPECT_FALSE(SaveHelper::deleteSaveSlot(2, *slots));
    EXPECT_EQ(slots->readInt("DEFAULT_SLOT"), -1);
}

// ---- saved runs

TEST_F(SavingTest, ARunIsWrittenByteForByte) {
    const SaveFile run = readSaveText(SAVED_RUN);
    EXPECT_EQ(saveText(run), SAVED_RUN);

    EXPECT_EQ(run.cards.at(1).misc, 12);
    EXPECT_EQ(run.bottled_lightning->id, "Zap");
    EXPECT_EQ(run.combat_rewards->at(1).id, "Anchor");
    EXPECT_EQ(run.metrics.zere_cost, "zere_cost text");
    EXPECT_EQ(*run.metrics.event_choices.back().find("picked")->get<std::string>(), "metric_event_choices");

    SaveFile plain = run;
    plain.bottled_flame = plain.bottled_lightning = plain.bottled_tornado = {};
    plain.combat_rewards = {};
    const std::string text = saveText(plain);
    EXPECT_EQ(compat::JSONParser::fromJson(text).get<compat::Json::Map>()->size(), 118u);
    EXPECT_THAT(
        text, testing::HasSubstr(R"("combat_rewards":null,"bottled_flame":null,"bottled_lightning":null,)"));
}

TEST_F(SavingTest, OnlyARunThatCanGoOnIsValid) {
    const auto with = [](std::string from, const std::string& to) {
        std::string text = SAVED_RUN;
        return text.replace(text.find(from), from.size(), to);
    };
    const std::string damaged[] = {"{}",
                                   "[]",
                                   "",
                                   "null",
                                   SAVED_RUN.substr(0, SAVED_RUN.size() / 2),
                                   std::string(100'000, '['),
                                   with("DurAriv", "Nowhere"),
                                   with(R"("max_health":75)", R"("max_health":0)"),
                                   with(R"("gold":106)", R"("gold":"much")"),
                                   with(R"("room_x":5)", R"("room_x":99999999999)"),
                                   with(R"("room_y":11)", R"("room_y":99)"),
                                   with("DurAriv", "DuvAvuvir"),
                                   with("[174,-1]", "[174]"),
                                   with(R"("seed":)", R"("weed":)")};
    for (const std::string& text : damaged) {
        folder.write("saves/DEFECT.autosave", text);
        EXPECT_FALSE(SaveAndContinue::saveExistsAndIsValid(PlayerClass::DEFECT)) << text.substr(0, 80);
        EXPECT_EQ(SaveAndContinue::loadSaveFile(PlayerClass::DEFECT), nullptr);
        EXPECT_EQ(folder.read("saves/DEFECT.autosave.corrupt"), text); // nothing is thrown away
        EXPECT_FALSE(SaveAndContinue::isSound("saves/DEFECT.autosave", text))
            << "it would replace the good copy in the cloud";
    }
    for (const std::string& text : {SAVED_RUN, with("[0.1,0.03,1.05,0.02]", "[]")}) {
        folder.write("saves/DEFECT.autosave", text);
        EXPECT_TRUE(SaveAndContinue::saveExistsAndIsValid(PlayerClass::DEFECT));
        EXPECT_TRUE(SaveAndContinue::isSound("saves/DEFECT.autosave", text));
    }
    EXPECT_FALSE(SaveAndContinue::saveExistsAndIsValid(PlayerClass::WATCHER));
}

TEST_F(SavingTest, NoSaveMakesTheGameCountForEver) {
    const SaveFile run =
        readSaveText(R"({"level_name":"Vadidova","seed":1,"max_health":70,"current_health":999,)"
                     R"("potion_slots":2000000000,"card_seed_count":2000000000,)"
                     R"("cards":[{"id":"Bash","upgrades":2000000000},7,{"upgrades":1}]})");
    EXPECT_EQ(run.current_health, 70);
    EXPECT_LE(run.potion_slots, 10);
    EXPECT_LE(run.card_seed_count, 1'000'000);
    ASSERT_EQ(run.cards.size(), 1u);
    EXPECT_LE(run.cards[0].upgrades, 1000);
}

TEST_F(SavingTest, NoNumberOfASaveOverflows) {
    const SaveFile run = readSaveText(
        R"({"level_name":"Vadidova","max_health":2147483647,"current_health":0,"red":2147483647,"Green":1,)"
        R"("gold":-5,"potion_chance":-2147483648,"relic_counters":[2147483647],"ascension_level":99,)"
        R"("obtained_cards":{"Bash":2147483647},"combat_rewards":[{"type":"GOLD","amount":2147483647}],)"
        R"("seed":9223372036854775807})");
    for (const int32_t number : {run.max_health, run.red, run.potion_chance, run.relic_counters.at(0),
                                 *run.obtained_cards.find("Bash"), run.combat_rewards->at(0).amount})
        EXPECT_LE(std::abs(int64_t(number)), 1'000'000);
    EXPECT_EQ(std::tuple(run.current_health, run.green, run.gold, run.ascension_level),
              std::tuple(1, 1, 0, 20));
    EXPECT_EQ(run.seed, INT64_MAX);
}

TEST_F(SavingTest, ARunThatCannotBeReadIsNotSavedOver) {
    folder.write("saves/DEFECT.autosave", SAVED_RUN);
    std::filesystem::resize_file(savePath, 1 << 30); // too large to be read, even by root
    EXPECT_FALSE(SaveAndContinue::saveExistsAndIsValid(PlayerClass::DEFECT));
    EXPECT_TRUE(std::filesystem::exists(savePath + ".corrupt"));
}

TEST_F(SavingTest, AStoreThatCannotBeReadIsNotSavedOver) {
    const std::string path = folder.path + "preferences/KDRPlayer";
    folder.write("preferences/KDRPlayer", R"({"WIN_COUNT":"31"})");
    std::filesystem::resize_file(path, 1 << 30);
    const auto prefs = SaveHelper::getPrefs("KDRPlayer");
    prefs->writeInt("WIN_COUNT", 0);
    prefs->save();
    AsyncSaver::flushAndWait();
    EXPECT_EQ(std::filesystem::file_size(path), 1u << 30);
}

} // namespace
