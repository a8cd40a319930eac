#pragma once
// The pointer in game coordinates (origin at the lower left) and the keys of this frame.
// The one-frame flags are shared: whoever acts on a press clears it so that nobody else does.
#include "game/base/core/Types.h"

namespace quillmarn {

struct InputHelper {
    static void initialize();
    static void updateFirst();
    static void updateLast();
    static void leaveControllerMode();
    static AbstractCard* getCardForPressedHotkey(const CardGroup& hand);
    static bool didMoveMouse();
    static void moveCursorAside();

    static inline void (*whenPointerTakesOver)() = nullptr; // from a controller or the keys

    static inline int mX = 0, mY = 0;
    static inline bool isMouseDown = false, isMouseDownRight = false;
    static inline bool wasMouseDown = false, wasMouseDownRight = false;
    static inline bool justClickedLeft = false, justClickedRight = false;
    static inline bool justReleasedClickLeft = false, justReleasedClickRight = false;
    static inline bool scrolledUp = false, scrolledDown = false;
    static inline bool pressedEscape = false, skipNextUpdate = false;
};

} // namespace quillmarn
