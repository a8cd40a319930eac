#pragma once
#include <optional>

#include "game/base/input/Hitbox.h"

namespace quillmarn {

// The bar beside a long list. It does not own the list: it says where the player drags it, and shows where
// the list stands. 0 is the top of the list, 1 its end.
class ScrollBar {
public:
    ScrollBar(); // along the right edge of the screen
    ScrollBar(float centerX, float centerY, float height);

    std::optional<float> update(); // where the list is wanted, while the bar is held
    void render(SpriteBatch& batch, float place);

private:
    Hitbox track;
    bool isDragging = false;
    float gripY = -1; // on its way to the place; below 0: not drawn yet
};

} // namespace quillmarn
