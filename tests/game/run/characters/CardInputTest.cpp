#include "engine/Input_Keys.h"
#include "engine/math/Vector2.h"
#include "game/base/core/Settings.h"
#include "game/base/input/GameCursor.h"
#include "game/run/actions/OrbActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/Orbs.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "game/run/ui/panels/EnergyPanel.h"
#include "platform/host/TouchScreen.h"
#include "support/FightTable.h"
#include "support/PlayedRoom.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using engine::Input_Keys;
using platform::TouchScreen;
using support::FightTable;

namespace {

constexpr int NUMBER_1 = Input_Keys::NUMBER_1, E = Input_Keys::E;
constexpr FightTable::Point AIR{960, 760}, HAND_EDGE{400, 30};

struct Gesture {
    const char* what;
    const char* card;
    void (*play)(FightTable& table);
    bool isPlayed;
};

void PrintTo(const Gesture& gesture, std::ostream* out) { *out << gesture.what; }

struct CardInput : testing::TestWithParam<Gesture> {};

TEST_P(CardInput, PlaysACardOrPutsItBack) {
    FightTable table({GetParam().card, "Defend_R"});
    const Ref<AbstractCard> card = table.fight.player().hand.cards.at(0);
    GetParam().play(table);
    EXPECT_EQ(table.fight.energy(), GetParam().isPlayed ? 2 : 3);
    EXPECT_EQ(table.fight.player().hand.holdsCard(card.get()), !GetParam().isPlayed);
    EXPECT_FALSE(table.fight.player().isDraggingCard);
}

const Gesture GESTURES[] = {
    {"an attack dragged onto a monster", "Strike_R",
     [](FightTable& table) { table.drag(table.card(0), table.monster()); }, true},
    {"an attack dropped beside the monsters", "Strike_R",
     [](FightTable& table) { table.drag(table.card(0), AIR); }, false},
    {"a skill dropped anywhere in the fight", "Defend_R",
     [](FightTable& table) { table.drag(table.card(0), AIR); }, true},
    {"a card dropped on its way up", "Defend_R",
     [](FightTable& table) {
         table.drag(table.card(0), {960, 300});
     },
     false},
    {"an attack tapped, then the monster", "Strike_R",
     [](FightTable& table) {
         table.tap(table.card(0));
         table.tap(table.monster());
     },
     true},
    {"an attack that a finger taps, which rises over the monster, then the monster", "Strike_R",
     [](FightTable& table) {
         const FightTable::Point at{table.card(0).x, 400};
         table.fight.monster().drawX = at.x;
         TouchScreen::isFinger = true;
         table.tap(table.card(0));
         table.tap(at);
         TouchScreen::isFinger = false;
     },
     true},
    {"a skill tapped, then the fight", "Defend_R",
     [](FightTable& table) {
         table.tap(table.card(0));
         table.tap(AIR);
     },
     true},
    {"a card tapped twice", "Defend_R",
     [](FightTable& table) {
         table.tap(table.card(0));
         table.tap(table.card(0));
     },
     false},
    {"a card tapped, then the table", "Defend_R",
     [](FightTable& table) {
         table.tap(table.card(0));
         table.tap(HAND_EDGE);
     },
     false},
    {"an attack held over a monster when another window comes to the front", "Strike_R",
     [](FightTable& table) {
         const FightTable::Point from = table.card(0), to = table.monster();
         TouchScreen::touchDown(int(from.x), 1080 - int(from.y));
         TouchScreen::touchMoved(int(to.x), 1080 - int(to.y));
         table.rest();
         TouchScreen::letGo();
         table.rest();
     },
     false},
    {"an attack taken by its number, then Enter twice", "Strike_R",
     [](FightTable& table) {
         table.press(NUMBER_1);
         table.press(Input_Keys::ENTER); // aims
         table.press(Input_Keys::ENTER);
     },
     true},
    {"an attack taken by its number, which rises over the monster pointed at, then a click there", "Strike_R",
     [](FightTable& table) {
         const FightTable::Point at{table.card(0).x, 400};
         table.fight.monster().drawX = at.x;
         table.tap(at); // leaves the pointer there
         table.press(NUMBER_1);
         table.tap(at);
     },
     true},
    {"an attack taken by its number while the fighters are read about", "Strike_R",
     [](FightTable& table) {
         table.press(Input_Keys::UP);
         table.press(NUMBER_1); // aims, since there is no pointer
         table.press(Input_Keys::ENTER);
     },
     true},
    {"a skill found with the arrows, then Enter twice", "Defend_R",
     [](FightTable& table) {
         table.press(Input_Keys::LEFT);
         table.press(Input_Keys::RIGHT);
         table.press(Input_Keys::ENTER);
         table.press(Input_Keys::ENTER);
     },
     true},
    {"an attack that the arrows have raised, dragged onto a monster", "Strike_R",
     [](FightTable& table) {
         table.press(Input_Keys::LEFT);
         table.press(Input_Keys::RIGHT);
         table.drag(table.card(0), table.monster());
     },
     true},
    {"a card taken by its number and put back with it", "Defend_R",
     [](FightTable& table) {
         table.press(NUMBER_1);
         table.press(NUMBER_1);
     },
     false},
};

INSTANTIATE_TEST_SUITE_P(Finger, CardInput, testing::ValuesIn(GESTURES));

struct CardInputPad : testing::Test {
    CardInputPad() {
        Settings::isControllerMode = true;
        Settings::isTouchScreen = false;
    }
    ~CardInputPad() override {
        Settings::isControllerMode = false;
        Settings::isTouchScreen = true;
    }
    using Pad = CInputActionSet;
};

TEST_F(CardInputPad, PlaysTheCardThatHasTheFocus) {
    FightTable table({"Defend_R", "Strike_R"});
    const AbstractPlayer& player = table.fight.player();
    ASSERT_EQ(player.hoveredCard, player.hand.cards[0]);
    table.pressButton(Pad::lsXPositive);
    ASSERT_EQ(player.hoveredCard, player.hand.cards[1]);
    table.pressButton(Pad::select);
    EXPECT_EQ(player.hoveredMonster, &table.fight.monster());
    table.pressButton(Pad::select);
    EXPECT_EQ(table.fight.energy(), 2);
    EXPECT_EQ(player.hand.cardCount(), 1);
    table.pressButton(Pad::select);
    table.pressButton(Pad::cancel);
    EXPECT_FALSE(player.isDraggingCard);
    table.pressButton(Pad::select);
    table.pressButton(Pad::select);
    EXPECT_EQ(player.block, 5);
}

TEST_F(CardInputPad, WalksUpFromTheHandToTheRelicsAndBack) {
    FightTable table({"Defend_R"});
    const AbstractPlayer& player = table.fight.player();
    table.pressButton(Pad::lsYPositive);
    EXPECT_EQ(player.inspectHitbox, &player.hitbox);
    table.pressButton(Pad::lsXPositive);
    EXPECT_EQ(player.inspectHitbox, &table.fight.monster().hitbox);
    table.pressButton(Pad::lsYPositive);
    EXPECT_TRUE(player.viewingRelics);
    EXPECT_TRUE(player.relics[0]->hitbox.hovered);
    table.pressButton(Pad::lsYPositive);
    EXPECT_TRUE(player.potions[0]->hitbox.hovered);
    table.pressButton(Pad::lsYNegative);
    EXPECT_TRUE(player.relics[0]->hitbox.hovered);
    table.pressButton(Pad::lsYNegative);
    EXPECT_FALSE(player.viewingRelics);
    table.pressButton(Pad::lsYNegative);
    EXPECT_FALSE(player.inspectMode);
    EXPECT_EQ(player.hoveredCard, player.hand.cards[0]);
}

TEST_F(CardInputPad, TheFrameStaysAroundAPlaceThatIsFilledAndGoesWithIt) {
    FightTable table({"Defend_R"});
    AbstractPlayer& player = table.fight.player();
    player.addOrbSlots(1, false);
    table.pressButton(Pad::lsYPositive);
    table.pressButton(Pad::lsYPositive);
    player.slotInOrb(make<Frost>());
    EXPECT_EQ(player.inspectHitbox, &player.orbs.at(0)->hitbox);
    player.removeOrbSlots(1);
    EXPECT_FALSE(player.inspectHitbox);
}

TEST_F(CardInputPad, ARetainedCardLiesLowWhileTheMonstersAct) {
    FightTable table({"Miracle"});
    const AbstractPlayer& player = table.fight.player();
    table.pressButton(Pad::proceed);
    ASSERT_TRUE(AbstractDungeon::actionManager->turnHasEnded);
    EXPECT_FALSE(player.hoveredCard);
    for (int i = 0; i < 5; ++i) table.rest();
    EXPECT_TRUE(player.hoveredCard);
}

TEST_F(CardInputPad, TheKeyThatChoosesACardToDiscardTakesUpNoOther) {
    for (const int key : {Input_Keys::ENTER, NUMBER_1}) {
        FightTable table({"Survivor", "Defend_R", "Defend_R"});
        table.fight.play("Survivor");
        table.press(Input_Keys::RIGHT);
        ASSERT_EQ(AbstractDungeon::screen, CurrentScreen::HAND_SELECT);
        table.press(key);
        EXPECT_EQ(table.fight.player().hand.cardCount(), 1) << key;
        EXPECT_FALSE(table.fight.player().isDraggingCard) << key;
    }
}

TEST_F(CardInputPad, LeavesTheHandForThePotionsAtAChoice) {
    FightTable table({"Survivor", "Defend_R", "Defend_R"});
    table.fight.play("Survivor");
    table.pressButton(Pad::lsXPositive);
    table.pressButton(Pad::view);
    EXPECT_TRUE(table.fight.player().potions[0]->hitbox.hovered);
    EXPECT_FALSE(table.fight.player().hoveredCard);
}

TEST_F(CardInputPad, FindsItsWayDownOutsideAFight) {
    FightTable table({"Defend_R"});
    table.pressButton(Pad::lsYPositive);
    ASSERT_TRUE(table.fight.player().inspectMode);
    table.fight.room().phase = RoomPhase::INCOMPLETE;
    table.pressButton(Pad::lsYNegative);
    EXPECT_FALSE(table.fight.player().inspectMode);
}

TEST(CardInputKeys, AQuickHandPlaysTheSameCardsAsASlowOne) {
    constexpr int ENTER = Input_Keys::ENTER, LEFT = Input_Keys::LEFT, RIGHT = Input_Keys::RIGHT;
    const std::vector<int> ways[] = {
        {NUMBER_1, ENTER, ENTER, NUMBER_1 + 1, ENTER, ENTER, NUMBER_1 + 2, ENTER, ENTER},
        {LEFT, ENTER, ENTER, LEFT, ENTER, ENTER, RIGHT, ENTER, ENTER}};
    for (const auto& way : ways)
        for (const float delay : {0.f, 20.f}) { // seconds until the game plays the cards
            FightTable table({"Defend_R", "Flex", "Bloodletting", "Seeing Red", "Deflect"});
            queueLast<WaitAction>(delay);
            for (const int key : way) table.press(key);
            while (!table.fight.actions().cardQueue.empty()) table.rest();
            table.rest();
            EXPECT_EQ(table.fight.player().hand.idList(), (std::vector<std::string>{"Flex", "Seeing Red"}))
                << delay;
        }
}

TEST(CardInputKeys, AimAtTheNextEnemyAndRoundTheRow) {
    constexpr int LEFT = Input_Keys::LEFT, RIGHT = Input_Keys::RIGHT;
    const std::pair<std::vector<int>, int> ways[] = {
        {{}, 0}, {{RIGHT}, 1}, {{LEFT}, 2}, {{RIGHT, RIGHT, RIGHT}, 0}};
    for (const auto& [way, struck] : ways) {
        FightTable table({"Strike_R"}, "3 Cultists");
        for (const int key : {NUMBER_1, Input_Keys::ENTER}) table.press(key);
        for (const int key : way) table.press(key);
        table.press(Input_Keys::ENTER);
        const AbstractMonster& monster = table.fight.monster(struck);
        EXPECT_EQ(monster.maxHp - monster.currentHp, 6) << testing::PrintToString(way);
    }
}

TEST(CardInputKeys, EndNoTurnWhileACardIsHeldOrAimed) {
    FightTable table({"Strike_R"});
    for (const int taken : {NUMBER_1, Input_Keys::ENTER}) {
        table.press(taken);
        table.press(E);
        EXPECT_TRUE(table.fight.player().isDraggingCard || table.fight.player().inSingleTargetMode);
    }
    table.press(Input_Keys::ESCAPE);
    EXPECT_FALSE(table.fight.actions().turnHasEnded);
    table.press(E);
    EXPECT_TRUE(table.fight.actions().turnHasEnded);
}

TEST(CardInputKeys, ACardThatLiesOverEndTurnHasTheTips) {
    FightTable table(std::vector<std::string>(10, "Defend_R"));
    table.press(Input_Keys::LEFT);
    ASSERT_EQ(table.fight.player().hoveredCard, table.fight.player().hand.topCard());
    const Hitbox& button = AbstractDungeon::overlayMenu->endTurnButton->hitbox;
    EXPECT_TRUE(button.isPointedAt());
    EXPECT_FALSE(button.hovered);
}

TEST(CardInputKeys, AHeldCardShowsWhatItEvokes) {
    struct Orb : AbstractOrb {
        static bool showsEvokeOf(const Ref<AbstractOrb>& orb) { return (*orb).*&Orb::showsEvoke; }
    };
    const struct {
        const char* card;
        int energy, orbs;
    } CASES[] = {{"Ball Lightning", 3, 1},
                 {"Tempest", 1, 1},
                 {"Tempest", 0, 0},
                 {"Tempest+", 0, 1},
                 {"Multi-Cast", 0, 0}};
    for (const auto& [card, energy, orbs] : CASES) {
        FightTable table({card});
        table.fight.player().addOrbSlots(2, false);
        for (int i = 0; i < 2; ++i) table.fight.run<ChannelAction>(make<Frost>());
        EnergyPanel::totalCount = energy;
        for (const int key : {NUMBER_1, Input_Keys::ENTER}) table.press(key);
        EXPECT_EQ(std::ranges::count_if(table.fight.player().orbs, Orb::showsEvokeOf), orbs)
            << card << energy;
    }
}

TEST(CardInputReach, AnAttackTakenByItsTopReachesALowMonster) {
    FightTable table({"Strike_R"}, "Jaw Worm");
    table.tap(table.card(0));
    table.drag({table.card(0).x, 400}, table.monster());
    EXPECT_EQ(table.fight.energy(), 2);
}

TEST(CardInputReach, AnAttackHitsTheMonsterThatIsSeenThere) {
    support::PlayedRoom room;
    AbstractDungeon::player->masterDeck.cards = {CardLibrary::newCardCopy("Bash")};
    support::enterFight("Jaw Worm Horde");
    room.driver.frames(80);
    const auto& monsters = AbstractDungeon::monstersInRoom()->monsters;
    for (const auto& monster : monsters) monster->drawX = 1400; // the last one stands in front
    room.driver.frames();
    const Hitbox& highest = monsters[1]->hitbox;
    room.driver.drag(960, 100, 1400, highest.y + highest.height + 30); // their lids are above their boxes
    room.driver.frames(10);
    for (const auto& monster : monsters) EXPECT_EQ(monster->holdsPower("Vulnerable"), monster == monsters[2]);
}

TEST(CardInputReach, ACardThatAimsHidesNoMonster) {
    for (const char* monsters : {"Cultist", "Gremlin Gang", "3 Cultists", "Shield and Spear"}) {
        FightTable table({"Strike_R"}, monsters);
        table.press(NUMBER_1);
        table.press(Input_Keys::ENTER);
        ASSERT_TRUE(table.fight.player().inSingleTargetMode);
        const AbstractCard& card = *table.fight.player().hoveredCard;
        const float right = card.currentX + card.drawScale * AbstractCard::CARD_WIDTH() / 2,
                    top = card.currentY + card.drawScale * AbstractCard::CARD_HEIGHT() / 2;
        for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters)
            EXPECT_TRUE(right < monster->hitbox.x || top < monster->hitbox.y) << monsters;
    }
}

