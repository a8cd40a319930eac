#include "game/base/input/InputActionSet.h"

#include <vector>

#include "engine/Engine.h"
#include "engine/Input_Keys.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/Prefs.h"
#include "platform/host/Keyboard.h"

namespace quillmarn {

using engine::Engine;

namespace {

// The other key of the same number, on the pad or in the row: both work alike. Any other key is its own.
int otherNumberKey(int keycode) {
    constexpr int ROW = 7, PAD = 144;
    if (keycode >= ROW && keycode < ROW + 10) return keycode - ROW + PAD;
    if (keycode >= PAD && keycode < PAD + 10) return keycode - PAD + ROW;
    return keycode;
}

struct Binding {
    InputAction* action;
    std::string key;
    int usual;
};

std::vector<Binding> bindings() {
    using Set = InputActionSet;
    std::vector<Binding> all = {{&Set::confirm, "CONFIRM", 66},
                                {&Set::cancel, "CANCEL", 131},
                                {&Set::map, "MAP", 41},
                                {&Set::masterDeck, "DECK", 32},
                                {&Set::drawPile, "DRAW_PILE", 29},
                                {&Set::discardPile, "DISCARD_PILE", 47},
                                {&Set::exhaustPile, "EXHAUST_PILE", 52},
                                {&Set::endTurn, "END_TURN", 33},
                                {&Set::peek, "PEEK", 62},
                                {&Set::up, "UP", 19},
                                {&Set::down, "DOWN", 20},
                                {&Set::left, "LEFT", 21},
                                {&Set::right, "RIGHT", 22},
                                {&Set::dropCard, "DROP_CARD", 20}};
    for (int i = 1; i <= 10; ++i) // the keys "1" to "9", "0"
        all.push_back({&Set::cardHotkeys[size_t(i - 1)], "CARD_" + std::to_string(i), 7 + i % 10});
    return all;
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
    for (const auto& [action, key, usual] : bindings()) {
        const int stored = keyboardPrefs ? keyboardPrefs->readIntOr(key, usual) : usual;
        action->rebind(stored > 0 && stored < 256 ? stored : usual);
    }
    platform::Keyboard::isStep = [](int key) {
        return key == up.keycode() || key == down.keycode() || key == left.keycode() ||
               key == right.keycode();
    };
}

void InputActionSet::saveBindings() {
    for (const Binding& binding : bindings()) keyboardPrefs->writeInt(binding.key, binding.action->keycode());
    keyboardPrefs->save();
}

void InputActionSet::resetToDefaults() {
    for (const Binding& binding : bindings()) binding.action->rebind(binding.usual);
}

void InputActionSet::assign(InputAction& action, int keycode) {
    if (keycode == engine::Input_Keys::TAB) return;
    const int former = action.keycode();
    for (const Binding& binding : bindings()) {
        const int held = binding.action->keycode();
        if (held == keycode || held == otherNumberKey(keycode)) binding.action->rebind(former);
    }
    action.rebind(keycode);
    dropCard = down;
}

} // namespace quillmarn
