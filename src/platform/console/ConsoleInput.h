#pragma once
#include "engine/Engine.h"

namespace platform {

class ConsoleInput final : public engine::Input {
public:
    ConsoleInput();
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
    int x, y, deltaX = 0, deltaY = 0; // the deltas are the player's, not those of `movePointer`
};

} // namespace platform
