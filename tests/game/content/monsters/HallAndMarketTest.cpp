// The tricks of the first act's elites and bosses, and of everybody in the second.
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterLibrary.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/unlock/UnlockTracker.h"
#include "support/Fight.h"
#include "support/Run.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <tuple>

using namespace quillmarn;
using support::Fight;
using testing::ElementsAre;

namespace {

void hit(Fight& fight, AbstractMonster& monster, int damage) {
    fight.run<DamageAction>(&monster, make<DamageInfo>(&fight.player(), damage));
}

// What the monster shows in so many rounds: "7x6" for an attack, "-" for anything else.
std::string watch(Fight& fight, const AbstractMonster& monster, int rounds) {
    std::string seen;
    for (; rounds > 0; --rounds) {
        seen += !isAttack(monster.intent) ? "-" : std::to_string(monster.shownDamage);
        if (isAttack(monster.intent) && monster.shownHits > 1)
            seen += "x" + std::to_string(monster.shownHits);
        if (rounds > 1) seen += ' ';
        fight.player().currentHp = fight.player().maxHp;
        fight.endTurn();
    }
    return seen;
}

int countCards(const Fight& fight, const std::string& id, bool upgraded = false) {
    const AbstractPlayer& player = fight.player();
    int count = 0;
    for (const CardGroup* pile : {&player.hand, &player.drawPile, &player.discardPile, &player.exhaustPile})
        count += int(std::ranges::count_if(
            pile->cards, [&](const auto& it) { return it->cardId == id && it->upgraded == upgraded; }));
    return count;
}

std::vector<std::string> whoStands(const Fight& fight) {
    std::vector<std::string> ids;
    for (const auto& monster : fight.room().monsters->monsters)
        if (!monster->isGoneFromFight()) ids.push_back(monster->id);
    return ids;
}

} // namespace

TEST(HallAndMarket, KeepToTheirScripts) {
    const struct {
        const char* encounter;
        int ascension, index;
        const char* shown;
    } CASES[] = {
        {"Gremlin Nob", 18, 0, "- 8 24 24 8"},
        {"Lagavulin", 0, 0, "- - - 18 18 - 18 18"},
        {"Lagavulin Event", 3, 0, "- 20 20 -"},
        {"3 Sentries", 0, 0, "- 9 -"},
        {"3 Sentries", 0, 1, "9 - 9"},
        {"Slime Boss", 4, 0, "- - 38 - - 38"},
        {"The Guardian", 0, 0, "- 32 - 7x4 -"},
        {"Dezavuriz", 0, 0, "- 7x6 6 5x2 6 - 7x2 8 4x6 8"},
        {"Spheric Guardian", 0, 0, "- 10 10x2 10 10x2"},
        {"Masked Bandits", 0, 2, "- 9 18 9"},
        {"Masked Bandits", 0, 1, "- 10 15 10"},
        {"Masked Bandits", 17, 1, "- 12 17 17 12"},
        {"Slavers", 18, 1, "7"},
        {"Automaton", 0, 0, "- 7x2 - 10x2 - 51 - 13x2"},
        {"Automaton", 19, 0, "- 8x2 - 12x2 - 58 - 20x2"},
    };
    for (const auto& it : CASES) {
        Fight fight{.monsters = it.encounter, .ascension = it.ascension, .frameLength = 0.2f};
        const std::string shown = it.shown;
        EXPECT_EQ(watch(fight, fight.monster(it.index), int(std::ranges::count(shown, ' ')) + 1), shown)
            << it.encounter;
    }
}

TEST(HallAndMarket, ChooseByRollAndByWhatTheyDidBefore) {
    const struct {
        const char* monster;
        int ascension, roll;
        std::vector<int8_t> moves;
    } CASES[] = {
        {"GremlinNob", 0, 32, {3, 2, 2, 2}},
        {"GremlinNob", 0, 33, {3, 1, 1, 2, 1}},
        {"Champ", 0, 0, {2, 4, 2, 6, 5, 4, 5, 6}},
        {"Champ", 0, 99, {1, 4, 1, 6, 1, 4, 1, 6}},
        {"Champ", 18, 16, {5, 4}},
        {"Champ", 19, 30, {2, 4, 2}},
        {"BronzeOrb", 0, 24, {1, 1, 2, 1}},
        {"BronzeOrb", 0, 70, {3, 2, 2, 1}},
        {"Chosen", 0, 39, {5, 4, 3, 1, 3}},
        {"Chosen", 17, 50, {4, 2, 5, 2}},
        {"Centurion", 0, 64, {1, 1, 3, 1}}, // nobody to guard
        {"Centurion", 0, 65, {3, 3, 1}},
        {"Healer", 0, 39, {3, 3, 1, 3}},
        {"Healer", 0, 40, {1, 1, 3}},
        {"Healer", 17, 40, {1, 3, 1}},
        {"Shelled Parasite", 17, 59, {1, 2, 2, 3}},
        {"Shelled Parasite", 17, 60, {1, 3, 3, 2}},
        {"SnakePlant", 0, 64, {1, 1, 2}},
        {"SnakePlant", 0, 65, {2, 1, 2}},
        {"SnakePlant", 17, 65, {2, 1, 1, 2}},
        {"Snecko", 0, 39, {1, 3, 3, 3}},
        {"Snecko", 0, 40, {1, 2, 2, 3}},
    };
    Fight fight;
    for (const auto& it : CASES) {
        AbstractDungeon::ascensionLevel = it.ascension;
        const auto monster = MonsterLibrary::build(it.monster);
        fight.room().monsters->monsters = {monster};
        for (size_t i = 0; i < it.moves.size(); ++i) monster->pickMove(it.roll);
        EXPECT_EQ(monster->pastMoves, it.moves) << it.monster << " at " << it.roll;
    }
}

