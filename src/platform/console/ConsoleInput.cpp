#include "platform/console/ConsoleInput.h"

#include "platform/console/ConsoleMouse.h"
#include "platform/host/Keyboard.h"

#include <utility>

namespace platform {

ConsoleInput::ConsoleInput() : x(ConsoleMouse::x), y(ConsoleMouse::y) {}

void ConsoleInput::processEvents() {
    ConsoleMouse::poll();
    deltaX = ConsoleMouse::x - std::exchange(x, ConsoleMouse::x);
    deltaY = ConsoleMouse::y - std::exchange(y, ConsoleMouse::y);
}

bool ConsoleInput::buttonDown(int button) const { return ConsoleMouse::isButtonPressed(button); }
bool ConsoleInput::keyDown(int key) const { return Keyboard::isDown(key); }
bool ConsoleInput::keyJustDown(int key) const { return Keyboard::isJustDown(key); }

void ConsoleInput::movePointer(int newX, int newY) {
    x = ConsoleMouse::x = newX;
    y = ConsoleMouse::y = newY;
}

} // namespace platform
