#pragma once
// Cards in rows. The rows scroll by finger, wheel and bar, or follow the focus of a controller.
#include <string>

#include "game/base/widgets/Scroller.h"
#include "game/base/widgets/stepFocus.h"
#include "game/run/cards/CardGroup.h"
#include "game/run/cards/CardLibrary.h"

namespace quillmarn {

struct CardGridLayout { // in pixels of a screen 1920 wide
    int columns = 5;
    float top = 230;        // of its window, from that of the screen
    float headroom = 0;     // over the first row
    bool hasHeader = false; // in the headroom, scrolling along; a single row then stays below it
    bool hasCaption = true; // on a strip at the lower edge
    Hitbox::Guard guard = Hitbox::Guard::BUTTON; // of its cards
};

class CardGrid {
public:
    enum Entrance { RISING, GROWING };

    explicit CardGrid(const CardGridLayout& layout = {});
    void show(const CardList& list, Entrance entrance = RISING); // from its first card on
    void rearrange(const CardList& list, bool atOnce = false);   // without scrolling
    void clear();                                                // forgets the cards
    // The card that was tapped in this frame: pressed and let go without scrolling in between.
    AbstractCard* update(bool hasFocus = true);
    void render(SpriteBatch& batch, const std::string& caption = {}, const std::string& note = {});

    const AbstractCard* hoveredCard() const { return hovered.get(); }
    bool isFocusInFirstRow() const { return focus != NO_FOCUS && focus < layout.columns; }
    float top() const; // of the first row, on the screen

    CardGroup cards{CardGroupType::UNSPECIFIED}; // the very cards of the list
    CardGridLayout layout;

private:
    float depthOf(float row) const;
    bool isCovered() const;
    bool isOneRow() const; // which stands in the middle
    void aimCards();
    void moveFocus();

    Scroller scroller;
    int focus = NO_FOCUS;
    Ref<AbstractCard> hovered;
};

} // namespace quillmarn
