#include "engine/Input_Keys.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/TipTracker.h"
#include "game/content/actions/ChoiceActions.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/rewards/BossRelicSelectScreen.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"
#include "game/run/screens/views/MasterDeckViewScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "support/FightTable.h"
#include "support/Run.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using engine::Input_Keys;
using support::FightTable;
using enum CurrentScreen;
using Dungeon = AbstractDungeon;

namespace {

constexpr FightTable::Point PROCEED{1670, 320}, CONFIRM{1770, 188}, BACK{150, 188}, SKIP{960, 184};

std::string kindsOf(const std::vector<Ref<RewardItem>>& rewards) {
    std::string text;
    for (const auto& reward : rewards) text += nameOf(reward->type) + std::string(" ");
    return text;
}

struct Rewards : testing::Test {
    FightTable table{{"Strike_R"}};
    AbstractPlayer& player = table.fight.player();
    CombatRewardScreen& list = *Dungeon::combatRewardScreen;
    CardRewardScreen& choice = *Dungeon::cardRewardScreen;
    MetricData& record = *QuillmarnGame::metricData;

    ~Rewards() override { Settings::isFinalActAvailable = Settings::hasSapphireKey = false; }

    void win() {
        AbstractRoom::potionChanceBonus = -100;
        table.fight.monster().currentHp = 1;
        table.fight.play("Strike_R");
        for (int i = 0; i < 3; ++i) table.rest();
        ASSERT_EQ(Dungeon::screen, COMBAT_REWARD);
    }
    template <class Room> Room& enter() {
        const auto node = make<MapRoomNode>(0, 1);
        node->assignRoom(make<Room>());
        Dungeon::enterRoom(node);
        table.rest();
        return static_cast<Room&>(table.fight.room());
    }
    void tap(const Hitbox& box) { table.tap({box.cX, box.cY}); }
    void tap(RewardType type) {
        const auto row = std::ranges::find(list.rewards, type, &RewardItem::type);
        ASSERT_NE(row, list.rewards.end()) << nameOf(type);
        tap((*row)->hitbox);
    }
};

TEST_F(Rewards, WhatWasTakenDoesNotComeBackAndCardsAreRolledOnce) {
    win();
    ASSERT_EQ(kindsOf(list.rewards), "GOLD CARD ");
    const int goldAfter = player.gold + list.rewards[0]->goldAmount, deckSize = player.masterDeck.cardCount();
    const auto offer = list.rewards[1]->cards;
    tap(RewardType::GOLD);
    tap(RewardType::CARD);
    EXPECT_EQ(Dungeon::screen, CARD_REWARD);
    table.tap(SKIP);
    for (int i = 0; i < 2; ++i) {
        table.tap(PROCEED);
        EXPECT_EQ(Dungeon::screen, MAP);
        table.tap(BACK);
    }
    EXPECT_EQ(record.card_choices.size(), 1u);
    list.openLabelled("A relic asks");
    table.rest();
    ASSERT_EQ(kindsOf(list.rewards), "CARD ");
    EXPECT_EQ(player.gold, goldAfter);

    tap(RewardType::CARD);
    ASSERT_EQ(choice.cards, offer);
    table.tap(FightTable::middle(*offer[0]));
    table.tap(FightTable::middle(*offer[2]));
    EXPECT_EQ(player.masterDeck.cardCount(), deckSize) << "a finger only selects";
    table.tap(CONFIRM);
    EXPECT_EQ(player.masterDeck.topCard(), offer[2]);
    EXPECT_EQ(Dungeon::screen, COMBAT_REWARD);
    EXPECT_TRUE(list.rewards.empty());
    ASSERT_EQ(record.card_choices.size(), 1u) << "it was not skipped after all";
    EXPECT_EQ(compat::JSONWriter::toJson(record.card_choices[0]["picked"]), '"' + offer[2]->cardId + '"');
    table.press(Input_Keys::ENTER); // leads on, as there is nothing left to choose
    EXPECT_EQ(Dungeon::screen, MAP);
}

TEST_F(Rewards, ALookAtTheDeckJustBeforeThemBringsNoPanelOfTheFightBack) {
    table.fight.monster().currentHp = 1;
    Dungeon::actionManager->enqueueCardPlay({player.hand.cards[0].get(), &table.fight.monster()});
    for (int frame = 0; frame < 600 && !table.fight.room().battleOver; ++frame) table.fight.frames();
    ASSERT_EQ(table.fight.room().phase, RoomPhase::COMBAT);
    Dungeon::deckViewScreen->open();
    Dungeon::closeCurrentScreen();
    table.rest();
    ASSERT_EQ(Dungeon::screen, COMBAT_REWARD);
    EXPECT_FALSE(Dungeon::overlayMenu->combatPanelsShown);
}

TEST_F(Rewards, AChoiceThatOutlastsTheFightBringsNothingOfItBack) {
    player.hand.putOnTop(CardLibrary::newCardCopy("Defend_R"));
    player.hand.layoutHand();
    queueLast<ArmamentsAction>(false);
    table.rest();
    const Ref<AbstractCard> card = player.hand.topCard();
    table.tap(FightTable::middle(*card));
    ASSERT_FALSE(player.hand.holdsCard(card.get()));
    DamageInfo blast(nullptr, 999); // stands for a potion that was thrown meanwhile
    table.fight.monster().takeHit(blast);
    while (!table.fight.room().battleOver) table.fight.frames();
    const Hitbox& confirm = Dungeon::handCardSelectScreen->confirmButton.hitbox;
    table.tap({confirm.cX, confirm.cY});
    table.rest();
    ASSERT_EQ(Dungeon::screen, COMBAT_REWARD);
    EXPECT_FALSE(Dungeon::overlayMenu->combatPanelsShown);
    EXPECT_LT(card->currentY, 0);
}

TEST_F(Rewards, KeysAloneReachEveryRowOfALongList) {
    for (int i = 0; i < 8; ++i) table.fight.room().addPotionReward(PotionHelper::potionById("Fire Potion"));
    win();
    const auto offer = list.rewards.back()->cards;
    for (int key : {Input_Keys::DOWN, Input_Keys::UP, Input_Keys::ENTER, Input_Keys::ESCAPE})
        table.press(key);
    EXPECT_EQ(Dungeon::screen, COMBAT_REWARD);
    for (int key : {Input_Keys::ENTER, Input_Keys::RIGHT, Input_Keys::ENTER}) table.press(key);
    EXPECT_EQ(player.masterDeck.topCard(), offer[1]);

    table.press(Input_Keys::DOWN);
    for (int i = 0; i < 4; ++i) table.press(Input_Keys::ENTER);
    EXPECT_EQ(list.rewards.size(), 6u) << "the belt takes three, and the gold is left";
}

TEST_F(Rewards, TipsAndGridsOverTheListLeadBackToIt) {
    table.fight.room().addPotionReward(PotionHelper::potionById("Fire Potion"));
    win();
    for (const char* tip : {"POTION_TIP", "POWER_TIP", "CARD_REWARD_TIP"}) TipTracker::reactivateTip(tip);
    const auto readTip = [&](CurrentScreen next) {
        EXPECT_EQ(Dungeon::screen, FTUE);
        table.press(Input_Keys::ENTER);
        EXPECT_EQ(Dungeon::screen, next);
    };
    tap(RewardType::POTION);
    readTip(COMBAT_REWARD);
    list.rewards.back()->cards[1] = table.fight.card("Inflame");
    tap(RewardType::CARD);
    readTip(CARD_REWARD);
    table.tap(SKIP);
    table.tap(PROCEED);
    readTip(COMBAT_REWARD);
    Dungeon::gridSelectScreen->open({.cards = CardGroup(player.masterDeck, CardGroupType::UNSPECIFIED).cards,
                                     .purpose = CardQuestion::GIFT});
    table.rest();
    table.tap(CONFIRM);
    EXPECT_EQ(player.masterDeck.cardCount(), 2);
    EXPECT_EQ(Dungeon::screen, COMBAT_REWARD);
    EXPECT_EQ(kindsOf(list.rewards), "GOLD CARD ");
}

TEST_F(Rewards, AChestGivesItsRelicOrTheKey) {
    Settings::isFinalActAvailable = true;
    for (const bool takesKey : {false, true}) {
        const size_t relics = player.relics.size();
        tap(enter<TreasureRoom>().chest->hitbox);
        EXPECT_TRUE(kindsOf(list.rewards).ends_with("RELIC SAPPHIRE_KEY "));
        tap(takesKey ? RewardType::SAPPHIRE_KEY : RewardType::RELIC);
        EXPECT_EQ(Settings::hasSapphireKey, takesKey);
        EXPECT_EQ(player.relics.size(), relics + !takesKey);
        EXPECT_TRUE(list.rewards.empty() || kindsOf(list.rewards) == "GOLD ");
    }
}

TEST_F(Rewards, OneNumberDecidesAChestsRelicAndGold) {
    using enum RelicTier;
    for (int seed = 0; seed < 200; ++seed) {
        const int roll = Random(seed).random(0, 99);
        const auto expect = [&]<class Chest>(RelicTier tier, int gold) {
            *Dungeon::treasureRng = Random(seed);
            const auto chest = make<Chest>();
            EXPECT_EQ(std::pair(chest->relicTier, chest->goldAmount), std::pair(tier, gold)) << roll;
        };
        expect.operator()<SmallChest>(roll < 75 ? COMMON : UNCOMMON, roll < 50 ? 25 : 0);
        expect.operator()<MediumChest>(roll < 35 ? COMMON : roll < 85 ? UNCOMMON : RARE, roll < 35 ? 50 : 0);
        expect.operator()<LargeChest>(roll < 75 ? UNCOMMON : RARE, roll < 50 ? 75 : 0);
    }
}

TEST_F(Rewards, RulesOfARunAddToGoldButNotToWhatWasStolenOrLiesInAChest) {
    ModHelper::setMods({"Midas", "MonsterHunter"});
    AbstractRoom& room = table.fight.room();
    room.addGoldReward(7);
    room.addStolenGoldReward(30);
    room.addGoldReward(8);
    const int before = player.gold;
    for (const auto& reward : room.rewards) EXPECT_TRUE(reward->claim());
    EXPECT_EQ(player.gold - before, 15 + 30 + 23 + 30);
    enter<TreasureRoom>();
    EXPECT_EQ(make<RewardItem>(RewardType::GOLD, 25)->bonusGold, 0);
    ModHelper::setMods({});
}

TEST_F(Rewards, ABossChestOffersTheSameUntilOneIsTaken) {
    Dungeon::bossRelicPool = {"DataDisk", "Vajra", "Red Skull"};
    TreasureRoomBoss& room = enter<TreasureRoomBoss>();
    tap(room.chest->hitbox);
    table.tap(BACK);
    EXPECT_FALSE(Dungeon::isScreenUp || room.chest->isOpen);
    tap(room.chest->hitbox);
    tap(Dungeon::bossRelicScreen->offers.at(1).hitbox);
    table.tap(CONFIRM);
    table.rest();
    EXPECT_EQ(player.relics.back()->relicId, "Vajra");
    tap(room.chest->hitbox);
    EXPECT_FALSE(Dungeon::isScreenUp);
    table.tap(PROCEED);
    EXPECT_TRUE(Dungeon::dungeonFinished);
    ASSERT_EQ(record.boss_relics.size(), 1u);
    EXPECT_EQ(compat::JSONWriter::toJson(record.boss_relics[0]["picked"]), "\"Vajra\"");
}

TEST_F(Rewards, ADraftEndsAfterTenCardsAndAFightsChoiceTouchesNoDeck) {
    const int deckSize = player.masterDeck.cardCount();
    CardList picked;
    choice.openChoice({.cards = {table.fight.card("Bash"), table.fight.card("Anger")}},
                      [&](const CardList& chosen) { picked = chosen; });
    table.rest();
    table.tap(SKIP);
    table.tap(FightTable::middle(*choice.cards[1]));
    table.tap(CONFIRM);
    ASSERT_EQ(picked.size(), 1u);
    EXPECT_EQ(picked[0]->cardId, "Anger");

    choice.openDraft();
    for (int picks = 0; Dungeon::isScreenUp && picks < 20; ++picks) choice.take(*choice.cards[0]);
    table.rest();
    EXPECT_EQ(player.masterDeck.cardCount(), deckSize + 10);
}

TEST(SavedRewards, TheKeyAndTheSameCardsAreStillOnOffer) {
    support::Run run{.hasFinalAct = true};
    run.enter(RoomKind::ELITE);
    Dungeon::currMapNode->holdsEmeraldKey = true;
    run.winFight();
    const auto offered = [] {
        std::string text;
        for (const auto& reward : Dungeon::combatRewardScreen->rewards) {
            text += reward->text + ", ";
            for (const auto& card : reward->cards) text += card->cardId + " ";
        }
        return text;
    };
    const std::string before = offered();
    EXPECT_NE(kindsOf(run.room().rewards).find("RELIC EMERALD_KEY"), std::string::npos);
    ASSERT_TRUE(run.reload());
    ASSERT_TRUE(run.framesUntil([] { return Dungeon::screen == COMBAT_REWARD; }));
    EXPECT_EQ(offered(), before);
}

TEST(SavedRewards, WhoFledFindsNoneAndNoneAfterAContinueEither) {
    support::Run run;
    run.enter(RoomKind::MONSTER);
    PotionHelper::potionById("SmokeBomb")->applyPotionEffect(nullptr);
    for (const bool isContinued : {false, true}) {
        ASSERT_TRUE(!isContinued || run.reload());
        ASSERT_TRUE(run.framesUntil([] { return Dungeon::screen == COMBAT_REWARD; }));
        EXPECT_EQ(kindsOf(Dungeon::combatRewardScreen->rewards), "") << isContinued;
    }
}

} // namespace
