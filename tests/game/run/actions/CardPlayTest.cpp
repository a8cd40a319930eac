// A card on its way through a fight: who is told when, what it costs, where it ends.
#include "game/content/cards/CardOf.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/stances/AbstractStance.h"
#include "game/run/ui/panels/EnergyPanel.h"
#include "support/Fight.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace quillmarn;
using support::Fight;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// ---- witnesses of a play

std::vector<std::string> heard;
void hear(const std::string& what) { heard.push_back(what); }
std::string energyLeft() { return " (" + std::to_string(EnergyPanel::readEnergyCount()) + " energy)"; }

struct PowerWitness final : PowerOf<PowerWitness> {
    static constexpr PowerRow row{.id = "PowerWitness", .icon = "strength"};
    using PowerOf::PowerOf;
    void whenCardPlayStarts(AbstractCard&, AbstractMonster*) override { hear(who() + " power: starts"); }
    void whenCardPlayed(AbstractCard&, UseCardAction&) override { hear(who() + " power: played"); }
    void afterCardPlayed(AbstractCard&, UseCardAction&) override { hear(who() + " power: after"); }
    void afterAnyCardPlayed(AbstractCard&) override { hear(who() + " power: after any" + energyLeft()); }
    std::string who() const { return owner->isPlayer ? "player's" : "monster's"; }
};

struct RelicWitness final : RelicOf<RelicWitness> {
    static constexpr RelicRow row{.id = "RelicWitness", .image = "circlet.png", .tier = COMMON};
    void reactToCardPlayStarted(AbstractCard&, AbstractMonster*) override { hear("relic: starts"); }
    void reactToCardUsed(AbstractCard&, UseCardAction&) override { hear("relic: used"); }
};

struct StanceWitness final : AbstractStance {
    StanceWitness() : AbstractStance("Neutral") {}
    void reactToCardPlayed(AbstractCard&) override { hear("stance"); }
};

struct CardWitness final : CardOf<CardWitness, CardColor::RED, CardType::SKILL> {
    static constexpr auto row = basic("CardWitness", SELF, {.cost = 1});
    void play() {}
    void cardPlayedNotice(AbstractCard&) override { hear("card in hand: notice"); }
    void otherCardPlayedInHand(AbstractCard&) override { hear("card in hand: other played"); }
};

struct LoudAttack final : CardOf<LoudAttack, CardColor::RED, CardType::ATTACK> {
    static constexpr auto row = basic("LoudAttack", ENEMY, {.cost = 1, .damage = 6});
    void play(AbstractMonster*) {
        hear("effect");
        queueLast<SayAction>();
    }
    struct SayAction final : CallAction {
        SayAction() : CallAction([] { hear("action" + energyLeft()); }) {}
    };
};

// A card with the cost X, which uses up all the energy.
struct Spender final : CardOf<Spender, CardColor::RED, CardType::SKILL> {
    static constexpr auto row = basic("Spender", SELF, {.cost = X});
    void play() {
        spent = energyOnUse;
        if (!freeToPlayOnce) player()->energy.consume(EnergyPanel::readEnergyCount());
    }
    int spent = -1;
};

// A power that puts each played card onto the draw pile again.
struct Reboundless final : PowerOf<Reboundless> {
    static constexpr PowerRow row{.id = "Reboundless", .icon = "strength"};
    using PowerOf::PowerOf;
    void afterCardPlayed(AbstractCard&, UseCardAction& action) override { action.reboundCard = true; }
};

struct Curfew final : PowerOf<Curfew> { // ends the turn after so many cards
    static constexpr PowerRow row{.id = "Curfew", .icon = "strength"};
    using PowerOf::PowerOf;
    void afterCardPlayed(AbstractCard&, UseCardAction&) override {
        if (--amount == 0) AbstractDungeon::actionManager->flushCardQueueToUse();
    }
};

struct Spoon final : RelicOf<Spoon> {
    static constexpr RelicRow row{.id = "Strange Spoon", .image = "circlet.png", .tier = SHOP};
};

struct Ambition final : CardOf<Ambition, CardColor::RED, CardType::POWER> {
    static constexpr auto row = basic("Ambition", SELF, {.cost = 1});
    void play() {}
};

template <class Card> Ref<Card> intoHand(Fight& fight) {
    auto card = make<Card>();
    fight.player().hand.addClearingHover(card);
    return card;
}

template <class Power> void give(AbstractCreature& creature) {
    creature.powers.push_back(make<Power>(&creature));
}

void fell(AbstractMonster& monster) { monster.perish(); }

TEST(CardPlay, OnlyACardForTheEnemyAloneIsDroppedWhenItsTargetIsDown) {
    for (const CardTarget target : {CardTarget::ENEMY, CardTarget::SELF_AND_ENEMY}) {
        Fight fight{.hand = {"Strike_R"}};
        AbstractCard* const card = fight.player().hand.topCard();
        card->target = target;
        fight.monster().halfDead = true;
        fight.actions().enqueueCardPlay({card, &fight.monster()});
        fight.settle();
        EXPECT_EQ(fight.energy(), target == CardTarget::ENEMY ? 3 : 2);
    }
}