TEST(HallAndMarket, SomeDrawTheirHitPointsTwiceOrNotAtAll) {
    Fight fight;
    for (const auto& [id, draws] : {std::pair{"SlaverBoss", 2},
                                    {"BronzeOrb", 2},
                                    {"TorchHead", 2},
                                    {"Champ", 1},
                                    {"SphericGuardian", 0}}) {
        AbstractDungeon::monsterHpRng = std::make_unique<Random>(1);
        MonsterLibrary::build(id);
        EXPECT_EQ(AbstractDungeon::monsterHpRng->counter, draws) << id;
    }
}

TEST(HallAndMarket, ThePorterWakesStunnedOnlyWhenItIsHurt) {
    Fight fight{.monsters = "Lagavulin"};
    AbstractMonster& porter = fight.monster();
    hit(fight, porter, 8);
    EXPECT_EQ(porter.intent, Intent::SLEEP);
    hit(fight, porter, 1);
    EXPECT_EQ(porter.intent, Intent::STUN);
    EXPECT_FALSE(porter.holdsPower("Metallicize"));
    fight.run<ApplyPowerAction>(&fight.player(), &fight.player(),
                                PowerLibrary::build("Artifact", &fight.player(), 1));
    EXPECT_EQ(watch(fight, porter, 4), "- 18 18 -");
    EXPECT_EQ(std::pair(fight.player().powerAmount("Dexterity"), fight.player().powerAmount("Strength")),
              std::pair(0, -1));
}

TEST(HallAndMarket, TheTureenBreaksAtHalfOfItsHp) {
    Fight fight{.monsters = "Slime Boss"};
    AbstractMonster& tureen = fight.monster();
    hit(fight, tureen, 69);
    fight.endTurn();
    EXPECT_EQ(countCards(fight, "Slimed"), 3);
    hit(fight, tureen, 1);
    fight.endTurn();
    EXPECT_THAT(whoStands(fight), ElementsAre("SpikeSlime_L", "AcidSlime_L"));
    EXPECT_EQ(fight.monster(0).maxHp, 70);
    EXPECT_EQ(AbstractDungeon::bossCount, 0);
}

TEST(HallAndMarket, TheRolltopShutsAndOpensLessTouchy) {
    Fight fight{.hand = {"Strike_R"}, .monsters = "The Guardian"};
    AbstractMonster& desk = fight.monster();
    hit(fight, desk, 29);
    EXPECT_EQ(std::pair(desk.powerAmount("Mode Shift"), desk.intent), std::pair(1, Intent::DEFEND));
    hit(fight, desk, 6);
    EXPECT_EQ(std::pair(desk.block, desk.intent), std::pair(20, Intent::BUFF));
    fight.endTurn();
    fight.play("Strike_R");
    EXPECT_EQ(fight.player().lastDamageTaken, 3); // from Sharp Hide
    EXPECT_EQ(watch(fight, desk, 5), "9 8x2 5x4 - 32");
    EXPECT_EQ(desk.powerAmount("Mode Shift"), 40);
    EXPECT_FALSE(desk.holdsPower("Sharp Hide"));
}

TEST(HallAndMarket, TheSixflamesStormMakesAllBurnsWorse) {
    Fight fight{
        .deck = std::vector<std::string>(60, "Defend_R"), .monsters = "Dezavuriz", .frameLength = 0.1f};
    watch(fight, fight.monster(), 8);
    EXPECT_EQ(countCards(fight, "Burn"), 3);
    watch(fight, fight.monster(), 2);
    EXPECT_EQ(std::pair(countCards(fight, "Burn"), countCards(fight, "Burn", true)), std::pair(0, 7));
}

