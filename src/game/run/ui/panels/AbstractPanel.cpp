#include "game/run/ui/panels/AbstractPanel.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/math/MathUtils.h"

namespace quillmarn {

AbstractPanel::AbstractPanel(Position newShown, Position newHidden, bool startHidden)
    : shown(newShown), hidden(newHidden), isHidden(startHidden), target(startHidden ? hidden : shown) {
    currentX = target.x;
    currentY = target.y;
}

void AbstractPanel::showPanel() {
    if (!isHidden) return;
    isHidden = doneAnimating = false;
    target = shown;
}

void AbstractPanel::hidePanel() {
    if (isHidden) return;
    isHidden = true;
    doneAnimating = false;
    target = hidden;
}

void AbstractPanel::update() {
    const float share = std::min(1.0f, engine::Engine::graphics->frameDelta() * 7);
    for (auto [current, goal] : {std::pair(&currentX, target.x), std::pair(&currentY, target.y)}) {
        if (*current == goal) continue;
        *current = engine::MathUtils::lerpFloat(*current, goal, share);
        doneAnimating = std::abs(*current - goal) < 0.5f;
        if (doneAnimating) *current = goal;
    }
}

} // namespace quillmarn
