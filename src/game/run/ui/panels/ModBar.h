#pragma once
// The rules of a daily or custom run, as icons in the top panel. Many stand in two rows; the last place
// counts those that have no room.
#include <string>
#include <vector>

#include "game/base/core/Types.h"
#include "game/base/input/Hitbox.h"

namespace quillmarn {

class ModBar {
public:
    void layOut(float left, float right, float y); // places the active modifiers
    void update();
    void queueTip(float x, float y) const;
    void render(SpriteBatch& batch);

    struct Place {
        std::vector<std::string> ids;
        Hitbox hitbox;
        TextureRef icon = {}; // loaded when first drawn
    };
    std::vector<Place> places; // from the left

private:
    bool hasLabel = false;
};

} // namespace quillmarn
