#include "game/actions/common/DamageActions.h"
#include "game/cards/DamageInfo.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/monsters/MonsterGroup.h"
#include "game/monsters/MonsterHelper.h"
#include "game/monsters/MonsterLibrary.h"
#include "game/powers/AbstractPower.h"
#include "game/random/Random.h"
#include "support/Fight.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace quillmarn;
using support::Fight;
using testing::ElementsAre;

static constexpr PowerRow OURS{.id = "Ours", .icon = "strength"}; // of powers that only tests have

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

TEST(MonstersInFights, ChooseByRollAndByWhatTheyDidBefore) {
    struct Case {
        const char* monster;
        std::vector<int8_t> past;
        int roll, next;
    };
    const Case CASES[] = {
        {"JawWorm", {}, 99, 1},        {"JawWorm, hard", {}, 10, 1}, {"JawWorm, hard", {}, 60, 2},
        {"JawWorm, hard", {3}, 25, 3}, {"Cultist", {}, 50, 3},       {"FungiBeast", {1, 1}, 10, 2},
        {"FungiBeast", {2, 1}, 59, 1}, {"FungiBeast", {2}, 80, 1},   {"FungiBeast", {1}, 60, 2},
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
        worm.chooseMove(2); // it bellows
        const int bite = worm.moveDamage[0]->base;
        fight.endTurn();
        return std::tuple(bite, worm.powerAmount("Strength"), worm.block);
    };
    EXPECT_EQ(damageAndStrength(0), std::tuple(11, 3, 6));
    EXPECT_EQ(damageAndStrength(2), std::tuple(12, 4, 6));
    EXPECT_EQ(damageAndStrength(17), std::tuple(12, 5, 9));
}

TEST(MonstersInFights, WhoNobodySawPlanActsAllTheSame) {
    Fight fight;
    fight.monster().plannedMove.reset();
    fight.monster().intent = Intent::DEBUG;
    fight.endTurn();
    EXPECT_EQ(fight.monster().pastMoves.size(), 3u); // at the start, in its turn, for the next one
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

// It dies of its own attack, before the next one's turn.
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
    EXPECT_EQ(player.maxHp - player.currentHp, 6 + 9); // the second finds it vulnerable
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

TEST(MonstersInFights, EveryEncounterCanBeFought) {
    for (const std::string& key : MonsterHelper::allKeys()) {
        SCOPED_TRACE(key);
        Fight fight{.monsters = key, .ascension = 17};
        fight.player().currentHp = fight.player().maxHp = 900;
        EXPECT_FALSE(MonsterHelper::encounterDisplayName(key).empty());
        for (const auto& monster : fight.room().monsters->monsters) EXPECT_NE(monster->intent, Intent::DEBUG);
        fight.endTurn();
        fight.endTurn();
        EXPECT_EQ(fight.room().phase, RoomPhase::COMBAT);
    }
}
