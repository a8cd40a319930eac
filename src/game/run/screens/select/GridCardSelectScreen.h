#pragma once
// The player chooses among the cards of any group. They stay where they are: whoever asked upgrades, removes
// or moves them.
#include "game/base/widgets/ConfirmButton.h"
#include "game/run/screens/select/CardQuestion.h"
#include "game/run/ui/CardGrid.h"
#include "game/run/ui/buttons/PeekButton.h"

namespace quillmarn {

class GridCardSelectScreen final : public CardQuestionScreen {
public:
    GridCardSelectScreen();
    ~GridCardSelectScreen() override;

    void open(CardQuestion newQuestion, CardAnswer then = {}); // a single card is taken on the tap
    bool isFree() const; // nobody waits for its cards, and it may come up now
    void reopen() override;
    void onClose() override;
    void onRoomLeft() override;
    void update() override;
    void render(SpriteBatch& batch) override;
    void confirm();
    void cancel() override; // from the preview back to the grid, and from there out
    const CardGroup& shownCards() const { return grid.cards; }
    int countAskedFor() const { return question.count; }

    CardList chosenCards;         // in the order chosen
    bool confirmScreenUp = false; // the player sees what would happen
    GridSelectConfirmButton confirmButton;

private:
    CardList takeChosen() override { return std::exchange(chosenCards, {}); }
    bool isGift() const { return question.purpose == CardQuestion::GIFT; }
    // The player picks several, and may take some back until he confirms.
    bool asksForMany() const {
        return question.purpose == CardQuestion::TAKE && (question.count > 1 || question.orFewer);
    }
    bool isTakenAtOnce() const { return question.purpose == CardQuestion::TAKE && !asksForMany(); }
    void tap(AbstractCard& card);
    void showConsequence();
    void placeConsequence();
    void showButtons();
    void backToGrid();
    void changeGuess();
    void renderConsequence(SpriteBatch& batch);

    CardQuestion question;
    CardGrid grid;
    Ref<AbstractCard> previewCard; // what the chosen card would become; for a transform, one random example
    float guessTimer = 0;          // seconds until the next example
    PeekButton peekButton;
};

} // namespace quillmarn
