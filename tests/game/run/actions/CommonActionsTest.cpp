// What the common actions do in a fight.
#include "game/content/cards/CardOf.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/actions/common/MakeCardActions.h"
#include "game/run/actions/common/MonsterActions.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/monsters/MonsterLibrary.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/powers/HealthPowers.h"
#include "game/run/powers/LimitPowers.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/screens/CurrentScreen.h"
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

int shuffles = 0;

struct Ginger final : RelicOf<Ginger> {
    static constexpr RelicRow row{.id = "Ginger", .image = "circlet.png", .tier = RARE};
};
struct Turnip final : RelicOf<Turnip> {
    static constexpr RelicRow row{.id = "Turnip", .image = "circlet.png", .tier = RARE};
};
struct SnakeSkull final : RelicOf<SnakeSkull> {
    static constexpr RelicRow row{.id = "Snake Skull", .image = "circlet.png", .tier = COMMON};
};
struct ShuffleWitness final : RelicOf<ShuffleWitness> {
    static constexpr RelicRow row{.id = "ShuffleWitness", .image = "circlet.png", .tier = COMMON};
    void reactToDrawPileShuffled() override { ++shuffles; }
};

template <class Power> void apply(Fight& fight, AbstractCreature& target, AbstractCreature& source, int n) {
    fight.run<ApplyPowerAction>(&target, &source, make<Power>(&target, n), n);
}

std::vector<std::string> ids(const std::vector<Ref<AbstractCard>>& cards) {
    std::vector<std::string> result;
    for (const auto& card : cards) result.push_back(card->cardId);
    return result;
}

int lostHp(const AbstractCreature& creature) { return creature.maxHp - creature.currentHp; }

TEST(MadeCards, GoUnseenToTheBottomOfTheDrawPile) {
    Fight fight{.hand = {"Bash"}, .deck = {"Strike_R"}};
    fight.run<MakeTempCardAtBottomOfDeckAction>(10);
    EXPECT_EQ(fight.player().drawPile.cardCount(), 11);
    EXPECT_EQ(fight.player().drawPile.topCard()->cardId, "Strike_R");
}

} // namespace

// ---- powers

TEST(PowerActions, APowerAddsUpAndGoesWhenNothingIsLeft) {
    Fight fight{};
    AbstractPlayer& player = fight.player();
    apply<StrengthPower>(fight, player, player, 2);
    apply<StrengthPower>(fight, player, player, 3);
    apply<WeakPower>(fight, player, player, 2);
    apply<DexterityPower>(fight, player, player, 1);
    ASSERT_EQ(player.powers.size(), 3u);
    EXPECT_EQ(player.powerAmount("Strength"), 5);
    EXPECT_EQ(player.powers.back()->id, "Weakened") << "after all that adds";

    fight.run<ReducePowerAction>(&player, &player, "Strength", 2);
    EXPECT_EQ(player.powerAmount("Strength"), 3);
    fight.run<ReducePowerAction>(&player, &player, "Strength", 3);
    EXPECT_FALSE(player.holdsPower("Strength"));
    const Ref<AbstractPower> weak = player.findPower("Weakened");
    fight.run<RemoveSpecificPowerAction>(&player, &player, weak.get());
    fight.run<RemoveSpecificPowerAction>(&player, &player, weak.get()); // the power is no longer there
    EXPECT_EQ(player.powers.size(), 1u);
}

TEST(PowerActions, WhoIsSafeFromWhichDebuff) {
    Fight fight{};
    AbstractPlayer& player = fight.player();
    AbstractMonster& monster = fight.monster();
    player.relics.push_back(make<Ginger>());
    apply<WeakPower>(fight, player, monster, 1);
    apply<FrailPower>(fight, player, monster, 1);
    EXPECT_FALSE(player.holdsPower("Weakened"));
    EXPECT_TRUE(player.holdsPower("Frail"));
    apply<WeakPower>(fight, monster, player, 1);
    EXPECT_TRUE(monster.holdsPower("Weakened"));

    apply<ArtifactPower>(fight, monster, monster, 1);
    apply<StrengthPower>(fight, monster, monster, 1);
    apply<VulnerablePower>(fight, monster, player, 2);
    EXPECT_FALSE(monster.holdsPower("Vulnerable"));
    EXPECT_FALSE(monster.holdsPower("Artifact"));
    EXPECT_TRUE(monster.holdsPower("Strength"));
    apply<VulnerablePower>(fight, monster, player, 2);
    EXPECT_EQ(monster.powerAmount("Vulnerable"), 2);
}

