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

// What a monster shows before its turn, and what it does then.
struct Turn final : AbstractPower {
    static constexpr PowerRow row{.id = "Turn", .icon = "strength"};
    explicit Turn(AbstractMonster* monster) : AbstractPower(row, monster, -1), intent(monster->intent) {
        if (isAttack(intent)) shownHits = monster->shownHits, shownDamage = shownHits * monster->shownDamage;
    }
    void whenOwnerAttackLands(DamageInfo& info, int, AbstractCreature&) override {
        if (info.type == DamageType::NORMAL) ++hits, damage += info.output;
    }
    void whenOwnerAppliesPower(AbstractPower&, AbstractCreature* target, AbstractCreature*) override {
        (target->isPlayer ? hinders : helps) = true;
    }
    void whileOwnTurnRuns() override { atWork = this; }
    int adjustHealing(int amount) override {
        helps = true;
        if (atWork) atWork->helps = true;
        return amount;
    }
    bool shows(std::initializer_list<Intent> kinds) const {
        return std::ranges::find(kinds, intent) != kinds.end();
    }

    const Intent intent;
    int shownHits = 0, shownDamage = 0, hits = 0, damage = 0;
    bool hinders = false, helps = false;
    static inline Turn* atWork = nullptr; // the turn of the monster that acts now
};

int countCards(const AbstractPlayer& player) {
    int count = 0;
    for (const CardGroup* pile :
         {&player.masterDeck, &player.hand, &player.drawPile, &player.discardPile, &player.exhaustPile})
        count += pile->cardCount();
    return count;
}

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

    void endureRound(Fight& fight) {
        using enum Intent;
        std::vector<Ref<Turn>> turns;
        for (AbstractMonster* monster : standing(fight)) {
            EXPECT_NE(monster->intent, DEBUG) << monster->id;
            turns.push_back(make<Turn>(monster));
            monster->powers.push_back(turns.back());
        }
        const int cards = countCards(fight.player());
        fight.endTurn();
        Turn::atWork = nullptr;
        noteMet();
        const bool hasOtherCards = countCards(fight.player()) != cards;
        const auto& monsters = fight.room().monsters->monsters;
        const bool hasBlock =
            std::ranges::any_of(monsters, [](const auto& monster) { return monster->block > 0; });
        const bool haveOthersFallen = turns.size() < monsters.size(); // a monster may have meant to help them
        for (const auto& turn : turns) {
            std::erase(turn->owner->powers, turn);
            if (turn->owner->isGoneFromFight()) continue;
            SCOPED_TRACE(turn->owner->id);
            EXPECT_EQ(turn->hits, turn->shownHits);
            EXPECT_TRUE(turn->hinders || hasOtherCards ||
                        !turn->shows({DEBUFF, STRONG_DEBUFF, ATTACK_DEBUFF, DEFEND_DEBUFF}));
            EXPECT_TRUE(turn->helps || haveOthersFallen || !turn->shows({BUFF, ATTACK_BUFF, DEFEND_BUFF}));
            EXPECT_TRUE(hasBlock || !turn->shows({DEFEND, ATTACK_DEFEND, DEFEND_BUFF, DEFEND_DEBUFF}));
            // A monster alone hits as it has shown: nobody else changes its attack in between.
            if (monsters.size() == 1) {
                EXPECT_EQ(turn->damage, turn->shownDamage);
            }
        }
    }

    support::NoGame nothing;
    std::set<std::string> met;
};

} // namespace

// For some rounds the monsters show what they can do. Then the blows against them grow, so that they pass
// through all their stages.
TEST_P(EveryEncounter, DoesWhatItShowsAndCanBeWon) {
    for (const std::string& key : MonsterHelper::allKeys()) {
        SCOPED_TRACE(key);
        EXPECT_FALSE(MonsterHelper::encounterDisplayName(key).empty());
        support::GameDriver window(nothing); // so that the monsters' figures are loaded
        testing::internal::CaptureStdout();
        Fight fight = begin(key);
        AbstractPlayer& player = fight.player();
        player.currentHp = player.maxHp = 99999;
        const auto isOn = [&] { return fight.room().phase == RoomPhase::COMBAT; };
        for (int round = -6; round < 20 && isOn(); ++round) {
            if (round > 0) {
                for (AbstractMonster* monster : standing(fight))
                    queueLast<DamageAction>(monster, make<DamageInfo>(&player, monster->maxHp * round / 5));
                fight.settle();
            }
            if (isOn()) endureRound(fight);
        }
        EXPECT_TRUE(fight.room().battleOver);
        EXPECT_FALSE(player.dead);
        for (int i = 0; i < 20; ++i) { // some monsters come only by chance
            fight.room().monsters = MonsterHelper::getEncounter(key);
            noteMet();
        }
        const std::string log = testing::internal::GetCapturedStdout();
        if (HasFailure()) std::cout << log;
        EXPECT_THAT(support::complaintsIn(log), testing::Each(testing::HasSubstr("PowerString: Turn")))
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
