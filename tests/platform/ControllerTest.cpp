#include "platform/console/Controller.h"

#include <SDL.h>
#include <gtest/gtest.h>

using platform::Controller;

namespace {

struct Log : platform::ControllerListener {
    void onAxisMoved(Controller&, int axis, float value) override {
        text += "axis " + std::to_string(axis) + (value < 0 ? " back " : " forth ");
    }
    void onButtonDown(Controller&, int code) override { text += "+" + std::to_string(code) + " "; }
    void onButtonUp(Controller&, int code) override { text += "-" + std::to_string(code) + " "; }
    std::string text;
};

TEST(Controller, TellsWhatChangedInTheCodesThatBindingsStore) {
    SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    const int index = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, 6, 15, 0);
    ASSERT_GE(index, 0) << SDL_GetError();
    Controller::detect();
    ASSERT_FALSE(Controller::controllers.empty());
    SDL_Joystick* pad = SDL_JoystickOpen(index);
    Log log;
    for (const auto& controller : Controller::controllers) {
        controller->addInputListener(&log);
        controller->addInputListener(&log);
    }
    const auto afterPoll = [&] {
        SDL_JoystickUpdate();
        log.text.clear();
        Controller::pollAll();
        return log.text;
    };
    afterPoll();

    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, 1);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_LEFTSHOULDER, 1);
    EXPECT_EQ(afterPoll(), "+0 ");
    EXPECT_EQ(afterPoll(), "+4 ");
    EXPECT_EQ(afterPoll(), "") << "held";
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, 0);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_DPAD_UP, 1);
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_LEFTY, -32768);
    EXPECT_EQ(afterPoll(), "axis 0 back -0 ");
    EXPECT_EQ(afterPoll(), "+-2000 ");
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_DPAD_UP, 0);
    afterPoll();

    const auto press = [&](SDL_GameControllerButton button) {
        for (const Uint8 isDown : {1, 0})
            SDL_JoystickSetVirtualButton(pad, button, isDown), SDL_JoystickUpdate();
    };
    const auto push = [&](std::initializer_list<int> percents) {
        for (const int percent : percents)
            SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_RIGHTY, Sint16(percent * 327)),
                SDL_JoystickUpdate();
    };
    // All of this happens between two frames, and is reported in its order.
    press(SDL_CONTROLLER_BUTTON_DPAD_RIGHT), press(SDL_CONTROLLER_BUTTON_DPAD_RIGHT);
    // The button is hammered while a thumb rests on the stick: the five presses count as two.
    for (int i = 0; i < 5; ++i) press(SDL_CONTROLLER_BUTTON_A), push({i % 2 + 1});
    push({51, 49, 52, 0}); // a thumb that trembles
    for (const char* const each : {"axis 2 forth +2001 ", "-2001 +2001 ", "-2001 +0 ", "-0 +0 ",
                                   "-0 axis 2 forth ", "axis 2 forth ", ""})
        EXPECT_EQ(afterPoll(), each);

    Controller::controllers.clear();
    SDL_JoystickClose(pad);
    SDL_JoystickDetachVirtual(index);
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

} // namespace