TEST(PowerActions, SnakesBiteHarderButNotThePlayer) {
    Fight fight{};
    fight.player().relics.push_back(make<SnakeSkull>());
    apply<PoisonPower>(fight, fight.monster(), fight.player(), 3);
    apply<PoisonPower>(fight, fight.player(), fight.monster(), 3);
    EXPECT_EQ(fight.monster().powerAmount("Poison"), 4);
    EXPECT_EQ(fight.player().powerAmount("Poison"), 3);
}

// ---- damage

TEST(DamageActions, AHitCountsWhatHoldsWhenItLands) {
    Fight fight{};
    AbstractPlayer& player = fight.player();
    AbstractMonster& monster = fight.monster();
    const auto blow = make<DamageInfo>(&monster, 8);
    queueLast<DamageAction>(&player, blow);
    queueLast<DamageAction>(&player, blow);
    struct Halve final : CallAction {
        explicit Halve(Ref<DamageInfo> info) : CallAction([info] { info->output = 4; }) {}
    };
    while (player.currentHp == player.maxHp) fight.frames();
    queueFirst<Halve>(blow);
    fight.settle();
    EXPECT_EQ(lostHp(player), 12);
}

TEST(DamageActions, TheFallenStrikeNoMoreButTheirThornsDo) {
    Fight fight{.monsters = "3 Cultists"};
    AbstractPlayer& player = fight.player();
    AbstractMonster& fallen = fight.monster(0);
    queueLast<DamageAction>(&player, make<DamageInfo>(&fallen, 5));
    queueLast<DamageAction>(&player, make<DamageInfo>(&fallen, 3, DamageType::THORNS));
    queueLast<DamageAction>(nullptr, make<DamageInfo>(nullptr, 3, DamageType::THORNS));
    queueLast<DamageAction>(&player, make<DamageInfo>(nullptr, 10));
    fallen.perish();
    fight.settle();
    EXPECT_EQ(lostHp(player), 13);
}

TEST(DamageActions, HitsOnAllKnowWhomTheyMeant) {
    Fight fight{.monsters = "3 Cultists"};
    AbstractPlayer& player = fight.player();
    const std::vector<Ref<AbstractMonster>> cultists = fight.room().monsters->monsters;
    queueLast<DamageAllEnemiesAction>(&player, std::vector{1, 2, 3}, DamageType::NORMAL, AttackEffect::FIRE);
    // Before the hit a new monster comes to stand in front of the others, and one of those falls.
    queueFirst<SpawnMonsterAction>(MonsterLibrary::build("Cultist", -700, 0), true);
    cultists[1]->perish();
    fight.settle();
    EXPECT_EQ(lostHp(*cultists[0]), 1);
    EXPECT_EQ(lostHp(*cultists[2]), 3);
    AbstractMonster& minion = fight.monster(0);
    EXPECT_NE(cultists[0], &minion);
    EXPECT_EQ(lostHp(minion), 0);
    EXPECT_TRUE(minion.holdsPower("Minion"));
}

TEST(DamageActions, AThiefTakesNoMoreThanThereIs) {
    Fight fight{};
    fight.player().gold = 10;
    enqueueLast(DamageAction::stealingGold(&fight.player(), make<DamageInfo>(&fight.monster(), 1), 15));
    fight.settle();
    fight.frames(180); // until the coins have flown over
    EXPECT_EQ(fight.player().gold, 0);
    EXPECT_EQ(fight.monster().gold, 10);
}

// ---- drawing

