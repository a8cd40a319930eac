// The player's turn, the monsters' and the next; fights that end in the middle of something.
#include "game/content/cards/CardOf.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/stances/AbstractStance.h"
#include "game/run/ui/panels/EnergyPanel.h"
#include "support/Fight.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace quillmarn;
using support::Fight;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

std::vector<std::string> heard;
void hear(const std::string& what) { heard.push_back(what); }

struct PowerWitness final : PowerOf<PowerWitness> {
    static constexpr PowerRow row{.id = "PowerWitness", .icon = "strength"};
    using PowerOf::PowerOf;
    void whenTurnEndsBeforeHand(bool) override { say("before hand"); }
    void whenTurnEnds(bool) override { say("turn ends"); }
    void whenRoundEnds() override { say("round ends"); }
    void whenTurnBegins() override { say("turn begins"); }
    void whileOwnTurnRuns() override { say("own turn"); }
    void whenEnergyRefilled() override { say("energy refilled"); }
    void whenTurnBeginsAfterDraw() override {
        say("after draw, " + std::to_string(EnergyPanel::readEnergyCount()) + " energy, " +
            std::to_string(AbstractDungeon::player->hand.cardCount()) + " cards");
    }
    void say(const std::string& what) const { hear((owner->isPlayer ? "player: " : "monster: ") + what); }
};

struct RelicWitness final : RelicOf<RelicWitness> {
    static constexpr RelicRow row{.id = "RelicWitness", .image = "circlet.png", .tier = COMMON};
    void reactToPlayerTurnEnd() override { hear("relic: turn ends"); }
    void reactToTurnStart() override { hear("relic: turn starts"); }
    void reactToTurnStartAfterDraw() override { hear("relic: after draw"); }
    void reactToCombatWon() override { hear("relic: won"); }
};

struct StanceWitness final : AbstractStance {
    StanceWitness() : AbstractStance("Neutral") {}
    void reactToTurnEnd() override { hear("stance: turn ends"); }
    void reactToTurnStart() override { hear("stance: turn starts"); }
};

template <class Power> void give(AbstractCreature& creature, int amount = -1) {
    creature.powers.push_back(make<Power>(&creature, amount));
}

} // namespace

TEST(Turns, EverybodyIsToldInOrder) {
    Fight fight{.hand = {"Defend_R"}, .deck = {"Strike_R", "Strike_R", "Strike_R", "Strike_R", "Strike_R"}};
    give<PowerWitness>(fight.player());
    give<PowerWitness>(fight.monster());
    fight.player().relics.push_back(make<RelicWitness>());
    fight.player().stance = make<StanceWitness>();
    EnergyPanel::setEnergyCount(0);
    heard.clear();
    fight.endTurn();
    EXPECT_THAT(heard, ElementsAre("relic: turn ends", "player: before hand", "stance: turn ends",
                                   "player: turn ends", "monster: turn begins", "monster: own turn",
                                   "monster: before hand", "monster: turn ends", "player: round ends",
                                   "monster: round ends", "stance: turn starts", "relic: turn starts",
                                   "player: turn begins", "player: energy refilled", "relic: after draw",
                                   "player: after draw, 3 energy, 0 cards"));
    EXPECT_EQ(GameActionManager::turn, 2);
    EXPECT_EQ(fight.player().hand.cardCount(), 5);
}

TEST(Turns, WhatBecomesOfTheHand) {
    for (const bool keepsAll : {false, true}) {
        Fight fight{.hand = {"Defend_R", "Strike_R", "AscendersBane", "Burn", "Bash"},
                    .deck = {"Anger", "Anger", "Anger", "Anger", "Anger"}};
        AbstractPlayer& player = fight.player();
        if (keepsAll) player.relics.push_back(RelicLibrary::relicById("Runic Pyramid")->createCopy());
        const int hp = player.currentHp;
        const Ref<AbstractCard> retained = player.hand.bottomCard();
        retained->retain = true;
        fight.endTurn();
        EXPECT_EQ(player.currentHp, hp - 2) << "the Burn";
        EXPECT_THAT(player.exhaustPile.idList(), ElementsAre("AscendersBane"));
        if (keepsAll) {
            EXPECT_THAT(player.hand.idList(), ElementsAre("Strike_R", "Bash", "Defend_R", "Anger", "Anger",
                                                          "Anger", "Anger", "Anger"));
            EXPECT_THAT(player.discardPile.idList(), ElementsAre("Burn"));
        } else {
            EXPECT_THAT(player.hand.idList(),
                        ElementsAre("Defend_R", "Anger", "Anger", "Anger", "Anger", "Anger"));
            EXPECT_THAT(player.discardPile.idList(), UnorderedElementsAre("Strike_R", "Burn", "Bash"));
        }
        EXPECT_FALSE(retained->retain) << "only once";
        EXPECT_TRUE(player.limbo.isEmpty());
    }
}

