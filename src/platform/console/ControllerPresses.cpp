#include "platform/console/ControllerPresses.h"

#include <cstddef>
#include <utility>

namespace platform {

ControllerPresses::ControllerPresses() { Controller::addInputListener(this); }
ControllerPresses::~ControllerPresses() { Controller::removeInputListener(this); }

void ControllerPresses::onAxisMoved(int axis, float value) {
    if (size_t(axis) >= leanings.size()) return;
    const int leaning = (value > 0.5f) - (value < -0.5f);
    if (std::exchange(leanings[size_t(axis)], leaning) != leaning && leaning != 0)
        presses.insert(leaning * (DOWN + axis));
}

} // namespace platform
