#include "game/base/input/InputHelper.h"

#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputActionSet.h"
#include "platform/host/Controller.h"
#include "platform/host/TouchScreen.h"
#include "support/GameDriver.h"
#include "support/VirtualPad.h"

#include <SDL.h>
#include <gtest/gtest.h>

using namespace quillmarn;
using platform::Controller;
using support::GameDriver;

namespace {

// A game that does nothing but read the input of each frame.
struct Watcher : engine::ApplicationListener {
    void create() override {
        Settings::initializeDisplay();
        InputHelper::initialize();
        CInputActionSet::load();
        CInputHelper::initialize();
    }
    void render() override {
        CInputHelper::updateFirst();
        InputHelper::updateFirst();
        onFrame();
        InputHelper::updateLast();
        CInputHelper::updateLast();
    }
    std::function<void()> onFrame = [] {};
};

struct InputTest : testing::Test {
    Watcher game;
    std::string log;
};

TEST_F(InputTest, APressBeginsAndEndsOnce) {
    GameDriver driver(game);
    game.onFrame = [&] {
        log += InputHelper::justClickedLeft ? "pressed " : "";
        log += InputHelper::isMouseDown ? "held " : "";
        log += InputHelper::justReleasedClickLeft ? "released " : "";
        log += std::to_string(InputHelper::mX) + "," + std::to_string(InputHelper::mY) + "; ";
    };
    platform::TouchScreen::touchDown(300, 80);
    platform::TouchScreen::touchMoved(300, 100);
    driver.frames(2);
    platform::TouchScreen::touchUp(300, 1090); // below the picture
    driver.frames(3);
    EXPECT_EQ(log, "pressed held 300,1000; held 300,980; held 300,1; released 300,1; 300,1; ");
}

TEST_F(InputTest, KeysAreNamedAndNumbersWorkOnBothSides) {
    GameDriver driver(game);
    EXPECT_EQ(InputActionSet::confirm.displayName(), "Enter");
    EXPECT_EQ(InputActionSet::cardHotkeys[9].displayName(), "0");
    game.onFrame = [&] {
        if (InputActionSet::endTurn.wasJustPressed()) log += "end ";
        if (InputActionSet::cardHotkeys[2].wasJustPressed()) log += "third ";
        if (InputActionSet::cardHotkeys[9].wasJustPressed()) log += "tenth ";
        if (InputHelper::pressedEscape) log += "escape ";
    };
    for (int key : {33, 10, 147, 7, 144, 131}) driver.press(key);
    EXPECT_EQ(log, "end third third tenth tenth escape ");
}

TEST_F(InputTest, TheWheelScrollsNothingWhileSomethingIsTyped) {
    GameDriver driver(game);
    game.onFrame = [&] { log += InputHelper::scrolledUp ? "up " : ""; };
    engine::Engine::input->setProcessor(std::make_unique<TypeHelper>());
    platform::TouchScreen::turnWheel(1);
    driver.frames(3);
    ScrollInputProcessor::install();
    driver.frames(3);
    EXPECT_EQ(log, "");
    platform::TouchScreen::turnWheel(1);
    driver.frames(3);
    EXPECT_EQ(log, "up ");
}

struct ControllerTest : InputTest {
    ControllerTest() {
        driver.emplace(game);
        frame();
    }
    void frame() {
        SDL_JoystickUpdate();
        driver->frames();
    }
    void button(int button, bool isDown) {
        pad.setButton(button, isDown);
        frame();
    }
    void push(int axis, float value) {
        pad.setAxis(axis, value);
        frame();
    }

