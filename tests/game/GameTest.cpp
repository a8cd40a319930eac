#include "game/QuillmarnGame.h"

#include "compat/WorkerPool.h"
#include "engine/graphics/g2d/BitmapFont.h"
#include "game/base/core/Options.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/base/prefs/Prefs.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "platform/console/CloudSync.h"
#include "platform/console/ConsoleSave.h"
#include "platform/console/PublisherIntegration.h"
#include "support/GameDriver.h"
#include "support/Menu.h"
#include "support/Run.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <thread>

using namespace quillmarn;
using support::GameDriver;
using support::Player;

namespace {

struct Start {
    explicit Start(Player player = Player::SAME, support::Screen screen = support::Screen::NONE)
        : driver(game, screen, player) {}

    QuillmarnGame game;
    GameDriver driver;
};

// Writes preference files into the folder of a new player.
void writeFiles(const std::map<std::string, std::string>& files) {
    support::NoGame nothing;
    GameDriver folder(nothing);
    const std::string root = platform::ConsoleSave::documentsRoot() + "preferences/";
    std::filesystem::create_directories(root);
    for (const auto& [name, text] : files) std::ofstream(root + name) << text;
}

TEST(Game, EverySlotKeepsItsSettingsBindingsAndLanguage) {
    const GameLanguage LANGUAGES[] = {GameLanguage::FRA, GameLanguage::ITA, GameLanguage::POL};
    writeFiles({});
    for (int slot = 0; slot <= 3; ++slot) {
        SCOPED_TRACE(slot);
        Start start;
        if (const int last = slot - 1; last >= 0) {
            EXPECT_EQ(QuillmarnGame::saveSlot, last);
            EXPECT_EQ(Settings::language, LANGUAGES[last]);
            EXPECT_TRUE(Settings::fastMode);
            EXPECT_EQ(Settings::biggerText, last != 1);
            EXPECT_EQ(Settings::gamePrefs->readFloatOr("Ratio", 0), 0.5f + float(last));
            EXPECT_EQ(Settings::masterVolume, 0.25f * float(last));
            EXPECT_EQ(CInputActionSet::select.code(), 5 + last);
            EXPECT_EQ(CInputActionSet::cancel.code(), 1);
        }
        if (slot == 3) break;
        QuillmarnGame::saveSlotPrefs->writeInt("DEFAULT_SLOT", slot);
        QuillmarnGame::saveSlotPrefs->save();
        QuillmarnGame::reloadSaveSlotProfile();
        EXPECT_FALSE(Settings::fastMode) << "that is the last slot's";
        EXPECT_EQ(CInputActionSet::select.code(), 0);
        EXPECT_FALSE(TipTracker::isRetired("SHUFFLE_TIP"));
        TipTracker::retireTip("SHUFFLE_TIP");
        Settings::setLanguage(LANGUAGES[slot], false);
        Settings::gamePrefs->writeBool("Fast Mode", true);
        Settings::gamePrefs->writeBool("Bigger Text", slot != 1);
        platform::ConsoleGraphics::storeSliderSetting(0.5f + float(slot));
        Settings::gamePrefs->save();
        Settings::soundPrefs->writeFloat("Master Volume", 0.25f * float(slot));
        Settings::soundPrefs->save();
        CInputActionSet::select.rebind(5 + slot);
        CInputActionSet::saveBindings();
    }
}

TEST(Game, StartsWithDamagedPreferences) {
    const std::string nonsense = R"({"Fast Mode":"perhaps","Bigger Text":"2","LANGUAGE":"Elvish",
        "SELECT":"A","Master Volume":"loud","DEFAULT_SLOT":"7"})";
    const std::string binary("\x01\xFF\x00{", 4);
    for (const auto& [text, other] : {std::pair(nonsense, nonsense), {"{", "[1,2]"}, {"", binary}}) {
        SCOPED_TRACE(text);
        writeFiles({{"KDRSaveSlots", text},
                    {"KDRGeneral", other},
                    {"KDRPlayer", other},
                    {"KDRSound", text},
                    {"KDRGameplaySettings", other},
                    {"KDRInputSettings_Controller", text}});
        Start start;
        EXPECT_TRUE(start.driver.frames(10));
        EXPECT_EQ(QuillmarnGame::saveSlot, 0);
        EXPECT_FALSE(Settings::fastMode);
        EXPECT_TRUE(Settings::biggerText);
        EXPECT_EQ(Settings::masterVolume, 0.5f);
        EXPECT_EQ(CInputActionSet::select.code(), 0);
    }
}

TEST(Game, TheNextStartGoesOnWithTheRun) {
    writeFiles({{"KDRPlayer", R"({"name":"Ann"})"}});
    std::string first;
    for (const bool isSecond : {false, true}) {
        Start start;
        support::reachMenu(start.driver);
        if (isSecond) {
            support::tap(start.driver, MenuButton::ClickResult::RESUME_GAME);
        } else {
            support::startInFirstFight(7);
        }
        start.driver.frames(70);
        const std::string fight = std::to_string(Settings::seed.value()) + AbstractDungeon::lastCombatKey;
        EXPECT_TRUE(!isSecond || fight == first) << fight << " after " << first;
        first = fight;
    }
}

