#pragma once
// The pointer in game coordinates (origin at the lower left) and the keys of this frame.
// The one-frame flags are shared: whoever acts on a press clears it so that nobody else does.
#include <functional>

#include "engine/Engine.h"
#include "game/base/core/Types.h"

namespace quillmarn {

// Passes the mouse wheel on, one step in each frame.
struct ScrollInputProcessor final : engine::InputProcessor {
    static void install();
    static void update();
    static void forgetSteps();
};

// Takes the place of ScrollInputProcessor while a name or a seed is typed.
struct TypeHelper final : engine::InputProcessor {
    explicit TypeHelper(bool seedEntry = false) : seedEntry(seedEntry) {}
    bool wantsText() const override { return true; }
    const bool seedEntry;
};

struct InputHelper {
    static void initialize();
    static void reinstallScrollProcessor(); // after something else had the input: the next frame gets none
    static void updateFirst();
    static void updateLast();
    static void swallowInput(); // for the rest of the frame there is no pointer, and nothing is pressed
    static void leaveControllerMode();
    static bool didMoveMouse();
    static void moveCursorAside();
    static void movePointerTo(int x, int y); // mX and mY follow in the next frame

    // Nobody shall press what he has not seen: the second press of a double click would reach what the first
    // has brought. Presses less than half a second apart are a series. A button that comes up during a series
    // ignores its presses for a second, as long as each has the same key or place as the one before. An offer
    // ignores all presses of the series for a second. Each Hitbox sees to that. A click, `select`, `proceed`
    // and a card's number are presses, `cancel` is none. To `select`, what gets the focus without a step of
    // the player's has come up, too.
    // A button that gives up an offer for good can be pressed with `cancel`, too. For 0.3 seconds after it
    // comes up it ignores all presses, and for a second those that repeat one of the last second.

    static bool isPressUntaken(); // nobody has acted on this frame's press yet
    static bool isPressAimed();   // a click or `select`, which press what the pointer is on
    static bool isTooSoonFor(double arrival, bool isOnOffer); // arrival: the second in which the box came
    static bool isTooSoonToRefuse(double arrival);
    static void ignorePress(); // the press may still scroll while it is held
    static void forgetPress(); // the next one repeats none, as after moving the focus or going back
    // The last press has needed no Confirm. If the next one is `proceed`, or a click where this button would
    // be, it counts as a repeat.
    static void expectNeedlessConfirm(const Hitbox& button);

    static bool wasHeld();     // the click that ends in this frame was longer than a tap
    static bool hasRested();   // a finger has to hold a thing to read it, and then lets go without taking it
    static bool hasOnlyRead(); // a finger has rested where one tap takes a thing at once

    static inline void (*whenPointerTakesOver)() = nullptr; // from a controller or the keys
    // Gets the code of the next key that is pressed, once and in place of the bindings.
    static inline std::function<void(int code)> remapListener;

    static inline int mX = 0, mY = 0;
    static inline bool isMouseDown = false, isMouseDownRight = false;
    static inline bool wasMouseDown = false, wasMouseDownRight = false;
    static inline bool justClickedLeft = false, justClickedRight = false;
    static inline bool justReleasedClickLeft = false, justReleasedClickRight = false;
    static inline bool scrolledUp = false, scrolledDown = false;
    static inline bool isSwallowed = false;
    static inline bool pressedEscape = false, skipNextUpdate = false;
    static inline int frame = 0;
    static inline double seconds = 0;     // since the game began, as of this frame
    static inline bool isPressed = false; // in this frame
};

} // namespace quillmarn
