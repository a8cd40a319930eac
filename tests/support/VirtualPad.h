#pragma once
// A controller that is plugged in for as long as this lives. Made before the game, it is there at the start.
#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/base/input/CInputActionSet.h"
#include "platform/host/Controller.h"

#include <SDL.h>

namespace support {

class VirtualPad {
public:
    VirtualPad() {
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
        platform::Controller::detect();
        index = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, 6, 15, 0);
        platform::Controller::pollAll();
        pad = SDL_JoystickOpen(index);
    }
    ~VirtualPad() {
        SDL_JoystickClose(pad);
        SDL_JoystickDetachVirtual(index);
        // The same press by another one would pass for a copy at first.
        for (int i = 0; i < 20; ++i) platform::Controller::pollAll();
        quillmarn::CInputHelper::updateLast(); // the next test shall find nothing pressed
        SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
        quillmarn::Settings::isControllerMode = false;
        quillmarn::Settings::isTouchScreen = quillmarn::Settings::controllerEnabled = true;
    }

    void setButton(int button, bool isDown) {
        SDL_JoystickSetVirtualButton(pad, button, isDown);
        SDL_JoystickUpdate();
    }
    void setAxis(int axis, float value) {
        SDL_JoystickSetVirtualAxis(pad, axis, Sint16(value * 32767));
        SDL_JoystickUpdate();
    }

private:
    int index;
    SDL_Joystick* pad;
};

} // namespace support
