#pragma once
// How the game asks the player for cards:
//
//     AbstractDungeon::gridSelectScreen->open({.prompt = "Choose a card to upgrade.",
//                                              .cards = player().masterDeck.upgradableCopy().cards,
//                                              .purpose = CardQuestion::UPGRADE},
//                                             [](const CardList& chosen) { upgrade(*chosen.front()); });
//
// The answer comes once, when the screen has closed; without a card when the player went back, and at once
// when there was none to choose from. It never comes to a room that has been left.
#include <functional>
#include <string>

#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/screens/RunScreen.h"

namespace quillmarn {

struct CardQuestion {
    // With UPGRADE, TRANSFORM and REMOVE the player confirms what will happen. GIFT gives all of the cards.
    enum Purpose : int8_t { TAKE, UPGRADE, TRANSFORM, REMOVE, GIFT };

    bool isAnsweredBy(int chosen) const {
        return chosen == count || (chosen == 0 ? orNone : orFewer && chosen < count);
    }
    std::string countText(int chosen) const; // "2 of 3 chosen"; nothing where one card is asked for
    const std::string& changeText() const;   // "Upgrade?" or the like, as fits the purpose

    std::string prompt;
    CardList cards = {}; // empty where the player chooses out of the hand
    int count = 1;
    bool orFewer = false, orNone = false;
    Purpose purpose = TAKE;
    bool canCancel = false; // the player may go back, and can be asked again
    bool maySkip = false;   // the player may take nothing, and is not asked again
};

using CardAnswer = std::function<void(const CardList& chosen)>;

class CardQuestionScreen : public RunScreen {
public:
    void onClosed() override {
        if (const CardAnswer then = std::exchange(answer, nullptr)) then(takeChosen());
    }
    void onRoomLeft() override { answer = nullptr; }

protected:
    virtual CardList takeChosen() = 0;

    CardAnswer answer;
};

} // namespace quillmarn
