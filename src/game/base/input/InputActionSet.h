#pragma once
// The keyboard bindings.
#include <array>
#include <memory>
#include <string>

namespace quillmarn {

class Prefs;

std::string labelOfKey(const std::string& name); // as the texts call the key; else its name

class InputAction {
public:
    InputAction() = default;
    constexpr explicit InputAction(int keycode) : code(keycode) {}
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
    static void saveBindings();
    static void resetToDefaults();
    // Swaps keys with the action that had this one. Tab cannot be assigned: it leads to the top panel.
    static void assign(InputAction& action, int keycode);

    static inline std::shared_ptr<Prefs> keyboardPrefs; // null: the usual keys
    static inline InputAction confirm, cancel, map, masterDeck, drawPile, discardPile, exhaustPile, endTurn,
        peek, up, down, left, right, dropCard;
    static inline std::array<InputAction, 10> cardHotkeys; // CARD_1 to CARD_10
};

// For those who work on the game: read only where Settings::isDebug is set.
struct DevInputActionSet {
    static constexpr InputAction toggleDebug{72}, toggleInfo{71}, listIds{68};
    static constexpr InputAction hideTopBar{8}, hideTips{9}, hideRelics{10}, hideLowerElements{11},
        hideCards{12}, hideEndTurn{13}, hideCombatElements{14};
    static constexpr InputAction toggleCursor{31}, toggleVersion{50};
    static constexpr InputAction gainGold{35}, drawCard{62}, menuShortcut{62}, spareI{37}, spareU{49};
};

} // namespace quillmarn
