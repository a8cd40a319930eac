#pragma once
// The controller bindings and the presses of this frame.
#include <functional>
#include <memory>
#include <string>

#include "game/base/core/Types.h"

namespace quillmarn {

class CInputAction {
public:
    CInputAction() = default;
    explicit CInputAction(int keycode) : keycode(keycode) {}
    int code() const { return keycode; }
    std::string displayName() const;
    bool wasJustPressed() const { return justPressed; }
    void clearPress() { justPressed = false; }
    bool isPressed() const { return pressed; }
    void rebind(int newCode) { keycode = newCode; }

    bool justPressed = false, pressed = false, justReleased = false;

private:
    int keycode = 0;
};

struct CInputActionSet {
    static void load(); // from controllerPrefs, when they are open
    static void saveBindings();
    static void resetToDefaults();
    // Swaps codes with the action that had this one. The d-pad cannot be assigned.
    static void assign(CInputAction& action, int code);

    static inline CInputAction select, cancel, view, proceed, peek, pageLeft, pageRight, map, settings,
        lsYPositive, lsYNegative, lsXNegative, lsXPositive, rsYPositive, rsYNegative, rsXPositive,
        rsXNegative, dNorth, dSouth, dWest, dEast, drawPile, discardPile;
    static std::shared_ptr<Prefs> controllerPrefs;
};

struct CInputHelper {
    static void initialize(); // a controller that is there takes over from the pointer
    // Polls the controllers, and lets keys press the buttons that mean the same.
    static void updateFirst();
    static void updateLast();
    static void press(int code);
    static void release(int code);
    // Gets the code of the next button or stick that is used, once and in place of the bindings.
    static inline std::function<void(int code)> remapListener;
    static void moveCursorToHitbox(const Hitbox* box);
    static std::string captionOf(const CInputAction& button); // the key, or on a controller the button
    static bool isPlayedWithKeys();
    static void expectKeys();   // captions name keys from now on, not buttons
    static void playWithKeys(); // the keys take over from the pointer
    static inline bool (*isPileViewBlocked)() = [] { return false; }; // relics or top panel have the focus
    // Whether the stick or the d-pad was pushed this way in this frame.
    static bool upPressed();
    static bool downPressed();
    static bool leftPressed();
    static bool rightPressed();
    static bool isStepping() { return upPressed() || downPressed() || leftPressed() || rightPressed(); }
    static void clearUpAndDown(); // so that whoever has the focus next does not move on at once
};

} // namespace quillmarn
