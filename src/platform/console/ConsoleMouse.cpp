#include "platform/console/ConsoleMouse.h"

#include "platform/host/TouchScreen.h"

namespace platform {

void ConsoleMouse::poll() {
    TouchScreen::poll(x, y, pressed);
    isSecondPressed = TouchScreen::pollSecondButton();
}

void ConsoleMouse::resetTouch() { TouchScreen::reset(); }

} // namespace platform
