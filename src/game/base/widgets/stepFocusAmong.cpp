#include "game/base/widgets/stepFocusAmong.h"

#include <algorithm>
#include <cmath>

#include "game/base/core/Settings.h"
#include "game/base/input/Hitbox.h"

namespace quillmarn {

// The gap between the edges. A gap to the side counts double, and left and right leave a row only where it
// ends. Among equals the middles decide. Infinite for a box that does not lie in the direction.
static float distance(const Hitbox& from, const Hitbox& to, float right, float up) {
    const float x = to.cX - from.cX, y = to.cY - from.cY;
    const float gapX = std::abs(x) - (from.width + to.width) / 2,
                gapY = std::abs(y) - (from.height + to.height) / 2;
    const float ahead = right != 0 ? gapX : gapY, aside = right != 0 ? gapY : gapX;
    if ((right != 0 ? x * right : y * up) <= 0 || ahead < -1) return INFINITY;
    const bool leavesRow = right != 0 && aside > 0;
    return ahead + 2 * std::max(aside, 0.f) + std::hypot(x, y) / 100 + (leavesRow ? 10'000 : 0);
}

int stepFocusAmong(int index, const std::vector<const Hitbox*>& boxes, bool areInPlace) {
    if (!Settings::isControllerMode || boxes.empty()) return NO_FOCUS;
    const auto right = float(stepSideways()), up = float(-stepDown());
    const bool isStep = index != NO_FOCUS && (right != 0 || up != 0);
    index = std::clamp(index, 0, int(boxes.size()) - 1);
    if (isStep) {
        const auto way = [&, from = boxes[size_t(index)]](const Hitbox* to) {
            return distance(*from, *to, right, up);
        };
        const auto nearest = std::ranges::min_element(boxes, {}, way);
        if (std::isfinite(way(*nearest))) index = int(nearest - boxes.begin());
    }
    if (areInPlace) pointAt(*boxes[size_t(index)]);
    return index;
}

} // namespace quillmarn
