// A player who is faster than the game takes nothing unseen, and gets what was aimed at.
#include "engine/Input_Keys.h"
#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/base/prefs/TipTracker.h"
#include "game/menus/charSelect/CharacterSelectScreen.h"
#include "game/menus/mainMenu/MenuPanelScreen.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/OfferActions.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/options/OptionsPanel.h"
#include "game/run/screens/options/SettingsScreen.h"
#include "game/run/screens/popups/LargeViews.h"
#include "game/run/screens/popups/SingleCardViewPopup.h"
#include "game/run/screens/rewards/BossRelicSelectScreen.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"
#include "game/run/shop/ShopScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/CancelButton.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/ui/campfire/CampfireUI.h"
#include "game/run/ui/panels/PotionPopUp.h"
#include "game/run/ui/panels/TopPanel.h"
#include "platform/host/TouchScreen.h"
#include "support/PlayedRoom.h"
#include "support/Title.h"
#include "support/Visit.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using Dungeon = AbstractDungeon;
using Keys = engine::Input_Keys;

namespace {

constexpr float FRAME = 1 / 60.f;

struct Played : support::PlayedRoom {
    void rest(float seconds = 2) {
        driver.frameLength = 0.1f;
        driver.frames(int(seconds * 10));
        driver.frameLength = FRAME;
    }
};

struct Press {
    Press(int key) : key(key) {}
    Press(float x, float y) : x(x), y(y) {}
    Press(const Hitbox& box) : Press(box.cX, box.cY) {}
    int key = -1;
    float x = 0, y = 0;
};

enum class Hand { MOUSE, FINGER, ENTER, E, ESCAPE };

struct Hurry {
    const char* what;
    Hand hand;
    const Hitbox& (*lookAt)(Played& game); // prepares the game; returns what is to be pressed
};

void PrintTo(const Hurry& hurry, std::ostream* out) { *out << hurry.what; }

AbstractPlayer& player() { return *Dungeon::player; }

// All that a press can take, spend or lose.
std::string belongings() {
    std::string text = fmt::format("floor {}, screen {}, {} gold, {}/{} HP, {} in hand, cards",
                                   Dungeon::floorNum, int(Dungeon::screen), player().gold, player().currentHp,
                                   player().maxHp, player().hand.cardCount());
    for (const auto& card : player().masterDeck.cards) text += " " + card->cardId;
    text += ", relics";
    for (const auto& relic : player().relics) text += " " + relic->relicId;
    text += ", potions";
    for (const auto& potion : player().potions) text += " " + potion->potionId;
    return text;
}

const Hitbox& openRewards(std::initializer_list<Ref<RewardItem>> rewards) {
    Dungeon::roomOfCurrentNode()->rewards = rewards;
    Dungeon::combatRewardScreen->open();
    return Dungeon::combatRewardScreen->rewards.front()->hitbox;
}

Ref<RewardItem> goldReward() { return make<RewardItem>(RewardType::GOLD, 25); }
Ref<RewardItem> relicReward() { return make<RewardItem>(RelicLibrary::relicById("Anchor")->createCopy()); }

// Shows the rewards of a chest: gold, and either a relic or a key.
const Hitbox& openChest() {
    const auto relic = relicReward();
    return openRewards({goldReward(), relic, make<RewardItem>(relic.get(), RewardType::SAPPHIRE_KEY)});
}

const Hitbox& visit(Played& game, const char* event) {
    support::enterEvent(event);
    game.rest(4);
    return Dungeon::roomOfCurrentNode()->event->dialog->options.front().hitbox;
}

void give(const char* relic) {
    const Ref<AbstractRelic> copy = RelicLibrary::relicById(relic)->createCopy();
    copy->placeInRelicBarReplacing(player(), int(player().relics.size()), true);
}

const Hitbox& goShopping(Played& game) {
    player().gold = 9999;
    game.enter(make<ShopRoom>());
    Dungeon::shopScreen->open();
    game.rest();
    return Dungeon::shopScreen->stock->cards[1].hitbox();
}

const Hitbox& fight(Played& game) {
    support::enterFight("Cultist");
    game.rest(5);
    return Dungeon::overlayMenu->endTurnButton->hitbox;
}

const Hurry HURRIES[] = {
    {"the gold of a chest, and the relic that moves up", Hand::MOUSE,
     [](Played&) -> const Hitbox& { return openChest(); }},
    {"the same by finger", Hand::FINGER, [](Played&) -> const Hitbox& { return openChest(); }},
    {"a card for the deck, and one of the cards", Hand::ENTER,
     [](Played&) -> const Hitbox& { return openRewards({make<RewardItem>()}); }},
    {"an option of an event, and one of the next page", Hand::ENTER,
     [](Played& game) -> const Hitbox& { return visit(game, "Knowing Skull"); }},
    {"an option that asks for a card, and the card", Hand::FINGER,
     [](Played& game) -> const Hitbox& { return visit(game, "Duplicator"); }},
    {"a ware, and what comes in its place", Hand::MOUSE,
     [](Played& game) -> const Hitbox& {
         give("The Courier");
         return goShopping(game);
     }},
    {"a potion poured away, and the ware below its menu", Hand::MOUSE,
     [](Played& game) -> const Hitbox& {
         const float x = goShopping(game).cX;
         player().putPotionInSlot(0, PotionHelper::potionById("Block Potion"));
         game.rest();
         player().potions[0]->posX = x;
         Dungeon::topPanel->potionPopUp->open(player().potions[0]);
         return Dungeon::topPanel->potionPopUp->discardButton;
     }},
    {"a boss's chest, and one of its relics", Hand::MOUSE,
     [](Played&) -> const Hitbox& {
         support::enterRoom(make<TreasureRoomBoss>());
         return Dungeon::currentRoom<TreasureRoomBoss>()->chest->hitbox;
     }},
    {"cards chosen out of the hand, and the end of the turn", Hand::E,
     [](Played& game) -> const Hitbox& {
         const Hitbox& endTurn = fight(game);
         queueLast<ExhaustAction>(HandCardSelectScreen::ALL, false, true, true);
         return endTurn;
     }},
    {"cards chosen from a pile, and the end of the turn", Hand::MOUSE,
     [](Played& game) -> const Hitbox& {
         fight(game);
         Dungeon::gridSelectScreen->open(
             {.cards = player().drawPile.cards, .count = 3, .orFewer = true, .orNone = true}, {});
         static const Hitbox onBoth(1660, 180, 20, 20);
         return onBoth;
     }},
    {"back from a card that was to be removed, and Skip", Hand::MOUSE,
     [](Played& game) -> const Hitbox& {
         game.tap(visit(game, "Back to Basics"));
         game.rest();
         game.tap(Dungeon::gridSelectScreen->shownCards().cards.front()->hitbox);
         return Dungeon::overlayMenu->cancelButton->hitbox;
     }},
    {"back from the deck to cards that a potion offers, and Skip", Hand::ESCAPE,
     [](Played& game) -> const Hitbox& {
         fight(game);
         queueLast<DiscoveryAction>(CardType::ATTACK, 1);
         game.rest();
         game.tap(Dungeon::topPanel->deck.hitbox);
         return Dungeon::overlayMenu->cancelButton->hitbox;
     }},
};

struct Haste : testing::TestWithParam<Hurry> {
    static void press(Played& game, const Hitbox& box) {
        switch (GetParam().hand) {
        case Hand::ENTER: return game.driver.press(Keys::ENTER);
        case Hand::E: return game.driver.press(Keys::E);
        case Hand::ESCAPE: return game.driver.press(Keys::ESCAPE);
        default: return game.driver.tap(box.cX, box.cY);
        }
    }

