#include "platform/host/Controller.h"
#include "support/VirtualPad.h"

#include <gtest/gtest.h>

using platform::Controller;

namespace {

struct Log : platform::ControllerListener {
    void onAxisMoved(int axis, float value) override {
        text += "axis " + std::to_string(axis) + (value < 0 ? " back " : " forth ");
    }
    void onButtonDown(int code) override { text += "+" + std::to_string(code) + " "; }
    void onButtonUp(int code) override { text += "-" + std::to_string(code) + " "; }
    std::string text;
};

TEST(Controller, TellsWhatChangedInTheCodesThatBindingsStore) {
    support::VirtualPad pad;
    Log log;
    Controller::addInputListener(&log);
    Controller::addInputListener(&log);
    const auto afterPoll = [&] {
        log.text.clear();
        Controller::pollAll();
        return log.text;
    };
    pad.setAxis(SDL_CONTROLLER_AXIS_LEFTX, 0); // SDL 3 tells where all axes are with the first that moves
    afterPoll();

    pad.setButton(SDL_CONTROLLER_BUTTON_A, 1);
    pad.setButton(SDL_CONTROLLER_BUTTON_LEFTSHOULDER, 1);
    EXPECT_EQ(afterPoll(), "+0 ");
    EXPECT_EQ(afterPoll(), "+4 ");
    EXPECT_EQ(afterPoll(), "") << "held";
    pad.setAxis(SDL_CONTROLLER_AXIS_LEFTY, -1);
    pad.setButton(SDL_CONTROLLER_BUTTON_A, 0);
    pad.setButton(SDL_CONTROLLER_BUTTON_DPAD_UP, 1);
    EXPECT_EQ(afterPoll(), "axis 0 back -0 ");
    EXPECT_EQ(afterPoll(), "+-2000 ");
    pad.setButton(SDL_CONTROLLER_BUTTON_DPAD_UP, 0);
    afterPoll();

    const auto press = [&](SDL_GameControllerButton button) {
        for (const Uint8 isDown : {1, 0}) pad.setButton(button, isDown);
    };
    const auto push = [&](std::initializer_list<int> percents) {
        for (const int percent : percents) pad.setAxis(SDL_CONTROLLER_AXIS_RIGHTY, float(percent) / 100);
    };
    push({100, 0});
    EXPECT_EQ(afterPoll() + afterPoll(), "axis 2 forth axis 2 forth ");
    // All of this happens between two frames, and is reported in its order.
    press(SDL_CONTROLLER_BUTTON_DPAD_RIGHT), press(SDL_CONTROLLER_BUTTON_DPAD_RIGHT);
    // The button is hammered while a thumb rests on the stick: the five presses count as two.
    for (int i = 0; i < 5; ++i) press(SDL_CONTROLLER_BUTTON_A), push({i % 2 + 1});
    push({51, 49, 52, 0}); // a thumb that trembles
    for (const char* const each : {"axis 2 forth +2001 ", "-2001 +2001 ", "-2001 +0 ", "-0 +0 ",
                                   "-0 axis 2 forth ", "axis 2 forth ", ""})
        EXPECT_EQ(afterPoll(), each);

    Controller::removeInputListener(&log);
}

} // namespace
