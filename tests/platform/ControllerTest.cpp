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
    EXPECT_EQ(afterPoll(), "+0 +4 ");
    EXPECT_EQ(afterPoll(), "") << "held";
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, 0);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_DPAD_UP, 1);
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_LEFTY, -32768);
    EXPECT_EQ(afterPoll(), "axis 0 back -0 +-2000 ");

    for (const int value : {1, 0}) { // between two frames
        SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, Uint8(value));
        SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_RIGHTY, Sint16(value * 32767));
        SDL_JoystickUpdate();
    }
    EXPECT_EQ(afterPoll(), "axis 2 forth +0 ");
    EXPECT_EQ(afterPoll(), "axis 2 forth -0 ");

    Controller::controllers.clear();
    SDL_JoystickClose(pad);
    SDL_JoystickDetachVirtual(index);
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

} // namespace