    // What the player has after presses that begin `gap` frames apart.
    static std::string belongingsAfter(int presses, int gap = 0) {
        Played game;
        const Hitbox& shown = GetParam().lookAt(game);
        game.rest();
        Hitbox box = shown; // a copy, as a press may remove the original
        Settings::isTouchScreen = Settings::touchscreenEnabled = GetParam().hand == Hand::FINGER;
        game.driver.pointAt(box.cX, box.cY);
        for (press(game, box); --presses > 0; press(game, box)) {
            game.driver.frames(gap - 2);
            box.moveCenter(box.cX + (presses % 2 == 0 ? -60.f : 60.f), box.cY); // nobody hits one spot twice
        }
        game.rest(4);
        Settings::touchscreenEnabled = false;
        return belongings();
    }
};

TEST_P(Haste, TakesOnlyWhatWasThere) {
    const std::string once = belongingsAfter(1);
    for (const int gap : {2, 12, 24}) EXPECT_EQ(belongingsAfter(2, gap), once) << gap;
    EXPECT_EQ(belongingsAfter(5, 12), once) << "who hammers on has not looked";
    EXPECT_NE(belongingsAfter(2, 120), once) << "who has looked is obeyed";
}

INSTANTIATE_TEST_SUITE_P(Player, Haste, testing::ValuesIn(HURRIES));

TEST(Hurry, EndsNoTurnThatHasOnlyBegun) {
    Played game;
    fight(game);
    const auto hammer = [&] { game.driver.press(Keys::E), game.driver.frames(10); };
    while (Dungeon::actionManager->turn == 1 || !Dungeon::overlayMenu->endTurnButton->isEnabled) hammer();
    for (int i = 0; i < 4; ++i) hammer();
    EXPECT_TRUE(Dungeon::overlayMenu->endTurnButton->isEnabled);
}

// One card needs no Confirm. Whoever confirms it all the same does not mean the turn.
TEST(Hurry, EndsNoTurnInPlaceOfAConfirmation) {
    const auto exhaust = [] { queueLast<ExhaustAction>(1, false, false); };
    const auto search = [] { Dungeon::gridSelectScreen->open({.cards = player().drawPile.cards}, {}); };
    const auto discover = [] { queueLast<DiscoveryAction>(CardType::ATTACK, 1); };
    const Press confirm(1700, 200); // where the button would be, over End Turn
    const struct {
        const char* what;
        std::function<void()> ask;
        int gap; // frames between the presses
        std::vector<Press> presses;
        bool isTurnOver;
    } cases[] = {{"the key", exhaust, 12, {Keys::E}, false},
                 {"hammered", exhaust, 24, {Keys::E, Keys::E}, false},
                 {"half a second later", exhaust, 36, {Keys::E}, true},
                 {"after an arrow", exhaust, 12, {Keys::RIGHT, Keys::E}, true},
                 {"after another card", exhaust, 12, {Keys::NUMBER_1, Keys::ESCAPE, Keys::E}, true},
                 {"from a pile", search, 24, {Keys::E}, false},
                 {"by mouse", search, 24, {confirm}, false},
                 {"by mouse, half a second later", search, 36, {confirm}, true},
                 {"from an offer", discover, 24, {Keys::E}, false}};
    for (const auto& [what, ask, gap, presses, isTurnOver] : cases) {
        Played game;
        fight(game);
        ask();
        game.rest();
        for (const int key : {Keys::RIGHT, Keys::ENTER}) game.driver.press(key);
        ASSERT_EQ(Dungeon::screen, CurrentScreen::NONE);
        for (const Press& press : presses) {
            game.driver.frames(gap - 2);
            press.key < 0 ? game.driver.tap(press.x, press.y) : game.driver.press(press.key);
        }
        EXPECT_EQ(!Dungeon::overlayMenu->endTurnButton->isEnabled, isTurnOver) << what;
    }
}

TEST(Hurry, ChoosesNothingInTheDark) {
    for (const int presses : {1, 4}) {
        Played game;
        game.rest();
        Settings::isTouchScreen = false;
        Dungeon::leaveFor(make<RestRoom>(), 0, 0);
        while (!Dungeon::currentRoom<RestRoom>()) game.driver.frames();
        const CampfireUI& hearth = *Dungeon::currentRoom<RestRoom>()->campfireUI;
        const Hitbox& option = hearth.options.front()->hitbox;
        for (int i = 0; i < presses; ++i) game.driver.frames(18), game.driver.tap(option.cX, option.cY);
        EXPECT_FALSE(hearth.optionChosen);
        if (presses == 1) {
            game.driver.press(Keys::D);
            EXPECT_EQ(Dungeon::screen, CurrentScreen::MASTER_DECK_VIEW) << "the deck may be read in the dark";
            game.driver.press(Keys::ESCAPE);
        }
        game.driver.frames(32);
        game.driver.tap(option.cX, option.cY);
        EXPECT_TRUE(hearth.optionChosen) << "half a second later";
    }
}

TEST(Hurry, ChoosesWhatTheFocusWasMovedToInTheDark) {
    Played game;
    game.rest();
    game.driver.press(Keys::RIGHT); // from now on there is a focus
    Dungeon::leaveFor(make<RestRoom>(), 0, 0);
    while (!Dungeon::currentRoom<RestRoom>()) game.driver.frames();
    game.driver.frames(30);
    game.driver.press(Keys::RIGHT);
    game.driver.frames(12); // the room can be seen by now, though it still grows a little lighter
    game.driver.press(Keys::ENTER);
    game.rest();
    EXPECT_EQ(Dungeon::screen, CurrentScreen::GRID) << "the card to upgrade";
}

TEST(Hurry, KeepsTheFocusForAHandThatIsStillToCome) {
    Played game;
    game.rest();
    Dungeon::monsterList = {"Cultist"};
    Dungeon::leaveFor(make<MonsterRoom>(), 0, 0);
    while (!Dungeon::currentRoom<MonsterRoom>()) game.driver.frames();
    game.driver.frames(10);
    game.driver.press(Keys::UP); // which has just scrolled the map
    game.rest(5);
    EXPECT_TRUE(player().hoveredCard);
}

TEST(Hurry, KeepsTheChoiceThatAnEndedTurnBrings) {
    for (const int gap : {12, 45, 75}) {
        Played game;
        fight(game);
        player().hand.cards = {CardLibrary::newCardCopy("Well Laid Plans")};
        for (const int key : {Keys::NUMBER_1, Keys::ENTER, Keys::ENTER}) game.driver.press(key);
        game.rest();
        player().hand.cards = {CardLibrary::newCardCopy("Defend_R"), CardLibrary::newCardCopy("Defend_R")};
        game.driver.press(Keys::E);
        game.driver.frames(gap);
        // Pressed soon, E was meant for the turn and is ignored; later it confirms that no card is kept.
        game.driver.press(Keys::E);
        EXPECT_EQ(Dungeon::screen == CurrentScreen::HAND_SELECT, gap < 60) << gap;
    }
}

TEST(Hurry, LosesNothingForGoodBehindABoss) {
    Played game;
    Settings::isTouchScreen = false;
    const auto openTreasury = []() -> BossChest& {
        support::enterRoom(make<TreasureRoomBoss>());
        return *Dungeon::currentRoom<TreasureRoomBoss>()->chest;
    };
    const std::function<void()> ways[] = {
        [&] { // the boss falls while the player keeps pressing E to end turns
            support::enterRoom(make<MonsterRoomBoss>());
            game.rest(4);
            for (const auto& boss : std::vector(Dungeon::monstersInRoom()->monsters))
                boss->currentHp = 0, boss->perish();
        },
        [&] { openTreasury(), game.rest(); },
        [&] { // a relic that brings gifts
            BossChest& chest = openTreasury();
            chest.relics[0] = RelicLibrary::relicById("Tiny House")->createCopy();
            chest.open();
            game.rest();
            game.driver.tap(Dungeon::bossRelicScreen->offers[0].hitbox.cX, 500);
        }};
    for (const auto& begin : ways) {
        support::startBelowMap(1);
        begin();
        for (int i = 0; i < 40; ++i) game.driver.press(Keys::E), game.driver.frames(10);
        EXPECT_EQ(Dungeon::screen, CurrentScreen::FTUE) << "a warning";
        game.press(Keys::ENTER), game.press(Keys::E);
        EXPECT_TRUE(Dungeon::isFadingOut) << "once";
    }
}

TEST(Hurry, GivesUpNothingThatWasOnlyLookedAt) {
    for (const bool isCardTaken : {false, true}) {
        Played game;
        Settings::isTouchScreen = false;
        TipTracker::retireTip("CARD_REWARD_TIP");
        support::enterRoom(make<TreasureRoomBoss>());
        Dungeon::currentRoom<TreasureRoomBoss>()->choseRelic = true;
        const Ref<AbstractPotion> potion = PotionHelper::potionById("Block Potion");
        for (int i = 0; i < 3; ++i) player().putPotionInSlot(i, potion->createCopy());
        openRewards({make<RewardItem>(potion), make<RewardItem>(), goldReward()});
        game.rest();
        for (const int row : {0, 1}) { // the belt is full, and the cards are read
            game.tap(Dungeon::combatRewardScreen->rewards[size_t(row)]->hitbox);
            game.rest();
        }
        isCardTaken ? game.tap(Dungeon::cardRewardScreen->cards.front()->hitbox) : game.press(Keys::ESCAPE);
        game.rest();
        game.press(Keys::E);
        EXPECT_EQ(Dungeon::screen == CurrentScreen::FTUE, !isCardTaken) << "a warning";
    }
}

TEST(Hurry, ChoosesNothingWithThePressThatEmptiedABottle) {
    Played game;
    player().currentHp = 20;
    game.enter(make<RestRoom>());
    player().putPotionInSlot(0, PotionHelper::potionById("Fruit Juice"));
    game.rest(4);
    for (const int key : {Keys::TAB, Keys::ENTER, Keys::ENTER, Keys::ENTER})
        game.driver.press(key), game.driver.frames(10);
    EXPECT_TRUE(player().potions[0]->isPlaceholder());
    EXPECT_FALSE(Dungeon::currentRoom<RestRoom>()->campfireUI->optionChosen);
    game.rest();
    game.driver.press(Keys::ENTER);
    EXPECT_TRUE(Dungeon::currentRoom<RestRoom>()->campfireUI->optionChosen);
}

TEST(Hurry, TakesNothingThatStillRises) {
    Played game;
    game.rest();
    openRewards({goldReward(), relicReward()});
    game.driver.frames(10);
    game.driver.tap(960, 520); // the gold is just rising past this point
    game.rest();
    EXPECT_EQ(Dungeon::combatRewardScreen->rewards.size(), 2u);
}

TEST(Hurry, IsNoneWhereOneKnowsWhatComes) {
    Played game;
    fight(game);
    const Hitbox& gear = Dungeon::topPanel->settings.hitbox;
    game.driver.tap(gear.cX, gear.cY);
    game.driver.press(Keys::ESCAPE);
    game.driver.tap(gear.cX, gear.cY);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::SETTINGS);
    game.driver.press(Keys::ESCAPE);

