#include "game/base/input/InputHelper.h"

#include <fmt/format.h>

#include <algorithm>

#include "compat/LogManager.h"
#include "engine/Engine.h"
#include "game/base/core/Settings.h"
#include "game/base/input/InputActionSet.h"
#include "platform/console/ConsoleMouse.h"

namespace quillmarn {

using engine::Engine;

static const compat::Logger logger = compat::LogManager::obtainLogger();

void InputHelper::initialize() { InputActionSet::load(); }

void InputHelper::updateFirst() {
    if (skipNextUpdate) {
        skipNextUpdate = false;
        return;
    }
    const int width = Settings::screenWidth, height = Settings::screenHeight;
    mX = Engine::input->pointerX();
    mY = std::max(1, height - Engine::input->pointerY());
    if (!Settings::isTouchScreen) { // a finger may leave the picture, a controller's pointer may not
        mX = std::clamp(mX, 0, width);
        mY = std::min(mY, height);
    }

    isMouseDown = Engine::input->buttonDown(0);
    isMouseDownRight = Engine::input->buttonDown(1);
    justClickedLeft = isMouseDown && !wasMouseDown;
    justClickedRight = isMouseDownRight && !wasMouseDownRight;
    justReleasedClickLeft = wasMouseDown && !isMouseDown;
    justReleasedClickRight = wasMouseDownRight && !isMouseDownRight;
    wasMouseDown = isMouseDown;
    wasMouseDownRight = isMouseDownRight;
    pressedEscape = InputActionSet::cancel.wasJustPressed();
    const int wheelStep = platform::ConsoleMouse::takeWheelStep();
    scrolledUp = wheelStep > 0;
    scrolledDown = wheelStep < 0;

    if (justClickedLeft && Settings::isDebug) logger.logInfo(fmt::format("Clicked: ({},{})", mX, mY));
    if (Settings::isControllerMode && (justClickedLeft || justClickedRight || didMoveMouse()))
        leaveControllerMode();
}

void InputHelper::updateLast() {
    justClickedLeft = justClickedRight = justReleasedClickLeft = justReleasedClickRight = false;
    scrolledUp = scrolledDown = false;
}

void InputHelper::leaveControllerMode() {
    logger.logInfo("ENTERING TOUCH SCREEN MODE");
    Settings::isTouchScreen = true;
    Settings::isControllerMode = false;
    if (whenPointerTakesOver) whenPointerTakesOver();
}

bool InputHelper::didMoveMouse() {
    return Engine::input->pointerDeltaX() != 0 || Engine::input->pointerDeltaY() != 0;
}

void InputHelper::moveCursorAside() {
    Engine::input->movePointer(10, Settings::screenHeight / 2);
    platform::ConsoleMouse::resetTouch();
}

} // namespace quillmarn
