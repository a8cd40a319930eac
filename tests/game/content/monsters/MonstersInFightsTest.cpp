#include "game/base/core/Random.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/monsters/MonsterLibrary.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/rewards/RewardItem.h"
#include "support/Fight.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <tuple>

using namespace quillmarn;
using support::Fight;
using testing::ElementsAre;

// The row of the powers that only these tests have.
static constexpr PowerRow OURS{.id = "Ours", .icon = "strength"};

TEST(MonstersInFights, TheSeedDecidesWhatTheyDo) {
    Fight fight;
    AbstractDungeon::monsterHpRng = std::make_unique<Random>(1);
    AbstractDungeon::aiRng = std::make_unique<Random>(1);
    const auto worm = MonsterLibrary::build("JawWorm", 0, 25);
    EXPECT_EQ(worm->maxHp, 40);
    for (int i = 0; i < 16; ++i) worm->drawNextMove();
    EXPECT_THAT(worm->pastMoves, ElementsAre(1, 3, 3, 1, 3, 2, 1, 2, 1, 3, 1, 3, 1, 2, 1, 2));
    EXPECT_EQ(AbstractDungeon::aiRng->counter, 21);
}

TEST(MonstersInFights, TheSeedDecidesHowHardALouseBites) {
    Fight fight;
    AbstractDungeon::monsterHpRng = std::make_unique<Random>(1);
    AbstractDungeon::aiRng = std::make_unique<Random>(1);
    const Ref<AbstractMonster> lice[] = {MonsterLibrary::build("FuzzyLouseNormal"),
                                         MonsterLibrary::build("FuzzyLouseDefensive")};
    const std::pair<int, int> hpAndBite[] = {{15, 6}, {15, 5}};
    for (int i : {0, 1}) {
        EXPECT_EQ(std::pair(lice[i]->maxHp, lice[i]->moveDamage[0]->base), hpAndBite[i]);
        lice[i]->openingSetup();
    }
    fight.settle();
    EXPECT_EQ(lice[0]->powerAmount("Curl Up"), 4);
    EXPECT_EQ(lice[1]->powerAmount("Curl Up"), 7);
    EXPECT_EQ(AbstractDungeon::monsterHpRng->counter, 6);
    for (int i = 0; i < 8; ++i)
        for (const auto& louse : lice) louse->drawNextMove();
    EXPECT_THAT(lice[0]->pastMoves, ElementsAre(3, 3, 4, 3, 3, 4, 4, 3));
    EXPECT_THAT(lice[1]->pastMoves, ElementsAre(4, 3, 4, 3, 4, 4, 3, 3));
    EXPECT_EQ(AbstractDungeon::aiRng->counter, 16);
}

TEST(MonstersInFights, ChooseByRollAndByWhatTheyDidBefore) {
    struct Case {
        const char* monster;
        std::vector<int8_t> past;
        int roll, next;
    };
    const Case CASES[] = {
        {"JawWorm", {}, 99, 1},
        {"JawWorm, hard", {}, 10, 1},
        {"JawWorm, hard", {}, 60, 2},
        {"JawWorm, hard", {3}, 25, 3},
        {"Cultist", {}, 50, 3},
        {"FungiBeast", {1, 1}, 10, 2},
        {"FungiBeast", {2, 1}, 59, 1},
        {"FungiBeast", {2}, 80, 1},
        {"FungiBeast", {1}, 60, 2},
        {"FuzzyLouseNormal", {4, 4}, 24, 3},
        {"FuzzyLouseNormal", {3, 3}, 25, 4},
        {"AcidSlime_L", {1, 2}, 29, 1},
        {"AcidSlime_M", {1}, 69, 2},
        {"AcidSlime_M", {2, 4}, 70, 4},
        {"SlaverBlue", {1, 1}, 99, 4},
        {"SlaverBlue", {4, 4}, 0, 1},
        {"SlaverRed", {}, 99, 1},
        {"SpikeSlime_L", {1, 1}, 29, 4},
        {"SpikeSlime_M", {4, 4}, 30, 1},
        {"SpikeSlime_S", {1, 1, 1}, 0, 1},
    };
    Fight fight;
    for (const Case& it : CASES) {
        const auto monster = MonsterLibrary::build(it.monster);
        monster->pastMoves = it.past;
        monster->pickMove(it.roll);
        EXPECT_EQ(monster->plannedMove->moveId, it.next) << it.monster << " at " << it.roll;
    }
}

TEST(MonstersInFights, ACultistGrowsFromItsSecondAttackOn) {
    Fight fight;
    AbstractMonster& cultist = fight.monster();
    EXPECT_EQ(cultist.intent, Intent::BUFF);
    std::vector<int> shown;
    for (int round = 0; round < 4; ++round) {
        fight.endTurn();
        shown.push_back(cultist.shownDamage);
    }
    EXPECT_THAT(shown, ElementsAre(6, 9, 12, 15));
    EXPECT_EQ(fight.player().maxHp - fight.player().currentHp, 6 + 9 + 12);
}