    player().hand.cards = {CardLibrary::newCardCopy("Defend_R"), CardLibrary::newCardCopy("Defend_R")};
    for (int i = 0; i < 2; ++i, game.driver.frames(10))
        for (const int key : {Keys::NUMBER_1, Keys::ENTER, Keys::ENTER}) game.driver.press(key);
    game.driver.press(Keys::E);
    game.rest(1);
    EXPECT_EQ(player().block, 10);
    EXPECT_FALSE(Dungeon::overlayMenu->endTurnButton->isEnabled);

    openRewards({goldReward(), relicReward()});
    game.rest();
    const Hitbox gold = Dungeon::combatRewardScreen->rewards.front()->hitbox;
    game.driver.tap(gold.cX, gold.cY);
    game.driver.press(Keys::E); // the relic has moved up under the pointer
    EXPECT_EQ(Dungeon::screen, CurrentScreen::MAP);
}

// ---- quick presses that are meant and have to count

struct Meant {
    const char* what;
    void (*begin)(Played& game); // sets up what the first press needs
    std::vector<std::function<Press(Played& game)>> presses;
    std::function<bool()> isObeyed;
};

void PrintTo(const Meant& meant, std::ostream* out) { *out << meant.what; }

auto key(int code) {
    return [code](Played&) -> Press { return code; };
}

