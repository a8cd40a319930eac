#include "game/QuillmarnGame.h"
#include "game/base/core/Options.h"
#include "game/base/localization/GameTips.h"
#include "game/menus/SplashScreen.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/run/daily/SeedHelper.h"
#include "platform/host/Alert.h"
#include "support/GameDriver.h"
#include "support/VirtualPad.h"

#include <gtest/gtest.h>

#include <future>
#include <thread>

using namespace quillmarn;
using Game = QuillmarnGame;

namespace {

constexpr int A = SDL_CONTROLLER_BUTTON_A, B = SDL_CONTROLLER_BUTTON_B, Y = SDL_CONTROLLER_BUTTON_Y,
              UP = SDL_CONTROLLER_BUTTON_DPAD_UP, DOWN = SDL_CONTROLLER_BUTTON_DPAD_DOWN,
              LEFT = SDL_CONTROLLER_BUTTON_DPAD_LEFT, RIGHT = SDL_CONTROLLER_BUTTON_DPAD_RIGHT;

// A new player with nothing but a controller, who has skipped the splash and stands before the slots.
struct ControllerInMenu : testing::Test {
    ControllerInMenu() {
        driver.frameLength = 0.1f;
        press({A});
        while (!Game::mainMenuScreen->isReady) driver.frames();
        driver.frames(3);
    }
    void press(std::initializer_list<int> buttons) {
        for (const int button : buttons)
            for (const bool isDown : {true, false}) pad.setButton(button, isDown), driver.frames(3);
    }
    void push(int axis) {
        for (const float value : {1.f, -1.f * (axis == SDL_CONTROLLER_AXIS_TRIGGERLEFT)})
            pad.setAxis(axis, value), driver.frames(2);
    }

    support::VirtualPad pad;
    Game game;
    support::GameDriver driver{game};
};

TEST_F(ControllerInMenu, SpellsANameAndASeedAndSetsOut) {
    press({A, LEFT, LEFT, LEFT, DOWN, RIGHT, UP, UP, Y});
    driver.frames(10);
    EXPECT_EQ(Game::playerName, "Clin9"); // spelt from the offered name "Climber"

    press({A, A, RIGHT, A});
    EXPECT_FALSE(Game::mainMenuScreen->isFadingOut) << "that climber is locked";
    press({LEFT});
    push(SDL_CONTROLLER_AXIS_TRIGGERLEFT);
    press({RIGHT, RIGHT});
    push(SDL_CONTROLLER_AXIS_LEFTY);
    press({Y, A});
    driver.frames(12);
    ASSERT_TRUE(Game::isInRun());
    EXPECT_EQ(SeedHelper::seedDisplayText(), "AB");
}

TEST_F(ControllerInMenu, LeavesEveryScreen) {
    press({A, Y});
    driver.frames(10);
    MainMenuScreen& menu = *Game::mainMenuScreen;
    for (const CurScreen id : MainMenuScreen::allScreens()) {
        menu.open(id);
        press({DOWN, B});
        EXPECT_NE(menu.screen, id) << int(id);
        menu.open(CurScreen::MAIN_MENU);
    }
}

TEST_F(ControllerInMenu, IsToldNothingAboutKeys) {
    const Texts& aboutKeys = LocalizedStrings::getTutorialStrings("PC Tips").TEXT;
    for (int tips = 0; tips < 40; ++tips)
        EXPECT_EQ(std::ranges::count(aboutKeys, Game::gameTips->nextTip()), 0);
}

TEST_F(ControllerInMenu, CannotSwitchItselfOff) {
    press({A, Y});
    driver.frames(10);
    Game::mainMenuScreen->open(CurScreen::INPUT_SETTINGS);
    driver.frames(2);
    press({A, RIGHT, A});
    EXPECT_TRUE(Settings::controllerEnabled);
    EXPECT_FALSE(Settings::touchscreenEnabled) << "the box beside it does obey";
}

TEST_F(ControllerInMenu, AnswersAnAlert) {
    const auto answerWith = [&](std::initializer_list<int> buttons) {
        auto answer = std::async([] { return platform::Alert{"", "", {"One", "Two", "Neither"}}.ask(); });
        while (!platform::Alert::shown()) std::this_thread::yield();
        driver.frames();
        press(buttons);
        if (platform::Alert::shown()) platform::Alert::answer(99);
        return answer.get();
    };
    EXPECT_EQ(answerWith({RIGHT, RIGHT, A}), 1u);
    EXPECT_EQ(answerWith({B}), 2u);
}

} // namespace
