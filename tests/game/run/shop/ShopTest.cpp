#include "engine/Input_Keys.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/screens/views/MasterDeckViewScreen.h"
#include "game/run/shop/Merchant.h"
#include "game/run/shop/ShopScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/CancelButton.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/unlock/UnlockTracker.h"
#include "support/PlayedRoom.h"
#include "support/gridChoice.h"

#include <gtest/gtest.h>

#include <cmath>
#include <set>

using namespace quillmarn;
using Dungeon = AbstractDungeon;
using Ids = std::vector<std::string>;
using Deal = ShopStock::Deal;
using Keys = engine::Input_Keys;

namespace {

ShopStock& stock() { return *Dungeon::shopScreen->stock; }
const Ids& purchases() { return QuillmarnGame::metricData->items_purchased; }

void walkIn(support::Run& run, const Ids& relics = {}, int gold = 9999) {
    for (const std::string& id : relics) run.giveRelic(id);
    run.player().gold = gold;
    run.enter(RoomKind::SHOP);
    Dungeon::shopScreen->open();
}

std::vector<int> prices() {
    std::vector<int> all;
    for (const Ware* ware : stock().wares()) all.push_back(ware->price);
    return all;
}

StoreRelic& putOnStall(const char* id) {
    return stock().relics[0] = StoreRelic(RelicLibrary::relicById(id)->createCopy());
}

TEST(Shop, PricesFollowTheMerchantsStreamDrawByDraw) {
    for (const bool isDaily : {false, true}) {
        support::Run run{.seed = 18}; // with this seed the second Attack has to be drawn twice
        Settings::isDailyRun = isDaily;
        Random stream = *Dungeon::merchantRng;
        walkIn(run);
        std::vector<int> expected;
        std::set<std::string> ids;
        for (const StoreCard& ware : stock().cards) {
            const float base = float(AbstractCard::priceForRarity(ware.card->rarity));
            expected.push_back(int(stream.random(0.9f, 1.1f) * base * (ids.size() < 5 ? 1 : 1.2f)));
            ids.insert(ware.card->cardId);
        }
        expected[size_t(stream.random(0, 4))] /= 2;
        const auto add = [&](int base) {
            expected.push_back(isDaily ? base : int(std::lround(stream.random(0.95f, 1.05f) * float(base))));
        };
        for (int slot = 0; slot < 2; ++slot) {
            const int roll = stream.random(99);
            add(roll < 48 ? 150 : roll < 82 ? 250 : 300);
        }
        add(150);
        for (const StorePotion& ware : stock().potions) add(ware.potion->priceForRarity());
        expected.push_back(75);
        EXPECT_EQ(prices(), expected);
        EXPECT_EQ(ids.size(), 7u);
        EXPECT_EQ(Dungeon::merchantRng->counter, isDaily ? 10 : 16);
        Settings::isDailyRun = false;
    }
}

TEST(Shop, DiscountsAddUpForWaresButNotForTheRemoval) {
    const struct {
        Ids relics;
        int ascension;
        std::vector<float> factors;
        int removal;
    } CASES[] = {{{}, 15, {}, 75},
                 {{}, 16, {1.1f}, 75},
                 {{"The Courier"}, 0, {0.8f}, 60},
                 {{"The Courier", "Membership Card"}, 16, {1.1f, 0.8f, 0.5f}, 38},
                 {{"Smiling Mask", "Membership Card"}, 0, {0.5f}, 50}};
    int plain = 0;
    for (const auto& each : CASES) {
        support::Run run{.ascension = each.ascension};
        walkIn(run, each.relics);
        if (each.factors.empty()) plain = prices()[0];
        int expected = plain;
        for (const float factor : each.factors) expected = int(float(expected) * factor + 0.5f);
        EXPECT_EQ(prices()[0], expected);
        EXPECT_EQ(stock().removal.price, each.removal);
    }
}

TEST(Shop, NothingIsSoldUnpaidOrTwice) {
    support::Run run;
    walkIn(run);
    AbstractPlayer& player = run.player();
    const int cards = player.masterDeck.cardCount();
    const Ids ids{stock().cards[6].card->cardId, "Anchor", stock().potions[0].potion->potionId};
    for (Ware* ware : std::vector<Ware*>{&stock().cards[6], &putOnStall("Anchor"), &stock().potions[0]}) {
        player.gold = ware->price - 1;
        EXPECT_EQ(stock().buy(*ware), Deal::TOO_DEAR);
        ++player.gold;
        EXPECT_EQ(stock().buy(*ware), Deal::MADE);
        EXPECT_EQ(player.gold, 0);
        player.gold = 999;
        stock().buy(*ware);
        EXPECT_EQ(player.gold, 999);
    }
    run.frames(100);
    EXPECT_EQ(purchases(), ids);
    EXPECT_EQ(player.masterDeck.cardCount(), cards + 1);
    EXPECT_TRUE(player.holdsRelic(ids[1]) && player.holdsPotion(ids[2]));

    player.setPotionSlots(1);
    EXPECT_EQ(stock().buy(stock().potions[1]), Deal::BELT_FULL);
    player.setPotionSlots(3);
    run.giveRelic("Ruzo");
    stock().buy(stock().potions[1]);
    EXPECT_EQ(player.gold, 999);
}

TEST(Shop, ARelicWorksOnTheStallFromWhichItIsBought) {
    support::Run run;
    walkIn(run);
    const int before = prices()[0];
    stock().buy(putOnStall("Membership Card"));
    EXPECT_EQ(prices()[0], (before + 1) / 2);
    EXPECT_EQ(stock().removal.price, 38);
    stock().buy(putOnStall("Smiling Mask"));
    EXPECT_EQ(stock().removal.price, 50);
    stock().buy(putOnStall("Molten Egg 2"));
    EXPECT_TRUE(stock().cards[0].card->upgraded);
    EXPECT_FALSE(stock().cards[2].card->upgraded);

    Dungeon::commonRelicPool = Dungeon::uncommonRelicPool =
        Dungeon::rareRelicPool = {"Anchor", "MawBank", "Old Coin"};
    Dungeon::shopScreen->buy(putOnStall("The Courier"));
    EXPECT_EQ(stock().relics[0].relic->relicId, "Anchor");
    EXPECT_TRUE(UnlockTracker::relicWasSeen("Anchor"));
    EXPECT_NEAR(stock().relics[0].price, 60, 3);
    for (StoreCard& ware : stock().cards) {
        const Ref<AbstractCard> bought = ware.card;
        stock().buy(ware);
        EXPECT_NE(ware.card, bought);
        EXPECT_EQ(ware.card->color, bought->color);
        EXPECT_FALSE(ware.isOnSale);
    }
    stock().buy(stock().potions[0]);
    for (const Ware* ware : stock().wares()) EXPECT_FALSE(ware->sold);
}

TEST(Shop, TheRemovalIsPaidWithItsCardOnlyAndCostsMoreAfterAContinue) {
    support::Run run;
    walkIn(run, {}, 300);
    const int cards = run.player().masterDeck.cardCount();
    stock().buy(stock().removal);
    Dungeon::gridSelectScreen->cancel();
    EXPECT_EQ(Dungeon::screen, CurrentScreen::SHOP);

    stock().buy(putOnStall("Bottled Flame")); // choosing a card for the bottle removes none
    ASSERT_TRUE(run.framesUntil([] { return Dungeon::screen == CurrentScreen::GRID; }));
    support::chooseFromGrid();
    run.frames(5);
    EXPECT_EQ(run.player().gold, 50);
    EXPECT_EQ(run.player().masterDeck.cardCount(), cards);

    run.player().gold = 200;
    stock().buy(stock().removal);
    RunScreens::makeWayForView(); // a look at the deck
    Dungeon::deckViewScreen->open();
    Dungeon::closeCurrentScreen();
    support::chooseFromGrid();
    stock().buy(stock().removal);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::SHOP);
    EXPECT_EQ(run.player().gold, 125);
    EXPECT_EQ(run.player().masterDeck.cardCount(), cards - 1);
    EXPECT_EQ(QuillmarnGame::metricData->items_purged.size(), 1u);

