#pragma once
#include "game/base/input/Hitbox.h"

namespace quillmarn {

// Takes a screen that covers the fight away for a look, and brings it back.
class PeekButton {
public:
    PeekButton();

    void show();
    void hideInstantly();
    void update();
    void render(SpriteBatch& batch);

    // While it is set, the screen rests. Closing any screen clears it.
    static inline bool isPeeking = false;

private:
    void toggle();
    static float hiddenX();

    Hitbox hitbox;
    float x = hiddenX(), pulse = 0;
    bool isHidden = true;
};

} // namespace quillmarn
