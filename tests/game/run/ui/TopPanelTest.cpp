#include "game/run/ui/panels/TopPanel.h"
#include "engine/Input_Keys.h"
#include "game/base/core/Settings.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/views/MasterDeckViewScreen.h"
#include "game/run/ui/panels/PotionPopUp.h"
#include "support/FightTable.h"
#include "support/PlayedRoom.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using support::Fight;
using Keys = engine::Input_Keys;

namespace {

void tap(Fight& fight, float x, float y) {
    InputHelper::mX = int(x);
    InputHelper::mY = int(y);
    InputHelper::justClickedLeft = true;
    fight.frames();
    InputHelper::justClickedLeft = false;
    InputHelper::justReleasedClickLeft = true;
    fight.frames();
    InputHelper::justReleasedClickLeft = false;
}

} // namespace

TEST(TopPanel, ABottleIsDrunkThrownOrPouredAway) {
    Fight fight;
    AbstractPlayer& player = fight.player();
    const TopPanel& panel = *AbstractDungeon::topPanel;
    const auto open = [&](const char* id) {
        player.putPotionInSlot(1, PotionHelper::potionById(id));
        const Hitbox& bottle = player.potions[1]->hitbox;
        tap(fight, bottle.cX, bottle.cY);
        EXPECT_TRUE(panel.hasFocus());
    };
    const auto press = [&](float belowTop) { tap(fight, player.potions[1]->posX, 1080 - belowTop); };
    constexpr float USE = 186, DISCARD = 306;

    open("Block Potion");
    press(USE);
    fight.settle();
    EXPECT_EQ(player.block, 12);
    EXPECT_FALSE(player.holdsPotion("Block Potion"));
    EXPECT_FALSE(panel.hasFocus());

    const int hp = fight.monster().currentHp;
    AbstractDungeon::deckViewScreen->open();
    open("Fire Potion");
    press(USE);
    EXPECT_FALSE(panel.potionPopUp->isHidden) << "nobody is in sight";
    AbstractDungeon::closeCurrentScreen();
    press(USE);
    EXPECT_TRUE(panel.hasFocus()) << "it aims";
    EXPECT_TRUE(player.holdsPotion("Fire Potion"));
    tap(fight, fight.monster().hitbox.cX, fight.monster().hitbox.cY);
    fight.frames(60);
    EXPECT_LT(fight.monster().currentHp, hp);
    EXPECT_FALSE(player.holdsPotion("Fire Potion"));

    open("Swift Potion");
    press(DISCARD);
    EXPECT_FALSE(player.holdsPotion("Swift Potion"));
}

TEST(TopPanel, AnotherBottleTakesThePlaceOfTheOneThatAims) {
    Fight fight;
    AbstractPlayer& player = fight.player();
    player.putPotionInSlot(0, PotionHelper::potionById("Fire Potion"));
    player.putPotionInSlot(1, PotionHelper::potionById("Block Potion"));
    const Hitbox& foe = fight.monster().hitbox;
    const int hp = fight.monster().currentHp;
    for (const int slot : {0, 1}) {
        const float x = player.potions[size_t(slot)]->posX;
        tap(fight, x, player.potions[size_t(slot)]->hitbox.cY);
        tap(fight, x, 1080 - 186);
    }
    tap(fight, foe.cX, foe.cY);
    fight.settle();
    EXPECT_EQ(player.block, 12);
    EXPECT_EQ(fight.monster().currentHp, hp);
    EXPECT_TRUE(player.holdsPotion("Fire Potion"));
}

TEST(TopPanel, ABottleThatKeysAimIsNotThrownWhereverTheMouseLies) {
    support::FightTable table({"Defend_R"}, "3 Cultists");
    AbstractPlayer& player = table.fight.player();
    player.putPotionInSlot(0, PotionHelper::potionById("Fire Potion"));
    for (const int key : {Keys::TAB, Keys::ENTER, Keys::ENTER}) table.press(key);
    ASSERT_TRUE(AbstractDungeon::topPanel->potionPopUp->targetMode);
    table.tap(table.monster(2));
    EXPECT_TRUE(player.holdsPotion("Fire Potion"));
    table.tap(table.monster(2)); // by now the arrow leads there
    EXPECT_LT(table.fight.monster(2).currentHp, table.fight.monster(2).maxHp);
}

TEST(TopPanel, NoTurnEndsWhileABottleIsInHand) {
    support::FightTable table({"Defend_R"});
    table.fight.player().putPotionInSlot(0, PotionHelper::potionById("Fire Potion"));
    table.press(Keys::TAB);
    for (const char* stage : {"its menu is open", "it aims"}) {
        table.press(Keys::ENTER), table.press(Keys::E);
        EXPECT_EQ(table.fight.player().hand.cardCount(), 1) << stage;
    }
}

