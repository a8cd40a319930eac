#pragma once
// The keyboard bindings.
#include <array>
#include <string>

namespace quillmarn {

class InputAction {
public:
    InputAction() = default;
    explicit InputAction(int keycode) : code(keycode) {}
    int keycode() const { return code; }
    std::string displayName() const;
    bool wasJustPressed() const;
    bool isHeld() const;
    void rebind(int keycode) { code = keycode; }

private:
    int code = 0;
};

struct InputActionSet {
    static void load();
    static inline InputAction confirm, cancel, map, masterDeck, drawPile, discardPile, exhaustPile, endTurn,
        peek, up, down, left, right, dropCard;
    static inline std::array<InputAction, 10> cardHotkeys; // CARD_1 to CARD_10
};

} // namespace quillmarn
