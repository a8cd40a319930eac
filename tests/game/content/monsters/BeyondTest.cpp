// The tricks of those who live in the Root Lofts and on the Last Landing.
#include "game/base/core/Random.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/monsters/MonsterLibrary.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/relics/AbstractRelic.h"
#include "support/Fight.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <tuple>

using namespace quillmarn;
using support::Fight;
using testing::Contains;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {

// A fight with a climber who outlasts everything and whose cards do nothing by themselves.
struct Bout : Fight {
    explicit Bout(const char* encounter, int level = 0)
        : Fight{.deck = std::vector<std::string>(10, "Defend_R"), .monsters = encounter, .ascension = level} {
        player().currentHp = player().maxHp = 9999;
    }

    int strike(int damage, int target = 0) { // returns what the target loses
        const int before = monster(target).currentHp;
        run<DamageAction>(&monster(target), make<DamageInfo>(&player(), damage));
        return before - monster(target).currentHp;
    }
    void give(AbstractCreature& creature, const char* power, int amount) {
        run<ApplyPowerAction>(&creature, &player(), PowerLibrary::build(power, &creature, amount));
    }
    void playFreeCards(int count) {
        for (; count > 0; --count) {
            const Ref<AbstractCard> made = card("Slimed"); // does nothing
            made->costForTurn = 0;
            player().hand.putOnTop(made);
            play("Slimed");
        }
    }
    int round() { // returns what the climber loses
        const int before = player().currentHp;
        endTurn();
        return before - player().currentHp;
    }
    std::vector<int> rounds(int count) {
        std::vector<int> losses;
        while (count-- > 0) losses.push_back(round());
        return losses;
    }
    bool isWon() const { return room().phase != RoomPhase::COMBAT; }
};

std::vector<std::string> powersOn(const AbstractCreature& creature) {
    std::vector<std::string> ids;
    for (const auto& power : creature.powers) ids.push_back(power->id);
    return ids;
}

} // namespace

TEST(RootLofts, TheSeedDecidesWhatEmberPupsHaveAndDo) {
    Bout bout("3 Darklings");
    AbstractDungeon::monsterHpRng = std::make_unique<Random>(42);
    AbstractDungeon::aiRng = std::make_unique<Random>(42);
    auto& pups = bout.room().monsters->monsters;
    std::vector<std::pair<int, int>> hpAndBite;
    for (auto& pup : pups) {
        pup = MonsterLibrary::build("Darkling");
        hpAndBite.emplace_back(pup->maxHp, pup->moveDamage[1]->base);
    }
    EXPECT_THAT(hpAndBite, ElementsAre(std::pair(49, 8), std::pair(48, 10), std::pair(53, 9)));
    for (int i = 0; i < 6; ++i) bout.room().monsters->rollAllMoves();
    EXPECT_THAT(pups[0]->pastMoves, ElementsAre(2, 3, 1, 3, 1, 3));
    EXPECT_THAT(pups[1]->pastMoves, ElementsAre(2, 3, 3, 2, 3, 3));
    EXPECT_THAT(pups[2]->pastMoves, ElementsAre(3, 1, 3, 1, 3, 1));
    EXPECT_EQ(AbstractDungeon::aiRng->counter, 25);
}

TEST(RootLofts, HitPointsTakeSoManyDraws) {
    Fight fight;
    const std::pair<const char*, int> CASES[] = {
        {"Orb Walker", 2}, {"Reptomancer", 2}, {"Dagger", 1}, {"Maw", 0}, {"Transient", 0}};
    for (const auto& [id, draws] : CASES) {
        AbstractDungeon::monsterHpRng = std::make_unique<Random>(42);
        MonsterLibrary::build(id);
        EXPECT_EQ(AbstractDungeon::monsterHpRng->counter, draws) << id;
    }
}

