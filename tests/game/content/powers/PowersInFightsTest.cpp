#include "game/base/core/Random.h"
#include "game/content/powers/ArmorPowers.h"
#include "game/content/powers/HindrancePowers.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/HealthPowers.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/relics/AbstractRelic.h"
#include "support/FightScript.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace quillmarn;
using support::Fight;

namespace {

// A relic that does nothing: some powers only ask whether it is there.
struct PlainRelic final : AbstractRelic {
    explicit PlainRelic(const RelicRow& row) : AbstractRelic(row) {}
    Ref<AbstractRelic> createCopy() const override { return nullptr; }
};

template <class Power, class... Args> void give(AbstractCreature& owner, Args... args) {
    owner.addPowerInstance(make<Power>(&owner, args...).get());
    owner.sortPowers();
}

int hit(AbstractCreature& attacker, AbstractCreature& target, int base,
        DamageType type = DamageType::NORMAL) {
    const auto info = make<DamageInfo>(&attacker, base, type);
    info->applyModifiers(attacker, target);
    return info->output;
}

} // namespace

TEST(PowersInFights, ChangeWhatAHitDeals) {
    struct Case {
        const char *what, *relic;
        std::vector<std::pair<const char*, int>> players, monsters;
        int base, byPlayer, byMonster;
    };
    const Case CASES[] = {
        {"strength", "", {{"Strength", 3}}, {}, 6, 9, 6},
        {"strength below zero", "", {{"Strength", -8}}, {}, 5, 0, 5},
        {"weak comes last", "", {{"Weakened", 1}, {"Strength", 3}}, {}, 6, 6, 6},
        {"weak monster", "", {}, {{"Weakened", 1}}, 10, 10, 7},
        {"weaker monster", "Paper Crane", {}, {{"Weakened", 1}}, 10, 10, 6},
        {"vulnerable monster", "", {}, {{"Vulnerable", 2}}, 11, 16, 11},
        {"more vulnerable monster", "Paper Frog", {}, {{"Vulnerable", 2}}, 10, 17, 10},
        {"less vulnerable player", "Odd Mushroom", {{"Vulnerable", 1}}, {}, 10, 10, 12},
        {"slow", "", {}, {{"Slow", 11}}, 30, 62, 30},
        {"slow after three cards", "", {}, {{"Slow", 3}}, 10, 13, 10},
        {"intangible", "", {{"IntangiblePlayer", 1}}, {{"Strength", 3}}, 30, 30, 1},
    };
    for (const Case& it : CASES) {
        SCOPED_TRACE(it.what);
        const RelicRow relic{.id = it.relic, .image = ""};
        Fight fight;
        fight.player().relics.push_back(make<PlainRelic>(relic));
        AbstractPlayer& player = fight.player();
        AbstractMonster& monster = fight.monster();
        monster.powers.clear();
        for (const auto& [owner, powers] :
             {std::pair<AbstractCreature*, decltype(&it.players)>{&player, &it.players},
              {&monster, &it.monsters}}) {
            for (const auto& [id, amount] : *powers)
                owner->addPowerInstance(PowerLibrary::build(id, owner, amount).get());
            owner->sortPowers();
        }
        EXPECT_EQ(hit(player, monster, it.base), it.byPlayer);
        EXPECT_EQ(hit(monster, player, it.base), it.byMonster);
        if (it.players.empty() || it.players[0].first != std::string("IntangiblePlayer")) {
            EXPECT_EQ(hit(player, monster, it.base, DamageType::THORNS), it.base);
        }
    }
}

TEST(PowersInFights, ChangeTheBlockOfCards) {
    Fight fight{.hand = {"Defend_R"}};
    give<FrailPower>(fight.player(), 2);
    give<DexterityPower>(fight.player(), 2);
    fight.play("Defend_R");
    EXPECT_EQ(fight.player().block, 5); // (5 + 2) * 0.75
}

TEST(PowersInFights, ADebuffOfAMonsterLastsThePlayersNextTurn) {
    Fight fight;
    AbstractPlayer& player = fight.player();
    player.currentHp = player.maxHp = 500;
    fight.run<ApplyPowerAction>(&player, &fight.monster(), make<WeakPower>(&player, 1, true));
    fight.run<ApplyPowerAction>(&fight.monster(), &player, make<WeakPower>(&fight.monster(), 2));
    fight.endTurn();
    EXPECT_EQ(player.powerAmount("Weakened"), 1);
    EXPECT_EQ(fight.monster().powerAmount("Weakened"), 1);
    fight.endTurn();
    EXPECT_FALSE(player.holdsPower("Weakened"));
    EXPECT_FALSE(fight.monster().holdsPower("Weakened"));
}

