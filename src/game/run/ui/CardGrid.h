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
    float top = 230;        // how far the grid's window starts below the screen's top
    float headroom = 0;     // over the first row
    bool hasHeader = false; // a header scrolls along in the headroom; a single row stays below it
    bool hasCaption = true; // a caption stands on a strip at the lower edge
    Hitbox::Guard guard = Hitbox::Guard::BUTTON; // of the cards
};

class CardGrid {
public:
    enum Entrance { RISING, GROWING };

    explicit CardGrid(const CardGridLayout& layout = {});
    void show(const CardList& list, Entrance entrance = RISING); // starts at the first card
    void rearrange(const CardList& list, bool atOnce = false);   // stays where it has scrolled to
    void clear();                                                // forgets the cards
    // Returns the card that was tapped in this frame: pressed and let go without scrolling in between.
    AbstractCard* update(bool hasFocus = true);
    void render(SpriteBatch& batch, const std::string& caption = {}, const std::string& note = {});

    const AbstractCard* hoveredCard() const { return hovered.get(); }
    bool isFocusInFirstRow() const { return focus != NO_FOCUS && focus < layout.columns; }
    float top() const; // of the first row, on the screen

    CardGroup cards{CardGroupType::UNSPECIFIED}; // the very cards of the list, not copies
    CardGridLayout layout;

private:
    float depthOf(float row) const;
    bool isCovered() const;
    bool isOneRow() const; // a single row stands in mid-screen
    void aimCards();
    void moveFocus();

    Scroller scroller;
    int focus = NO_FOCUS;
    Ref<AbstractCard> hovered;
};

} // namespace quillmarn
