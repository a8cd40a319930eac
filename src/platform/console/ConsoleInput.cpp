#include "platform/console/ConsoleInput.h"

#include "platform/console/ConsoleMouse.h"
#include "platform/host/Keyboard.h"

namespace platform {

void ConsoleInput::processEvents() {
    ConsoleMouse::poll();
    if (isControllerMode() && !ConsoleMouse::pressed) return; // a touch ends controller mode
    x = ConsoleMouse::x;
    y = ConsoleMouse::y;
    deltaX = x - lastX;
    deltaY = y - lastY;
    lastX = x;
    lastY = y;
}

bool ConsoleInput::buttonDown(int button) const { return ConsoleMouse::isButtonPressed(button); }
bool ConsoleInput::keyDown(int key) const { return Keyboard::isDown(key); }
bool ConsoleInput::keyJustDown(int key) const { return Keyboard::isJustDown(key); }

void ConsoleInput::movePointer(int newX, int newY) {
    x = ConsoleMouse::x = newX;
    y = ConsoleMouse::y = newY;
}

} // namespace platform