TEST(MonstersInFights, HarderClimbsMakeThemHarder) {
    const auto damageAndStrength = [](int ascension) {
        Fight fight{.monsters = "Jaw Worm", .ascension = ascension};
        AbstractMonster& worm = fight.monster();
        worm.chooseMove(2); // the worm bellows
        const int bite = worm.moveDamage[0]->base;
        fight.endTurn();
        return std::tuple(bite, worm.powerAmount("Strength"), worm.block);
    };
    EXPECT_EQ(damageAndStrength(0), std::tuple(11, 3, 6));
    EXPECT_EQ(damageAndStrength(2), std::tuple(12, 4, 6));
    EXPECT_EQ(damageAndStrength(17), std::tuple(12, 5, 9));
}

TEST(MonstersInFights, ALouseCurlsUpOnce) {
    Fight fight{.hand = {"Twin Strike", "Strike_R"}, .monsters = "2 Louse"};
    AbstractMonster& louse = fight.monster();
    const int curl = louse.powerAmount("Curl Up"), hp = louse.currentHp;
    EXPECT_GT(curl, 0);
    fight.play("Twin Strike");
    EXPECT_EQ(louse.currentHp, hp - 10); // both hits land before it gains the Block
    EXPECT_EQ(louse.block, louse.dying ? 0 : curl);
    EXPECT_FALSE(louse.holdsPower("Curl Up"));
}

TEST(MonstersInFights, ALargeSlimePartsAtHalfOfItsHp) {
    Fight fight{.hand = {"Strike_R", "Strike_R"}, .monsters = "Large Slime"};
    AbstractMonster& slime = fight.monster();
    slime.maxHp = 69;
    slime.currentHp = 41;
    fight.play("Strike_R");
    EXPECT_NE(slime.intent, Intent::UNKNOWN) << "35 of 69";
    fight.play("Strike_R");
    EXPECT_EQ(slime.intent, Intent::UNKNOWN);
    fight.endTurn();
    const auto& all = fight.room().monsters->monsters;
    ASSERT_EQ(all.size(), 3u);
    EXPECT_FALSE(fight.room().battleOver);
    EXPECT_EQ(all[1], &slime); // the slime lies between its halves
    for (int i : {0, 2}) {
        EXPECT_EQ(std::pair(all[i]->currentHp, all[i]->maxHp), std::pair(29, 29));
        EXPECT_NE(all[i]->intent, Intent::DEBUG);
        all[i]->currentHp = 1;
    }
    fight.run<DamageAllEnemiesAction>(&fight.player(), std::vector{1, 1, 1}, DamageType::THORNS,
                                      AttackEffect::NONE);
    EXPECT_TRUE(fight.room().battleOver);
}

TEST(MonstersInFights, AThiefGivesBackWhatItTookOrLeavesWithIt) {
    for (const bool isStopped : {true, false}) {
        Fight fight{.monsters = "Looter"};
        AbstractMonster& looter = fight.monster();
        AbstractPlayer& player = fight.player();
        player.gold = 20; // the thief would take more with two hits
        fight.endTurn();
        EXPECT_EQ(player.gold, 5);
        fight.endTurn();
        EXPECT_EQ(player.gold, 0);
        if (isStopped) fight.run<DamageAction>(&looter, make<DamageInfo>(&player, 99));
        for (int i = 0; i < 3 && !fight.room().battleOver; ++i) fight.endTurn();
        EXPECT_TRUE(fight.room().battleOver);
        EXPECT_EQ(fight.room().thiefEscaped, !isStopped);
        EXPECT_EQ(looter.fled, !isStopped);
        int back = 0;
        for (const auto& reward : fight.room().rewards)
            if (reward->type == RewardType::STOLEN_GOLD) back += reward->goldAmount;
        EXPECT_EQ(back, isStopped ? 20 : 0);
    }
}

TEST(MonstersInFights, AGangProtectsItsOwnAndRunsWhenToldTo) {
    Fight fight{.monsters = "Gremlin Gang"};
    AbstractPlayer& player = fight.player();
    player.currentHp = player.maxHp = 900;
    const Ref<AbstractMonster> wizard = MonsterLibrary::build("GremlinWizard", 0, 0),
                               pan = MonsterLibrary::build("GremlinTsundere", 200, 0);
    fight.room().monsters->monsters = {wizard, pan};
    fight.room().monsters->rollAllMoves();
    std::vector<int> hits;
    for (int round = 0; round < 7; ++round) {
        player.lastDamageTaken = 0;
        fight.endTurn();
        hits.push_back(player.lastDamageTaken);
        EXPECT_EQ(std::pair(wizard->block, pan->block), std::pair(7, 0));
    }
    EXPECT_THAT(hits, ElementsAre(0, 0, 25, 0, 0, 0, 25));
    wizard->startEscape();
    EXPECT_EQ(wizard->intent, Intent::ESCAPE);
    fight.endTurn();
    EXPECT_EQ(pan->block, 7); // the monster guards itself, as nobody else stays
    fight.endTurn();
    EXPECT_TRUE(wizard->fled);
    EXPECT_EQ(pan->intent, Intent::ATTACK);
}

