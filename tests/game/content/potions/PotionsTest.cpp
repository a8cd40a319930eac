#include "game/QuillmarnGame.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "support/FightScript.h"
#include "support/RandomMoves.h"

#include <gmock/gmock.h>

using namespace quillmarn;
using namespace support;

TEST(Potions, EachHasItsTextsAndTellsItsPotency) {
    const Fight fight;
    const auto ids = PotionHelper::buildPotionIdList(PlayerClass::NONE, true);
    EXPECT_EQ(std::set(ids.begin(), ids.end()).size(), ids.size());
    for (const std::string& id : ids) {
        SCOPED_TRACE(id);
        const auto potion = PotionHelper::potionById(id);
        EXPECT_EQ(potion->potionId, id);
        for (const PowerTip& tip : potion->tips)
            for (const std::string& text : {tip.header, tip.body})
                EXPECT_TRUE(!text.empty() && text.find("MISSING") == text.npos) << text;
        if (potion->potency > 1 && id != "Ambrosia" && id != "EntropicBrew") {
            EXPECT_NE(potion->description.find("#b" + std::to_string(potion->potency)), std::string::npos);
        }
        EXPECT_GT(potion->liquidColor.a + potion->spotsColor.a, 0);
    }
}

TEST(Potions, TheRunHasTheCharactersOwnFirst) {
    const Fight fight;
    PotionHelper::initForClass(PlayerClass::ZEZAZUZI);
    EXPECT_EQ(PotionHelper::potions.front(), "BloodPotion");
    EXPECT_EQ(PotionHelper::potions.back(), "EntropicBrew");
    PotionHelper::initForClass(PlayerClass::DEFECT);
    EXPECT_EQ(std::ranges::count(PotionHelper::potions, "BloodPotion"), 0);
    EXPECT_FALSE(PotionHelper::potionById("Potion Slot"));
    EXPECT_EQ(PotionHelper::potionById("Nobody's")->potionId, "Fire Potion");
}

TEST(Potions, DoWhatTheySay) {
    Fight fight;
    AbstractPlayer& player = fight.player();
    const auto use = [&](const char* id, AbstractCreature* target = nullptr) {
        const auto potion = PotionHelper::potionById(id);
        EXPECT_TRUE(potion->isUsableNow());
        potion->applyPotionEffect(target);
        fight.settle();
    };
    const int energy = fight.energy(), cards = player.hand.cardCount(), hp = fight.monster().currentHp;
    use("Block Potion");
    EXPECT_EQ(player.block, 12);
    use("Energy Potion");
    EXPECT_EQ(fight.energy(), energy + 2);
    use("Swift Potion");
    EXPECT_EQ(player.hand.cardCount(), cards + 3);
    use("Fire Potion", &fight.monster());
    EXPECT_EQ(fight.monster().currentHp, hp - 20);
    use("Explosive Potion");
    EXPECT_EQ(fight.monster().currentHp, hp - 30);

    player.currentHp = 10;
    player.maxHp = 79;
    use("BloodPotion");
    EXPECT_EQ(player.currentHp, 25) << "20% of 79, rounded down";

    player.relics.push_back(RelicLibrary::relicById("SacredBark")->createCopy());
    EXPECT_EQ(PotionHelper::potionById("Block Potion")->potency, 24);
}

TEST(Potions, FillTheBeltFromTheLeft) {
    const Fight fight;
    AbstractPlayer& player = fight.player();
    ASSERT_EQ(player.potionSlots(), 3);
    const Ref<AbstractPotion> second = PotionHelper::potionById("Fire Potion");
    EXPECT_TRUE(player.addPotionToBelt(PotionHelper::potionById("Block Potion")));
    EXPECT_TRUE(player.addPotionToBelt(second));
    EXPECT_EQ(second->slot, 1);
    player.emptyPotionSlot(player.potions[0].get());
    EXPECT_TRUE(player.addPotionToBelt(PotionHelper::potionById("Swift Potion")));
    EXPECT_EQ(player.potions[0]->potionId, "Swift Potion");
    EXPECT_TRUE(player.addPotionToBelt(PotionHelper::potionById("Swift Potion")));
    EXPECT_FALSE(player.addPotionToBelt(PotionHelper::potionById("Swift Potion")));
}

TEST(Potions, EachIsUsedInAFightAndThreeOutsideOne) {
    Names usableOutside;
    for (const std::string& id : PotionHelper::buildPotionIdList(PlayerClass::NONE, true)) {
        SCOPED_TRACE(id);
        Fight fight{.character = PlayerClass::DEFECT, .relics = {"SacredBark"}, .frameLength = 0.1f};
        const auto potion = PotionHelper::potionById(id);
        EXPECT_EQ(potion->isUsableNow(), id != "FairyPotion");
        potion->applyPotionEffect(&fight.monster());
        RandomMoves hands(1);
        fight.player().currentHp = fight.player().maxHp = 900;
        for (int frame = 0; frame < 20000 && hands.update(); ++frame) fight.frames();
        ASSERT_TRUE(fight.room().battleOver);
        fight.frames(30);
        if (!potion->isUsableNow()) continue;
        usableOutside.push_back(id);
        potion->applyPotionEffect(nullptr);
        fight.frames(5);
    }
    EXPECT_EQ(usableOutside, (Names{"BloodPotion", "Fruit Juice", "EntropicBrew"}));
}

