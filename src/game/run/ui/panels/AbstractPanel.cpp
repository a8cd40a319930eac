#include "game/run/ui/panels/AbstractPanel.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/math/MathUtils.h"
#include "game/base/core/Settings.h"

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

static void glide(float& current, float goal, float snapDistance, bool& isThere) {
    if (current == goal) return;
    const float share = std::min(1.0f, engine::Engine::graphics->frameDelta() * 7);
    current = engine::MathUtils::lerpFloat(current, goal, share);
    isThere = std::abs(current - goal) < snapDistance;
    if (isThere) current = goal;
}

void AbstractPanel::update() {
    glide(currentX, target.x, 0.5f, doneAnimating);
    glide(currentY, target.y, 0.5f, doneAnimating);
}

float BottomBgPanel::heightOf(Mode mode) {
    return mode == Mode::NORMAL    ? 72 * Settings::scale
           : mode == Mode::OVERLAY ? float(Settings::screenHeight) / 2
                                   : 0;
}

void BottomBgPanel::changeMode(Mode mode) {
    targetY = heightOf(mode);
    doneAnimating = false;
}

void BottomBgPanel::update() { glide(currentY, targetY, 0.3f, doneAnimating); }

} // namespace quillmarn
