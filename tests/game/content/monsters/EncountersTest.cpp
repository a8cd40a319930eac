// Every encounter of the game, fought to its end.
#include "game/run/actions/common/DamageActions.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterHelper.h"
#include "game/run/monsters/MonsterLibrary.h"
#include "game/run/powers/AbstractPower.h"
#include "support/Fight.h"
#include "support/GameDriver.h"
#include "support/complaints.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <iostream>
#include <set>

using namespace quillmarn;
using support::Fight;

namespace {

// Adds up the attacks on its owner.
struct Tally final : AbstractPower {
    static constexpr PowerRow row{.id = "Tally", .icon = "strength"};
    explicit Tally(AbstractCreature* owner) : AbstractPower(row, owner, -1) {}
    int whenHitBy(DamageInfo& info, int damage) override {
        if (info.type == DamageType::NORMAL) sum += info.output;
        return damage;
    }
    int sum = 0;
};

struct EveryEncounter : testing::TestWithParam<int> {
    static Fight begin(const std::string& key) {
        return {.monsters = key, .ascension = GetParam(), .frameLength = 0.2f};
    }

    void noteMet() {
        for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters) met.insert(monster->id);
    }

    static std::vector<AbstractMonster*> standing(const Fight& fight) {
        std::vector<AbstractMonster*> monsters;
        for (const auto& monster : fight.room().monsters->monsters)
            if (!monster->isGoneFromFight()) monsters.push_back(monster.get());
        return monsters;
    }

    // Where one is alone, nobody changes its attack between the intent and the blow.
    void endureRound(Fight& fight, Tally& tally) {
        const auto monsters = standing(fight);
        for (const AbstractMonster* monster : monsters)
            EXPECT_NE(monster->intent, Intent::DEBUG) << monster->id;
        const bool isAlone = fight.room().monsters->monsters.size() == 1;
        const AbstractMonster& first = fight.monster();
        const int shown = isAttack(first.intent) ? first.shownDamage * first.shownHits : 0;
        tally.sum = 0;
        fight.endTurn();
        noteMet();
        if (isAlone) {
            EXPECT_EQ(tally.sum, shown);
        }
    }

    struct : engine::ApplicationListener {
        void create() override {}
        void render() override {}
    } nothing;
    std::set<std::string> met;
};

} // namespace

// For some rounds they show what they can do. Then the blows grow, so that all stages are passed.
TEST_P(EveryEncounter, DealsWhatItShowsAndCanBeWon) {
    for (const std::string& key : MonsterHelper::allKeys()) {
        SCOPED_TRACE(key);
        EXPECT_FALSE(MonsterHelper::encounterDisplayName(key).empty());
        support::GameDriver window(nothing); // so that the figures are there
        testing::internal::CaptureStdout();
        Fight fight = begin(key);
        AbstractPlayer& player = fight.player();
        player.currentHp = player.maxHp = 99999;
        const auto tally = make<Tally>(&player);
        player.powers.push_back(tally);
        const auto isOn = [&] { return fight.room().phase == RoomPhase::COMBAT; };
        for (int round = -6; round < 20 && isOn(); ++round) {
            if (round > 0) {
                for (AbstractMonster* monster : standing(fight))
                    queueLast<DamageAction>(monster, make<DamageInfo>(&player, monster->maxHp * round / 5));
                fight.settle();
            }
            if (isOn()) endureRound(fight, *tally);
        }
        EXPECT_TRUE(fight.room().battleOver);
        EXPECT_FALSE(player.dead);
        for (int i = 0; i < 20; ++i) { // some are up to chance
            fight.room().monsters = MonsterHelper::getEncounter(key);
            noteMet();
        }
        const std::string log = testing::internal::GetCapturedStdout();
        if (HasFailure()) std::cout << log;
        EXPECT_THAT(support::complaintsIn(log), testing::Each(testing::HasSubstr("Tally")))
            << "such as an animation it lacks";
    }
    for (const MonsterEntry& entry : MonsterLibrary::all())
        EXPECT_TRUE(met.contains(entry.row.id)) << entry.row.id << " stands in no encounter";
}

TEST_P(EveryEncounter, CanBeLost) {
    for (const std::string& key : MonsterHelper::allKeys()) {
        Fight fight = begin(key);
        fight.player().currentHp = 1;
        for (int round = 0; round < 8 && !fight.player().dead; ++round) fight.endTurn();
        EXPECT_TRUE(fight.player().dead) << key;
        EXPECT_FALSE(fight.room().battleOver) << key;
    }
}

INSTANTIATE_TEST_SUITE_P(Ascension, EveryEncounter, testing::Values(0, 20),
                         testing::PrintToStringParamName());