TEST(HallAndMarket, TheAuctioneerRagesBelowHalfPrice) {
    Fight fight{.monsters = "Champ"};
    AbstractMonster& champ = fight.monster();
    champ.currentHp = 210;
    champ.pickMove(99);
    EXPECT_NE(champ.plannedMove->moveId, 7);
    champ.currentHp = 209;
    champ.pickMove(99);
    fight.run<ApplyPowerAction>(&champ, &fight.player(), PowerLibrary::build("Weakened", &champ, 9));
    fight.endTurn();
    EXPECT_FALSE(champ.holdsPower("Weakened"));
    EXPECT_EQ(watch(fight, champ, 1), "16x2");
    watch(fight, champ, 2);
    EXPECT_EQ(champ.shownHits, 2);
}

TEST(HallAndMarket, APanKeepsTheRarestCardUntilItBreaks) {
    Fight fight{
        .hand = {"Strike_R"}, .deck = std::vector<std::string>(20, "Defend_R"), .monsters = "Automaton"};
    fight.endTurn();
    ASSERT_THAT(whoStands(fight), ElementsAre("BronzeOrb", "BronzeAutomaton", "BronzeOrb"));
    fight.player().drawPile.putAtBottom(fight.card("Anger"));
    fight.monster(0).chooseMove(3);
    fight.monster(2).chooseMove(2);
    fight.endTurn();
    EXPECT_EQ(countCards(fight, "Anger"), 0);
    EXPECT_EQ(fight.monster(1).block, 12);
    EXPECT_THAT(fight.monster(0).findPower("Stasis")->description, testing::Not(testing::HasSubstr("{")));
    hit(fight, fight.monster(0), 99);
    EXPECT_EQ(fight.player().hand.topCard()->cardId, "Anger");
    hit(fight, fight.monster(1), 999);
    EXPECT_TRUE(fight.room().battleOver);
    EXPECT_EQ(AbstractDungeon::bossCount, 1);
}

TEST(HallAndMarket, TheMatchsellerReplacesOnlyWhatWentOutAndCursesOnce) {
    Fight fight{.monsters = "Collector", .frameLength = 0.1f};
    AbstractMonster& seller = fight.monster();
    fight.endTurn();
    const float place = fight.monster(0).drawX;
    hit(fight, fight.monster(0), 99);
    seller.pickMove(25);
    fight.endTurn();
    EXPECT_THAT(whoStands(fight), ElementsAre("TorchHead", "TorchHead", "DovIdediduvi"));
    EXPECT_EQ(std::pair(fight.monster(0).drawX, fight.monster(0).dying), std::pair(place, false));
    watch(fight, seller, 1);
    EXPECT_EQ(seller.intent, Intent::STRONG_DEBUFF);
    watch(fight, seller, 1);
    for (const char* debuff : {"Weakened", "Vulnerable", "Frail"})
        EXPECT_EQ(fight.player().powerAmount(debuff), 3);
    watch(fight, seller, 4);
    EXPECT_EQ(std::ranges::count(seller.pastMoves, 4), 1);
}

TEST(HallAndMarket, TheHeadBroomRingsForTwoAndWithoutHerTheyRun) {
    Fight fight{.monsters = "Gremlin Leader"};
    AbstractMonster& broom = fight.monster(2);
    hit(fight, fight.monster(0), 99);
    broom.pickMove(49);
    const int hp = fight.player().currentHp;
    fight.monster(1).startEscape();
    fight.endTurn();
    EXPECT_EQ(fight.player().currentHp, hp); // the new monsters wait a round
    ASSERT_EQ(whoStands(fight).size(), 3u);
    EXPECT_TRUE(fight.monster(0).holdsPower("Minion"));
    EXPECT_EQ(fight.monster(0).animOffsetY, 0);
    EXPECT_LT(fight.monster(0).drawX, fight.monster(1).drawX);
    hit(fight, broom, 999);
    EXPECT_TRUE(fight.room().battleOver);
    EXPECT_TRUE(fight.monster(0).fled);
}

TEST(HallAndMarket, EveryStitchThatHurtsLeavesAWound) {
    Fight fight{.monsters = "Book of Stabbing", .ascension = 18};
    const auto mantis = MonsterLibrary::build("BookOfStabbing");
    std::vector<int> stabs;
    for (int i = 0; i < 4; ++i) mantis->pickMove(15), stabs.push_back(mantis->plannedMove->hits);
    EXPECT_THAT(stabs, ElementsAre(2, 3, 1, 5));
    fight.monster().pickMove(99);
    fight.monster().buildIntent();
    const int hits = fight.monster().shownHits;
    fight.player().block = 7;
    fight.endTurn();
    EXPECT_EQ(countCards(fight, "Wound"), hits - 1);
}