TEST(RootLofts, ChooseByRollAndByWhatTheyDidBefore) {
    struct Case {
        const char* monster;
        std::vector<int8_t> past;
        int roll, next, ascension = 0;
    };
    const Case CASES[] = {
        {"Repulsor", {}, 19, 2},        {"Repulsor", {2}, 19, 1},       {"Spiker", {}, 49, 1},
        {"Spiker", {1}, 49, 2},         {"Orb Walker", {2}, 39, 2},     {"Orb Walker", {2, 2}, 39, 1},
        {"Orb Walker", {1, 1}, 40, 2},  {"Serpent", {}, 49, 1},         {"Serpent", {}, 49, 2, 17},
        {"Serpent", {1, 1}, 0, 2},      {"Serpent", {2}, 50, 3},        {"Nemesis", {}, 0, 2},
        {"Nemesis", {2}, 29, 3},        {"Nemesis", {2}, 64, 2},        {"Nemesis", {2}, 65, 4},
        {"WrithingMass", {}, 0, 1},     {"WrithingMass", {1}, 9, 0},    {"WrithingMass", {1}, 19, 4},
        {"Reptomancer", {2, 2}, 40, 1}, {"Reptomancer", {2}, 66, 3},    {"RazuzuvaZur", {1}, 24, 2},
        {"RazuzuvaZur", {2}, 24, 1},    {"RazuzuvaZur", {1, 1}, 25, 2}, {"TimeEater", {2}, 44, 2},
        {"TimeEater", {2}, 79, 4},      {"TimeEater", {4}, 80, 3},
    };
    Fight fight;
    for (const Case& it : CASES) {
        AbstractDungeon::ascensionLevel = it.ascension;
        const auto monster = MonsterLibrary::build(it.monster);
        monster->pastMoves = it.past;
        monster->pickMove(it.roll);
        EXPECT_EQ(monster->plannedMove->moveId, it.next) << it.monster << " rolls " << it.roll;
    }
}

TEST(RootLofts, EmberPupsLightEachOtherUntilAllAreOut) {
    Bout bout("3 Darklings");
    AbstractMonster& pup = bout.monster();
    bout.give(pup, "Strength", 2);
    bout.strike(99);
    EXPECT_EQ(pup.intent, Intent::UNKNOWN);
    bout.round();
    EXPECT_TRUE(pup.halfDead);
    bout.round();
    EXPECT_EQ(pup.currentHp, pup.maxHp / 2);
    EXPECT_THAT(powersOn(pup), ElementsAre("Life Link"));
    for (int i : {0, 2, 1}) {
        EXPECT_FALSE(bout.isWon());
        bout.strike(99, i);
    }
    EXPECT_TRUE(bout.isWon());
}

TEST(RootLofts, GingerFizzBurstsAfterItsThirdTurn) {
    Bout bout("Cultist");
    auto& fizz = bout.room().monsters->monsters[0] = MonsterLibrary::build("Exploder");
    fizz->drawNextMove();
    fizz->openingSetup();
    bout.settle();
    bout.player().relics.clear(); // nothing heals after the fight
    EXPECT_THAT(bout.rounds(3), ElementsAre(9, 9, 30));
    EXPECT_TRUE(bout.isWon());
}

TEST(RootLofts, TheWalrusHitsHarderEachTurnLessWhatItLostAndRunsDry) {
    Bout bout("Transient");
    bout.player().relics.clear();
    EXPECT_EQ(bout.round(), 30);
    bout.strike(25);
    EXPECT_EQ(bout.monster().shownDamage, 15);
    EXPECT_THAT(bout.rounds(4), ElementsAre(15, 50, 60, 70));
    EXPECT_TRUE(bout.isWon());
}

TEST(RootLofts, TheSnarlChangesItsMindWhenHurtAndItsThreadGoesHomeWithYou) {
    Bout bout("Writhing Mass");
    AbstractMonster& snarl = bout.monster();
    bout.strike(5);
    EXPECT_EQ(snarl.pastMoves.size(), 2u);
    EXPECT_EQ(snarl.intent, snarl.plannedMove->intent);
    bout.strike(3); // the monster's Block takes that
    EXPECT_EQ(snarl.pastMoves.size(), 2u);
    snarl.chooseMove(4);
    bout.round();
    bout.frames(300);
    EXPECT_THAT(bout.player().masterDeck.idListWithUpgrades(), Contains("Parasite").Times(1));
}

TEST(RootLofts, TheTortoiseCountsDownAndThenStrikesHarderUpToALimit) {
    for (const auto& [ascension, counted, first] : {std::tuple(0, 4, 30), {18, 3, 40}}) {
        Bout bout("Giant Head", ascension);
        EXPECT_THAT(bout.rounds(counted), testing::Each(testing::AnyOf(0, 13)));
        for (const int more : {0, 5, 10, 15, 20, 25, 30, 30}) {
            EXPECT_EQ(bout.monster().shownDamage, first + more);
            EXPECT_EQ(bout.round(), first + more);
        }
    }
}

