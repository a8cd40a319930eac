#pragma once
#include "platform/host/TouchScreen.h"

namespace platform {

// The touch screen as a mouse: one position, the left button and, with a real mouse, the right one.
class ConsoleMouse {
public:
    static void poll() {
        TouchScreen::poll(x, y, pressed);
        isSecondPressed = TouchScreen::pollSecondButton();
    }
    static bool isButtonPressed(int button) { return button == 0 ? pressed : button == 1 && isSecondPressed; }
    static int takeWheelStep() { return TouchScreen::takeWheelStep(); }
    static void resetTouch() { TouchScreen::reset(); } // forgets the finger that is on the screen

private:
    friend class ConsoleInput;
    static inline int x = 0, y = 0;
    static inline bool pressed = false, isSecondPressed = false;
};

} // namespace platform
