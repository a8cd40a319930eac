#include "game/base/input/CInputActionSet.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <utility>

#include "compat/LogManager.h"
#include "engine/Engine.h"
#include "engine/Input_Keys.h"
#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/base/input/Hitbox.h"
#include "game/base/input/InputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/prefs/Prefs.h"
#include "platform/host/Controller.h"

namespace quillmarn {

using platform::Controller;

std::shared_ptr<Prefs> CInputActionSet::controllerPrefs;

namespace {

const compat::Logger logger = compat::LogManager::obtainLogger();

using Set = CInputActionSet;

// Codes: buttons count from 0. Axis n is 1000 + n when pushed to its positive end and -(1000 + n) when pushed
// to the other. The d-pad is 2000 and 2001, with either sign.
struct Binding {
    CInputAction& action;
    const char* key;
    int code;
    bool isStored = true;
};
const Binding BINDINGS[] = {{Set::select, "SELECT", 0},
                            {Set::cancel, "CANCEL", 1},
                            {Set::view, "VIEW", 2},
                            {Set::proceed, "PROCEED", 3},
                            {Set::peek, "PEEK", 8},
                            {Set::pageLeft, "PAGE_LEFT_KEY", 4},
                            {Set::pageRight, "PAGE_RIGHT_KEY", 5},
                            {Set::map, "MAP", 6},
                            {Set::settings, "SETTINGS", 7},
                            {Set::lsYPositive, "LS_Y_POSITIVE", -1000},
                            {Set::lsYNegative, "LS_Y_NEGATIVE", 1000},
                            {Set::lsXNegative, "LS_X_NEGATIVE", -1001},
                            {Set::lsXPositive, "LS_X_POSITIVE", 1001},
                            {Set::rsYPositive, "RS_Y_POSITIVE", -1002},
                            {Set::rsYNegative, "RS_Y_NEGATIVE", 1002},
                            {Set::rsXPositive, "RS_X_POSITIVE", -1003},
                            {Set::rsXNegative, "RS_X_NEGATIVE", 1003},
                            {Set::dNorth, "D_NORTH", -2000, false},
                            {Set::dSouth, "D_SOUTH", 2000, false},
                            {Set::dWest, "D_WEST", -2001, false},
                            {Set::dEast, "D_EAST", 2001, false},
                            {Set::drawPile, "DRAW_PILE", 1004},
                            {Set::discardPile, "DISCARD_PILE", 1005}};

const Binding* bindingOf(int code) { // the first, where two share a code
    const Binding* found = std::ranges::find_if(
        BINDINGS, [code](const Binding& binding) { return binding.action.code() == code; });
    return found == std::end(BINDINGS) ? nullptr : found;
}

struct Key {
    const InputAction& key;
    CInputAction& button;
    bool movesFocus = false, isDown = false;
};
const InputAction TOP_PANEL_KEY(engine::Input_Keys::TAB);
Key KEYS[] = {{TOP_PANEL_KEY, Set::view, true},
              {InputActionSet::up, Set::dNorth, true},
              {InputActionSet::down, Set::dSouth, true},
              {InputActionSet::left, Set::dWest, true},
              {InputActionSet::right, Set::dEast, true},
              {InputActionSet::confirm, Set::select},
              {InputActionSet::cancel, Set::cancel},
              {InputActionSet::endTurn, Set::proceed},
              {InputActionSet::peek, Set::peek},
              {InputActionSet::drawPile, Set::drawPile},
              {InputActionSet::discardPile, Set::discardPile},
              {InputActionSet::exhaustPile, Set::pageRight}};
bool hasKeys = true; // the player has keys at hand, not a controller

void enterControllerMode(bool byKeys) {
    hasKeys = byKeys;
    Settings::isControllerMode = true;
    Settings::isTouchScreen = false;
}

void pressByKeys() {
    for (auto& [key, button, movesFocus, isDown] : KEYS) {
        const bool isPressed = key.wasJustPressed();
        const bool wasDown = std::exchange(isDown, isPressed || key.isHeld());
        if (isPressed && movesFocus) enterControllerMode(true);
        // Some systems type along with a controller, which then holds the same button.
        if (isPressed && !button.pressed) hasKeys = true;
        if (isPressed) button.justPressed = button.pressed = true;
        if (wasDown && !isDown) {
            button.pressed = false;
            button.justReleased = true;
        }
    }
    using Keys = InputActionSet; // these mean no button
    hasKeys = hasKeys || Keys::map.wasJustPressed() || Keys::masterDeck.wasJustPressed() ||
              std::ranges::any_of(Keys::cardHotkeys, &InputAction::wasJustPressed);
}

class CInputListener final : public platform::ControllerListener {
public:
    void onButtonDown(int code) override { use(code); }
    void onButtonUp(int code) override { CInputHelper::release(code); }
    void onAxisMoved(int axis, float value) override {
        if (axis < 0 || size_t(axis) >= axes.size()) return;
        Axis& moved = axes[size_t(axis)];
        const int before = sideOf(std::exchange(moved.value, value)), now = sideOf(value);
        if (now == before) return;
        if (before != 0) CInputHelper::release(before * (1000 + axis));
        // A slanting push of a stick is one step, along the longer of its two ways, which is told first.
        moved.isHeldBack = axis < STICK_AXES && now != 0 && isPushed(axis ^ 1);
        if (now != 0 && !moved.isHeldBack) use(now * (1000 + axis));
    }
    // A stick that is rolled on from one way to the other makes a second step. That shows once both are told.
    void stepOn() {
        for (int axis = 0; axis < STICK_AXES; ++axis) {
            Axis& rolled = axes[size_t(axis)];
            if (!rolled.isHeldBack || isPushed(axis ^ 1) || std::abs(rolled.value) < ROLLED_ON) continue;
            rolled.isHeldBack = false;
            use(sideOf(rolled.value) * (1000 + axis));
        }
    }

private:
    struct Axis {
        float value = 0;
        bool isHeldBack = false; // its push was part of a slanting one, whose step the other axis made
    };
    static int sideOf(float value) { return (value > 0.5f) - (value < -0.5f); }
    bool isPushed(int axis) const { return sideOf(axes[size_t(axis)].value) != 0; }