// Waits until the Proceed button stands there, and returns its place.
Press proceed(Played& game) {
    const Hitbox& box = Dungeon::overlayMenu->proceedButton->hitbox;
    game.driver.pointAt(box.cX, box.cY);
    for (int i = 0; !box.hovered && i < 200; ++i) game.driver.frames();
    return box;
}
Press proceedByKey(Played& game) { return proceed(game), Keys::E; }

Press deckCard(Played&) { return Press(Dungeon::player->masterDeck.cards.front()->hitbox); }
Press gridCard(Played&) { return Press(Dungeon::gridSelectScreen->shownCards().cards.front()->hitbox); }
Press use(Played&) { return Press(Dungeon::topPanel->potionPopUp->useButton); }
Press potion(Played&) { return Press(player().potions[0]->hitbox); }
Press topReward(Played&) { return Press(Dungeon::combatRewardScreen->rewards.front()->hitbox); }
Press foe(Played&) { return Press(Dungeon::monstersInRoom()->monsters.front()->hitbox); }
Press deck(Played&) { return Press(Dungeon::topPanel->deck.hitbox); }
Press back(Played&) { return Press(Dungeon::overlayMenu->cancelButton->hitbox); }
Press gear(Played&) { return Press(Dungeon::topPanel->settings.hitbox); }

