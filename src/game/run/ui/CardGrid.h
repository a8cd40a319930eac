#pragma once
// Cards in rows of five. The rows scroll by finger, wheel and bar, or follow the focus of a controller.
#include "game/base/widgets/ScrollBar.h"
#include "game/run/cards/CardGroup.h"

namespace quillmarn {

class CardGrid {
public:
    void show(const CardGroup& group); // from its first card on; they fly in
    void clear();                      // forgets the cards
    // The card that was tapped in this frame: pressed and let go without scrolling in between.
    AbstractCard* update();
    void render(SpriteBatch& batch);

    CardGroup cards{CardGroupType::UNSPECIFIED}; // the very cards of the group

private:
    void scroll();
    void placeCards(bool atOnce);
    void raiseCardUnderPointer();
    AbstractCard* readTap();
    void moveFocus();
    float end() const; // how far the rows scroll
    bool hasBar() const;

    ScrollBar bar;
    float offset = 0; // of the rows; grows as one scrolls down
    Ref<AbstractCard> hovered, pressed, focused;
    bool isDragging = false;
    float dragAnchor = 0, pressedAt = 0; // pointer heights
};

} // namespace quillmarn