    support::VirtualPad pad;
    std::optional<GameDriver> driver;
};

TEST_F(ControllerTest, MovesOncePerPush) {
    game.onFrame = [&] {
        if (CInputHelper::upPressed()) log += "up ";
        if (CInputHelper::downPressed()) log += "down ";
        if (CInputHelper::rightPressed()) log += "right ";
        if (CInputActionSet::select.wasJustPressed()) log += "select ";
        if (CInputActionSet::select.justReleased) log += "let go ";
        if (CInputActionSet::lsYNegative.justReleased) log += "centred ";
        if (CInputActionSet::drawPile.wasJustPressed()) log += "draw ";
        if (CInputActionSet::discardPile.wasJustPressed()) log += "discard ";
    };
    push(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, 0); // it rests half pressed
    push(SDL_CONTROLLER_AXIS_LEFTY, -0.9f);
    push(SDL_CONTROLLER_AXIS_LEFTY, -0.8f); // still counts as up
    push(SDL_CONTROLLER_AXIS_LEFTY, 0.9f);  // through the middle within a frame
    push(SDL_CONTROLLER_AXIS_LEFTY, 0.3f);
    push(SDL_CONTROLLER_AXIS_LEFTY, 0.9f);
    button(SDL_CONTROLLER_BUTTON_DPAD_RIGHT, true);
    button(SDL_CONTROLLER_BUTTON_A, true);
    frame();
    button(SDL_CONTROLLER_BUTTON_A, false);
    EXPECT_EQ(log, "up down centred down right select let go ");
    EXPECT_TRUE(Settings::isControllerMode);

    log.clear();
    for (const float value : {-1.0f, -0.1f, 0.1f}) push(SDL_CONTROLLER_AXIS_TRIGGERLEFT, value);
    for (const float value : {1.0f, 0.0f, 1.0f}) push(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, value);
    EXPECT_EQ(log, "draw discard discard ");

    Settings::controllerEnabled = false;
    button(SDL_CONTROLLER_BUTTON_A, true);
    EXPECT_EQ(log, "draw discard discard ");
}

TEST_F(ControllerTest, ASlantingPushIsOneStep) {
    game.onFrame = [&] {
        if (CInputHelper::downPressed()) log += "down ";
        if (CInputHelper::rightPressed()) log += "right ";
    };
    struct Report {
        float right, down;
        int frames = 3; // until the next report
    };
    const auto steps = [&](std::initializer_list<Report> reports) {
        log.clear();
        for (const auto& [right, down, frames] : reports) {
            pad.setAxis(SDL_CONTROLLER_AXIS_LEFTX, right);
            pad.setAxis(SDL_CONTROLLER_AXIS_LEFTY, down);
            driver->frames(frames);
        }
        pad.setAxis(SDL_CONTROLLER_AXIS_LEFTX, 0);
        pad.setAxis(SDL_CONTROLLER_AXIS_LEFTY, 0);
        driver->frames(20);
        return log;
    };
    EXPECT_EQ(steps({{0.6f, 0.8f}}), "down ");
    EXPECT_EQ(steps({{0.8f, 0.6f}}), "right ");
    EXPECT_EQ(steps({{0.3f, 0.6f, 0}, {0.7f, 0.8f}}), "down ");
    EXPECT_EQ(steps({{0, 1}, {0, 0}, {1, 0}}), "down right ") << "two quick pushes";
    for (const int pause : {1, 20})
        EXPECT_EQ(steps({{0, 1, pause}, {0.7f, 0.7f}, {1, 0.1f}}), "down right ") << "it is rolled on";
    EXPECT_EQ(steps({{0.6f, 0.8f}, {0.55f, 0.1f, 10}, {1, 0}}), "down right ")
        << "let go halfway, then pushed";
    EXPECT_EQ(steps({{0.7f, 0.75f}, {0.6f, 0.3f}}), "down ") << "it springs back";
    EXPECT_EQ(steps({{0.8f, 0.75f}}), "right ") << "at once";
}

TEST_F(ControllerTest, AllCountAsOneAndMayComeAndGo) {
    game.onFrame = [&] {
        if (CInputActionSet::select.wasJustPressed()) log += "select ";
        if (CInputActionSet::select.justReleased) log += "let go ";
    };
    driver->tap(700, 500);
    auto second = std::make_unique<support::VirtualPad>();
    frame();
    EXPECT_FALSE(Settings::isControllerMode) << "it only came";
    for (const bool isDown : {true, false}) {
        second->setButton(SDL_CONTROLLER_BUTTON_A, isDown);
        frame();
        button(SDL_CONTROLLER_BUTTON_A, isDown); // as a copy does
    }
    EXPECT_EQ(log, "select let go ");
    EXPECT_TRUE(Settings::isControllerMode);
    for (support::VirtualPad* const each : {&pad, second.get()}) // both within one frame
        for (const bool isDown : {true, false}) each->setButton(SDL_CONTROLLER_BUTTON_A, isDown);
    driver->frames(20);
    EXPECT_EQ(log, "select let go select let go ");

    log.clear();
    second->setButton(SDL_CONTROLLER_BUTTON_A, true);
    frame();
    second.reset();
    EXPECT_FALSE(CInputActionSet::select.isPressed());
    button(SDL_CONTROLLER_BUTTON_A, true);
    EXPECT_EQ(log, "select select ");

    second = std::make_unique<support::VirtualPad>();
    second->setAxis(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, 1);
    second.reset();
    EXPECT_FALSE(CInputActionSet::discardPile.isPressed()) << "a controller that goes presses nothing";
}

TEST_F(ControllerTest, APushCountsWhateverAnotherControllerHolds) {
    support::VirtualPad lost;
    lost.setButton(SDL_CONTROLLER_BUTTON_A, true);
    lost.setAxis(SDL_CONTROLLER_AXIS_LEFTY, -1);
    driver->frames(20);
    game.onFrame = [&] {
        if (CInputHelper::upPressed()) log += "up ";
        if (CInputHelper::downPressed()) log += "down ";
        if (CInputActionSet::select.wasJustPressed()) log += "select ";
    };
    for (const float way : {-1.0f, 0.0f, 1.0f, 0.0f, -1.0f}) push(SDL_CONTROLLER_AXIS_LEFTY, way);
    for (const bool isDown : {true, false, true}) button(SDL_CONTROLLER_BUTTON_A, isDown);
    lost.setAxis(SDL_CONTROLLER_AXIS_LEFTY, 1);
    frame();
    EXPECT_EQ(log, "up down up select select down ") << "no copy goes the other way";
}

TEST_F(ControllerTest, AMouseTakesOverWhenAHandMovesIt) {
    platform::TouchScreen::pointAt(300, 300);
    frame();
    button(SDL_CONTROLLER_BUTTON_A, true);
    engine::Engine::input->movePointer(100, 100);
    platform::TouchScreen::pointAt(301, 300); // a shaking table moves the mouse
    frame();
    EXPECT_TRUE(Settings::isControllerMode);
    EXPECT_EQ(InputHelper::mX, 100);
    EXPECT_NE(CInputHelper::captionOf(CInputActionSet::proceed), "E");
    platform::TouchScreen::pointAt(320, 300);
    frame();
    EXPECT_FALSE(Settings::isControllerMode);
    EXPECT_EQ(CInputHelper::captionOf(CInputActionSet::proceed), "E");
    EXPECT_EQ(InputHelper::mX, 320);
}

TEST_F(ControllerTest, CaptionsNameWhatWasUsedLast) {
    for (const bool isTypedAlong : {true, false}) {
        button(SDL_CONTROLLER_BUTTON_A, true);
        if (!isTypedAlong) button(SDL_CONTROLLER_BUTTON_A, false);
        driver->press(InputActionSet::confirm.keycode());
        EXPECT_EQ(CInputHelper::captionOf(CInputActionSet::proceed) == "E", !isTypedAlong);
        button(SDL_CONTROLLER_BUTTON_A, false);
    }
}

TEST_F(ControllerTest, ATouchTakesOverWhereItIs) {
    engine::Engine::input->movePointer(100, 100);
    game.onFrame = [&] {
        if (InputHelper::justClickedLeft) log += std::to_string(InputHelper::mX);
    };
    frame();
    EXPECT_TRUE(Settings::isControllerMode);
    driver->tap(700, 500);
    EXPECT_EQ(log, "700");
    EXPECT_FALSE(Settings::isControllerMode);
}

TEST_F(ControllerTest, TheNextButtonOrStickBecomesTheBinding) {
    for (int round : {0, 1}) {
        CInputHelper::remapListener = [](int code) { CInputActionSet::select.rebind(code); };
        game.onFrame = [&] {
            if (CInputActionSet::select.wasJustPressed())
                log += std::to_string(CInputActionSet::select.code());
        };
        round == 0 ? button(SDL_CONTROLLER_BUTTON_Y, true) : push(SDL_CONTROLLER_AXIS_RIGHTX, 0.9f);
        frame();
        EXPECT_EQ(log, "") << "choosing it is no press";
        round == 0 ? button(SDL_CONTROLLER_BUTTON_Y, false) : push(SDL_CONTROLLER_AXIS_RIGHTX, 0);
        round == 0 ? button(SDL_CONTROLLER_BUTTON_Y, true) : push(SDL_CONTROLLER_AXIS_RIGHTX, 0.9f);
        EXPECT_EQ(log, round == 0 ? "3" : "1003");
        log.clear();
    }
}

} // namespace