TEST(DrawActions, WhatIsLeftComesFirstThenTheShuffledDiscardPile) {
    Fight fight{.hand = {"Defend_R"}, .deck = {"Bash", "Anger"}};
    AbstractPlayer& player = fight.player();
    player.relics.push_back(make<ShuffleWitness>());
    for (int i = 0; i < 14; ++i) player.discardPile.putOnTop(fight.card("Strike_R"));
    shuffles = 0;
    fight.run<DrawCardAction>(5);
    EXPECT_THAT(ids(DrawCardAction::drawnCards),
                ElementsAre("Bash", "Anger", "Strike_R", "Strike_R", "Strike_R"));
    EXPECT_EQ(player.hand.cardCount(), 6);
    EXPECT_EQ(player.drawPile.cardCount(), 11);
    EXPECT_TRUE(player.discardPile.isEmpty());
    EXPECT_EQ(shuffles, 1);

    fight.run<DrawCardAction>(7); // the hand is full after four
    EXPECT_EQ(player.hand.cardCount(), 10);
    EXPECT_EQ(player.drawPile.cardCount(), 7);
}

TEST(DrawActions, MillingStopsAtTheLastCard) {
    Fight fight{.hand = {"Wound"}, .deck = {"Strike_R", "Bash", "Defend_R"}};
    fight.run<MillAction>(2);
    EXPECT_THAT(fight.player().discardPile.idList(), ElementsAre("Strike_R", "Bash"));
    fight.run<MillAction>(2);
    EXPECT_THAT(fight.player().discardPile.idList(), ElementsAre("Strike_R", "Bash", "Defend_R"));
}

TEST(DrawActions, WhatFollowsADrawComesEvenIfNothingIsDrawn) {
    Fight fight{.hand = {"Defend_R"}, .deck = {"Bash"}};
    AbstractPlayer& player = fight.player();
    player.powers.push_back(make<NoDrawPower>(&player));
    fight.run<DrawCardAction>(1, make<GainBlockAction>(&player, 4));
    EXPECT_EQ(player.hand.cardCount(), 1);
    EXPECT_EQ(player.block, 4);
}

// ---- choices

// A frame may last as long as the action that opens the screen. The action must still wait for the answer.
TEST(ChoiceActions, NothingPickedIsLostOnASlowFrame) {
    Fight fight{.hand = {"Strike_R", "Defend_R", "Bash"}, .deck = {"Anger"}, .frameLength = 0.24f};
    AbstractPlayer& player = fight.player();
    fight.run<DiscardAction>(&player, &player, 1, false);
    ASSERT_EQ(AbstractDungeon::screen, CurrentScreen::HAND_SELECT);
    fight.choose({"Defend_R"});
    EXPECT_THAT(player.discardPile.idList(), ElementsAre("Defend_R"));
    EXPECT_EQ(GameActionManager::discardsThisTurn, 1);

    fight.run<ExhaustAction>(1, false, false);
    fight.choose({"Bash"});
    EXPECT_THAT(player.exhaustPile.idList(), ElementsAre("Bash"));

    fight.run<ExhaustAction>(1, false, false); // the last card needs no choosing
    EXPECT_FALSE(AbstractDungeon::isScreenUp);
    EXPECT_TRUE(player.hand.isEmpty());
}

TEST(ChoiceActions, WhatToKeepShowsWhatItWouldDo) {
    Fight fight{.hand = {"Well Laid Plans", "Strike_R", "Bash"}};
    fight.player().powers.push_back(make<StrengthPower>(&fight.player(), 3));
    fight.play("Well Laid Plans");
    fight.endTurn();
    ASSERT_EQ(AbstractDungeon::screen, CurrentScreen::HAND_SELECT);
    EXPECT_EQ(fight.player().hand.cards.at(0)->damage, 9);
}

