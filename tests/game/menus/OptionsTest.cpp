#include "game/base/core/Options.h"
#include "engine/Input_Keys.h"
#include "game/base/core/Settings.h"
#include "game/base/input/InputActionSet.h"
#include "game/base/prefs/TipTracker.h"
#include "game/menus/OptionsInMenu.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/options/InputSettingsPanel.h"
#include "game/run/screens/options/OptionsPanel.h"
#include "game/run/screens/options/SettingsScreen.h"
#include "game/run/ui/panels/TopPanel.h"
#include "platform/console/DisplayConfig.h"
#include "platform/host/TouchScreen.h"
#include "support/Run.h"
#include "support/Title.h"

#include <gtest/gtest.h>

#include <stdexcept>

using namespace quillmarn;
using Dungeon = AbstractDungeon;
using Game = QuillmarnGame;
using Keys = engine::Input_Keys;
using support::Title;

namespace {

template <class Page> Page& openPage(Title& title, CurScreen id) {
    return dynamic_cast<Page&>(*title.open<OptionsInMenu>(id).page);
}

OptionLine& lineOf(OptionsPanel& panel, std::string_view label) {
    for (const auto& line : panel.lines)
        if (line->label == label) return *line;
    throw std::logic_error("No such line");
}

std::vector<bool> switches() {
    std::vector<bool> values{Settings::isVsync};
    for (const auto list : {Settings::soundSwitches(), Settings::gameSwitches()})
        for (const Switch& option : list)
            if (option.line == Switch::PLAIN || option.line == Switch::INVERTED)
                values.push_back(option.value);
    return values;
}

TEST(Options, EverySwitchTakesEffectAndSurvivesARestart) {
    std::vector<bool> wanted;
    {
        Title title;
        wanted = switches();
        wanted.flip();
        for (const auto& line : openPage<OptionsPanel>(title, CurScreen::SETTINGS).lines)
            if (dynamic_cast<ToggleLine*>(line.get())) title.tap(line->hitbox);
        EXPECT_EQ(switches(), wanted);
        EXPECT_TRUE(Settings::biggerText) << "the fonts are made already";
    }
    Title title(support::Player::SAME);
    EXPECT_EQ(switches(), wanted);
    EXPECT_FALSE(Settings::biggerText);
}

TEST(Options, VolumesAndTheWindowFollowFingerAndKeys) {
    {
        Title title;
        auto& panel = openPage<OptionsPanel>(title, CurScreen::SETTINGS);
        const auto& music = dynamic_cast<SliderLine&>(lineOf(panel, "Music"));
        title.driver.drag(music.xOf(0.5f), music.hitbox.cY, music.xOf(0), music.hitbox.cY);
        const int y = 1080 - int(music.hitbox.cY);
        using platform::TouchScreen;
        TouchScreen::touchDown(int(music.xOf(0.5f)), y), TouchScreen::touchMoved(int(music.xOf(3)), y);
        title.driver.frames(2);
        TouchScreen::letGo(); // another window comes to the front
        title.driver.frames(2);
        title.tap(lineOf(panel, "Language").hitbox);
        title.press(Keys::DOWN), title.press(Keys::LEFT, 2);
        title.press(Keys::DOWN, 2), title.press(Keys::LEFT, 12);
        title.press(Keys::DOWN, 3), title.press(Keys::LEFT);
        title.press(Keys::DOWN), title.press(Keys::LEFT);
        EXPECT_LT(platform::DisplayConfig::readConfig().width, 1920);
        title.press(Keys::DOWN), title.press(Keys::ENTER);
        title.press(Keys::ESCAPE);
        EXPECT_EQ(title.menu().screen, CurScreen::MAIN_MENU);
        const auto config = platform::DisplayConfig::readConfig();
        EXPECT_TRUE(config.isFullscreen && !config.wfs);
        EXPECT_EQ(config.framesPerSecond(), 30);
    }
    Title title(support::Player::SAME);
    EXPECT_FLOAT_EQ(Settings::masterVolume, 0.4f);
    EXPECT_EQ(Settings::musicVolume, 1);
    EXPECT_EQ(Settings::soundVolume, 0);
    EXPECT_TRUE(LocalizedStrings::hasTexts(Settings::languageName(Settings::language)));
}

TEST(Options, KeysCrossBetweenTheColumnsWhereALineHasNoUseForThem) {
    Title title;
    const auto& lines = openPage<OptionsPanel>(title, CurScreen::SETTINGS).lines;
    const auto focus = [&] {
        return std::ranges::find_if(lines, [](const auto& line) { return line->hitbox.hovered; }) -
               lines.begin();
    };
    const float volume = Settings::masterVolume;
    title.press(Keys::DOWN, 4), title.press(Keys::RIGHT);
    EXPECT_EQ(focus(), 13) << "level with the first tick box, which is the fourth line of ten";
    title.press(Keys::UP, 3), title.press(Keys::LEFT);
    EXPECT_EQ(focus(), 0);
    EXPECT_EQ(Settings::masterVolume, volume);
}

TEST(Options, BindingsSwapSurviveARestartAndCanBeReset) {
    constexpr size_t MAP_KEY = 8, MAP_BUTTON = 9;
    {
        Title title;
        auto& panel = openPage<InputSettingsPanel>(title, CurScreen::INPUT_SETTINGS);
        for (const int key : {Keys::D, Keys::ESCAPE, Keys::TAB}) { // Escape and Tab cannot be bound
            title.tap(panel.cells[MAP_KEY].hitbox);
            title.press(key);
        }
        for (const int button : {0, 2000}) { // 2000, on the d-pad, cannot be bound
            title.tap(panel.cells[MAP_BUTTON].hitbox);
            std::exchange(CInputHelper::remapListener, nullptr)(button);
        }
        title.tap(panel.cells[MAP_BUTTON].hitbox);
        title.press(Keys::ENTER);
        EXPECT_FALSE(panel.isAsking()) << "without a controller, a key ends the wait";
        EXPECT_EQ(title.menu().screen, CurScreen::INPUT_SETTINGS);
    }
    const auto bindings = [] {
        return std::vector{InputActionSet::map.keycode(), InputActionSet::masterDeck.keycode(),
                           Pad::map.code(), Pad::select.code(), Pad::rsYPositive.code()};
    };
    Title title(support::Player::SAME);
    EXPECT_EQ(bindings(), (std::vector{Keys::D, Keys::M, 0, 6, -1002}));
    openPage<InputSettingsPanel>(title, CurScreen::INPUT_SETTINGS);
    title.press(Keys::UP, 2), title.press(Keys::ENTER, 2);
    EXPECT_EQ(InputActionSet::map.keycode(), Keys::D) << "it is asked, and No has the focus";
    title.press({Keys::ENTER, Keys::E});
    EXPECT_EQ(bindings(), (std::vector{Keys::M, Keys::D, 6, 0, -1002}));
}

TEST(Options, ADoublePressChoosesACellOnce) {
    Title title;
    auto& panel = openPage<InputSettingsPanel>(title, CurScreen::INPUT_SETTINGS);
    const Hitbox& map = panel.cells[8].hitbox;
    const std::function<void()> ways[] = {[&] { title.driver.press(Keys::ENTER); },
                                          [&] { title.driver.tap(map.cX, map.cY); }};
    title.press(Keys::DOWN, 6); // to the key for the map
    for (const auto& choose : ways) {
        choose(), choose();
        EXPECT_TRUE(panel.isAsking());
        title.press(Keys::D);
        EXPECT_EQ(InputActionSet::map.keycode(), Keys::D);
        EXPECT_EQ(InputActionSet::confirm.keycode(), Keys::ENTER);
    }
    title.driver.tap(map.cX, map.cY);
    const Hitbox& peek = panel.cells[6].hitbox; // the line above
    title.driver.tap(peek.cX, peek.cY);
    title.press(Keys::X);
    EXPECT_EQ(InputActionSet::map.keycode(), Keys::D) << "it was a slip";
    EXPECT_EQ(InputActionSet::peek.keycode(), Keys::X);
}

TEST(Options, WithoutATouchScreenThePointerNeedsNoConfirming) {
    {
        Title title;
        auto& panel = openPage<InputSettingsPanel>(title, CurScreen::INPUT_SETTINGS);
        title.tap(panel.touchBox);
        EXPECT_FALSE(Settings::isTouchScreen);
        title.press(Keys::DOWN), title.driver.tap(5, 5);
        EXPECT_FALSE(Settings::isTouchScreen) << "nor when it takes over from the keys";
    }
    Title title(support::Player::SAME);
    EXPECT_FALSE(Settings::isTouchScreen);
    title.tap(openPage<InputSettingsPanel>(title, CurScreen::INPUT_SETTINGS).touchBox);
    EXPECT_TRUE(Settings::isTouchScreen);
}

struct OptionsInARun : testing::Test, Title {
    enum { SKIP_TIPS, CONTROLS, QUIT, ABANDON };