OptionsPanel& settings() { return dynamic_cast<OptionsPanel&>(*Dungeon::settingsScreen->page); }
OptionsPanel::Action& saveAndQuit() {
    return *std::ranges::find(settings().actions, "Save and Quit", &OptionsPanel::Action::id);
}

void fightWith(Played& game, const char* potionId) {
    fight(game);
    player().putPotionInSlot(0, PotionHelper::potionById(potionId));
    player().hand.cards = {CardLibrary::newCardCopy("Strike_R")};
    player().hand.layoutHand();
}

void lookAtCards(Played& game) {
    openRewards({make<RewardItem>()});
    game.rest();
    game.tap(Dungeon::combatRewardScreen->rewards.front()->hitbox);
    game.rest();
}

void sitDown(Played& game) {
    game.enter(make<RestRoom>());
    const auto& options = Dungeon::currentRoom<RestRoom>()->campfireUI->options;
    game.rest(4);
    game.tap((*std::ranges::find_if(options, [](const auto& it) {
                 return it->template is<SmithOption>();
             }))->hitbox);
}

bool isOnMap() { return Dungeon::screen == CurrentScreen::MAP; }
bool hasUpgrade() { return player().masterDeck.cards.front()->upgraded; }

const Meant MEANT[] = {
    {"a potion, and Use",
     [](Played& game) { fightWith(game, "Block Potion"); },
     {potion, use},
     [] { return player().block > 0; }},
    {"the same by keys",
     [](Played& game) { fightWith(game, "Block Potion"); },
     {key(Keys::TAB), key(Keys::ENTER), key(Keys::ENTER)},
     [] { return player().block > 0; }},
    {"a potion poured away by keys",
     [](Played& game) { fightWith(game, "Block Potion"); },
     {key(Keys::TAB), key(Keys::ENTER), key(Keys::DOWN), key(Keys::ENTER)},
     [] { return player().potions[0]->isPlaceholder(); }},
    {"a card by its number, at whom a potion has just hit",
     [](Played& game) { fightWith(game, "Fire Potion"); },
     {potion, use, foe, key(Keys::NUMBER_1), foe},
     [] { return player().hand.isEmpty(); }},
    {"one reward after another",
     [](Played&) {
         openRewards({goldReward(), relicReward(), goldReward()});
     },
     {topReward, topReward, topReward},
     [] { return Dungeon::combatRewardScreen->rewards.empty(); }},
    {"a card for the deck, and on",
     lookAtCards,
     {[](Played&) { return Press(Dungeon::cardRewardScreen->cards.front()->hitbox); }, proceed},
     isOnMap},
    {"none of the cards, and on", lookAtCards, {key(Keys::ESCAPE), proceedByKey}, isOnMap},
    {"a card to upgrade, Confirm, and on",
     sitDown,
     {gridCard, key(Keys::E), proceedByKey},
     [] { return hasUpgrade() && isOnMap(); }},
    {"the deck, and back",
     [](Played& game) { fight(game); },
     {deck, back},
     [] { return Dungeon::screen == CurrentScreen::NONE; }},
    {"the draw pile, from the edge of the screen",
     [](Played& game) { fight(game); },
     {[](Played&) { return Press(0, 60); }},
     [] { return Dungeon::screen == CurrentScreen::GAME_DECK_VIEW; }},
    {"a double click on Back, from a card to upgrade",
     [](Played& game) {
         sitDown(game), game.rest(), game.tap(Dungeon::gridSelectScreen->shownCards().cards.front()->hitbox);
     },
     {back, back},
     [] { return Dungeon::screen == CurrentScreen::GRID; }},
    {"a card of the deck, the one beside it, and another",
     [](Played& game) { fight(game), game.tap(Dungeon::topPanel->deck.hitbox); },
     {deckCard, [](Played&) { return Press(1360, 540); }, key(Keys::ESCAPE), deckCard},
     [] { return LargeViews::cardPopup->isOpen; }},
    {"the same card again, by keys",
     [](Played& game) { fight(game); },
     {key(Keys::D), key(Keys::RIGHT), key(Keys::ENTER), key(Keys::ESCAPE), key(Keys::ENTER)},
     [] { return LargeViews::cardPopup->isOpen; }},
    {"a potion, and the card beside the one in focus",
     [](Played& game) {
         lookAtCards(game), player().putPotionInSlot(0, PotionHelper::potionById("Fruit Juice"));
     },
     {key(Keys::TAB), key(Keys::ENTER), key(Keys::ENTER), key(Keys::RIGHT), key(Keys::ENTER)},
     [] { return player().masterDeck.cardCount() == 11; }},
    {"the gear, and a switch",
     [](Played& game) { fight(game); },
     {gear, [](Played&) { return Press(settings().lines[3]->hitbox); }},
     [] { return !Settings::ambienceOn; }},
    {"Save and Quit, and Yes",
     [](Played& game) { fight(game), game.tap(Dungeon::topPanel->settings.hitbox); },
     {[](Played&) { return Press(saveAndQuit().button.hitbox); },
      [](Played&) { return Press(saveAndQuit().question->yes.hitbox); }},
     [] { return !QuillmarnGame::dungeon; }},
    {"the same with a blow on its way, and the map",
     [](Played& game) {
         fight(game), queueLast<WaitAction>(0.1f), queueLast<LoseHPAction>(&player(), nullptr, 999);
         game.tap(Dungeon::topPanel->settings.hitbox);
     },
     {[](Played&) { return Press(saveAndQuit().button.hitbox); },
      [](Played&) { return Press(saveAndQuit().question->yes.hitbox); }, key(Keys::M), key(Keys::M)},
     [] { return QuillmarnGame::characterManager->anySaveFileExists(); }},
};