TEST(CardPlay, APlayedCardDoesNotHideWhoStandsMidScreen) {
    for (const auto& [monsters, isInTheMiddle] :
         {std::pair{"Cultist", true}, {"3 Cultists", false}, {"Shield and Spear", false}}) {
        Fight fight{.hand = {"Strike_R"}, .monsters = monsters};
        const Ref<AbstractCard> card = fight.player().hand.topCard();
        fight.player().playQueuedCard(card.get(), &fight.monster(), 1);
        const float top = card->targetY + card->targetDrawScale * AbstractCard::CARD_HEIGHT() / 2;
        EXPECT_EQ(top > AbstractDungeon::floorY(), isInTheMiddle) << monsters;
        fight.settle();
    }
}

} // namespace

TEST(CardPlay, EverybodyIsToldInOrder) {
    Fight fight{.hand = {"Defend_R"}};
    intoHand<LoudAttack>(fight);
    intoHand<CardWitness>(fight);
    give<PowerWitness>(fight.player());
    give<PowerWitness>(fight.monster());
    fight.player().relics.push_back(make<RelicWitness>());
    fight.player().stance = make<StanceWitness>();
    heard.clear();
    fight.play("LoudAttack");
    EXPECT_THAT(heard, ElementsAre("player's power: starts", "monster's power: starts", "relic: starts",
                                   "stance", "effect", "player's power: played", "relic: used",
                                   "card in hand: notice", "monster's power: played",
                                   "card in hand: other played", "player's power: after any (3 energy)",
                                   "action (2 energy)", "player's power: after", "monster's power: after"));
}

TEST(CardPlay, WhereThePlayedCardEnds) {
    const auto exhausts = [](AbstractCard& card) { card.exhaustOnUseOnce = true; };
    const auto returns = [](AbstractCard& card) { card.returnToHand = true; };
    const auto isShuffledBack = [](AbstractCard& card) {
        card.returnToHand = card.shuffleBackIntoDrawPile = true;
    };
    const auto isPurged = [](AbstractCard& card) { card.purgeOnUse = true; };
    struct Way {
        const char* what;
        void (*prepare)(AbstractCard&);
        bool rebounds;
        std::array<int, 4> counts; // hand, draw pile, discard pile, exhaust pile
    };
    for (const Way& way :
         {Way{"plain", [](AbstractCard&) {}, false, {0, 1, 1, 0}},
          Way{"exhausts", exhausts, false, {0, 1, 0, 1}}, Way{"returns", returns, false, {1, 1, 0, 0}},
          Way{"is shuffled back rather than returned", isShuffledBack, false, {0, 2, 0, 0}},
          Way{"is purged", isPurged, false, {0, 1, 0, 0}},
          Way{"rebounds rather than returns", returns, true, {0, 2, 0, 0}},
          Way{"exhausts rather than rebounds", exhausts, true, {0, 1, 0, 1}}}) {
        SCOPED_TRACE(way.what);
        Fight fight{.hand = {"Defend_R"}, .deck = {"Strike_R"}};
        const Ref<AbstractCard> card = fight.player().hand.topCard();
        way.prepare(*card);
        if (way.rebounds) give<Reboundless>(fight.player());
        fight.play("Defend_R");
        const AbstractPlayer& player = fight.player();
        const std::array counts{player.hand.cardCount(), player.drawPile.cardCount(),
                                player.discardPile.cardCount(), player.exhaustPile.cardCount()};
        EXPECT_EQ(counts, way.counts);
        if (way.rebounds && counts[1] == 2) {
            EXPECT_EQ(player.drawPile.topCard(), card);
        }
        EXPECT_FALSE(card->exhaustOnUseOnce);
        EXPECT_EQ(player.cardInUse, nullptr);
        EXPECT_EQ(player.block, 5);
    }
}

TEST(CardPlay, APowerCardEndsInNoPile) {
    Fight fight{.hand = {"Defend_R"}};
    intoHand<Ambition>(fight);
    fight.play("Ambition");
    EXPECT_THAT(fight.player().hand.idList(), ElementsAre("Defend_R"));
    EXPECT_TRUE(fight.player().discardPile.isEmpty() && fight.player().exhaustPile.isEmpty());
    EXPECT_EQ(fight.energy(), 2);
    EXPECT_EQ(fight.player().cardInUse, nullptr);
}

TEST(CardPlay, XIsTheEnergyThatIsLeftWhenItsTurnComes) {
    Fight fight{.hand = {"Defend_R"}};
    const Ref<Spender> card = intoHand<Spender>(fight);
    // Both cards are queued at once, while the energy is still 3.
    fight.actions().enqueueCardPlay({fight.player().hand.bottomCard(), nullptr});
    fight.play("Spender");
    EXPECT_EQ(card->spent, 2);
    EXPECT_EQ(fight.energy(), 0);

    // A card that plays itself counts the energy, but takes none.
    EnergyPanel::setEnergyCount(3);
    fight.run<NewQueueCardAction>(card.get(), nullptr, false, true);
    EXPECT_EQ(card->spent, 3);
    EXPECT_EQ(fight.energy(), 3);
}

