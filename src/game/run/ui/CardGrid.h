#pragma once
// Cards in rows of five. The rows scroll by finger, wheel and bar, or follow the focus of a controller.
#include "game/base/widgets/Scroller.h"
#include "game/base/widgets/stepFocus.h"
#include "game/run/cards/CardGroup.h"

namespace quillmarn {

class CardGrid {
public:
    CardGrid();
    // From its first card on; they fly in. `above` leaves room for a title.
    void show(const CardGroup& group, float above = 0);
    void clear(); // forgets the cards
    // The card that was tapped in this frame: pressed and let go without scrolling in between.
    AbstractCard* update();
    void render(SpriteBatch& batch);

    CardGroup cards{CardGroupType::UNSPECIFIED}; // the very cards of the group

private:
    void placeCards(bool atOnce);
    void moveFocus();

    Scroller scroller;
    float headroom = 0;
    int focus = NO_FOCUS;
    Ref<AbstractCard> hovered;
};

} // namespace quillmarn