struct Aim : testing::TestWithParam<Meant> {};

TEST_P(Aim, IsObeyed) {
    for (const int gap : {12, 24}) {
        Played game;
        Settings::isTouchScreen = false;
        GetParam().begin(game);
        game.rest();
        for (const auto& next : GetParam().presses) {
            const Press press = next(game);
            if (press.key >= 0)
                game.driver.press(press.key), game.driver.frames(gap - 2);
            else
                game.driver.pointAt(press.x, press.y), game.driver.tap(press.x, press.y),
                    game.driver.frames(gap - 3);
        }
        game.rest(1);
        EXPECT_TRUE(GetParam().isObeyed()) << gap;
    }
}

INSTANTIATE_TEST_SUITE_P(Player, Aim, testing::ValuesIn(MEANT));

TEST(Hurry, SkipsNothingForTheNextCardOfTheHandButWhatIsMeant) {
    for (const Hand hand : {Hand::MOUSE, Hand::FINGER, Hand::ESCAPE})
        for (const int gap : {10, 22}) { // less and more than a third of a second
            Played game;
            fightWith(game, "AttackPotion");
            Settings::isTouchScreen = hand == Hand::FINGER;
            game.rest();
            for (const auto& next : {potion, use}) {
                game.driver.frames(gap);
                const Press press = next(game);
                game.driver.tap(press.x, press.y);
            }
            game.driver.frames(gap);
            // This button stands where the hand of cards was.
            const Hitbox& skip = Dungeon::cardRewardScreen->skipButton.hitbox;
            hand == Hand::ESCAPE ? game.driver.press(Keys::ESCAPE) : game.driver.tap(skip.cX, skip.cY);
            game.rest(1);
            EXPECT_EQ(Dungeon::screen == CurrentScreen::CARD_REWARD, gap == 10) << int(hand);
        }
}

