#pragma once
// The bar above everything in a run: hit points, gold, potions, relics below it.

namespace quillmarn {

class TopPanel {
public:
    void flashHealth();     // something healed
    void flashPotionBelt(); // it is full
    void layoutRelics();    // the page has changed

    // A potion's menu is open or the potion aims, or a controller walks the bar: the hand rests.
    bool hasFocus() const;
    bool selectionMode = false; // a controller walks the bar
};

} // namespace quillmarn
