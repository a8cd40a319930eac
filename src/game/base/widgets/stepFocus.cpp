#include "game/base/widgets/stepFocus.h"

#include <algorithm>

#include "game/base/core/Settings.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/Hitbox.h"
#include "game/base/input/InputHelper.h"

namespace quillmarn {

using Pad = CInputActionSet;

int stepFocus(int index, const FocusGrid& grid) {
    if (!Settings::isControllerMode || grid.count <= 0) return NO_FOCUS;
    if (index == NO_FOCUS) return 0;
    index = std::min(index, grid.count - 1);

    // The right stick scrolls: it stops where the list ends.
    const bool wraps = grid.wraps && !Pad::rsYPositive.wasJustPressed() && !Pad::rsYNegative.wasJustPressed();
    const auto step = [&](int place, int by, int places) {
        return wraps ? (place + by + places) % places : std::clamp(place + by, 0, places - 1);
    };
    const int column = index % grid.columns, row = index / grid.columns;
    if (const int down = stepDown(grid.takesRightStick))
        return step(row, down, (grid.count - 1 - column) / grid.columns + 1) * grid.columns + column;
    return row * grid.columns +
           step(column, stepSideways(), std::min(grid.count - row * grid.columns, grid.columns));
}

int stepSideways() {
    return CInputHelper::isPileViewBlocked()
               ? 0
               : int(CInputHelper::rightPressed()) - int(CInputHelper::leftPressed());
}

int stepDown(bool takesRightStick) {
    if (CInputHelper::isPileViewBlocked()) return 0;
    const bool up = CInputHelper::upPressed() || (takesRightStick && Pad::rsYPositive.wasJustPressed()),
               down = CInputHelper::downPressed() || (takesRightStick && Pad::rsYNegative.wasJustPressed());
    return int(down) - int(up);
}

void pointAt(const Hitbox& box) {
    if (CInputHelper::isPileViewBlocked()) return;
    if (!box.isPointedAt()) Hitbox::focusArrival = CInputHelper::isStepping() ? 0 : InputHelper::seconds;
    CInputHelper::moveCursorToHitbox(&box);
}

} // namespace quillmarn