    OptionsInARun() {
        TipTracker::retireEveryTip();
        support::startInFirstFight(7);
        driver.frames(80);
        tap(Dungeon::topPanel->settings.hitbox);
    }
    OptionsPanel& panel() { return dynamic_cast<OptionsPanel&>(*Dungeon::settingsScreen->page); }
    void tapAction(size_t index) { tap(panel().actions.at(index).button); }
    bool hasSave() { return Game::characterManager->anySaveFileExists(); }
};

TEST_F(OptionsInARun, EscapeLeadsBackStepByStep) {
    tapAction(ABANDON);
    press(Keys::ESCAPE);
    ASSERT_EQ(Dungeon::screen, CurrentScreen::SETTINGS);
    tapAction(CONTROLS);
    driver.frames();
    tap(dynamic_cast<InputSettingsPanel&>(*Dungeon::inputSettingsScreen->page).cells[6].hitbox);
    press(Keys::M); // binds M to peeking, and opens no map
    for (const auto screen : {CurrentScreen::INPUT_SETTINGS, CurrentScreen::SETTINGS}) {
        EXPECT_EQ(Dungeon::screen, screen);
        press(Keys::ESCAPE);
    }
    EXPECT_FALSE(Dungeon::isScreenUp);
    EXPECT_TRUE(Game::isInRun());
}

TEST_F(OptionsInARun, TheTapThatTakesOverFromTheKeysReachesTheGear) {
    press(Keys::ESCAPE), press(Keys::RIGHT, 2);
    tap(Dungeon::topPanel->settings.hitbox);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::SETTINGS);
}

TEST_F(OptionsInARun, QuittingKeepsTheSave) {
    tapAction(QUIT);
    press(Keys::E);
    tapAction(ABANDON), press(Keys::E); // too late: the game is already going back to the menu
    waitForFade();
    EXPECT_EQ(Game::mode, GameMode::CHAR_SELECT);
    EXPECT_TRUE(hasSave());
}

TEST_F(OptionsInARun, AnAbandonedRunIsLost) {
    press(Keys::UP, 2), press(Keys::ENTER), press(Keys::E);
    ASSERT_EQ(Dungeon::screen, CurrentScreen::DEATH);
    EXPECT_FALSE(hasSave());
    EXPECT_EQ(Dungeon::player->characterPrefs()->readIntOr("LOSE_COUNT", 0), 1);

    press(Keys::ESCAPE);
    EXPECT_EQ(panel().actions.size(), size_t(QUIT)) << "it ends only once";
    press(Keys::ESCAPE);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::DEATH);
}

} // namespace