    Dungeon::closeCurrentScreen();
    run.enter(RoomKind::TREASURE);
    ASSERT_TRUE(run.reload());
    walkIn(run);
    EXPECT_EQ(stock().removal.price, 100);
}

TEST(Shop, AHoarderKeepsEveryCard) {
    support::Run run{.mods = {"Hoarder"}};
    walkIn(run);
    stock().buy(stock().removal);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::SHOP);
}

struct ShopVisit : testing::Test, support::PlayedRoom {
    ShopVisit() {
        Dungeon::player->gold = 9999;
        enter(make<ShopRoom>());
    }
};

TEST_F(ShopVisit, AFingerPicksAndOnlyTheButtonBuys) {
    tap(Dungeon::currentRoom<ShopRoom>()->merchant->hitbox);
    driver.frames(15);
    const Hitbox& button = Dungeon::shopScreen->buyButton.hitbox;
    tap(stock().cards[0].hitbox());
    driver.tap(100, 500);
    tap(button);
    tap(stock().cards[1].hitbox());
    tap(stock().potions[2].hitbox());
    EXPECT_EQ(purchases(), Ids{});
    tap(button);
    tap(button);
    EXPECT_EQ(purchases(), Ids{stock().potions[2].potion->potionId});

    tap(stock().removal.hitbox());
    driver.tap(button.x + 2, button.y + button.height - 2);
    driver.frames();
    EXPECT_EQ(Dungeon::screen, CurrentScreen::GRID);
}

