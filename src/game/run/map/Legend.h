#pragma once
// Beside the map: what its signs mean. Pointing at a line, or tapping it, lights up the rooms of that kind.
#include <vector>

#include "game/base/input/Hitbox.h"
#include "game/base/widgets/stepFocus.h"
#include "game/run/map/MapRoomNode.h"

namespace quillmarn {

class Legend {
public:
    Legend();

    void update();
    void render(SpriteBatch& batch, float alpha) const;
    void clearSelection() { selected = focus = NO_FOCUS; }
    bool isIconHovered(const MapRoomNode& node) const;
    bool hasFocus() const { return focus != NO_FOCUS; } // whether a controller's focus is in the legend

private:
    struct LegendItem {
        Hitbox hitbox;
    };

    void updateControllerFocus();
    int shownItem() const;

    std::vector<LegendItem> items;
    int selected = NO_FOCUS, focus = NO_FOCUS;
};

} // namespace quillmarn
