#include "game/base/input/InputActionSet.h"

#include "engine/Engine.h"
#include "engine/Input_Keys.h"
#include "game/base/localization/LocalizedStrings.h"

namespace quillmarn {

using engine::Engine;

namespace {

// A number works on either side of the keyboard.
int otherNumberKey(int keycode) {
    constexpr int ROW = 7, PAD = 144;
    if (keycode >= ROW && keycode < ROW + 10) return keycode - ROW + PAD;
    if (keycode >= PAD && keycode < PAD + 10) return keycode - PAD + ROW;
    return keycode;
}

} // namespace

std::string InputAction::displayName() const {
    const std::string name(engine::Input_Keys::keyName(code));
    const auto& names = LocalizedStrings::getUIStrings("InputKeyNames").TEXT_DICT;
    const auto found = names.find(name);
    return found == names.end() ? name : found->second;
}

bool InputAction::wasJustPressed() const {
    return Engine::input->keyJustDown(code) || Engine::input->keyJustDown(otherNumberKey(code));
}

bool InputAction::isHeld() const {
    return Engine::input->keyDown(code) || Engine::input->keyDown(otherNumberKey(code));
}

void InputActionSet::load() {
    const struct {
        InputAction& action;
        int keycode;
    } KEYS[] = {{confirm, 66},     {cancel, 131},     {map, 41},     {masterDeck, 32}, {drawPile, 29},
                {discardPile, 47}, {exhaustPile, 52}, {endTurn, 33}, {peek, 62},       {up, 19},
                {down, 20},        {left, 21},        {right, 22},   {dropCard, 20}};
    for (const auto& [action, keycode] : KEYS) action.rebind(keycode);
    for (int i = 0; i < 10; ++i) cardHotkeys[size_t(i)].rebind(i == 9 ? 7 : 8 + i); // "1" to "9", "0"
}

} // namespace quillmarn
