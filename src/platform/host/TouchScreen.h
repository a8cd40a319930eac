#pragma once
#include <cstdint>

namespace platform {

// What one finger did between two frames, or a mouse, which also points without pressing. A tap, however
// short, is seen pressed in one frame and released in the next; a drag is seen first where it began; a finger
// held still is reported only after a moment. Positions are pixels from the top left.
class TouchScreen {
public:
    static inline bool isThere = true;   // false when there is only a mouse
    static inline bool isFinger = false; // the last press was a finger's, not a mouse's

    static void touchDown(int x, int y);
    static void touchMoved(int x, int y);
    static void touchUp(int x, int y);
    static void letGo(); // ends a press or a drag without a click
    static void pointAt(int x, int y);
    static bool isElsewhere(int x, int y); // not where the last frame saw the pointer

    static bool isReporting();              // a press is over, but no frame has seen its end
    static bool isHammeredOn(int x, int y); // whether a press there is the third tap in a row

    static void setSecondButton(bool isDown); // of the mouse
    static bool hasSecondPress();             // that no frame has seen
    static bool pollSecondButton();           // a click between two frames is down for one

    static void turnWheel(int steps); // above 0: away from the player
    static int takeWheelStep();       // 1 or -1; every step gets a frame of its own

    // What the next frame sees. The position stays as it was where there is nothing to report.
    static void poll(int& x, int& y, bool& pressed);
    static void reset();

private:
    static inline int wheelSteps = 0;
};

} // namespace platform