TEST(CardInputReach, TheCardInSightRisesNotTheOneItCovers) {
    FightTable table(std::vector<std::string>(10, "Defend_R"));
    for (int i = 0; i < 10; ++i) {
        const Ref<AbstractCard> card = table.fight.player().hand.cards.at(size_t(i));
        const float toItsLeftEdge = 0.45f * card->drawScale * AbstractCard::CARD_WIDTH();
        const engine::Vector2 edge = engine::Vector2{-toItsLeftEdge, 0}.rotate(card->angle);
        table.tap({card->currentX + edge.x, card->currentY + edge.y});
        EXPECT_EQ(table.fight.player().hoveredCard, card) << i;
        table.tap(HAND_EDGE);
    }
}

TEST(CardInputReach, AFingerReadsTheCardThatItHolds) {
    support::PlayedRoom room(support::Screen::OFFSCREEN);
    AbstractDungeon::player->masterDeck.cards = {CardLibrary::newCardCopy("Bash")};
    support::enterFight("Cultist");
    room.driver.frames(40);
    const AbstractCard& card = *AbstractDungeon::player->hand.cards.front();
    const float cardX = card.currentX, cardY = card.currentY;
    const int x = int(cardX), y = 1080 - int(cardY);
    // The tip is darker than the wall behind it.
    const auto isTipShown = [&] { return room.driver.frames(10), room.driver.pixel(904, 577)[2] < 80; };
    for (const bool isFinger : {false, true}) {
        TouchScreen::isFinger = isFinger;
        if (!isFinger) room.driver.pointAt(cardX, cardY);
        EXPECT_EQ(isTipShown(), !isFinger);
        TouchScreen::touchDown(x, y);
        EXPECT_EQ(isTipShown(), isFinger);
        TouchScreen::touchMoved(x + 60, y);
        EXPECT_FALSE(isTipShown()) << "it carries the card";
        TouchScreen::touchUp(x + 60, y);
        room.driver.frames(10);
        room.driver.tap(cardX, cardY); // the card stays raised
        EXPECT_FALSE(isTipShown()) << "the next tap may play it, also one on the tip";
        room.driver.tap(cardX, cardY);
        room.driver.frames(10);
    }
    TouchScreen::isFinger = false;
}

