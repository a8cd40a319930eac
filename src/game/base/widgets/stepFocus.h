#pragma once
// The focus of a controller or of the arrow keys, in a list, a row or a grid. No screen reads the d-pad
// itself.
//
//     focus = stepFocus(focus, {.count = int(rows.size())});   // `.columns = count` for a row
//     if (focus != NO_FOCUS) pointAt(rows[focus].hitbox);
//
// What is in focus is hovered like anything else under the pointer, and `Pad::select` takes it.
#include "game/base/core/Types.h"

namespace quillmarn {

inline constexpr int NO_FOCUS = -1;

struct FocusGrid {
    int count, columns = 1;      // the last row may be short
    bool wraps = true;           // round within the row and within the column
    bool takesRightStick = true; // unless that scrolls something else
};

// Returns the new focus: NO_FOCUS while the player uses a pointer or
// there is nothing to choose. The first step only brings the focus.
int stepFocus(int index, const FocusGrid& grid);
int stepSideways();                        // -1, 0 or 1: for a value that is in focus
int stepDown(bool takesRightStick = true); // -1, 0 or 1; the right stick scrolls and takes the focus along
void pointAt(const Hitbox& box);           // does nothing while relics or top panel have the focus

} // namespace quillmarn