// Cards that still wait for their play when the turn ends early are not lost.
TEST(CardPlay, APowerMayEndTheTurn) {
    Fight fight{.hand = {"Defend_R", "Anger", "Strike_R"}, .deck = {"Wound", "Strike_R"}};
    AbstractPlayer& player = fight.player();
    fight.monster().powers.push_back(make<Curfew>(&fight.monster(), 2));
    const int turn = GameActionManager::turn;
    fight.play("Defend_R");
    const int hp = fight.monster().currentHp;
    fight.actions().enqueueCardPlay({player.hand.cards[0].get(), &fight.monster()});
    fight.actions().enqueueCardPlay({player.hand.cards[1].get(), &fight.monster()});
    fight.settle();
    EXPECT_EQ(fight.monster().currentHp, hp - 6); // Anger was played, but not Strike
    EXPECT_EQ(GameActionManager::turn, turn + 1);
    EXPECT_TRUE(player.limbo.isEmpty());
    EXPECT_EQ(player.hand.cardCount() + player.drawPile.cardCount() + player.discardPile.cardCount(), 6);
}

TEST(CardPlay, TooDearACardStaysInHand) {
    Fight fight{.hand = {"Defend_R", "Bludgeon"}};
    fight.play("Defend_R");
    fight.play("Bludgeon", 0);
    EXPECT_THAT(fight.player().hand.idList(), ElementsAre("Bludgeon"));
    EXPECT_EQ(fight.energy(), 2);
    EXPECT_EQ(fight.monster().currentHp, fight.monster().maxHp);
}

TEST(CardPlay, TooDearACardLeavesThoseThatStillWait) {
    Fight fight{.hand = {"Bludgeon", "Strike_R"}};
    fight.player().energy.consume(1);
    CardGroup& hand = fight.player().hand;
    for (const auto& card : hand.cards) {
        card->currentY = 500; // where the player has dropped the card
        fight.actions().enqueueCardPlay({card.get(), &fight.monster()});
    }
    hand.layoutHand();
    const Ref<AbstractCard> tooDear = hand.bottomCard();
    while (tooDear->waitsAside()) fight.frames();
    EXPECT_TRUE(hand.topCard()->waitsAside());
    EXPECT_LT(tooDear->targetY, 200);
}

TEST(CardPlay, AnAttackWhoseTargetHasJustFallenIsNotSpent) {
    Fight fight{.hand = {"Strike_R", "Strike_R+"}, .monsters = "3 Cultists"};
    fight.monster(1).currentHp = 1;
    for (const auto& card : fight.player().hand.cards)
        fight.actions().enqueueCardPlay({card.get(), &fight.monster(1)});
    fight.settle();
    EXPECT_TRUE(fight.monster(1).dying);
    EXPECT_THAT(fight.player().hand.idListWithUpgrades(), ElementsAre("Strike_R+1"));
    EXPECT_EQ(fight.energy(), 2);
}

TEST(CardPlay, TheTopCardPlaysItselfAndIsNeverLost) {
    Fight fight{.hand = {"Defend_R"}, .deck = {"Strike_R", "Strike_R", "Strike_R"}, .monsters = "3 Cultists"};
    AbstractPlayer& player = fight.player();
    const auto lost = [&](int i) { return fight.monster(i).maxHp - fight.monster(i).currentHp; };

    fight.run<PlayTopCardAction>(&fight.monster(1), true);
    EXPECT_EQ(lost(1), 6);
    EXPECT_EQ(player.exhaustPile.cardCount(), 1);
    EXPECT_EQ(fight.energy(), 3);

    // A card whose target is gone before it is played is discarded.
    queueLast<PlayTopCardAction>(&fight.monster(2), false);
    fight.frames(3);
    fell(fight.monster(2));
    fight.settle();
    EXPECT_THAT(player.discardPile.idList(), ElementsAre("Strike_R"));
    EXPECT_TRUE(player.limbo.isEmpty());

    // With an empty draw pile the discard pile is shuffled in first.
    player.discardPile.cards.swap(player.drawPile.cards);
    player.drawPile.emptyGroup();
    fight.run<PlayTopCardAction>(&fight.monster(0), false);
    EXPECT_EQ(lost(0), 6);
}

TEST(CardPlay, ASpoonSavesAboutHalfOfWhatWouldExhaust) {
    int saved = 0;
    for (int seed = 1; seed <= 12; ++seed) {
        Fight fight{.seed = seed, .hand = {"Impervious"}};
        fight.player().relics.push_back(make<Spoon>());
        fight.play("Impervious");
        saved += fight.player().discardPile.cardCount();
        EXPECT_EQ(fight.player().discardPile.cardCount() + fight.player().exhaustPile.cardCount(), 1);
    }
    EXPECT_GT(saved, 1);
    EXPECT_LT(saved, 11);
}
