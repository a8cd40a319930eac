#include "engine/Input_Keys.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/Prefs.h"
#include "game/menus/charSelect/CharacterSelectScreen.h"
#include "game/menus/mainMenu/MenuPanelScreen.h"
#include "game/menus/saveSlots/SaveSlotScreen.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/daily/SeedHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/saveAndContinue/SaveFile.h"
#include "platform/host/TextBox.h"
#include "platform/host/TouchScreen.h"
#include "support/PlayedGame.h"
#include "support/Run.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using Click = MenuButton::ClickResult;
using Game = QuillmarnGame;
using Keys = engine::Input_Keys;

namespace {

// A new player, who has taken the first slot.
struct Visit : support::PlayedGame {
    explicit Visit(support::ScreenSize size = {})
        : PlayedGame(support::Screen::NONE, support::Player::NEW, size) {
        support::reachMenu(driver);
        driver.frameLength = 0.05f;
        createProfile(0, "Ann");
    }

    SaveSlotScreen& slots() { return menu().get<SaveSlotScreen>(CurScreen::SAVE_SLOT); }
    CharacterSelectScreen& climbers() { return menu().get<CharacterSelectScreen>(CurScreen::CHAR_SELECT); }
    std::vector<MainMenuPanelButton>& panels() {
        return menu().get<MenuPanelScreen>(CurScreen::PANEL_MENU).panels;
    }

