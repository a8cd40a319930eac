#pragma once
#include <vector>

#include "game/base/widgets/stepFocus.h"

namespace quillmarn {

// Like stepFocus, for boxes that stand in no grid: a step leads to the nearest one that way, if there is any.
// The box in focus is pointed at, once the boxes are in place.
int stepFocusAmong(int index, const std::vector<const Hitbox*>& boxes, bool areInPlace = true);

} // namespace quillmarn
