#include "game/base/input/InputActionSet.h"

#include "engine/Engine.h"
#include "engine/Input_Keys.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/Prefs.h"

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
    if (InputHelper::isSwallowed) return false;
    return Engine::input->keyJustDown(code) || Engine::input->keyJustDown(otherNumberKey(code));
}

bool InputAction::isHeld() const {
    return Engine::input->keyDown(code) || Engine::input->keyDown(otherNumberKey(code));
}

void InputActionSet::load() {
    const auto bind = [](InputAction& action, const std::string& key, int usual) {
        const int stored = keyboardPrefs ? keyboardPrefs->readIntOr(key, usual) : usual;
        action.rebind(stored >= 0 && stored < 256 ? stored : usual);
    };
    const struct {
        InputAction& action;
        const char* key;
        int keycode;
    } KEYS[] = {{confirm, "CONFIRM", 66},
                {cancel, "CANCEL", 131},
                {map, "MAP", 41},
                {masterDeck, "DECK", 32},
                {drawPile, "DRAW_PILE", 29},
                {discardPile, "DISCARD_PILE", 47},
                {exhaustPile, "EXHAUST_PILE", 52},
                {endTurn, "END_TURN", 33},
                {peek, "PEEK", 62},
                {up, "UP", 19},
                {down, "DOWN", 20},
                {left, "LEFT", 21},
                {right, "RIGHT", 22},
                {dropCard, "DROP_CARD", 20}};
    for (const auto& [action, key, keycode] : KEYS) bind(action, key, keycode);
    for (int i = 1; i <= 10; ++i) // the keys "1" to "9", "0"
        bind(cardHotkeys[size_t(i - 1)], "CARD_" + std::to_string(i), 7 + i % 10);
}

} // namespace quillmarn