TEST_F(ShopVisit, RewardsThatComeWithARelicLeadBackToTheMerchant) {
    Dungeon::shopScreen->open();
    Dungeon::shopScreen->buy(putOnStall("Orrery"));
    driver.frames(15);
    ASSERT_EQ(Dungeon::screen, CurrentScreen::COMBAT_REWARD);
    tap(Dungeon::overlayMenu->proceedButton->hitbox);
    ASSERT_EQ(Dungeon::screen, CurrentScreen::FTUE); // warns of what would be left behind
    tap(Dungeon::ftue->wayOn());
    tap(Dungeon::overlayMenu->proceedButton->hitbox);
    tap(Dungeon::currentRoom<ShopRoom>()->merchant->hitbox);
    ASSERT_EQ(Dungeon::screen, CurrentScreen::SHOP);
    driver.frames(15);
    tap(Dungeon::overlayMenu->cancelButton->hitbox);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::NONE);
    EXPECT_EQ(purchases(), Ids{"Orrery"});
}

TEST_F(ShopVisit, TheMirrorCopiesItsCardAndTheRemovalDoesNotTakeIt) {
    Dungeon::shopScreen->open();
    const int cards = Dungeon::player->masterDeck.cardCount();
    Dungeon::shopScreen->buy(putOnStall("DollysMirror"));
    ASSERT_EQ(Dungeon::screen, CurrentScreen::GRID);
    const int gold = Dungeon::player->gold;
    GridCardSelectScreen& grid = *Dungeon::gridSelectScreen;
    grid.chosenCards = {grid.shownCards().cards.front()};
    grid.confirm();
    driver.frames(40);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::SHOP);
    EXPECT_EQ(Dungeon::player->masterDeck.cardCount(), cards + 1);
    EXPECT_EQ(Dungeon::player->gold, gold);
}

TEST_F(ShopVisit, KeysAloneOpenTheStallBuyFromEachRowAndLeave) {
    putOnStall("Anchor");
    press(Keys::LEFT);
    press(Keys::ENTER);
    driver.frames(15);
    press(Keys::RIGHT);
    // The second press buys nothing that only got the focus by the first. What he steps to is his at once.
    for (const int key : {Keys::ENTER, Keys::ENTER, Keys::DOWN, Keys::ENTER}) driver.press(key);
    EXPECT_EQ(purchases().size(), 2u);
    EXPECT_TRUE(stock().cards[1].sold && stock().cards[6].sold);
    for (const int key : {Keys::DOWN, Keys::ENTER}) press(key); // the focus has gone on to the first relic
    EXPECT_TRUE(stock().potions[0].sold);
    press(Keys::ESCAPE);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::NONE);
}

TEST_F(ShopVisit, ArrowsReachTheLastWares) {
    Dungeon::shopScreen->open();
    driver.frames(15);
    const std::vector<Ware*> wares = stock().wares();
    const struct {
        std::set<size_t> left; // the keys lead from the first to the last
        std::vector<int> keys;
    } CASES[] = {{{0, 4, 6}, {Keys::DOWN}}, {{2, 5, 10}, {Keys::DOWN, Keys::RIGHT}}};
    for (const auto& [left, keys] : CASES) {
        for (size_t i = 0; i < wares.size(); ++i) wares[i]->sold = !left.contains(i);
        driver.pointAt(5, 5);
        press(Keys::UP); // brings the focus
        EXPECT_TRUE(wares[*left.begin()]->hitbox().hovered);
        for (const int key : keys) press(key);
        press({Keys::TAB, Keys::UP, Keys::TAB}); // in the top panel arrows move nothing on the stall
        EXPECT_TRUE(wares[*left.rbegin()]->hitbox().hovered);
    }
}

} // namespace
