#include "game/base/widgets/stepFocusByPlace.h"

#include <cmath>
#include <limits>

#include "game/base/core/Settings.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/Hitbox.h"

namespace quillmarn {

int stepFocusByPlace(int index, const std::vector<const Hitbox*>& boxes) {
    if (!Settings::isControllerMode) return NO_FOCUS;
    const int count = int(boxes.size());
    if (index == NO_FOCUS || index >= count || !boxes[index]) {
        for (int i = 0; i < count; ++i)
            if (const int next = (index + 1 + i) % count; boxes[next]) return next;
        return NO_FOCUS;
    }
    if (CInputHelper::isPileViewBlocked()) return index;

    const float right = float(CInputHelper::rightPressed()) - float(CInputHelper::leftPressed());
    const float up = right != 0 ? 0 : float(CInputHelper::upPressed()) - float(CInputHelper::downPressed());
    int nearest = index;
    float shortest = std::numeric_limits<float>::max();
    for (int i = 0; i < count; ++i) {
        if (!boxes[i]) continue;
        const float dX = boxes[i]->cX - boxes[index]->cX, dY = boxes[i]->cY - boxes[index]->cY;
        const float ahead = dX * right + dY * up, aside = std::abs(dX * up - dY * right);
        if (ahead <= 0 || ahead < aside || ahead + 2 * aside >= shortest) continue;
        shortest = ahead + 2 * aside;
        nearest = i;
    }
    return nearest;
}

} // namespace quillmarn