TEST(PowersInFights, StatsGoAtZeroAndEndAtALimit) {
    Fight fight;
    AbstractPlayer& player = fight.player();
    const auto gain = [&](int amount) {
        fight.run<ApplyPowerAction>(&player, &player, make<StrengthPower>(&player, amount));
        return player.powerAmount("Strength");
    };
    EXPECT_EQ(gain(2), 2);
    EXPECT_EQ(player.findPower("Strength")->type, PowerType::BUFF);
    EXPECT_EQ(gain(-5), -3);
    EXPECT_EQ(player.findPower("Strength")->type, PowerType::DEBUFF);
    gain(3);
    EXPECT_FALSE(player.holdsPower("Strength"));
    EXPECT_EQ(gain(-1), -1);
    EXPECT_EQ(gain(2), 1);
    const Ref<AbstractPower> strength = player.findPower("Strength");
    strength->stackAmount(5000);
    EXPECT_EQ(strength->amount, 999);
    strength->reduceAmount(5000);
    EXPECT_EQ(strength->amount, -999);
}

TEST(PowersInFights, BorrowedStrengthGoesWithTheTurn) {
    Fight fight;
    AbstractPlayer& player = fight.player();
    give<StrengthPower>(player, 5);
    give<LoseStrengthPower>(player, 2);
    give<GainStrengthPower>(fight.monster(), 3);
    fight.endTurn();
    EXPECT_EQ(player.powerAmount("Strength"), 3);
    EXPECT_FALSE(player.holdsPower("Flex"));
    EXPECT_EQ(fight.monster().powerAmount("Strength"), 3);
}

TEST(PowersInFights, WhatIsForOneTurnDoesNotOutlastIt) {
    Fight fight;
    const std::pair<AbstractCreature*, const char*> given[] = {
        {&fight.player(),
         "Amplify, Blur, Burst, Collect, Double Damage, Double Tap, Draw Card, DuplicationPower, Energized, "
         "EnergizedBlue, Entangled, Equilibrium, Flame Barrier, IntangiblePlayer, Next Turn Block, Night "
         "Terror, "
         "No Draw, NoBlockPower, Rage, Rebound, WaveOfTheHandPower, WrathNextTurnPower"},
        {&fight.monster(), "Choked, Lockon"}};
    for (const auto& [owner, ids] : given)
        for (const std::string& id : support::namesIn(ids))
            fight.run<ApplyPowerAction>(owner, &fight.player(), PowerLibrary::build(id, owner, 1));
    fight.endTurn();
    for (const auto& [owner, ids] : given)
        for (const std::string& id : support::namesIn(ids)) EXPECT_FALSE(owner->holdsPower(id)) << id;
}

TEST(PowersInFights, ArtifactTakesDebuffsAndBufferTakesHits) {
    Fight fight;
    AbstractPlayer& player = fight.player();
    AbstractMonster& monster = fight.monster();
    give<ArtifactPower>(monster, 2);
    fight.run<ApplyPowerAction>(&monster, &player, make<WeakPower>(&monster, 1));
    fight.run<ApplyPowerAction>(&monster, &player, make<StrengthPower>(&monster, 1)); // no debuff
    fight.run<ApplyPowerAction>(&monster, &player, make<VulnerablePower>(&monster, 1));
    EXPECT_EQ(monster.powers.size(), 1u);

    give<BufferPower>(player, 1);
    const int hp = player.currentHp;
    player.gainBlock(5);
    fight.run<DamageAction>(&player, make<DamageInfo>(&monster, 5));
    EXPECT_EQ(player.powerAmount("Buffer"), 1);
    fight.run<DamageAction>(&player, make<DamageInfo>(&monster, 12));
    EXPECT_EQ(player.currentHp, hp);
    EXPECT_FALSE(player.holdsPower("Buffer"));
}

TEST(PowersInFights, MonstersHinderThePlayer) {
    Fight fight{.hand = {"Strike_R", "Defend_R"}, .deck = std::vector<std::string>(8, "Strike_R")};
    AbstractPlayer& player = fight.player();
    AbstractMonster& monster = fight.monster();
    const int hp = player.currentHp;
    fight.run<ApplyPowerAction>(&player, &monster, make<EntanglePower>(&player, 1));
    fight.run<ApplyPowerAction>(&player, &monster, make<ConstrictedPower>(&player, 4, &monster));
    fight.run<ApplyPowerAction>(&player, &monster, make<HexPower>(&player, 2));
    fight.run<ApplyPowerAction>(&player, &monster, make<DrawReductionPower>(&player, 1));
    // A second one lasts longer, but takes no more cards.
    fight.run<ApplyPowerAction>(&player, &monster, make<DrawReductionPower>(&player, 1));
    fight.play("Strike_R");
    EXPECT_EQ(monster.currentHp, monster.maxHp);
    EXPECT_EQ(player.drawPile.cardCount(), 8);
    fight.play("Defend_R");
    EXPECT_EQ(player.drawPile.cardCount(), 8 + 2);
    player.block = 0;
    fight.endTurn(); // the cultist only chants
    EXPECT_EQ(hp - player.currentHp, 4);
    EXPECT_FALSE(player.holdsPower("Entangled"));
    int promised = 4;
    for (const int drawn : {4, 4, 5}) {
        EXPECT_EQ(player.hand.cardCount(), drawn);
        EXPECT_EQ(std::exchange(promised, player.nextHandSize()), drawn);
        fight.endTurn();
    }
}