TEST(MonstersInFights, WhoNobodySawPlanActsAllTheSame) {
    Fight fight;
    fight.monster().plannedMove.reset();
    fight.monster().intent = Intent::DEBUG;
    fight.endTurn();
    // A move was chosen at the start, one in the monster's turn and one for the next.
    EXPECT_EQ(fight.monster().pastMoves.size(), 3u);
    EXPECT_EQ(fight.player().maxHp - fight.player().currentHp, 6);
}

// The hooks of a hit, in their order.
TEST(MonstersInFights, AHitAsksEverybodyInOrder) {
    struct Witness final : AbstractPower {
        Witness(AbstractCreature* owner, std::vector<std::string>* log)
            : AbstractPower(OURS, owner, 1), log(log) {}
        int note(const char* hook, int damage) {
            log->push_back((owner->isPlayer ? "player " : "monster ") + std::string(hook));
            return damage;
        }
        int adjustHpLoss(DamageInfo&, int damage) override { return note("adjusts", damage); }
        int limitHpLoss(DamageInfo&, int damage) override { return note("limits", damage); }
        void whenHpLost(DamageInfo&, int damage) override { note("loses", damage); }
        void whenOwnerAttackLands(DamageInfo&, int damage, AbstractCreature&) override {
            note("lands", damage);
        }
        int whenHitBy(DamageInfo&, int damage) override { return note("is hit", damage); }
        std::vector<std::string>* log;
    };
    Fight fight{.hand = {"Strike_R"}};
    std::vector<std::string> log;
    fight.player().powers.push_back(make<Witness>(&fight.player(), &log));
    fight.monster().powers.push_back(make<Witness>(&fight.monster(), &log));
    fight.play("Strike_R");
    EXPECT_THAT(log, ElementsAre("player adjusts", "monster limits", "monster loses", "player lands",
                                 "monster is hit"));
    EXPECT_EQ(fight.monster().lastDamageTaken, 6);
}

TEST(MonstersInFights, SporesReachThePlayerWhileSomebodyIsLeftToUseIt) {
    Fight fight{.hand = {"Strike_R", "Strike_R"}, .monsters = "2 Fungi Beasts"};
    fight.monster(0).currentHp = fight.monster(1).currentHp = 1;
    fight.play("Strike_R", 0);
    EXPECT_TRUE(fight.monster(0).dying);
    EXPECT_EQ(fight.player().powerAmount("Vulnerable"), 2);
    fight.play("Strike_R", 1);
    EXPECT_EQ(fight.player().powerAmount("Vulnerable"), 2);
    EXPECT_TRUE(fight.room().battleOver);
}

// The first monster dies of its own attack, before the second one's turn.
TEST(MonstersInFights, OneThatDiesInTheMonstersTurnLeavesTheOthersTheirs) {
    struct Thorny final : AbstractPower {
        explicit Thorny(AbstractCreature* owner) : AbstractPower(OURS, owner, 1) {}
        int whenHitBy(DamageInfo& info, int damage) override {
            queueFirst<DamageAction>(info.owner, make<DamageInfo>(owner, 5, DamageType::THORNS));
            return damage;
        }
    };
    Fight fight{.monsters = "2 Fungi Beasts"};
    AbstractPlayer& player = fight.player();
    player.powers.push_back(make<Thorny>(&player));
    fight.monster(0).currentHp = 1;
    for (int i : {0, 1}) fight.monster(i).chooseMove(1);
    fight.endTurn();
    EXPECT_TRUE(fight.monster(0).dying);
    EXPECT_EQ(fight.monster(1).lastDamageTaken, 5);
    EXPECT_EQ(player.maxHp - player.currentHp, 6 + 9); // the second attack finds the player Vulnerable
}

TEST(MonstersInFights, RandomPicksDrawOnceOrNotAtAll) {
    Fight fight{.monsters = "2 Fungi Beasts"};
    MonsterGroup& group = *fight.room().monsters;
    Random stream(1);
    AbstractMonster *first = &fight.monster(0), *second = &fight.monster(1);
    EXPECT_EQ(group.randomMonsterSeeded(first, true, stream), second);
    EXPECT_EQ(stream.counter, 1);
    first->dying = true;
    EXPECT_EQ(group.randomMonsterSeeded(nullptr, true, stream), second);
    second->halfDead = true;
    EXPECT_EQ(group.randomMonsterSeeded(nullptr, true, stream), nullptr);
    EXPECT_EQ(stream.counter, 2);
    MonsterGroup alone({Ref<AbstractMonster>(second)});
    EXPECT_EQ(alone.randomMonsterSeeded(second, false, stream), second);
    EXPECT_EQ(stream.counter, 2);
}
