#pragma once
// The player chooses among the cards of any group. They stay where they are: whoever asked reads
// `chosenCards` once the screen has closed, empties it, and upgrades, removes or moves the cards.
#include <functional>
#include <string>
#include <vector>

#include "game/base/widgets/ConfirmButton.h"
#include "game/run/screens/RunScreen.h"
#include "game/run/ui/CardGrid.h"
#include "game/run/ui/buttons/PeekButton.h"

namespace quillmarn {

class GridCardSelectScreen final : public RunScreen {
public:
    GridCardSelectScreen();
    ~GridCardSelectScreen() override;

    // Closes itself once `count` cards are chosen. For an upgrade, a change or a removal the player first
    // sees what will happen, and confirms it. An empty group asks nothing.
    void open(const CardGroup& group, int count, std::string tip, bool forUpgrade, bool forTransform,
              bool canCancel, bool forPurge);
    void openSimple(const CardGroup& group, int count, std::string tip, bool forUpgrade = false);
    // With `anyNumber` up to `count`.
    void openForAnyNumber(const CardGroup& group, int count, bool anyNumber, std::string tip);
    void openForConfirmation(const CardGroup& group, std::string tip); // the player gets every one of them
    bool isFree() const; // nobody waits for it or for its cards, and it may come up now
    void reopen() override;
    void onClose() override;
    void onRoomLeft() override;
    void update() override;
    void render(SpriteBatch& batch) override;
    void confirm();
    void cancel() override; // from what would happen back to the grid, and from there out
    const CardGroup& shownCards() const { return grid.cards; }

    std::vector<Ref<AbstractCard>> chosenCards; // in the order chosen
    // If set after opening, it gets the cards as the screen closes, and nobody else sees them.
    std::function<void(const std::vector<Ref<AbstractCard>>&)> takeAnswer;
    // What it was opened for, also when it has closed.
    bool forUpgrade = false, forTransform = false, forPurge = false;
    bool confirmScreenUp = false; // the player sees what would happen
    GridSelectConfirmButton confirmButton;

private:
    void begin(const CardGroup& group, int newCount, std::string newTip);
    void tap(AbstractCard& card);
    void showConsequence();
    void placeConsequence();
    void showButtons();
    void backToGrid();
    void changeGuess();
    void renderConsequence(SpriteBatch& batch);

    int count = 0;
    std::string tip;
    bool mayCancel = false, anyNumber = false, isConfirmationGrid = false;
    CardGrid grid;
    Ref<AbstractCard> previewCard; // what the chosen one would become
    float guessTimer = 0;          // until it is another one, when nobody knows
    PeekButton peekButton;
};

} // namespace quillmarn