TEST(RootLofts, SmokestackIsOnlySmokeEveryOtherTurn) {
    Bout bout("Nemesis");
    for (const int lost : {20, 1, 20, 1}) {
        EXPECT_EQ(bout.strike(20), lost);
        bout.round();
    }
}

TEST(RootLofts, TheGrinderFillsItsPlacesAndTakesItsKnivesAlong) {
    Bout bout("Reptomancer", 18);
    EXPECT_EQ(bout.round(), 18) << "the new knives wait a turn";
    std::vector<int> places;
    for (const auto& monster : bout.room().monsters->monsters) {
        places.push_back(int(monster->drawX) - 1440);
        if (monster->id == "Dagger") {
            EXPECT_EQ(monster->findPower("Minion")->owner, monster.get());
        }
    }
    EXPECT_THAT(places, ElementsAre(-250, -220, -20, 180, 210));
    bout.round();
    EXPECT_TRUE(bout.monster(1).dying) << "one dive too many";
    EXPECT_FALSE(bout.monster(0).dying);
    bout.strike(999, 2);
    EXPECT_TRUE(bout.isWon());
}

TEST(RootLofts, TheTwiceCrownedReignsTwiceAndItsSnuffersLeaveWithIt) {
    Bout bout("Awakened One", 9);
    AbstractMonster& king = bout.monster(2);
    bout.give(king, "Weakened", 2);
    bout.strike(999, 2);
    EXPECT_THAT(powersOn(king), UnorderedElementsAre("Regenerate", "Strength"));
    EXPECT_EQ(bout.round(), 0);
    EXPECT_EQ(king.currentHp, 320);
    EXPECT_EQ(king.shownDamage, 42);
    EXPECT_EQ(AbstractDungeon::bossCount, 0);
    bout.strike(999, 2);
    EXPECT_TRUE(bout.isWon());
    EXPECT_TRUE(bout.monster(0).fled);
    EXPECT_EQ(AbstractDungeon::bossCount, 1);
}

TEST(RootLofts, WhoGoesOutOnThornsInItsOwnTurnStillLiesThereForOne) {
    Bout bout("Awakened One");
    AbstractMonster& king = bout.monster(2);
    bout.give(bout.player(), "Thorns", 999);
    bout.round();
    EXPECT_TRUE(king.halfDead);
    EXPECT_EQ(king.intent, Intent::UNKNOWN);
    bout.round();
    EXPECT_EQ(king.currentHp, 300);
    EXPECT_FALSE(bout.isWon());
}

TEST(RootLofts, ACardThatWaitsToPlayItselfWhenTheTwiceCrownedGoesOutIsNotLost) {
    support::Fight fight{.hand = {"Defend_R", "Defend_R", "Havoc"},
                         .deck = {"Cleave"},
                         .relics = {"Letter Opener"},
                         .monsters = "Awakened One"};
    fight.monster(2).currentHp = 1;
    for (const char* card : {"Defend_R", "Defend_R", "Havoc"}) fight.play(card);
    EXPECT_TRUE(fight.monster(2).halfDead);
    EXPECT_EQ(fight.monster(0).currentHp, fight.monster(0).maxHp - 5); // Cleave is not played
    EXPECT_EQ(fight.player().exhaustPile.cardCount(), 1);
}

TEST(RootLofts, TheFiredogsTakeTurnsAndAreOneBoss) {
    Bout bout("Donu and Deca");
    EXPECT_THAT(bout.rounds(4), ElementsAre(20, 26, 26, 32));
    EXPECT_EQ(bout.monster(1).block, 16);
    bout.strike(999, 1);
    EXPECT_EQ(AbstractDungeon::bossCount, 0);
    bout.strike(999, 0);
    EXPECT_EQ(AbstractDungeon::bossCount, 1);
}

