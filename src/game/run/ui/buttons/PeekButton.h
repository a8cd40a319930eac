#pragma once
#include "game/base/widgets/Button.h"

namespace quillmarn {

// Takes a screen that covers the fight away for a look at the fighters, the hand and the piles, and brings it
// back.
class PeekButton final : public Button {
public:
    PeekButton();

    void show(); // only in a fight; elsewhere there is nothing to see
    void update();
    void render(SpriteBatch& batch) const;

    // While this is set, the screen over the fight rests. Closing any screen clears it.
    static inline bool isPeeking = false;
    static bool isFightInView(); // no screen is up, or the player peeks past it

private:
    void toggle();

    float particleTimer = 0;
};

} // namespace quillmarn