TEST(TopPanel, TheMenuOfABottleClosesLikeAnyOther) {
    Fight fight;
    AbstractPlayer& player = fight.player();
    player.putPotionInSlot(0, PotionHelper::potionById("Block Potion"));
    for (bool* const way : {&InputHelper::justClickedRight, &CInputActionSet::cancel.justPressed}) {
        tap(fight, player.potions[0]->hitbox.cX, player.potions[0]->hitbox.cY);
        EXPECT_TRUE(AbstractDungeon::topPanel->hasFocus());
        *way = true;
        fight.frames();
        *way = false;
        EXPECT_FALSE(AbstractDungeon::topPanel->hasFocus());
    }
    EXPECT_TRUE(player.holdsPotion("Block Potion"));
}

TEST(TopPanel, AnEmptyPageOfRelicsGivesWay) {
    Fight fight;
    AbstractPlayer& player = fight.player();
    while (int(player.relics.size()) <= AbstractRelic::relicsPerPage())
        RelicLibrary::relicById("Vajra")->createCopy()->placeInRelicBar(player, int(player.relics.size()),
                                                                        false);
    AbstractRelic::relicPage = 1;
    AbstractDungeon::topPanel->layoutRelics();
    player.relics.resize(1);
    fight.frames();
    EXPECT_EQ(AbstractRelic::relicPage, 0);
    EXPECT_EQ(player.relics[0]->hitbox.cX, player.relics[0]->currentX);
}

TEST(TopPanel, TheGoldShownFollowsTheGoldThereIs) {
    for (const auto& [gold, shown, framesASecond] : {std::tuple{0, 150, 60}, {999, 0, 60}, {999, 0, 30}}) {
        Fight fight{.frameLength = 1 / float(framesASecond)};
        AbstractPlayer& player = fight.player();
        player.gold = gold;
        player.displayedGold = shown;
        int last = shown;
        for (int frame = 0; frame < 3 * framesASecond; ++frame) {
            fight.frames();
            EXPECT_LE(std::abs(gold - player.displayedGold), std::abs(gold - last)) << "it overshoots";
            last = player.displayedGold;
        }
        EXPECT_EQ(player.displayedGold, gold);
    }
}

TEST(TopPanel, KeysLeaveTheBarWithoutDoingAnythingElse) {
    support::PlayedRoom visit;
    visit.enter(make<ShopRoom>());
    AbstractPlayer& player = *AbstractDungeon::player;
    player.putPotionInSlot(0, PotionHelper::potionById("Block Potion"));
    const std::vector<int> WAYS[] = {{Keys::TAB, Keys::ESCAPE},
                                     {Keys::TAB, Keys::ENTER, Keys::ENTER, Keys::ESCAPE},
                                     {Keys::TAB, Keys::ENTER, Keys::ESCAPE},
                                     {Keys::TAB, Keys::DOWN, Keys::ESCAPE},
                                     {Keys::TAB, Keys::DOWN, Keys::DOWN}};
    for (const CurrentScreen screen : {CurrentScreen::NONE, CurrentScreen::SHOP}) {
        for (const std::vector<int>& way : WAYS) {
            SCOPED_TRACE(testing::PrintToString(way));
            for (const int key : way) visit.press(key);
            ASSERT_EQ(AbstractDungeon::screen, screen);
            EXPECT_FALSE(AbstractDungeon::topPanel->hasFocus() || player.viewingRelics || player.inspectMode);
        }
        if (screen == CurrentScreen::NONE) visit.press(Keys::ENTER); // opens the wares
    }
    EXPECT_TRUE(player.holdsPotion("Block Potion")) << "it cannot be drunk here, and was poured away";
    Settings::isControllerMode = false; // the keys have turned it on, but later tests use the pointer
    Settings::isTouchScreen = true;
}

TEST(TopPanel, TheMenuOfABottleCoversTheRelics) {
    Fight fight;
    AbstractPlayer& player = fight.player();
    player.putPotionInSlot(0, PotionHelper::potionById("Block Potion"));
    const Hitbox& relic = player.relics[0]->hitbox;
    InputHelper::mX = int(relic.cX);
    InputHelper::mY = int(relic.cY);
    fight.frames();
    ASSERT_TRUE(relic.hovered);
    AbstractDungeon::topPanel->potionPopUp->open(player.potions[0]);
    fight.frames();
    EXPECT_FALSE(relic.hovered);
}