TEST(Turns, HowMuchBlockStays) {
    const struct {
        const char *power, *relic;
        int before, after;
    } CASES[] = {{"", "Circlet", 20, 0},
                 {"Barricade", "Circlet", 20, 20},
                 {"Blur", "Circlet", 20, 20},
                 {"", "Calipers", 20, 5},
                 {"", "Calipers", 10, 0}};
    for (const auto& [power, relic, before, after] : CASES) {
        Fight fight{.relics = {relic}}; // the monster only chants in its first turn
        AbstractPlayer& player = fight.player();
        if (*power) player.powers.push_back(PowerLibrary::build(power, &player, 1));
        player.block = before;
        fight.endTurn();
        EXPECT_EQ(player.block, after) << power << ", " << relic;
    }
}

TEST(Turns, ASkippedEnemyTurnIsSkippedOnce) {
    Fight fight{};
    fight.endTurn(); // the cultist only chants
    const int hp = fight.player().currentHp;
    fight.room().skipEnemyTurn = true;
    fight.endTurn();
    EXPECT_EQ(fight.player().currentHp, hp);
    EXPECT_EQ(GameActionManager::turn, 3);
    fight.endTurn();
    EXPECT_LT(fight.player().currentHp, hp);
}

TEST(Turns, OfAWonFightOnlyHitsBlockAndHealingStillHappen) {
    Fight fight{.hand = {"Strike_R", "Defend_R"}, .deck = {"Bash"}};
    AbstractPlayer& player = fight.player();
    player.relics.push_back(make<RelicWitness>());
    player.currentHp = 50;
    fight.monster().currentHp = 1;
    heard.clear();

    struct Everything final : CallAction {
        Everything(AbstractPlayer* player, AbstractMonster* monster)
            : CallAction([=] {
                  queueLast<DamageAction>(monster, make<DamageInfo>(player, 5));
                  queueLast<DrawCardAction>(player, 1);
                  queueLast<HealAction>(player, player, 3);
                  queueLast<GainEnergyAction>(2);
                  queueLast<GainBlockAction>(player, 4);
                  queueLast<PlayTopCardAction>(monster, false);
              }) {}
    };
    queueLast<Everything>(&player, &fight.monster());
    while (!fight.monster().dying) fight.frames();
    while (fight.actions().currentAction) fight.frames();
    EXPECT_EQ(player.currentHp, 53);
    EXPECT_EQ(player.block, 4);
    EXPECT_EQ(player.hand.cardCount(), 2);
    EXPECT_EQ(fight.energy(), 3);

    fight.settle();
    EXPECT_THAT(heard, ElementsAre("relic: won"));
    EXPECT_EQ(fight.room().phase, RoomPhase::COMPLETE);
    queueLast<DrawCardAction>(&player, 1);
    EXPECT_TRUE(fight.actions().queueIsEmpty()) << "late actions of a fight do no harm";
}

TEST(Turns, TheNextFightKnowsNothingOfTheLastOne) {
    Fight fight{.hand = {"Strike_R", "Strike_R"}, .monsters = "3 Cultists"};
    const Ref<AbstractMonster> last = &fight.monster(0);
    // The fight is won while cards and monsters still wait for their turn.
    fight.endTurn();
    fight.actions().enqueueCardPlay({fight.player().hand.topCard(), last.get()});
    fight.actions().monsterQueue.push_back(last);
    for (const auto& monster : fight.room().monsters->monsters) monster->perish();
    fight.settle();

    const auto node = make<MapRoomNode>(0, 1);
    node->assignRoom(make<MonsterRoom>());
    AbstractDungeon::enterRoom(node);
    EXPECT_TRUE(fight.actions().cardQueue.empty() && fight.actions().monsterQueue.empty());
    fight.settle();
    EXPECT_EQ(GameActionManager::turn, 1);
    EXPECT_EQ(fight.player().hand.cardCount(), 2);
    EXPECT_EQ(fight.energy(), 3);
    EXPECT_FALSE(fight.room().monsters->allNearlyDead());
    EXPECT_EQ(last->refCount(), 1) << "somebody still holds a monster of the last fight";
}