    void use(int code) {
        if (!Settings::controllerEnabled) return;
        if (CInputHelper::remapListener) {
            std::exchange(CInputHelper::remapListener, nullptr)(code);
            InputHelper::skipNextUpdate = true;
            return;
        }
        if (!Settings::isControllerMode && std::abs(code) >= 1000)
            logger.logInfo("Entering controller mode: AXIS moved");
        enterControllerMode(false);
        CInputHelper::press(code);
    }

    static constexpr int STICK_AXES = 4;
    // How far out the second way must be once the first has ended. A stick that springs back is nearer the
    // middle.
    static constexpr float ROLLED_ON = 0.7f;
    std::array<Axis, 8> axes{};
} listener;

} // namespace

std::string CInputAction::displayName() const { return labelOfKey("Controller " + std::to_string(keycode)); }

void CInputActionSet::load() {
    for (const auto& [action, key, code, isStored] : BINDINGS)
        action = CInputAction(controllerPrefs ? controllerPrefs->readIntOr(key, code) : code);
}

void CInputActionSet::saveBindings() {
    for (const Binding& binding : BINDINGS)
        if (binding.isStored) controllerPrefs->writeInt(binding.key, binding.action.code());
    controllerPrefs->save();
}

void CInputActionSet::resetToDefaults() {
    for (const Binding& binding : BINDINGS) binding.action.rebind(binding.code);
}

void CInputActionSet::assign(CInputAction& action, int code) {
    const Binding* const holder = bindingOf(code);
    if (holder && !holder->isStored) return;
    if (holder) holder->action.rebind(action.code());
    action.rebind(code);
}

void CInputHelper::initialize() {
    Controller::addInputListener(&listener);
    if (!Controller::isConnected()) return logger.logInfo("[CONTROLLER] No controllers detected");
    if (Settings::controllerEnabled) enterControllerMode(false);
}

void CInputHelper::expectKeys() { hasKeys = true; }
void CInputHelper::playWithKeys() {
    enterControllerMode(true);
    InputHelper::forgetPress();
}

void CInputHelper::updateFirst() {
    Controller::pollAll();
    listener.stepOn();
    pressByKeys();
}

std::string CInputHelper::captionOf(const CInputAction& button) {
    const Key* const key = std::ranges::find(KEYS, &button, [](const Key& each) { return &each.button; });
    return hasKeys && key != std::end(KEYS) ? key->key.displayName() : button.displayName();
}

bool CInputHelper::isPlayedWithKeys() { return hasKeys; }

void CInputHelper::updateLast() {
    for (const Binding& binding : BINDINGS) binding.action.justPressed = binding.action.justReleased = false;
}

void CInputHelper::press(int code) {
    if (const Binding* binding = bindingOf(code))
        binding->action.justPressed = binding->action.pressed = true;
}

void CInputHelper::release(int code) {
    const Binding* binding = bindingOf(code);
    if (!binding) return;
    binding->action.pressed = false;
    binding->action.justReleased = true;
}

void CInputHelper::moveCursorToHitbox(const Hitbox* box) {
    if (box) InputHelper::movePointerTo(int(box->cX), int(box->cY));
}

static bool eitherPressed(const CInputAction& stick, const CInputAction& pad) {
    return stick.wasJustPressed() || pad.wasJustPressed();
}
bool CInputHelper::upPressed() { return eitherPressed(Set::lsYPositive, Set::dNorth); }
bool CInputHelper::downPressed() { return eitherPressed(Set::lsYNegative, Set::dSouth); }
bool CInputHelper::leftPressed() { return eitherPressed(Set::lsXNegative, Set::dWest); }
bool CInputHelper::rightPressed() { return eitherPressed(Set::lsXPositive, Set::dEast); }

void CInputHelper::clearUpAndDown() {
    for (CInputAction* action : {&Set::lsYPositive, &Set::lsYNegative, &Set::dNorth, &Set::dSouth})
        action->clearPress();
}

} // namespace quillmarn
