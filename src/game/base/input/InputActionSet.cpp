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
using Keys = engine::Input_Keys;

namespace {

// The other key of the same number, on the pad or in the row: both work alike. Any other key is its own.
int otherNumberKey(int keycode) {
    constexpr int ROW = Keys::NUMBER_0, PAD = 144;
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
    std::vector<Binding> all = {{&Set::confirm, "CONFIRM", Keys::ENTER},
                                {&Set::cancel, "CANCEL", Keys::ESCAPE},
                                {&Set::map, "MAP", Keys::M},
                                {&Set::masterDeck, "DECK", Keys::D},
                                {&Set::drawPile, "DRAW_PILE", Keys::A},
                                {&Set::discardPile, "DISCARD_PILE", Keys::S},
                                {&Set::exhaustPile, "EXHAUST_PILE", Keys::X},
                                {&Set::endTurn, "END_TURN", Keys::E},
                                {&Set::peek, "PEEK", Keys::SPACE},
                                {&Set::up, "UP", Keys::UP},
                                {&Set::down, "DOWN", Keys::DOWN},
                                {&Set::left, "LEFT", Keys::LEFT},
                                {&Set::right, "RIGHT", Keys::RIGHT},
                                {&Set::dropCard, "DROP_CARD", Keys::DOWN}};
    for (int i = 1; i <= 10; ++i) // the keys "1" to "9", "0"
        all.push_back(
            {&Set::cardHotkeys[size_t(i - 1)], "CARD_" + std::to_string(i), Keys::NUMBER_0 + i % 10});
    return all;
}

} // namespace

std::string labelOfKey(const std::string& name) {
    const auto& labels = LocalizedStrings::getUIStrings("InputKeyNames").TEXT_DICT;
    const auto found = labels.find(name);
    return found == labels.end() ? name : found->second;
}

std::string InputAction::displayName() const { return labelOfKey(std::string(Keys::keyName(code))); }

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
    if (keycode == Keys::TAB) return;
    const int former = action.keycode();
    for (const Binding& binding : bindings()) {
        const int held = binding.action->keycode();
        if (held == keycode || held == otherNumberKey(keycode)) binding.action->rebind(former);
    }
    action.rebind(keycode);
    dropCard = down;
}

} // namespace quillmarn
