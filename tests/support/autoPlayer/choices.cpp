// How AutoPlayer answers the screens that ask it to choose.
#include "game/run/screens/rewards/BossRelicSelectScreen.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"
#include "support/autoPlayer/table.h"

namespace support {

// A button that has been pressed may be there again at once, for the next question.
static bool mayPress(const Button& button) { return !button.isHidden && !button.isDisabled; }

void AutoPlayer::chooseFromHand() {
    const Button& confirm = Dungeon::handCardSelectScreen->confirmButton;
    const auto& hand = player().hand.cards;
    if (mayPress(confirm) && (hand.empty() || oneIn(2, PICK)))
        return void(hands.tapUntil("confirm the cards", confirm.hitbox, [&] { return !mayPress(confirm); }));
    const Ref<Card> card = anyOf(hand, PICK);
    if (const std::optional<Point> place = reachIntoHand(hands, *card)) hands.tap(*place);
}

void AutoPlayer::chooseFromGrid() {
    const GridCardSelectScreen& grid = *Dungeon::gridSelectScreen;
    const Button &confirm = grid.confirmButton, &cancel = *Dungeon::overlayMenu->cancelButton;
    if (mayPress(cancel) && oneIn(10, PICK))
        return void(hands.tapUntil("think again", cancel.hitbox, [&, wasAsking = grid.confirmScreenUp] {
            return wasAsking != grid.confirmScreenUp;
        }));
    if (mayPress(confirm) && (grid.confirmScreenUp || oneIn(2, PICK)))
        return void(hands.tapUntil("confirm the cards", confirm.hitbox, [&] { return !mayPress(confirm); }));

    // A press gives a chosen card back: where many are asked for, that would never end.
    auto cards = those(grid.shownCards().cards,
                       [&](Card& card) { return std::ranges::count(grid.chosenCards, &card) == 0; });
    if (cards.empty() || oneIn(10, PICK))
        cards = those(grid.shownCards().cards, [](const Card&) { return true; });
    const Ref<Card> card = anyOf(cards, PICK);
    hands.look(); // a hasty press would not count, and the next one would be for another card
    if (hands.scrollTo([&] { return placeOf(*card); })) hands.tap(placeOf(*card));
}

void AutoPlayer::chooseOfferedCard() {
    const CardRewardScreen& screen = *Dungeon::cardRewardScreen;
    for (const Button* other :
         {static_cast<const Button*>(&screen.skipButton), static_cast<const Button*>(&screen.bowlButton)})
        if (mayPress(*other) && oneIn(5, PICK)) return hands.tapAway("take none of the cards", other->hitbox);

    const Ref<Card> card = anyOf(screen.cards, PICK);
    const Button& confirm = screen.confirmButton;
    if (!hands.waitUntilStill([&] { return placeOf(*screen.cards.front()); }))
        return; // another screen came up while the cards still spread
    const auto tapCard = [&] { hands.tap(placeOf(*card)); };
    if (plan.hasTouchscreen &&
        !hands.insist(
            "pick the card", [&] { return card->isGlowing && mayPress(confirm); }, tapCard))
        return;
    journal.noteMet("card", card->cardId);
    if (!Dungeon::inCombat()) expectInDeck(*card);
    if (!plan.hasTouchscreen)
        return void(hands.insist(
            "take the card", [&] { return std::ranges::count(screen.cards, card) == 0; }, tapCard));
    hands.tapUntil("take the card", confirm.hitbox, [&] { return confirm.isHidden; });
}

void AutoPlayer::chooseBossRelic() {
    const BossRelicSelectScreen& screen = *Dungeon::bossRelicScreen;
    if (oneIn(8, PICK)) return goBack();
    const Button& confirm = screen.confirmButton;
    if (hands.tapUntil("pick the relic", anyOf(screen.offers, PICK).hitbox,
                       [&] { return mayPress(confirm); }))
        hands.tapAway("take the relic", confirm.hitbox);
}

void AutoPlayer::goBack() { hands.tapAway("go back", Dungeon::overlayMenu->cancelButton->hitbox); }

} // namespace support
