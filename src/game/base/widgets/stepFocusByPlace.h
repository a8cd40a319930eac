#pragma once
// Like stepFocus, for things that stand in no grid: the focus goes to the nearest one in the direction.
#include <vector>

#include "game/base/widgets/stepFocus.h"

namespace quillmarn {

// A box may be null for something that is gone; from there the focus goes on to the next that is left.
int stepFocusByPlace(int index, const std::vector<const Hitbox*>& boxes);

} // namespace quillmarn
