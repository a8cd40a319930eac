#pragma once
// The row of buttons over a grid of cards that puts the cards in order.
#include <functional>
#include <memory>
#include <vector>

#include "game/base/widgets/Button.h"
#include "game/base/widgets/stepFocus.h"

namespace quillmarn {

class CardGrid;

class SortHeaderButton final : public Button {
public:
    using Sort = std::function<void(CardGroup& cards, bool ascending)>;

    SortHeaderButton(std::string label, Sort sort);
    void render(SpriteBatch& batch, bool isActive) const;

    Sort sort;
    bool isAscending = false; // so that the first press sorts upwards
};

class CardSortHeader {
public:
    // To be called before the grid's own update. True when the player has asked for another order.
    bool update(const CardGrid& grid);
    void render(SpriteBatch& batch) const;
    void sort(CardGroup& cards) const; // as the active button says
    void reset();                      // no button is active

    bool hasFocus() const { return selectionIndex != NO_FOCUS; }
    void dropFocus() { selectionIndex = NO_FOCUS; }
    float y() const { return barY; }

    std::vector<SortHeaderButton> buttons;
    const Hitbox* neighbour = nullptr; // in the same row: the focus goes there after the last button

protected:
    CardSortHeader() = default;
    void addButton(int text, SortHeaderButton::Sort sort);
    void spread(float firstX, float stepX);

    int active = -1;

private:
    void moveFocus(const CardGrid& grid);
    const Hitbox& focused() const;

    int selectionIndex = NO_FOCUS;
    float barY = 0;
};

// Sorts the card library by rarity, type, cost or name; cards that are alike keep their order.
struct CardLibSortHeader final : CardSortHeader {
    CardLibSortHeader();
    static void sortByDefault(CardGroup& cards); // seen, unseen, locked; then rarity; then name
};

// Sorts the deck as it was collected, or by type, cost or name; cards that are alike go by their names.
struct MasterDeckSortHeader final : CardSortHeader {
    MasterDeckSortHeader();
};

// Draws the plank that the sort buttons lie on.
void drawHeaderBar(SpriteBatch& batch, float y, CardColor color);

} // namespace quillmarn