TEST(RootLofts, TheMaestroEndsTheTurnWithTheTwelfthCard) {
    Bout bout("Time Eater");
    bout.playFreeCards(7);
    bout.round();
    bout.playFreeCards(4);
    EXPECT_EQ(GameActionManager::turn, 2);
    bout.playFreeCards(1);
    EXPECT_EQ(GameActionManager::turn, 3);
    EXPECT_EQ(bout.monster().powerAmount("Strength"), 2);
    EXPECT_EQ(bout.monster().powerAmount("Time Warp"), 0);
}

TEST(RootLofts, TheMaestroStartsAgainFromTheMiddleOnceAndNeverLosesByIt) {
    for (const auto& [hp, healed] : {std::pair(100, 228), {240, 240}}) {
        Bout bout("Time Eater");
        AbstractMonster& maestro = bout.monster();
        maestro.currentHp = 227;
        bout.round();
        ASSERT_EQ(maestro.intent, Intent::BUFF);
        maestro.currentHp = hp;
        bout.give(maestro, "Vulnerable", 5);
        bout.round();
        EXPECT_EQ(maestro.currentHp, healed);
        EXPECT_THAT(powersOn(maestro), ElementsAre("Time Warp"));
        maestro.currentHp = 100;
        bout.round();
        EXPECT_NE(maestro.intent, Intent::BUFF);
    }
}

TEST(LastLanding, TheStokerBehindYouHitsHarderUntilTheOtherFalls) {
    Bout bout("Shield and Spear");
    AbstractMonster& shield = bout.monster();
    bout.rounds(2);
    EXPECT_TRUE(shield.holdsPower("BackAttack"));
    EXPECT_EQ(shield.shownDamage, 51);
    for (const bool facesShield : {true, false}) {
        bout.player().flipX = facesShield; // as aiming a card does
        bout.playFreeCards(1);
        EXPECT_EQ(shield.shownDamage, facesShield ? 34 : 51);
        EXPECT_EQ(shield.holdsPower("BackAttack"), !facesShield);
        EXPECT_EQ(bout.monster(1).holdsPower("BackAttack"), facesShield);
    }
    bout.strike(999, 1);
    EXPECT_TRUE(bout.player().flipX);
    EXPECT_FALSE(bout.player().holdsPower("Surrounded") || shield.holdsPower("BackAttack"));
    EXPECT_EQ(shield.shownDamage, 34);
    bout.round();
    EXPECT_EQ(shield.block, 34);
}

TEST(LastLanding, TheHeartThumpsAtEachCardAndLosesOnlySoMuchATurn) {
    Bout bout("The Heart", 19);
    bout.playFreeCards(3);
    EXPECT_EQ(bout.player().currentHp, 9999 - 6);
    for (const auto& [damage, lost] : {std::pair(150, 150), {80, 50}, {10, 0}})
        EXPECT_EQ(bout.strike(damage), lost);
    bout.round();
    EXPECT_EQ(bout.strike(999), 200);
}

TEST(LastLanding, ABeatenHeartThumpsNoMore) {
    support::Fight fight{.hand = {"Strike_R"}, .monsters = "The Heart"};
    fight.player().currentHp = fight.monster().currentHp = 1;
    fight.play("Strike_R");
    EXPECT_TRUE(fight.monster().dying);
    EXPECT_GT(fight.player().currentHp, 0);
}

TEST(LastLanding, TheHeartWorksInThreesAndItsPressureRises) {
    Bout bout("The Heart");
    AbstractMonster& heart = bout.monster();
    bout.round();
    EXPECT_THAT(powersOn(bout.player()), UnorderedElementsAre("Vulnerable", "Weakened", "Frail"));
    for (CardGroup* pile : {&bout.player().hand, &bout.player().drawPile})
        pile->emptyGroup(); // a Burn among the cards would hurt, too
    EXPECT_THAT(bout.rounds(2), UnorderedElementsAre(60, 36));
    bout.give(heart, "Strength", -3);
    for (const int strength : {2, 4, 6, 18, 70}) {
        ASSERT_EQ(heart.intent, Intent::BUFF);
        bout.rounds(3);
        EXPECT_EQ(heart.powerAmount("Strength"), strength);
    }
    EXPECT_EQ(heart.powerAmount("Artifact"), 2);
    EXPECT_EQ(heart.powerAmount("BeatOfDeath"), 2);
    EXPECT_TRUE(heart.holdsPower("Painful Stabs"));
}