TEST(Potions, WorkOnCardsStancesAndOrbs) {
    struct Case {
        const char* steps;
        Names facts;
    };
    for (const auto& [steps, facts] : std::initializer_list<Case>{
             {"!StancePotion, >Wrath, Strike_R", {"dealt 12"}},
             {"!Ambrosia, Strike_R", {"dealt 18", "energy 5"}},
             {"!DuplicationPotion, Strike_R, Strike_R", {"dealt 18"}},
             {"Bash, !Explosive Potion, !Explosive Potion, !LiquidMemories, Bash", {"dealt 40", "energy 1"}},
             {"!BlessingOfTheForge", {"hand Strike_R+1 Strike_R+1 Bash+1"}},
             {"!ElixirPotion, >Strike_R>Bash", {"hand Strike_R"}},
             {"!DistilledChaos", {"block 15", "energy 3"}},
             {"!PotionOfCapacity, !EssenceOfDarkness", {"orbs Dark Dark"}},
             {"!CultistPotion, end, end", {"Strength 2"}}}) {
        Fight fight{.hand = {"Strike_R", "Strike_R", "Bash"}, .deck = Names(4, "Defend_R")};
        EXPECT_THAT(playScript(fight, steps), testing::IsSupersetOf(facts)) << steps;
    }
}

TEST(Potions, SmokeEndsAFightOnceAndNeverOneWithABoss) {
    {
        const Fight fight{.monsters = "Slime Boss"};
        EXPECT_FALSE(PotionHelper::potionById("SmokeBomb")->isUsableNow());
    }
    Fight fight{.hand = {"Strike_R"}};
    const auto bomb = PotionHelper::potionById("SmokeBomb");
    fight.player().currentHp = 50;
    fight.monster().currentHp = 1;
    bomb->applyPotionEffect(nullptr);
    EXPECT_FALSE(bomb->isUsableNow());
    fight.play("Strike_R");
    fight.frames(300);
    EXPECT_TRUE(fight.room().playerEscaped && fight.room().battleOver);
    EXPECT_EQ(fight.player().currentHp, 56) << "the embers heal once";
    EXPECT_EQ(QuillmarnGame::monstersSlain, 0);
}

TEST(Potions, WhatIsForThisTurnIsNotLostBehindItsEnd) {
    Fight fight;
    AbstractDungeon::overlayMenu->endTurnButton->pressEndTurn(true);
    fight.frames(20);
    ASSERT_FALSE(fight.actions().turnHasEnded);
    Names refused;
    for (const std::string& id : PotionHelper::buildPotionIdList(PlayerClass::NONE, true))
        if (!PotionHelper::potionById(id)->isUsableNow()) refused.push_back(id);
    EXPECT_THAT(refused, testing::UnorderedElementsAre("Ambrosia", "BlessingOfTheForge", "DistilledChaos",
                                                       "DuplicationPotion", "ElixirPotion", "Energy Potion",
                                                       "FairyPotion", "GamblersBrew"));
}

TEST(Potions, TheDregsWaitForAHandThatIsStillDrawn) {
    Fight fight{.hand = {"Strike_R"}, .deck = {"Defend_R", "Bash"}};
    fight.play("Strike_R");
    queueLast<DrawCardAction>(&fight.player(), 1);
    PotionHelper::potionById("GamblersBrew")->applyPotionEffect(nullptr);
    fight.settle();
    fight.choose({"Defend_R"});
    EXPECT_THAT(fight.player().hand.idList(), testing::ElementsAre("Bash"));
}

TEST(Potions, TheBrewFillsTheBeltWhileTheLastMonsterFalls) {
    for (const bool hasFallen : {true, false}) { // if not, the last blow is still on its way
        Fight fight{.hand = {"Strike_R"}};
        fight.monster().currentHp = 1;
        fight.actions().enqueueCardPlay({fight.player().hand.topCard(), &fight.monster()});
        while (hasFallen && fight.monster().currentHp > 0) fight.frames();
        fight.frames(3);
        ASSERT_EQ(fight.monster().currentHp == 0, hasFallen);
        PotionHelper::potionById("EntropicBrew")->applyPotionEffect(nullptr);
        fight.frames(300);
        EXPECT_FALSE(fight.player().holdsPotion("Potion Slot")) << hasFallen;
    }
}