TEST(PowersInFights, TheNextHandIsAsLargeAsPromised) {
    const struct {
        std::vector<std::string> relics;
        int promised;
    } rows[] = {{{}, 5 + 2 + 1}, {{"Runic Pyramid"}, 5 + 2 + 1}, {{"Pocketwatch"}, 10}};
    for (const auto& row : rows) {
        Fight fight{.hand = {"Predator", "Brutality"},
                    .deck = std::vector<std::string>(12, "Strike_R"),
                    .relics = row.relics};
        fight.play("Predator"), fight.play("Brutality");
        EXPECT_EQ(fight.player().nextHandSize(), row.promised);
        fight.endTurn();
        EXPECT_EQ(fight.player().hand.cardCount(), row.promised);
    }
}

TEST(PowersInFights, ArmourGrowsBackAndWearsDown) {
    Fight fight;
    AbstractPlayer& player = fight.player();
    AbstractMonster& monster = fight.monster();
    player.currentHp = player.maxHp = 500;
    fight.run<ApplyPowerAction>(&player, &player, make<MetallicizePower>(&player, 4));
    fight.run<ApplyPowerAction>(&player, &player, make<PlatedArmorPower>(&player, 3));
    fight.run<ApplyPowerAction>(&player, &player, make<ThornsPower>(&player, 2));
    const int hp = monster.currentHp;
    fight.endTurn(); // the cultist only chants
    fight.endTurn(); // 6 damage against 7 Block
    EXPECT_EQ(player.currentHp, 500);
    EXPECT_EQ(player.powerAmount("Plated Armor"), 3);
    EXPECT_EQ(monster.currentHp, hp - 2);
    fight.endTurn(); // 9 damage against 7 Block
    EXPECT_EQ(player.currentHp, 498);
    EXPECT_EQ(player.powerAmount("Plated Armor"), 2);
    player.findPower("Plated Armor")->stackAmount(2000);
    EXPECT_EQ(player.powerAmount("Plated Armor"), 999);
}

TEST(PowersInFights, PoisonAndRegenerationWearOff) {
    Fight fight;
    AbstractPlayer& player = fight.player();
    AbstractMonster& monster = fight.monster();
    monster.currentHp = monster.maxHp = 500;
    player.currentHp = 40;
    fight.run<ApplyPowerAction>(&monster, &player, make<PoisonPower>(&monster, 2, &player));
    fight.run<ApplyPowerAction>(&player, &player, make<RegenPower>(&player, 2));
    fight.endTurn(); // the cultist only chants
    EXPECT_EQ(std::pair(monster.currentHp, player.currentHp), std::pair(498, 42));
    EXPECT_EQ(std::pair(monster.powerAmount("Poison"), player.powerAmount("Regeneration")), std::pair(1, 1));
    fight.endTurn();
    EXPECT_EQ(std::pair(monster.currentHp, player.currentHp), std::pair(497, 43 - 6));
    EXPECT_FALSE(monster.holdsPower("Poison") || player.holdsPower("Regeneration"));

    // Poison may kill the last monster.
    fight.run<ApplyPowerAction>(&monster, &player, make<PoisonPower>(&monster, 600, &player));
    fight.endTurn();
    EXPECT_TRUE(fight.room().battleOver);
}

TEST(PowersInFights, ConfusionDealsCostsByTheSeed) {
    Fight fight{.hand = {"Wound"}, .deck = {"Bludgeon", "Bludgeon", "Bludgeon", "Wound"}};
    AbstractPlayer& player = fight.player();
    fight.run<ApplyPowerAction>(&player, &player, make<ConfusionPower>(&player));
    const int draws = AbstractDungeon::cardRandomRng->counter;
    fight.run<DrawCardAction>(4);
    EXPECT_EQ(AbstractDungeon::cardRandomRng->counter, draws + 3);
    for (const auto& card : player.hand.cards)
        EXPECT_EQ(card->cardId == "Wound", card->cost < 0) << card->cost;
}

// Each power goes through a few rounds with attacks, skills and debuffs, on the player and on a monster.
TEST(PowersInFights, EveryPowerLivesThroughAFight) {
    for (const PowerEntry& entry : PowerLibrary::all()) {
        SCOPED_TRACE(entry.row.id);
        Fight fight{.hand = {"Strike_R", "Defend_R", "Bash"}, .monsters = "Jaw Worm"};
        fight.player().currentHp = fight.player().maxHp = 500;
        for (AbstractCreature* owner : {static_cast<AbstractCreature*>(&fight.player()),
                                        static_cast<AbstractCreature*>(&fight.monster())}) {
            const auto power = entry.build(owner, 2);
            EXPECT_THAT(power->description, testing::Not(testing::ContainsRegex("[{}]|MISSING")));
            EXPECT_FALSE(power->description.empty());
            fight.run<ApplyPowerAction>(owner, owner, power);
            EXPECT_TRUE(owner->holdsPower(entry.row.id));
        }
        fight.play("Strike_R");
        fight.play("Bash");
        for (int turn = 0; turn < 2 && !fight.player().dead; ++turn) fight.endTurn();
        EXPECT_EQ(fight.player().dead, std::string_view(entry.row.id) == "EndTurnDeath");
    }
}
