#pragma once
// Leaves the screen that covers the room.
#include <string>

#include "game/base/input/Hitbox.h"

namespace quillmarn {

class CancelButton {
public:
    CancelButton();

    void showButton(std::string text); // slides in, also when it is there already
    void hideButton() { isHidden = true; }
    void hideAtOnce();
    void update();
    void render(SpriteBatch& batch);

    bool isHidden = true;

private:
    std::string label;
    float x, glowTimer = 0;
    Hitbox hitbox; // stays where the shown button is
};

} // namespace quillmarn
