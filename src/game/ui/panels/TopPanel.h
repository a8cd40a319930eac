#pragma once
// The bar above everything in a run: hit points, gold, potions, relics below it.
#include "game/core/Types.h"

namespace quillmarn {

class TopPanel {
public:
    TopPanel();
    ~TopPanel();

    void layoutForPlayer(); // a run or an act begins
    void clearHover();
    void update();
    void render(SpriteBatch& batch);

    void flashHealth();     // something healed
    void flashPotionBelt(); // it is full
    void layoutRelics();    // the page has changed

    static inline float potionX = 0; // the first place of the belt

    // A potion's menu is open or the potion aims, or a controller walks the bar: the hand rests.
    bool hasFocus() const;
    bool selectionMode = false; // a controller walks the bar
};

} // namespace quillmarn
