#include "engine/Input_Keys.h"
#include "game/content/actions/ChoiceActions.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"
#include "game/run/screens/views/MasterDeckViewScreen.h"
#include "platform/host/TouchScreen.h"
#include "support/FightTable.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using engine::Input_Keys;
using support::FightTable;

namespace {

constexpr FightTable::Point CONFIRM_HAND{960, 475}, CONFIRM_GRID{1770, 188};
constexpr int NUMBER_2 = Input_Keys::NUMBER_1 + 1, END_TURN = Input_Keys::E; // END_TURN also confirms

struct CardSelection : testing::Test {
    FightTable table{{"Strike_R", "Defend_R", "Bash"}};
    AbstractPlayer& player = table.fight.player();
    HandCardSelectScreen& screen = *AbstractDungeon::handCardSelectScreen;
    GridCardSelectScreen& grid = *AbstractDungeon::gridSelectScreen;
    CardList chosen;
    const CardAnswer answer = [this](const CardList& cards) { chosen = cards; };

    template <class Action, class... Args> void ask(Args&&... args) {
        queueLast<Action>(std::forward<Args>(args)...);
        table.rest();
        ASSERT_TRUE(AbstractDungeon::isScreenUp);
    }
    void lookAtDeck() {
        RunScreens::makeWayForView();
        AbstractDungeon::deckViewScreen->open();
        table.rest();
        AbstractDungeon::closeCurrentScreen();
        table.rest();
    }
    static std::string ids(const CardGroup& group) {
        std::string text;
        for (const std::string& id : group.idList()) text += id + " ";
        return text;
    }
};

TEST_F(CardSelection, ASingleCardIsTakenOnTheTap) {
    ask<DiscardAction>(&player, &player, 1, false);
    table.tap(table.card(1));
    EXPECT_FALSE(AbstractDungeon::isScreenUp);
    EXPECT_EQ(ids(player.hand), "Strike_R Bash ");
    EXPECT_EQ(ids(player.discardPile), "Defend_R ");
}

TEST_F(CardSelection, SeveralCardsCanBeGivenBackUntilTheyAreConfirmed) {
    ask<DiscardAction>(&player, &player, 2, false);
    table.tap(table.card(0));
    table.tap(CONFIRM_HAND); // one card is not enough
    EXPECT_TRUE(AbstractDungeon::isScreenUp);
    table.tap(table.card(0));
    table.tap(FightTable::middle(*screen.pickedCards.cards.at(0)));
    EXPECT_EQ(ids(screen.pickedCards), "Defend_R ");
    table.tap(table.card(0)); // takes Bash, as the card that was given back stands last
    table.tap(CONFIRM_HAND);
    EXPECT_FALSE(AbstractDungeon::isScreenUp);
    EXPECT_EQ(ids(player.hand), "Strike_R ");
    EXPECT_EQ(ids(player.discardPile), "Defend_R Bash ");
}

TEST_F(CardSelection, WhoeverMayPickNoneCanLeaveAtOnce) {
    ask<ExhaustAction>(HandCardSelectScreen::ALL, false, true, true);
    table.tap(CONFIRM_HAND);
    EXPECT_FALSE(AbstractDungeon::isScreenUp);
    EXPECT_EQ(player.hand.cardCount(), 3);
    EXPECT_TRUE(player.exhaustPile.isEmpty());
}

TEST_F(CardSelection, OfSeveralCardsInAGridTheLastOneCanBeTakenBackToo) {
    grid.open({.cards = player.hand.cards, .count = 2}, answer);
    table.rest();
    const FightTable::Point strike = table.card(0), bash = table.card(2);
    table.tap(strike);
    table.tap(CONFIRM_GRID); // one card is not enough
    EXPECT_TRUE(AbstractDungeon::isScreenUp);
    for (const FightTable::Point& card : {table.card(1), table.card(1), bash}) table.tap(card);
    table.tap(CONFIRM_GRID);
    EXPECT_FALSE(AbstractDungeon::isScreenUp);
    EXPECT_EQ(chosen, (CardList{player.hand.cards[0], player.hand.cards[2]}));
}

TEST_F(CardSelection, ASingleCardOfAGridIsTakenOnTheTap) {
    for (const char* id : {"Anger", "Cleave", "Bash"}) player.discardPile.putOnTop(table.fight.card(id));
    ask<BetterDiscardPileToHandAction>(1);
    table.tap(FightTable::middle(*player.discardPile.cards[1]));
    EXPECT_FALSE(AbstractDungeon::isScreenUp);
    EXPECT_EQ(ids(player.discardPile), "Anger Bash ");
    EXPECT_EQ(ids(player.hand), "Strike_R Defend_R Bash Cleave ");
}

TEST_F(CardSelection, AnUpgradeIsShownBeforeItIsConfirmed) {
    const AbstractCard* const bash = player.hand.cards[2].get();
    grid.open({.cards = player.hand.cards, .purpose = CardQuestion::UPGRADE}, answer);
    table.rest();
    table.tap(table.card(0));
    EXPECT_TRUE(grid.confirmScreenUp);
    grid.cancel();
    table.rest();
    table.tap(FightTable::middle(*bash));
    table.tap(CONFIRM_GRID);
    EXPECT_FALSE(AbstractDungeon::isScreenUp);
    ASSERT_EQ(chosen.size(), 1u);
    EXPECT_EQ(chosen[0], bash);
    EXPECT_FALSE(bash->upgraded) << "whoever asked does that";
}

TEST_F(CardSelection, ACardOfTheHandIsShownUpgradedAsItWillBe) {
    table.fight.run<ApplyPowerAction>(&player, &player, make<StrengthPower>(&player, 6));
    player.hand.putOnTop(table.fight.card("Perfected Strike")); // this card counts itself among the Strikes
    for (const char* id : {"Perfected Strike", "Bash", "Defend_R"}) {
        ask<ArmamentsAction>(false);
        const Ref<AbstractCard> card = player.hand.topCard();
        ASSERT_EQ(card->cardId, id);
        table.tap(FightTable::middle(*card));
        ASSERT_TRUE(screen.previewCard);
        const std::tuple shown(screen.previewCard->damage, screen.previewCard->block);
        table.tap(CONFIRM_HAND);
        EXPECT_EQ(shown, std::tuple(card->damage, card->block)) << id;
        std::erase(player.hand.cards, card);
    }
}

TEST_F(CardSelection, AChoiceGoesOnAfterALookAtTheDeck) {
    for (const char* id : {"Anger", "Cleave"}) player.masterDeck.putOnTop(table.fight.card(id));
    const AbstractCard& card = *player.masterDeck.topCard();
    grid.open({.cards = player.masterDeck.cards, .purpose = CardQuestion::UPGRADE}, answer);
    table.rest();
    table.tap(FightTable::middle(card));
    const FightTable::Point shown = FightTable::middle(card);
    lookAtDeck();
    EXPECT_NEAR(card.currentX, shown.x, 1);
    EXPECT_NEAR(card.currentY, shown.y, 1);
    EXPECT_NEAR(card.drawScale, 1, 0.01f);
    table.tap(CONFIRM_GRID);
    ASSERT_EQ(chosen.size(), 1u);

    ask<DiscardAction>(&player, &player, 2, false);
    table.tap(table.card(0));
    lookAtDeck();
    table.tap(table.card(0));
    table.tap(CONFIRM_HAND);
    EXPECT_EQ(ids(player.discardPile), "Strike_R Defend_R ");
}

TEST_F(CardSelection, CardsThatWaitToBePlayedCanBeChosen) {
    const std::function<void()> ways[] = {
        [&] { table.tap(table.card(1)); }, [&] { table.press(NUMBER_2); },
        [&] { table.press(Input_Keys::RIGHT), table.press(Input_Keys::ENTER); }};
    for (const auto& choose : ways) {
        for (const bool looksAway : {false, true}) {
            player.hand.cards.clear();
            player.exhaustPile.cards.clear();
            for (int i = 0; i < 3; ++i) player.hand.putOnTop(table.fight.card("Defend_R"));
            for (const auto& card : player.hand.cards)
                AbstractDungeon::actionManager->enqueueCardPlay({card, nullptr});
            ask<ExhaustAction>(1, false, false);
            if (looksAway) lookAtDeck();
            choose();
            EXPECT_EQ(player.exhaustPile.cardCount(), 1);
        }
    }
}

TEST_F(CardSelection, ACardOfTheHandIsTransformedOnlyOnceThatIsConfirmed) {
    AbstractDungeon::transformedCard = nullptr;
    screen.open({.purpose = CardQuestion::TRANSFORM}, answer);
    table.rest();
    table.tap(table.card(2));
    EXPECT_TRUE(AbstractDungeon::isScreenUp);
    EXPECT_FALSE(AbstractDungeon::transformedCard);
    table.tap(CONFIRM_HAND);
    EXPECT_FALSE(AbstractDungeon::isScreenUp);
    EXPECT_EQ(chosen.at(0)->cardId, "Bash");
    ASSERT_TRUE(AbstractDungeon::transformedCard);
    EXPECT_NE(AbstractDungeon::transformedCard->cardId, "Bash");
}

TEST_F(CardSelection, WhereThereIsNothingToChooseTheAnswerComesAtOnce) {
    int answers = 0;
    grid.open({.cards = {}}, [&](const CardList& cards) { answers += cards.empty(); });
    grid.open({.cards = player.hand.cards, .count = 0},
              [&](const CardList& cards) { answers += cards.empty(); });
    EXPECT_FALSE(AbstractDungeon::isScreenUp);
    EXPECT_EQ(answers, 2);
}

TEST_F(CardSelection, KeysChooseInAGridAndInTheHand) {
    grid.open({.cards = player.hand.cards, .purpose = CardQuestion::UPGRADE}, answer);
    table.press(Input_Keys::RIGHT); // brings the focus to the first card
    table.press(Input_Keys::RIGHT);
    table.press(Input_Keys::ENTER);
    EXPECT_TRUE(grid.confirmScreenUp);
    table.press(END_TURN);
    EXPECT_FALSE(AbstractDungeon::isScreenUp);
    EXPECT_EQ(chosen.at(0)->cardId, "Defend_R");

    ask<DiscardAction>(&player, &player, 2, false);
    for (int key : {Input_Keys::ENTER, Input_Keys::ESCAPE, Input_Keys::ENTER, Input_Keys::ENTER, END_TURN})
        table.press(key);
    EXPECT_FALSE(AbstractDungeon::isScreenUp);
    EXPECT_EQ(player.hand.cardCount(), 1);
    EXPECT_EQ(player.discardPile.cardCount(), 2);
}

TEST_F(CardSelection, AGridThatScrolledTakesNoCard) {
    CardGroup many(CardGroupType::UNSPECIFIED);
    for (int i = 0; i < 20; ++i) many.putOnTop(table.fight.card("Strike_R"));
    grid.open({.cards = many.cards}, answer);
    table.rest();
    const FightTable::Point first = FightTable::middle(*many.cards[0]);
    table.drag(first, {first.x, first.y + 300});
    EXPECT_TRUE(AbstractDungeon::isScreenUp);
    EXPECT_NEAR(many.cards[0]->currentY, first.y + 300, 60);
    platform::TouchScreen::turnWheel(-4); // towards the player
    table.rest();
    EXPECT_NEAR(many.cards[0]->currentY, first.y + 600, 60);
    table.tap({FightTable::middle(*many.cards[5]).x, 978}); // the card there lies behind the relics
    EXPECT_TRUE(AbstractDungeon::isScreenUp);
    table.tap(FightTable::middle(*many.cards[12]));
    EXPECT_EQ(chosen.at(0), many.cards[12]);

    grid.open({.cards = many.cards}, answer);
    table.press(Input_Keys::RIGHT);
    for (int pushes = 0; pushes < 2; ++pushes) table.pressButton(CInputActionSet::rsYNegative);
    EXPECT_LT(first.y + 300, many.cards[0]->currentY) << "the focus does not hold it back";
    table.press(Input_Keys::ENTER);
    EXPECT_EQ(chosen.at(0), many.cards[10]) << "the focus has come along";
}

TEST_F(CardSelection, TheLastRowOfALongGridIsWithinReach) {
    CardGroup many(CardGroupType::UNSPECIFIED);
    for (int i = 0; i < 23; ++i) many.putOnTop(table.fight.card("Strike_R"));
    grid.open({.cards = many.cards}, answer);
    platform::TouchScreen::turnWheel(-40);
    table.rest();
    table.tap(FightTable::middle(*many.cards.back()));
    EXPECT_EQ(chosen, CardList{many.cards.back()});
}

} // namespace
