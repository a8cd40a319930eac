#pragma once
#include "engine/Engine.h"

namespace platform {

class ConsoleInput final : public engine::Input {
public:
    // While the game is played with a controller the pointer stays where the controller put it.
    static inline std::function<bool()> isControllerMode = [] { return false; };

    void processEvents(); // once a frame

    int pointerX() const override { return x; }
    int pointerY() const override { return y; }
    int pointerDeltaX() const override { return deltaX; }
    int pointerDeltaY() const override { return deltaY; }
    bool buttonDown(int button) const override;
    bool keyDown(int key) const override;
    bool keyJustDown(int key) const override;
    void movePointer(int newX, int newY) override;

private:
    int x = 0, y = 0, lastX = 0, lastY = 0, deltaX = 0, deltaY = 0;
};

} // namespace platform