    void openSlots() {
        if (menu().screen != CurScreen::SAVE_SLOT) tap(menu().profileHitbox);
    }
    void createProfile(int slot, const char* name) {
        openSlots();
        tap(slots().slots[slot].slotHb);
        driver.type(name);
        waitForFade();
    }
    void deleteProfile(int slot) {
        openSlots();
        tap(slots().slots[slot].deleteButton);
        driver.frames(25);
        tap(slots().deletePopup.yes);
    }
    void choose(PlayerClass climber) {
        if (menu().screen == CurScreen::MAIN_MENU) tap(Click::PLAY);
        if (menu().screen == CurScreen::PANEL_MENU) tap(panels()[0].hitbox);
        tap(climbers().options[size_t(climber)].hitbox);
    }
    void typeSeed(const char* text) {
        tap(climbers().seedHb);
        platform::TextBox::clear();
        driver.type(text);
    }
    void embark() {
        tap(climbers().confirmButton);
        waitForFade();
    }
    void backToMenu() {
        Game::requestReturnToMenu(0.5f);
        waitForFade();
    }
    void leaveSavedRun() {
        support::startInFirstFight(7);
        backToMenu();
    }
    Prefs& statistics(PlayerClass climber) {
        return *Game::characterManager->getCharacter(climber)->characterPrefs();
    }
};

TEST(MainMenu, ANewPlayerGivesANameAndSetsOutFromASeed) {
    Visit visit;
    EXPECT_EQ(Game::playerName, "Ann");
    visit.choose(PlayerClass::ZEZAZUZI);
    visit.typeSeed("moth");
    visit.embark();
    ASSERT_TRUE(Game::isInRun());
    EXPECT_EQ(AbstractDungeon::player->name, "Ann");
    EXPECT_EQ(SeedHelper::seedDisplayText(), "M0TH");
    EXPECT_FALSE(Settings::isStandardRun());

    visit.backToMenu();
    visit.choose(PlayerClass::ZEZAZUZI);
    visit.typeSeed("moth");
    visit.press({Keys::ESCAPE});
    visit.choose(PlayerClass::ZEZAZUZI);
    visit.embark();
    EXPECT_NE(SeedHelper::seedDisplayText(), "M0TH") << "it was left behind with the screen";
    EXPECT_TRUE(Settings::isStandardRun());
}

TEST(MainMenu, KeysAloneLeadIntoARunAndNoneCountsDuringTheFade) {
    Visit visit;
    // The first Enter only brings the focus, as an arrow would.
    visit.press({Keys::ENTER, Keys::ENTER, Keys::RIGHT});
    for (const MainMenuPanelButton& panel : visit.panels())
        EXPECT_FALSE(panel.isLocked && panel.hitbox.hovered);
    visit.press({Keys::LEFT});
    EXPECT_TRUE(visit.panels()[0].hitbox.hovered);
    visit.press({Keys::ENTER, Keys::ENTER, Keys::ESCAPE, Keys::ENTER, Keys::RIGHT});
    visit.waitForFade();
    ASSERT_TRUE(Game::isInRun());
    EXPECT_EQ(AbstractDungeon::player->chosenClass, PlayerClass::ZEZAZUZI);
    EXPECT_TRUE(Settings::seed);
}

TEST(MainMenu, AscensionStaysWithinWhatWasEarned) {
    const struct {
        int wins, opened, last, raises, level;
    } CASES[] = {{0, 5, 5, 0, 0},  {1, 3, 1, 1, 2},    {1, 3, 2, 4, 3},
                 {1, 3, -7, 0, 1}, {1, 99, 99, 1, 20}, {1, 3, 7, 1, 7}};
    for (const auto& [wins, opened, last, raises, level] : CASES) {
        Visit visit;
        Prefs& statistics = visit.statistics(PlayerClass::ZEZAZUZI);
        statistics.writeInt("WIN_COUNT", wins);
        statistics.writeInt("ASCENSION_LEVEL", opened);
        statistics.writeInt("LAST_ASCENSION_LEVEL", last);
        visit.choose(PlayerClass::ZEZAZUZI);
        visit.tap(visit.climbers().ascension.toggle);
        for (int i = 0; i < raises; ++i) visit.tap(visit.climbers().ascension.raise);
        visit.embark();
        EXPECT_EQ(AbstractDungeon::ascensionLevel, level) << "from " << last << " of " << opened;
    }
}

TEST(MainMenu, ALockedClimberIsNotChosen) {
    Visit visit;
    visit.choose(PlayerClass::DEFECT);
    visit.embark();
    EXPECT_FALSE(Game::isInRun());
}

TEST(CharSelectInfo, CountsTheDeckInItsOrderUnlessThatGrowsTooLong) {
    Visit visit;
    const auto name = CardLibrary::cardNameFromHistoryText;
    EXPECT_EQ(CharSelectInfo::summarizeDeck({"Strike_R", "Bash", "Strike_R"}),
              "#b2 " + name("Strike_R") + "s, #b1 " + name("Bash"));
    EXPECT_EQ(CharSelectInfo::summarizeDeck({"Strike_R", "Bash", "Defend_R", "Zap", "Dualcast", "Survivor",
                                             "Neutralize", "Eruption", "Vigilance"}),
              "Click the deck icon to view starting cards.");
    for (const CharacterOption& option : visit.climbers().options)
        EXPECT_TRUE(option.charInfo.startingDeckText.starts_with("#b")) << option.charInfo.name;
}

TEST(MainMenu, ARunIsAbandonedOnlyAfterAYes) {
    Visit visit;
    visit.leaveSavedRun();
    visit.tap(Click::ABANDON_RUN);
    visit.tap(Click::RESUME_GAME);
    EXPECT_FALSE(visit.menu().isFadingOut) << "it lies below the question";
    visit.press({Keys::ESCAPE});
    visit.tap(Click::ABANDON_RUN);
    visit.press({Keys::ENTER});
    EXPECT_TRUE(Game::characterManager->anySaveFileExists());
    EXPECT_EQ(visit.menu().screen, CurScreen::MAIN_MENU);

    visit.tap(Click::ABANDON_RUN);
    visit.press({Keys::LEFT, Keys::LEFT, Keys::ENTER});
    EXPECT_FALSE(Game::characterManager->anySaveFileExists());
    EXPECT_EQ(visit.menu().buttons.front().result, Click::PLAY);
}

TEST(MainMenu, ASaveThatGoesDuringTheFadeLeadsBackToTheMenu) {
    Visit visit;
    visit.leaveSavedRun();
    visit.tap(Click::RESUME_GAME);
    SaveAndContinue::deleteSave(PlayerClass::ZEZAZUZI);
    visit.waitForFade();
    visit.choose(PlayerClass::ZEZAZUZI);
    visit.embark();
    EXPECT_TRUE(Game::isInRun()) << "this one is not taken for a saved run";
}

TEST(MainMenu, ALostRunOpensTheRecordsAndTheDailyClimb) {
    Visit visit;
    EXPECT_THROW(visit.tap(Click::STAT), std::logic_error);
    visit.statistics(PlayerClass::DEFECT).writeInt("LOSE_COUNT", 1);
    visit.backToMenu();
    visit.tap(Click::STAT);
    visit.press({Keys::ESCAPE});
    visit.tap(Click::PLAY);
    EXPECT_FALSE(visit.panels()[1].isLocked);
    EXPECT_TRUE(visit.panels()[2].isLocked);
    visit.tap(visit.panels()[2].hitbox);
    EXPECT_EQ(visit.menu().screen, CurScreen::PANEL_MENU) << "a locked one opens nothing";
    visit.tap(visit.panels()[1].hitbox);
    EXPECT_EQ(visit.menu().screen, CurScreen::DAILY);
}

TEST(MainMenu, EveryScreenOpensDrawsAndLeadsBack) {
    for (const auto size : {support::SIXTEEN_BY_NINE, support::FOUR_BY_THREE, support::TWENTY_ONE_BY_NINE}) {
        Visit visit(size);
        for (const CurScreen id : MainMenuScreen::allScreens()) {
            visit.menu().open(id);
            visit.driver.frames(3);
            EXPECT_EQ(visit.menu().screen, id);
            visit.press({Keys::ESCAPE});
            EXPECT_NE(visit.menu().screen, id) << int(id);
            visit.menu().open(CurScreen::MAIN_MENU);
        }
    }
}

TEST(SaveSlotScreen, SlotsLeaveEachOtherAlone) {
    Visit visit;
    visit.leaveSavedRun();
    visit.openSlots();
    visit.tap(visit.slots().slots[2].slotHb);
    visit.tap(visit.slots().renamePopup.no);
    EXPECT_EQ(Game::saveSlot, 0) << "no name was given";

    visit.createProfile(2, "Bo");
    EXPECT_EQ(Game::saveSlot, 2);
    EXPECT_EQ(visit.menu().buttons.front().result, Click::PLAY);
    visit.openSlots();
    visit.tap(visit.slots().slots[0].renameButton);
    visit.driver.type("Anna");
    EXPECT_EQ(Game::playerName, "Bo");

    visit.deleteProfile(2);
    visit.driver.press(Keys::ESCAPE);
    support::tap(visit.driver, Click::PLAY); // the menu is on its way out and obeys no more
    EXPECT_EQ(visit.menu().screen, CurScreen::SAVE_SLOT);
    visit.waitForFade();
    EXPECT_EQ(Game::playerName, "Anna");
    EXPECT_EQ(visit.menu().buttons.front().result, Click::RESUME_GAME);
}

// The key for yes is the one that renames, beside the one that deletes.
TEST(SaveSlotScreen, WhoCorrectsHimselfAtOnceDeletesNothing) {
    Visit visit;
    visit.openSlots();
    visit.press({Keys::DOWN});
    const auto isDeletedAfter = [&](std::initializer_list<int> pauses) {
        visit.driver.press(Keys::TAB);
        for (const int pause : pauses) visit.driver.frames(pause), visit.driver.press(Keys::E);
        const bool isDeleted = visit.slots().slots[0].isEmpty();
        visit.press({Keys::ESCAPE});
        return isDeleted;
    };
    EXPECT_FALSE(isDeletedAfter({4}));
    EXPECT_FALSE(isDeletedAfter({16}));
    EXPECT_FALSE(isDeletedAfter({12, 12})) << "the key seems to do nothing";
    EXPECT_TRUE(isDeletedAfter({30}));
}

TEST(SaveSlotScreen, AFingerIsOfferedAName) {
    Visit visit;
    visit.openSlots();
    platform::TouchScreen::isFinger = true;
    visit.tap(visit.slots().slots[0].renameButton);
    visit.tap(visit.slots().renamePopup.yes);
    EXPECT_EQ(visit.slots().slots[0].getName(), "Ann");
    visit.tap(visit.slots().slots[0].renameButton);
    visit.driver.tap(960, 60); // beside the field, which opens anew
    visit.driver.type("Bo");
    EXPECT_EQ(visit.slots().slots[0].getName(), "Bo") << "there is a keyboard after all";
    visit.tap(visit.slots().slots[1].slotHb);
    visit.tap(visit.slots().renamePopup.yes);
    platform::TouchScreen::isFinger = false;
    EXPECT_FALSE(visit.slots().slots[1].isEmpty());
}

TEST(SaveSlotScreen, AfterTheLastProfileANewOneMustBeNamed) {
    Visit visit;
    visit.leaveSavedRun();
    visit.deleteProfile(0);
    visit.press({Keys::ESCAPE});
    visit.createProfile(0, "   ");
    visit.tap(visit.slots().renamePopup.yes);
    EXPECT_TRUE(platform::TextBox::isEditing());
    visit.press({Keys::ESCAPE});
    EXPECT_EQ(visit.menu().screen, CurScreen::SAVE_SLOT);

    visit.tap(visit.slots().slots[0].slotHb);
    platform::TextBox::type("[RED]Ж");
    for (int i = 0; i < 13; ++i) platform::TextBox::type("W"), visit.driver.frames();
    // An "i" would still fit, but the box counts as full since the last W did not fit.
    visit.driver.type("i");
    visit.waitForFade();
    EXPECT_TRUE(Game::playerName.starts_with("[RED]ЖW") && Game::playerName.ends_with("W"))
        << Game::playerName;
    EXPECT_LT(Game::playerName.size(), 20u) << "too wide";
    EXPECT_EQ(visit.menu().buttons.front().result, Click::PLAY);
}

TEST(SeedPanel, KeepsThirteenCharactersAndNoSeparators) {
    Visit visit;
    visit.choose(PlayerClass::ZEZAZUZI);
    for (const auto& [typed, kept] : {std::pair("-12.3,4", "-1234"),
                                      {" 1-2 ", "12"},
                                      {"ABCDEFGHIJKLMNPQ", "ABCDEFGHIJKLM"},
                                      {"éééééééééééééé", "ééééééééééééé"},
                                      {" ", ""}}) {
        visit.typeSeed(typed);
        EXPECT_EQ(visit.climbers().seedPanel.text, kept);
        EXPECT_EQ(Settings::seed.has_value(), *kept != 0);
    }
}

TEST(SeedHelper, TextAndNumberAreOne) {
    for (const auto& [seed, text] :
         {std::pair<int64_t, const char*>(0, ""), {34, "Z"}, {35, "10"}, {24, "P"}, {-1, "5G24A25UXKXFF"}}) {
        EXPECT_EQ(SeedHelper::seedToText(seed), text);
        EXPECT_EQ(SeedHelper::textToSeed(text), seed);
    }
    EXPECT_EQ(SeedHelper::textToSeed("o1o"), 35);
    EXPECT_EQ(SeedHelper::textToSeed("1é"), 34) << "what is no symbol counts as -1";
    EXPECT_TRUE(BadWordChecker::containsBlockedWord("12poRn34"));
    EXPECT_TRUE(BadWordChecker::containsBlockedWord("XD4MNX"));
    EXPECT_FALSE(BadWordChecker::containsBlockedWord("LANTERN"));
}

} // namespace
