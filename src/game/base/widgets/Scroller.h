#pragma once
// Moves a long list behind a window: by finger, wheel, bar and right stick, with ends that give way and
// spring back. No screen reads the wheel or a drag itself.
//
//     Scroller scroller{{.from = onScreenY(1) - scaled(200), .to = scaled(100)}, ScrollBar()};
//     scroller.jumpTo(0);                          // on opening
//     scroller.update(count * step);               // after the buttons that lie over the list
//     row.moveTo(x, scroller.onScreen((i + 0.5f) * step));
//     if (row.hovered && scroller.isTap()) take(i);
//     scroller.reveal(rows[focus].hitbox);         // see stepFocus.h
//     scroller.render(batch);                      // the bar, while there is something to scroll
//
// All lengths are pixels of the real screen.
#include <optional>

#include "game/base/widgets/ScrollBar.h"

namespace quillmarn {

struct ScrollerRow {
    float from, to; // the window: top and bottom, or left and right
    bool isHorizontal = false;
    bool followsPad = false; // up and down scroll: for a list without a focus
    bool hasPages = false;   // the keys of the piles turn pages
    float barFrom = 0;       // the bar shows once so much of the list lies outside the window
};

class Scroller {
public:
    explicit Scroller(const ScrollerRow& row, std::optional<ScrollBar> bar = {}) : bar(bar), row(row) {}

    float update(float listLength); // returns the offset
    void render(SpriteBatch& batch);

    float offset() const { return current; } // from 0, at the list's start, to `end()`
    float end() const { return overhang; }
    float onScreen(float inList) const; // y or x of what lies so far from the list's start

    bool isTap() const;                      // the pointer was let go in this frame, where it was pressed
    bool isDrag() const { return hasMoved; } // the press that lasts or has just ended is no tap

    void setFollowsPad(bool follows) { row.followsPad = follows; } // not while something else has the focus
    void jumpTo(float newOffset);
    void glideTo(float newOffset) { wanted = newOffset; }
    void reveal(float start, float stop); // glides until this stretch of the list is in the window
    void reveal(const Hitbox& box);       // the box must stand where `onScreen` puts it

    std::optional<ScrollBar> bar;

private:
    bool hasBar() const { return bar && overhang > row.barFrom; }
    void followPointer();
    float stepsAsked() const;
    float window() const;
    float inList(float xOrY) const;

    ScrollerRow row;
    float current = 0, wanted = 0, overhang = 0;
    bool isPressed = false, wasReleased = false, hasMoved = false;
    float grip = 0, pressedX = 0, pressedY = 0; // where the pointer took hold, in the list and on the screen
};

} // namespace quillmarn