TEST(Game, ATapLeadsFromTheSplashToTheMenu) {
    Start start(Player::NEW, support::Screen::OFFSCREEN);
    start.driver.frames(60);
    const auto [red, green, blue, alpha] = start.driver.pixel(960, 720);
    EXPECT_GT(red, blue) << "a lantern burns above the middle";
    start.driver.frameLength = 0.1f;
    start.driver.tap(960, 540);
    EXPECT_EQ(QuillmarnGame::mode, GameMode::SPLASH) << "it fades";
    while (QuillmarnGame::cloudSync->isSyncRunning()) std::this_thread::yield();
    start.driver.frames(5);
    ASSERT_EQ(QuillmarnGame::mode, GameMode::CHAR_SELECT);
    EXPECT_TRUE(QuillmarnGame::mainMenuScreen->isReady);

    QuillmarnGame::fadeInFromBlack(2);
    const float timer = QuillmarnGame::screenTimer;
    start.driver.frameLength = 0.26f; // a frame that took too long does not count
    start.driver.frames();
    EXPECT_EQ(QuillmarnGame::screenTimer, timer);
    start.driver.frameLength = 0.25f;
    start.driver.frames(9);
    EXPECT_EQ(QuillmarnGame::screenColor.a, 0);
}

TEST(Game, SpeaksEnglishWhereItHasNoOtherTexts) {
    writeFiles({{"KDRGameplaySettings", R"({"LANGUAGE":"JPN"})"}});
    Start start;
    EXPECT_EQ(Settings::language, GameLanguage::JPN);
    EXPECT_EQ(LocalizedStrings::getCharacterStrings("Zezazuzi").NAMES[0], "Odda");
    EXPECT_FALSE(Settings::lineBreakViaCharacter) << "English needs its blanks";
}

TEST(Game, EveryLanguageHasItsLetters) {
    using enum GameLanguage;
    Start start(Player::NEW);
    for (const auto& [language, letter] : {std::pair(ZHS, U'语'),
                                           {ZHT, U'語'},
                                           {JPN, U'か'},
                                           {KOR, U'한'},
                                           {THA, U'ก'},
                                           {UKR, U'ї'},
                                           {VIE, U'ệ'},
                                           {DEU, U'ß'},
                                           {ENG, U'a'}}) {
        Settings::shownLanguage = language;
        FontHelper::initialize();
        EXPECT_TRUE(FontHelper::tipBodyFont.getData().getGlyph(letter)) << Settings::languageName(language);
    }
    EXPECT_TRUE(FontHelper::leaderboardFont.getData().getGlyph(U'한'));
}

TEST(Game, DamagedProgressComesBackFromTheRecordBeforeItIsRead) {
    writeFiles({{"KDRPlayer", R"({"name":"Ann","WIN":"3"})"}});
    Start{};
    std::ofstream(platform::ConsoleSave::documentsRoot() + "preferences/KDRPlayer") << R"({"name":"Ann","W)";
    Start start;
    EXPECT_EQ(QuillmarnGame::playerPrefs->readInt("WIN"), 3);
}

TEST(Game, WhatCouldNotBeSavedIsSavedAsSoonAsItCan) {
    writeFiles({{"KDRPlayer", R"({"name":"Ann"})"}});
    Start start;
    support::reachMenu(start.driver);
    const std::string boards = platform::ConsoleSave::documentsRoot() + "cloud/leaderboards";
    std::filesystem::create_directories(boards); // a folder where the file belongs
    QuillmarnGame::publisherIntegration->uploadLeaderboardScore("DEFECT_HIGH_SCORE", 300);
    compat::WorkerPool::finish();
    start.driver.frames();
    AsyncSaver::flushAndWait();
    EXPECT_TRUE(AsyncSaver::isFailing());
    std::filesystem::remove(boards);
    start.driver.frameLength = 0.25f;
    start.driver.frames(25);
    compat::WorkerPool::finish(); // this only waits: the game itself has to save again
    EXPECT_NE(platform::ConsoleSave::readBytes(boards).value_or("").find("300"), std::string::npos);
}

TEST(Game, AWindowOfAnOddShapeGetsBars) {
    const struct {
        support::ScreenSize window, picture;
    } CASES[] = {{support::FOUR_BY_THREE, support::FOUR_BY_THREE},
                 {support::TWENTY_ONE_BY_NINE, support::TWENTY_ONE_BY_NINE},
                 {{1280, 1024}, {1280, 960}},
                 {{3840, 1080}, {2592, 1080}}};
    for (const auto& [window, picture] : CASES) {
        QuillmarnGame game;
        GameDriver driver(game, support::Screen::NONE, Player::NEW, window);
        EXPECT_EQ(std::pair(Settings::screenWidth, Settings::screenHeight),
                  std::pair(picture.width, picture.height));
        driver.tap(float(window.width / 2), float(window.height / 2));
        EXPECT_EQ(std::pair(InputHelper::mX, InputHelper::mY),
                  std::pair(picture.width / 2, picture.height / 2));
    }
    EXPECT_EQ(Settings::screenWidth, 1920) << "for the next test";
}

} // namespace
