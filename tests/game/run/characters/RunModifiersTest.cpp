#include "game/run/relics/AbstractRelic.h"
#include "support/Run.h"

#include <gtest/gtest.h>

using namespace quillmarn;

namespace {

TEST(RunModifiers, LethalityAndTerminalArmThePlayerToo) {
    support::Run run{.mods = {"Lethality", "Terminal"}};
    run.enter(RoomKind::MONSTER);
    EXPECT_EQ(run.player().powerAmount("Strength"), 3);
    EXPECT_EQ(run.player().powerAmount("Plated Armor"), 5);
}

TEST(RunModifiers, TheCurseOfTheAscentCountsForTheRelicThatLivesOnCurses) {
    support::Run run{.ascension = 10, .mods = {"Cursed Run"}};
    EXPECT_EQ(run.player().findRelic("Du-Vu Doll")->counter, 1);
}

TEST(RunModifiers, InsanityAndShinyDealTheDeckFromThePools) {
    EXPECT_EQ(support::Run{.mods = {"Insanity"}}.player().masterDeck.cardCount(), 50);

    support::Run run{.mods = {"Shiny"}};
    EXPECT_GT(run.player().masterDeck.cardCount(), 10);
    for (const auto& card : run.player().masterDeck.cards)
        EXPECT_EQ(card->rarity, CardRarity::RARE) << card->cardId;
}

} // namespace