TEST(HallAndMarket, AMothFallsAtTheThirdHitOfATurnAndFliesAgain) {
    Fight fight{.hand = {"Strike_R"}, .monsters = "Chosen and Byrds"};
    AbstractMonster& moth = fight.monster();
    fight.play("Strike_R");
    EXPECT_EQ(moth.lastDamageTaken, 3);
    fight.endTurn();
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(moth.powerAmount("Flight"), 3 - i);
        hit(fight, moth, 1);
    }
    for (const Intent intent : {Intent::STUN, Intent::ATTACK, Intent::UNKNOWN}) {
        EXPECT_EQ(moth.intent, intent);
        EXPECT_FALSE(moth.holdsPower("Flight"));
        watch(fight, moth, 1);
    }
    EXPECT_EQ(moth.powerAmount("Flight"), 3);
}

TEST(HallAndMarket, BentPipeGetsHarderUntilTheRoundIsOver) {
    Fight fight{.monsters = "Snake Plant"};
    AbstractMonster& taps = fight.monster();
    for (const int block : {3, 4, 5}) {
        hit(fight, taps, taps.block + 1);
        EXPECT_EQ(taps.block, block);
    }
    hit(fight, taps, 5); // the monster's Block takes it all
    EXPECT_EQ(taps.powerAmount("Malleable"), 6);
    fight.endTurn();
    EXPECT_EQ(taps.powerAmount("Malleable"), 3);
}

TEST(HallAndMarket, TheToadFeedsOnWhatGetsThroughAndIsStunnedWithoutItsBucket) {
    Fight fight{.monsters = "Shell Parasite"};
    AbstractMonster& toad = fight.monster();
    toad.currentHp = 40;
    toad.chooseMove(3);
    fight.player().block = 4;
    fight.endTurn();
    EXPECT_EQ(toad.currentHp, 46);
    for (int i = 0; i < 14; ++i) hit(fight, toad, toad.block + 1);
    EXPECT_EQ(toad.intent, Intent::STUN);
}

TEST(HallAndMarket, TheDoctorHealsAllOnceEnoughIsMissing) {
    Fight fight{.monsters = "Centurion and Healer"};
    AbstractMonster &newt = fight.monster(0), &doctor = fight.monster(1);
    newt.currentHp -= 15;
    doctor.pickMove(0);
    EXPECT_EQ(doctor.plannedMove->moveId, 3);
    doctor.currentHp -= 1;
    doctor.pickMove(0);
    newt.pickMove(65);
    fight.endTurn();
    EXPECT_EQ(std::tuple(newt.currentHp, doctor.currentHp, doctor.block),
              std::tuple(newt.maxHp, doctor.maxHp, 15));
}

// The Slime Boss splits first, and the last slime to fall counts as the boss.
TEST(HallAndMarket, ABossIsSeenAndCountsOnceWithItsAchievement) {
    const struct {
        const char *encounter, *key, *achievement;
    } BOSSES[] = {{"Slime Boss", "SLIME", "SLIME_BOSS"},    {"The Guardian", "GUARDIAN", "GUARDIAN"},
                  {"Dezavuriz", "GHOST", "GHOST_GUARDIAN"}, {"Champ", "CHAMP", "CHAMP"},
                  {"Automaton", "AUTOMATON", "AUTOMATON"},  {"Collector", "COLLECTOR", "COLLECTOR"},
                  {"Time Eater", "WIZARD", "TIME_EATER"},   {"Donu and Deca", "DONUT", "SHAPES"}};
    for (const auto& [encounter, key, achievement] : BOSSES) {
        SCOPED_TRACE(encounter);
        support::Run run{.frameLength = 0.1f};
        Settings::seedSet = false; // a typed seed earns nothing
        AbstractDungeon::bossKey = encounter;
        run.enter(make<MonsterRoomBoss>());
        EXPECT_TRUE(UnlockTracker::bossWasSeen(key));
        AbstractMonster& boss = *run.room().monsters->monsters[0];
        queueLast<DamageAction>(&boss, make<DamageInfo>(&run.player(), boss.maxHp / 2));
        run.settle();
        boss.performTurn();
        run.settle();
        EXPECT_FALSE(UnlockTracker::hasAchievement(achievement));
        for (const auto& monster : run.room().monsters->monsters)
            queueLast<DamageAction>(monster.get(), make<DamageInfo>(&run.player(), 999));
        EXPECT_TRUE(run.framesUntil([&] { return run.room().battleOver; }));
        EXPECT_EQ(AbstractDungeon::bossCount, 1);
        EXPECT_TRUE(UnlockTracker::hasAchievement(achievement));
    }
}