TEST(ChoiceActions, CardsComeFromWhereTheyWereChosen) {
    Fight fight{.hand = {"Strike_R", "Defend_R"}, .deck = {"Anger", "Bash", "Cleave"}};
    AbstractPlayer& player = fight.player();
    fight.run<PutOnDeckAction>(&player, &player, 1, false);
    fight.choose({"Defend_R"});
    EXPECT_EQ(player.drawPile.topCard()->cardId, "Defend_R");

    fight.run<BetterDrawPileToHandAction>(1);
    ASSERT_EQ(AbstractDungeon::screen, CurrentScreen::GRID);
    fight.choose({"Cleave"});
    EXPECT_THAT(player.hand.idList(), ElementsAre("Strike_R", "Cleave"));

    fight.run<ScryAction>(2); // shows Defend_R and Anger
    fight.choose({"Anger"});
    EXPECT_THAT(player.discardPile.idList(), ElementsAre("Anger"));
    EXPECT_THAT(player.drawPile.idList(), ElementsAre("Bash", "Defend_R"));

    enqueueLast(BetterDiscardPileToHandAction::atCost(1, 0)); // takes the only card there
    fight.settle();
    EXPECT_THAT(player.hand.idList(), ElementsAre("Strike_R", "Cleave", "Anger"));
    EXPECT_EQ(player.hand.topCard()->costForTurn, 0);
}

TEST(PileActions, ACardFetchedOnItsWayToTheDiscardPileKeepsItsNewCost) {
    Fight fight{.hand = {"Bash"}};
    CardGroup& hand = fight.player().hand;
    hand.sendToDiscard(hand.topCard());
    enqueueLast(BetterDiscardPileToHandAction::atCost(1, 0));
    fight.frames(120);
    ASSERT_THAT(hand.idList(), ElementsAre("Bash"));
    EXPECT_EQ(hand.topCard()->costForTurn, 0);
}

// ---- cards made in the fight

TEST(MakeCardActions, WhatTheHandCannotHoldIsDiscarded) {
    struct Case {
        int inHand, made, handAfter, discardAfter;
    };
    for (const auto& [inHand, made, handAfter, discardAfter] :
         {Case{0, 3, 3, 0}, Case{9, 2, 10, 1}, Case{10, 3, 10, 3}, Case{11, 1, 11, 1}, Case{4, 8, 10, 2}}) {
        Fight fight{};
        AbstractPlayer& player = fight.player();
        player.hand.emptyGroup();
        for (int i = 0; i < inHand; ++i) player.hand.putOnTop(fight.card("Strike_R"));
        fight.run<MakeTempCardInHandAction>(fight.card("Wound").get(), made);
        EXPECT_EQ(player.hand.cardCount(), handAfter) << inHand << " + " << made;
        EXPECT_EQ(player.discardPile.cardCount(), discardAfter) << inHand << " + " << made;
    }
}

TEST(MakeCardActions, OneThatIsDrawnWhileItIsStillShownStaysInTheHand) {
    Fight fight{.hand = {"Strike_R"}, .deck = {"Wound"}};
    AbstractPlayer& player = fight.player();
    fight.run<MakeTempCardInDrawPileAction>(fight.card("Bash").get(), 1, false, true);
    fight.run<DrawCardAction>(&player, 1);
    ASSERT_THAT(player.hand.idList(), ElementsAre("Strike_R", "Bash"));
    AbstractCard& bash = *player.hand.topCard();
    bash.setTurnCost(1);
    fight.frames(180);
    EXPECT_EQ(bash.costForTurn, 1);
    const float x = bash.currentX;
    player.hand.layoutHand();
    EXPECT_NEAR(x, bash.targetX, 1);
}

TEST(MakeCardActions, IntoThePiles) {
    Fight fight{.hand = {"Strike_R"}, .deck = {"Bash", "Anger"}};
    AbstractPlayer& player = fight.player();
    fight.run<MakeTempCardInDrawPileAction>(fight.card("Wound").get(), 1, false, true, true);
    fight.run<MakeTempCardInDrawPileAction>(fight.card("Dazed").get(), 1, false, true);
    EXPECT_THAT(player.drawPile.idList(), ElementsAre("Wound", "Anger", "Bash", "Dazed"));
    fight.run<MakeTempCardInDiscardAction>(fight.card("Burn").get(), 7);
    EXPECT_EQ(player.discardPile.cardCount(), 7);
}