TEST(Hurry, KeepsHoldOfACardThatIsClickedAtFiveFramesASecond) {
    Played game;
    fight(game);
    game.driver.frameLength = 0.2f;
    const AbstractCard& card = *player().hand.cards.front();
    game.driver.tap(card.currentX, card.currentY);
    game.driver.frames(5);
    EXPECT_TRUE(player().isDraggingCard);
}

TEST(Hurry, SetsOutAsFastAsItLikes) {
    for (const bool hasMouse : {true, false}) {
        support::Title title;
        title.driver.frameLength = FRAME;
        Settings::isTouchScreen = false;
        title.driver.frames(60);
        const auto press = [&](const Hitbox& box) {
            hasMouse ? title.driver.tap(box.cX, box.cY) : title.driver.press(Keys::ENTER);
            title.driver.frames(10);
        };
        const auto& buttons = title.menu().buttons;
        if (!hasMouse) title.driver.press(Keys::DOWN);
        press(std::ranges::find(buttons, MenuButton::ClickResult::PLAY, &MenuButton::result)->hitbox);
        press(title.menu().get<MenuPanelScreen>(CurScreen::PANEL_MENU).panels.front().hitbox);
        const auto& climbers = title.menu().get<CharacterSelectScreen>(CurScreen::CHAR_SELECT);
        if (hasMouse) press(climbers.options.front().hitbox); // keys have selected the first one already
        press(climbers.confirmButton.hitbox);
        EXPECT_TRUE(title.menu().isFadingOut) << hasMouse;
    }
}

TEST(Hurry, ScrollsWhatItMayNotTakeYet) {
    Played game;
    fight(game);
    CardList cards;
    for (int i = 0; i < 30; ++i) cards.push_back(CardLibrary::newCardCopy("Defend_R"));
    game.driver.tap(600, 600);
    Dungeon::gridSelectScreen->open({.cards = cards}, {});
    game.driver.frames(15);
    const float y = cards.front()->targetY;
    game.driver.drag(600, 300, 600, 600);
    EXPECT_NEAR(cards.front()->targetY, y + 300, 60);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::GRID);
}

