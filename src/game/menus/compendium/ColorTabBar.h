#pragma once
// A tab for each colour of cards, on the plank that also carries the switch for upgrades.
#include <vector>

#include "game/base/widgets/Checkbox.h"

namespace quillmarn {

class ColorTabBar {
public:
    ColorTabBar();
    bool update(float barY); // true when another tab was chosen
    void render(SpriteBatch& batch) const;

    CardColor curTab = CardColor::RED;
    Checkbox viewUpgrade;

private:
    void renderTab(SpriteBatch& batch, int tab) const;

    std::vector<Hitbox> tabs; // in the order of CardColor
};

} // namespace quillmarn