TEST(CardInputCosts, ACardThatIsTooDearReturnsAndTheNextOneCanBePlayed) {
    FightTable table({"Bash", "Bash", "Strike_R"});
    table.drag(table.card(0), table.monster());
    table.drag(table.card(0), table.monster());
    EXPECT_EQ(table.fight.energy(), 1);
    EXPECT_EQ(table.fight.player().hand.cardCount(), 2);
    table.drag(table.card(1), table.monster());
    EXPECT_EQ(table.fight.energy(), 0);
}

TEST(CardInputCosts, ACardThatLeavesTheHandMeanwhileIsLetGo) {
    FightTable table({"Strike_R", "Defend_R"});
    AbstractPlayer& player = table.fight.player();
    table.press(NUMBER_1);
    ASSERT_TRUE(player.isDraggingCard);
    player.hand.sendToDiscard(player.hoveredCard);
    table.tap(table.monster());
    EXPECT_FALSE(player.isDraggingCard);
    EXPECT_EQ(table.fight.energy(), 3);
}

TEST(CardInputCosts, ThePointerComesBackWhenTheFightEndsWhileACardIsAimed) {
    FightTable table({"Strike_R", "Strike_R"});
    support::Fight& fight = table.fight;
    table.press(NUMBER_1);
    table.press(Input_Keys::ENTER);
    ASSERT_TRUE(GameCursor::hidden);
    fight.monster().currentHp = 1;
    AbstractDungeon::actionManager->enqueueCardPlay(
        {fight.player().hand.cards.at(1).get(), &fight.monster()});
    for (int i = 0; i < 4; ++i) table.rest();
    ASSERT_FALSE(fight.player().inSingleTargetMode);
    EXPECT_FALSE(GameCursor::hidden);
}

TEST(CardInputCosts, TheTurnEndsOnlyAfterTheCardsThatWait) {
    FightTable table({"Strike_R", "Strike_R"});
    support::Fight& fight = table.fight;
    for (const auto& card : fight.player().hand.cards)
        fight.actions().enqueueCardPlay({card.get(), &fight.monster()});
    fight.player().endTurnQueued = true;
    table.rest();
    EXPECT_EQ(fight.monster().maxHp - fight.monster().currentHp, 12);
    EXPECT_TRUE(GameActionManager::turn > 1 || fight.actions().turnHasEnded);
}

} // namespace
