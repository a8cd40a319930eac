#include "game/base/input/InputHelper.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "compat/LogManager.h"
#include "engine/Engine.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/GameCursor.h"
#include "game/base/input/Hitbox.h"
#include "game/base/input/InputActionSet.h"
#include "platform/console/ConsoleMouse.h"
#include "platform/host/TouchScreen.h"

namespace quillmarn {

using engine::Engine;

static const compat::Logger logger = compat::LogManager::obtainLogger();

void ScrollInputProcessor::install() {
    Engine::input->setProcessor(std::make_unique<ScrollInputProcessor>());
}

void ScrollInputProcessor::update() {
    const int step = platform::ConsoleMouse::takeWheelStep();
    const engine::InputProcessor* const processor = Engine::input->getProcessor();
    const bool isTyping = processor && processor->wantsText();
    InputHelper::scrolledUp = !isTyping && step > 0;
    InputHelper::scrolledDown = !isTyping && step < 0;
}

void ScrollInputProcessor::forgetSteps() {
    while (platform::ConsoleMouse::takeWheelStep() != 0) {
    }
}

void InputHelper::initialize() {
    if (Engine::input) ScrollInputProcessor::install();
    logger.logInfo("Setting input processor to Scroller");
    InputActionSet::load();
}

void InputHelper::reinstallScrollProcessor() {
    ScrollInputProcessor::install();
    ScrollInputProcessor::forgetSteps();
    skipNextUpdate = true;
}

static void offerKeyToListener() {
    for (int code = 0; code < 256; ++code) {
        if (!Engine::input->keyJustDown(code)) continue;
        std::exchange(InputHelper::remapListener, nullptr)(code);
        return InputHelper::swallowInput();
    }
}

// ---- hasty presses

namespace {

constexpr double HASTE = 0.5, TIME_TO_SEE = 1, TIME_TO_REACT = 0.3, TAP = 0.4; // seconds
constexpr double QUICK_FRAME = 0.05; // presses in a frame no longer than this were made just now
constexpr float ONE_PLACE = 100;     // clicks closer together than this are at the same place

enum Key { NO_KEY, CLICK, SELECT, PROCEED, FIRST_CARD }; // the other cards' keys follow

int untakenKey() {
    if (InputHelper::justClickedLeft) return CLICK;
    if (CInputActionSet::select.wasJustPressed()) return SELECT;
    if (CInputActionSet::proceed.wasJustPressed()) return PROCEED;
    const auto& cards = InputActionSet::cardHotkeys;
    const auto card = std::ranges::find_if(cards, &InputAction::wasJustPressed);
    return card == cards.end() ? NO_KEY : FIRST_CARD + int(card - cards.begin());
}

struct Press {
    int key = NO_KEY;
    int x = 0, y = 0;
    double second = 0;
    std::optional<Hitbox> needlessConfirm = {};
} lastPress;

// When the latest series of quick presses began, and since when its presses have all been the same.
double hurriesSince = 0, repeatsSince = 0;
bool isOnceMore = false;           // the press repeats one of the last second
double lastWayBack = -TIME_TO_SEE; // when `cancel` was pressed
bool isIgnored = false;            // the click that is still held counts for nothing
double holdTime = 0;               // of the click that is held, or ends in this frame

// The earliest moment at which this frame's presses may have been made: a slow frame gets what was pressed
// while the frame before was still to be seen.
double earliestPress() {
    return InputHelper::seconds - std::max(Engine::graphics->frameDelta() - QUICK_FRAME, 0.0);
}

bool repeatsLast(const Press& press) {
    const auto& confirm = lastPress.needlessConfirm;
    if (confirm && (press.key == CLICK ? confirm->isPointedAt() : press.key == PROCEED)) return true;
    const auto distance = std::hypot(float(press.x - lastPress.x), float(press.y - lastPress.y));
    return press.key == lastPress.key && (press.key != CLICK || distance < ONE_PLACE * Settings::scale);
}

void notePress() {
    const Press press{untakenKey(), InputHelper::mX, InputHelper::mY, InputHelper::seconds};
    const bool isSame = repeatsLast(press);
    const double pause = earliestPress() - lastPress.second;
    if (pause >= HASTE) hurriesSince = press.second;
    if (pause >= HASTE || !isSame) repeatsSince = press.second;
    isOnceMore = pause < TIME_TO_SEE && isSame;
    lastPress = press;
}

} // namespace

bool InputHelper::isPressUntaken() { return untakenKey() != NO_KEY; }
bool InputHelper::isPressAimed() { return justClickedLeft || CInputActionSet::select.wasJustPressed(); }

bool InputHelper::isTooSoonFor(double arrival, bool isOnOffer) {
    const double since = isOnOffer ? hurriesSince : repeatsSince;
    return isPressed && isPressUntaken() && since < seconds && since <= arrival &&
           seconds < arrival + TIME_TO_SEE;
}

bool InputHelper::isTooSoonToRefuse(double arrival) {
    return earliestPress() < arrival + (isOnceMore ? TIME_TO_SEE : TIME_TO_REACT);
}

bool InputHelper::wasHeld() { return holdTime >= TAP; }
bool InputHelper::hasRested() { return platform::TouchScreen::isFinger && wasHeld(); }
bool InputHelper::hasOnlyRead() { return !Settings::isTouchScreen && hasRested(); }

void InputHelper::forgetPress() { lastPress = {.second = lastPress.second}; }
void InputHelper::expectNeedlessConfirm(const Hitbox& button) { lastPress.needlessConfirm = button; }

void InputHelper::ignorePress() {
    isIgnored |= std::exchange(justClickedLeft, false);
    isPressed = pressedEscape = false;
    for (CInputAction* key : {&CInputActionSet::select, &CInputActionSet::proceed, &CInputActionSet::cancel})
        key->clearPress();
}

// ---- a frame

void InputHelper::updateFirst() {
    isPressed = false;
    ++frame;
    seconds += Engine::graphics->frameDelta();
    if (skipNextUpdate) {
        skipNextUpdate = false;
        return;
    }
    const int width = Settings::screenWidth, height = Settings::screenHeight;
    mX = Engine::input->pointerX() - Settings::letterboxOffsetX;
    mY = std::max(1, height - Engine::input->pointerY() + Settings::letterboxOffsetY);
    if (!Settings::isTouchScreen) {    // a finger may leave the picture, a controller's pointer may not
        mX = std::clamp(mX, 1, width); // no box holds its own edge
        mY = std::min(mY, height);
    }

    isMouseDown = Engine::input->buttonDown(0);
    isMouseDownRight = Engine::input->buttonDown(1);
    justClickedLeft = isMouseDown && !wasMouseDown;
    justClickedRight = isMouseDownRight && !wasMouseDownRight;
    justReleasedClickLeft = wasMouseDown && !isMouseDown && !isIgnored;
    isIgnored = isIgnored && isMouseDown;
    justReleasedClickRight = wasMouseDownRight && !isMouseDownRight;
    holdTime = wasMouseDown ? holdTime + Engine::graphics->frameDelta() : 0;
    wasMouseDown = isMouseDown;
    wasMouseDownRight = isMouseDownRight;
    isPressed = isPressUntaken();
    if (isPressed)
        notePress();
    else if (CInputActionSet::cancel.wasJustPressed())
        isOnceMore = seconds - std::exchange(lastWayBack, seconds) < TIME_TO_SEE;
    if (CInputHelper::isStepping() || CInputActionSet::cancel.wasJustPressed()) forgetPress();
    pressedEscape = InputActionSet::cancel.wasJustPressed();
    ScrollInputProcessor::update();

    if (justClickedLeft) {
        Services::cursor.color.a = 0.7f;
        GameCursor::hidden = false;
    }
    if (justClickedLeft && Settings::isDebug) logger.logInfo(fmt::format("Clicked: ({},{})", mX, mY));
    if (Settings::isControllerMode && (justClickedLeft || justClickedRight || didMoveMouse()))
        leaveControllerMode();
    if (remapListener) offerKeyToListener();
}

void InputHelper::updateLast() {
    justClickedLeft = justClickedRight = justReleasedClickLeft = justReleasedClickRight = false;
    scrolledUp = scrolledDown = isSwallowed = false;
}

void InputHelper::swallowInput() {
    updateLast();
    CInputHelper::updateLast();
    mX = mY = -9999;
    pressedEscape = false;
    isSwallowed = true;
}

void InputHelper::leaveControllerMode() {
    logger.logInfo(Settings::touchscreenEnabled ? "ENTERING TOUCH SCREEN MODE" : "LEAVING CONTROLLER MODE");
    Settings::isTouchScreen = Settings::touchscreenEnabled;
    Settings::isControllerMode = false;
    CInputHelper::expectKeys();
    if (whenPointerTakesOver) whenPointerTakesOver();
}

bool InputHelper::didMoveMouse() {
    return Engine::input->pointerDeltaX() != 0 || Engine::input->pointerDeltaY() != 0;
}

void InputHelper::moveCursorAside() {
    if (!Settings::isConsoleBuild && !Settings::isTouchScreen) return;
    movePointerTo(Settings::isMobile ? int(10 * Settings::scale) : Settings::screenWidth / 2,
                  Settings::screenHeight / 2);
    if (Settings::isMobile) platform::ConsoleMouse::resetTouch();
    Services::cursor.color.a = 0;
}

void InputHelper::movePointerTo(int x, int y) {
    Engine::input->movePointer(x + Settings::letterboxOffsetX,
                               Settings::screenHeight - y + Settings::letterboxOffsetY);
}

} // namespace quillmarn
