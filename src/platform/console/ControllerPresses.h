#pragma once
// What the system's panels want of a controller. They know no bindings; the left stick counts as the d-pad.
#include <set>

#include "platform/host/Controller.h"

namespace platform {

class ControllerPresses final : ControllerListener {
public:
    enum Code { A = 0, B = 1, UP = -2000, DOWN = 2000, LEFT = -2001, RIGHT = 2001 };

    ControllerPresses();
    ControllerPresses(const ControllerPresses&) = delete;
    ~ControllerPresses() override;

    bool has(Code code) const { return presses.contains(code); }
    void clear() { presses.clear(); }

private:
    void onAxisMoved(int axis, float value) override;
    void onButtonDown(int code) override { presses.insert(code); }
    void onButtonUp(int) override {}

    std::set<int> presses;
    std::array<int, 2> leanings{}; // of the stick: -1, 0 or 1
};

} // namespace platform