TEST(Hurry, ChoosesCardsAsFastAsItLikes) {
    for (const int gap : {6, 12, 24}) {
        Played game;
        fight(game);
        Settings::isTouchScreen = false;
        while (player().hand.cardCount() < 7)
            player().hand.putOnTop(CardLibrary::newCardCopy("Defend_R").get());
        player().hand.layoutHand();
        queueLast<ExhaustAction>(3, false, false);
        game.rest();
        const auto tap = [&](float x, float y) {
            game.driver.pointAt(x, y), game.driver.tap(x, y), game.driver.frames(gap - 3);
        };
        for (int i = 0; i < 3; ++i) tap(player().hand.cards.front()->hitbox.cX, 60);
        const Hitbox& confirm = Dungeon::handCardSelectScreen->confirmButton.hitbox;
        tap(confirm.cX, confirm.cY);
        game.rest();
        EXPECT_EQ(player().hand.cardCount(), 4) << gap;
    }
}

struct Finger {
    Finger() { platform::TouchScreen::isFinger = true; }
    ~Finger() { platform::TouchScreen::isFinger = false; }
};

TEST(Hurry, IsNotInAFingerThatReads) {
    const Finger finger;
    const std::function<Press(Played & game)> things[] = {
        [](Played& game) -> Press {
            fight(game);
            queueLast<ExhaustAction>(1, false, false);
            game.rest();
            return {player().hand.cards.front()->hitbox.cX, 60};
        },
        [](Played& game) -> Press {
            fight(game);
            Dungeon::gridSelectScreen->open({.cards = {CardLibrary::newCardCopy("Bash")}}, {});
            game.rest();
            return gridCard(game);
        },
        [](Played& game) -> Press { return visit(game, "Drug Dealer"); },
        [](Played& game) -> Press {
            openChest();
            game.rest();
            return Dungeon::combatRewardScreen->rewards[1]->hitbox;
        },
        [](Played& game) -> Press {
            Settings::isTouchScreen = false; // one tap buys
            return goShopping(game);
        },
        [](Played& game) -> Press {
            fightWith(game, "Block Potion");
            game.tap(player().potions[0]->hitbox);
            return Dungeon::topPanel->potionPopUp->discardButton;
        },
        [](Played& game) -> Press {
            Settings::isTouchScreen = false;
            lookAtCards(game);
            return Dungeon::cardRewardScreen->cards.front()->hitbox;
        },
        [](Played& game) -> Press {
            Settings::isTouchScreen = false;
            game.enter(make<TreasureRoomBoss>());
            Dungeon::currentRoom<TreasureRoomBoss>()->chest->open();
            game.rest();
            return Dungeon::bossRelicScreen->offers.front().hitbox;
        },
        [](Played& game) -> Press {
            Settings::isTouchScreen = false;
            player().currentHp = 1;
            game.enter(make<RestRoom>());
            return Dungeon::currentRoom<RestRoom>()->campfireUI->options.front()->hitbox;
        }};
    for (const auto& show : things) {
        Played game;
        const Press place = show(game);
        game.rest();
        const std::string before = belongings();
        game.driver.drag(place.x, place.y, place.x, place.y, 60); // held still for a second
        game.rest(4);
        EXPECT_EQ(belongings(), before);
        game.driver.tap(place.x, place.y);
        game.rest(4);
        EXPECT_NE(belongings(), before);
    }
}

TEST(Hurry, IsNotInAFingerThatSlidesAlongTheHand) {
    Played game;
    fight(game);
    queueLast<ExhaustAction>(1, false, false);
    game.rest();
    const CardList& hand = player().hand.cards;
    game.driver.drag(hand.front()->hitbox.cX, 60, hand.back()->hitbox.cX, 60);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::HAND_SELECT);
}

TEST(Hurry, LeadsBackOneScreenAtATime) {
    support::Title title;
    title.menu().open(CurScreen::PANEL_MENU);
    title.open<CharacterSelectScreen>(CurScreen::CHAR_SELECT);
    for (const CurScreen next : {CurScreen::PANEL_MENU, CurScreen::MAIN_MENU}) {
        for (int i = 0; i < 2; ++i) title.driver.tap(148, 150); // the Back button; at the title, Quit
        title.driver.frames(20);
        EXPECT_EQ(title.menu().screen, next);
    }
    EXPECT_TRUE(title.driver.frames());
}

} // namespace
