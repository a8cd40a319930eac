#include "platform/host/TouchScreen.h"

#include "compat/Timer.h"

#include <cmath>
#include <cstdlib>
#include <utility>

namespace platform {

namespace {
constexpr int64_t LONG_PRESS_NANOS = 200'000'000;
constexpr float DRAG_DISTANCE = 15, ONE_PLACE = 30;
constexpr int NOWHERE = -10000;

enum class State {
    IDLE,
    DOWN, // not reported yet: may become a tap, a drag or a long press
    DRAG_BEGUN,
    DRAGGING,
    HELD,
    // From here on the finger is up.
    FLICKED, // begun and ended between two frames
    TAP_LIFTED,
    TAP_REPORTED,
    DRAG_LIFTED,
    HELD_LIFTED,
};

State state = State::IDLE;
int downX, downY, lastX, lastY, nextX, nextY;
int tappedX = NOWHERE, tappedY; // where a tap ended just before
int64_t downTime;
bool hasPointed = false;
bool isSecondButtonDown = false, wasSecondButtonPressed = false, isSecondButtonReported = false;
} // namespace

void TouchScreen::touchDown(int x, int y) {
    state = State::DOWN;
    lastX = downX = x;
    lastY = downY = y;
    downTime = compat::timer::nanoTime();
    hasPointed = false;
}

void TouchScreen::touchMoved(int x, int y) {
    if (state == State::IDLE || std::hypot(float(x - downX), float(y - downY)) < DRAG_DISTANCE) return;
    if (state == State::DOWN) state = State::DRAG_BEGUN;
    lastX = x;
    lastY = y;
}

void TouchScreen::touchUp(int x, int y) {
    switch (state) {
    case State::DOWN: state = State::TAP_LIFTED; break;
    case State::DRAG_BEGUN: state = State::FLICKED; break;
    case State::DRAGGING: state = State::DRAG_LIFTED; break;
    case State::HELD: state = State::HELD_LIFTED; break;
    default: return;
    }
    lastX = x;
    lastY = y;
}

bool TouchScreen::isReporting() {
    return state >= State::FLICKED || (isSecondButtonReported && !isSecondButtonDown);
}

bool TouchScreen::isHammeredOn(int x, int y) {
    const auto isAt = [=](int placeX, int placeY) {
        return std::hypot(float(x - placeX), float(y - placeY)) < ONE_PLACE;
    };
    return state == State::TAP_LIFTED && isAt(lastX, lastY) && isAt(tappedX, tappedY);
}

void TouchScreen::letGo() {
    state = state == State::DRAGGING || state == State::HELD ? State::HELD_LIFTED : State::IDLE;
    lastX = lastY = -1; // beside every button, or letting go would count as a click
}

void TouchScreen::pointAt(int x, int y) {
    if (state != State::IDLE && state < State::FLICKED) return;
    nextX = x;
    nextY = y;
    hasPointed = isElsewhere(x, y);
}

bool TouchScreen::isElsewhere(int x, int y) {
    return std::abs(x - lastX) + std::abs(y - lastY) >= 2; // less may be the table shaking
}

void TouchScreen::setSecondButton(bool isDown) {
    isSecondButtonDown = isDown;
    wasSecondButtonPressed |= isDown;
}

bool TouchScreen::hasSecondPress() { return wasSecondButtonPressed; }

bool TouchScreen::pollSecondButton() {
    isSecondButtonReported = std::exchange(wasSecondButtonPressed, false) || isSecondButtonDown;
    return isSecondButtonReported;
}

void TouchScreen::turnWheel(int steps) {
    if (steps * wheelSteps < 0) wheelSteps = 0; // a turn the other way counts at once
    wheelSteps += steps;
}

int TouchScreen::takeWheelStep() {
    const int step = (wheelSteps > 0) - (wheelSteps < 0);
    wheelSteps -= step;
    return step;
}

void TouchScreen::poll(int& x, int& y, bool& pressed) {
    const auto report = [&](bool isPressed, State next) {
        pressed = isPressed;
        state = next;
        x = lastX;
        y = lastY;
    };
    switch (state) {
    case State::DOWN:
        if (compat::timer::nanoTime() - downTime > LONG_PRESS_NANOS) return report(true, State::HELD);
        pressed = false;
        return;
    case State::IDLE:
        pressed = false;
        tappedX = NOWHERE;
        if (!std::exchange(hasPointed, false)) return;
        x = lastX = nextX;
        y = lastY = nextY;
        return;
    case State::DRAG_BEGUN:
    case State::FLICKED:
        report(true, state == State::FLICKED ? State::DRAG_LIFTED : State::DRAGGING);
        x = downX;
        y = downY;
        return;
    case State::DRAGGING:
    case State::HELD: return report(true, state);
    case State::TAP_LIFTED: return report(true, State::TAP_REPORTED);
    case State::DRAG_LIFTED: return report(true, State::HELD_LIFTED);
    case State::TAP_REPORTED:
        tappedX = lastX;
        tappedY = lastY;
        [[fallthrough]];
    case State::HELD_LIFTED: return report(false, State::IDLE);
    }
}

void TouchScreen::reset() {
    state = State::IDLE;
    hasPointed = false;
    wheelSteps = 0;
}

} // namespace platform
