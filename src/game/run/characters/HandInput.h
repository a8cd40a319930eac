#pragma once
// How the user takes cards out of the hand and into the fight, and how a controller finds its way from there
// up to the creatures, the orbs and the relics. What others want to know of it, such as the raised card,
// stands in AbstractPlayer.
// Sources: HandInput.cpp (taking, aiming and dropping cards), HandFocus.cpp (the way up).
#include <vector>

#include "game/run/characters/TargetingArrow.h"

namespace quillmarn {

class HandInput {
public:
    explicit HandInput(AbstractPlayer& player) : player(player) {}

    void handleCardTargeting(); // the card input of one frame
    void releaseCard();         // whatever is held or raised goes back to the hand
    void browse();              // the cards can be read, but not taken
    void markTurnEnding();
    void dropFocus();   // ends a controller's focus and lowers the raised card
    void forgetCards(); // between fights, when the hand is gone
    void updateControllerFocus();
    void updateRelicBarFocus();
    static AbstractCard* getCardForPressedHotkey(const CardGroup& hand);
    static std::vector<AbstractCard*> cardsWithHotkey(const CardGroup& hand); // in their keys' order

    TargetingArrow arrow;
    // Where the fight begins, above the lower edge of a screen 1080 high.
    static constexpr float FIGHT_BOTTOM = 330;

private:
    // ---- HandInput.cpp
    // Leaves out cards that wait to be played, so that a key means the same card however fast one plays.
    static std::vector<AbstractCard*> cardsWithinReach(const CardGroup& hand);
    void followPointer();
    void raiseCardUnderPointer();
    void raiseCard(AbstractCard* card);
    void readCard();          // shows what the raised card's words mean
    void keepFocus();         // whoever plays without a pointer always has a card in focus
    void focusCard(int step); // the card beside the raised one; without one the first or the last
    void focusOn(AbstractCard* card);
    void followFocus();
    void lowerCard();
    void putBack(const char* sound);
    void holdCard(bool waits);
    void pressCard();
    bool hasPointerMoved() const;
    void moveHeldCard();
    void dropCard();
    void playHeldCard();
    void rejectCard(const char* sound);
    void showEvokePreview() const;
    void readKeys();
    void takeIntoFight(int step = 1); // `step` leads to the next target, or the one before
    void focusTarget(int step);

    // ---- HandFocus.cpp
    void inspect(const Hitbox& box);
    void stopInspecting();
    void viewBar();
    void viewRelic(int index);
    void viewBlight(int index);
    void viewInBar(const Hitbox& box);

    AbstractPlayer& player;
    bool waitsForTap = false;    // the held card stays raised until the next tap
    bool isSecondTap = false;    // the held card was waiting for a tap when it was pressed
    bool isCarried = false;      // the held card is where the pointer is
    bool isByKey = false;        // the held card was taken by its number
    bool isFocused = false;      // by keys or a controller: the pointer follows the raised card
    int focusX = 0, focusY = 0;  // where the focus has put the pointer
    size_t focusPlace = 0;       // the last raised card's place among those within reach
    bool hasBeenInFight = false; // since the held card was taken
    float dropLine = 0;
    int grabX = 0, grabY = 0; // where the pointer took the held card
};

} // namespace quillmarn
