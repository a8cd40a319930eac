// Cards as they are played, and the piles they pass through.
#include "support/Fight.h"

#include "game/run/actions/common/PileActions.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/stances/AbstractStance.h"

#include <gmock/gmock.h>

using namespace quillmarn;
using support::Fight;
using testing::ElementsAre;

namespace {

using Names = std::vector<std::string>;

struct Play {
    const char* what;
    Names hand, deck; // the deck: below the hand, top card first
    Names played;
    int damage, block, energy; // damage dealt; energy left of 3
    Names left = {}, exhausted = {};
    PlayerClass character = PlayerClass::ZEZAZUZI;
};

const Play PLAYS[] = {
    {"Vulnerable adds half", {"Bash", "Strike_R"}, {}, {"Bash", "Strike_R"}, 8 + 9, 0, 0},
    {"the Block counts", {"Defend_R+", "Body Slam"}, {}, {"Defend_R+", "Body Slam"}, 8, 8, 1},
    {"Strikes in hand, draw and discard pile count, itself too",
     {"Strike_R", "Perfected Strike", "Twin Strike"},
     {"Wild Strike"},
     {"Strike_R", "Perfected Strike"},
     6 + 6 + 4 * 2,
     0,
     0,
     {"Twin Strike"}},
    {"lost HP makes it cheaper, and the upgrade as well",
     {"Blood for Blood+", "Bloodletting"},
     {},
     {"Bloodletting", "Blood for Blood+"},
     22,
     0,
     3 + 2 - 2},
    {"one hit more when upgraded", {"Pummel+"}, {}, {"Pummel+"}, 5 * 2, 0, 2, {}, {"Pummel+1"}},
    {"the only other card goes unasked, and pays for it",
     {"Burning Pact", "Sentinel"},
     {"Defend_R", "Bash", "Wound"},
     {"Burning Pact"},
     0,
     0,
     3 - 1 + 2,
     {"Defend_R", "Bash"},
     {"Sentinel"}},
    {"the top card is played for nothing", {"Havoc"}, {"Bash", "Wound"}, {"Havoc"}, 8, 0, 2, {}, {"Bash"}},
    {"Wounds come first, then Block", {"Power Through"}, {}, {"Power Through"}, 0, 15, 2, {"Wound", "Wound"}},
    {"X is what is left", {"Strike_R", "Whirlwind+"}, {}, {"Strike_R", "Whirlwind+"}, 6 + 2 * 8, 0, 0},
    {"the next attack comes twice", {"Double Tap", "Strike_R"}, {}, {"Double Tap", "Strike_R"}, 12, 0, 1},
    {"but not a skill", {"Double Tap", "Defend_R"}, {}, {"Double Tap", "Defend_R"}, 0, 5, 1},
    {"X counts twice, too", {"Double Tap", "Whirlwind"}, {}, {"Double Tap", "Whirlwind"}, 2 * 2 * 5, 0, 0},
    {"the next skills come twice, the second of them for nothing",
     {"Burst+", "Defend_G", "Defend_G"},
     {},
     {"Burst+", "Defend_G", "Defend_G"},
     0,
     20,
     0,
     {},
     {},
     PlayerClass::THE_SILENT},
    {"a Burst that comes twice counts twice",
     {"Burst", "Burst", "Deflect", "Deflect"},
     {},
     {"Burst", "Burst", "Deflect", "Deflect"},
     0,
     16,
     1,
     {},
     {},
     PlayerClass::THE_SILENT},
    {"Wrath doubles",
     {"Eruption", "Strike_P"},
     {},
     {"Eruption", "Strike_P"},
     9 + 12,
     0,
     0,
     {"Miracle"},
     {},
     PlayerClass::WATCHER},
    {"the orb is evoked twice",
     {"Zap", "Dualcast"},
     {},
     {"Zap", "Dualcast"},
     8 + 8,
     0,
     1,
     {},
     {},
     PlayerClass::DEFECT},
};

TEST(Cards, DoWhatTheirTextsSay) {
    for (const Play& play : PLAYS) {
        SCOPED_TRACE(play.played.back() + std::string(": ") + play.what);
        Fight fight{.character = play.character, .hand = play.hand, .deck = play.deck};
        fight.monster().currentHp = fight.monster().maxHp = 200;
        for (const std::string& card : play.played) fight.play(card);
        EXPECT_EQ(200 - fight.monster().currentHp, play.damage);
        EXPECT_EQ(fight.player().block, play.block);
        EXPECT_EQ(fight.energy(), play.energy);
        EXPECT_EQ(fight.player().hand.idList(), play.left);
        EXPECT_EQ(fight.player().exhaustPile.idListWithUpgrades(), play.exhausted);
    }
}

TEST(Cards, GrowForTheRestOfTheFight) {
    Fight fight{.hand = {"Rampage"}};
    fight.monster().currentHp = fight.monster().maxHp = 200;
    fight.play("Rampage");
    fight.run<DrawCardAction>(1); // the card is shuffled back and drawn again
    fight.play("Rampage");
    EXPECT_EQ(fight.monster().currentHp, 200 - 8 - 13);
}

TEST(Cards, ClutterHurtsOrFadesAtTheEndOfTheTurn) {
    Fight fight{.hand = {"Burn", "Wound", "Dazed", "Ghostly Armor", "Defend_R"}};
    const auto dealt = [&] { return fight.actions().damageReceivedThisCombat; };
    fight.monster().dying = false;
    fight.player().block = 0;
    const int before = dealt();
    AbstractDungeon::roomOfCurrentNode()->skipEnemyTurn = true;
    fight.endTurn();
    EXPECT_EQ(dealt() - before, 2);
    EXPECT_THAT(fight.player().exhaustPile.idList(), testing::UnorderedElementsAre("Dazed", "Ghostly Armor"));
}

TEST(Cards, CursesNagAtTheEndOfTheTurn) {
    struct Case {
        const char* curse;
        int hpLost, cardsInHand;
        const char* power = "";
    };
    for (const Case& it : {Case{"Decay", 0, 3},
                           {"Regret", 3, 3},
                           {"Doubt", 0, 3, "Weakened"},
                           {"Shame", 0, 3, "Frail"},
                           {"Injury", 0, 3}}) {
        SCOPED_TRACE(it.curse);
        Fight fight{.hand = {it.curse, "Wound", "Wound"}};
        AbstractPlayer& player = fight.player();
        player.block = 2; // absorbs the damage of Decay
        const int before = player.currentHp;
        fight.endTurn(); // the cultist only chants
        EXPECT_EQ(before - player.currentHp, it.hpLost);
        EXPECT_EQ(player.powers.size(), *it.power ? 1u : 0u);
        EXPECT_EQ(player.powerAmount(it.power), *it.power ? 1 : 0);
        EXPECT_EQ(player.hand.cardCount(), it.cardsInHand); // the cards are drawn again
    }
}

TEST(Cards, CursesGetInTheWay) {
    Fight fight{.hand = {"Normality", "Pain", "Anger", "Anger", "Anger", "Anger"}};
    AbstractPlayer& player = fight.player();
    const int before = player.currentHp;
    for (int i = 0; i < 4; ++i) fight.play("Anger");
    EXPECT_THAT(player.hand.idList(), ElementsAre("Normality", "Pain", "Anger"));
    EXPECT_EQ(before - player.currentHp, 3);
    EXPECT_THAT(player.hand.cards[0]->rawDescription, testing::EndsWith("(So far: 3.)"));

    const int maxHp = player.maxHp;
    player.masterDeck.putOnTop(fight.card("Parasite"));
    player.masterDeck.takeOut(*player.masterDeck.topCard());
    EXPECT_EQ(player.maxHp, maxHp - 3);
}

TEST(Cards, SomeCanBeUpgradedForEver) {
    Fight fight;
    const auto blow = fight.card("Searing Blow");
    std::vector<int> damage;
    for (int i = 0; i < 5; ++i) {
        blow->applyUpgrade();
        damage.push_back(blow->baseDamage);
    }
    EXPECT_THAT(damage, ElementsAre(16, 21, 27, 34, 42));
    EXPECT_THAT(blow->copySameInstance()->name, testing::EndsWith("+5"));
    EXPECT_EQ(CardLibrary::cardFromSave({"Searing Blow", 5, 0})->baseDamage, 42);
}

TEST(Cards, StrengthCountsSeveralTimes) {
    Fight fight{.hand = {"Heavy Blade"}};
    AbstractPlayer& player = fight.player();
    fight.run<ApplyPowerAction>(&player, &player, make<StrengthPower>(&player, 2));
    EXPECT_EQ(player.hand.topCard()->damage, 14 + 3 * 2);
    EXPECT_EQ(player.powerAmount("Strength"), 2);
}

// Sums and factors in one chain, so that any other order shows.
TEST(Cards, DamageGoesThroughEveryModifierInOrder) {
    Fight fight{.hand = {"Strike_R", "Cleave"}, .monsters = "2 Fungi Beasts"};
    AbstractPlayer& player = fight.player();
    AbstractMonster &first = fight.monster(0), &second = fight.monster(1);
    fight.run<ApplyPowerAction>(&player, &player, make<WeakPower>(&player, 2));
    fight.run<ApplyPowerAction>(&player, &player, make<StrengthPower>(&player, 3));
    fight.run<ApplyPowerAction>(&first, &player, make<VulnerablePower>(&first, 2));
    player.stance = AbstractStance::getStanceFromName("Wrath");

    AbstractCard& strike = *player.hand.cards[0];
    strike.computeOutgoingValues();
    EXPECT_EQ(strike.damage, 13); // (6 + 3) * 0.75 * 2 = 13.5
    strike.computeValuesAgainst(&first);
    EXPECT_EQ(strike.damage, 20); // 13.5 * 1.5 = 20.25
    EXPECT_TRUE(strike.isDamageModified);
    DamageInfo info(&player, 6);
    info.applyModifiers(player, first);
    EXPECT_EQ(info.output, 20);

    AbstractCard& cleave = *player.hand.cards[1];
    cleave.computeValuesAgainst(nullptr);
    EXPECT_THAT(cleave.multiDamage, ElementsAre(24, 16)); // (8 + 3) * 0.75 * 2 = 16.5, * 1.5 = 24.75
    first.dying = true;                                   // a dying monster's Vulnerable no longer counts
    cleave.computeValuesAgainst(&second);
    EXPECT_THAT(cleave.multiDamage, ElementsAre(16, 16));
    fight.run<ApplyPowerAction>(&second, &player, make<VulnerablePower>(&second, 2));
    cleave.showValuesAgainst(second);
    EXPECT_EQ(cleave.damage, 24) << "held over the second one, the card tells nothing of the first";
    first.dying = false;

    DamageInfo blow(&second, 11);
    blow.applyModifiers(second, player);
    EXPECT_EQ(blow.output, 22); // Wrath works both ways
}

TEST(Cards, KeepTheirCostsWithinBounds) {
    Fight fight;
    const auto costs = [](AbstractCard& card) { return std::pair(card.cost, card.costForTurn); };
    const auto bash = fight.card("Bash"), wound = fight.card("Wound");
    bash->setTurnCost(0);
    EXPECT_EQ(costs(*bash), std::pair(2, 0));
    EXPECT_TRUE(bash->isCostModifiedForTurn);
    bash->adjustCost(1); // free stays free
    EXPECT_EQ(costs(*bash), std::pair(3, 0));
    bash->resetValues();
    bash->changeCostForCombat(-5);
    EXPECT_EQ(costs(*bash), std::pair(0, 0));
    for (int change : {-1, 1}) {
        wound->changeCostForCombat(change);
        wound->adjustCost(change);
        wound->setTurnCost(0);
        EXPECT_EQ(costs(*wound), std::pair(int(CardRow::UNPLAYABLE), int(CardRow::UNPLAYABLE)));
    }
}

TEST(Piles, BottledCardsAreDrawnFirstHoweverMany) {
    Fight fight{.hand = {"Wound"}};
    AbstractPlayer& player = fight.player();
    CardGroup deck(CardGroupType::MASTER_DECK);
    for (int i = 0; i < 12; ++i) deck.putOnTop(fight.card(i % 2 ? "Strike_R" : "Defend_R"));
    for (int i : {0, 2, 3, 5, 7, 8, 11}) deck.cards[i]->inBottleFlame = true;
    player.drawPile.buildDrawPile(deck);
    EXPECT_EQ(player.drawPile.cardCount(), 12);
    for (int i = 0; i < 12; ++i) EXPECT_EQ(player.drawPile.cards[i]->inBottleFlame, i >= 5) << i;
    fight.settle(); // a turn draws five cards; the other two bottled ones come now
    EXPECT_EQ(player.hand.cardCount(), 1 + 2);
}

TEST(Piles, AHandOfEightFansOut) {
    Fight fight{.hand = Names(8, "Strike_R")};
    CardGroup& hand = fight.player().hand;
    hand.layoutHand();
    const float x[] = {435, 577.8f, 729, 880.2f, 1039.8f, 1191, 1331.7f, 1485};
    const float y[] = {-13.75f, 33.75f, 61.25f, 80, 80, 61.25f, 33.75f, -13.75f};
    for (int i = 0; i < 8; ++i) {
        const AbstractCard& card = *hand.cards[i];
        EXPECT_NEAR(card.targetX, x[i], 0.1f) << i;
        EXPECT_NEAR(card.targetY, y[i], 0.1f) << i;
        EXPECT_NEAR(card.targetAngle, 17.5f - 5 * float(i), 0.01f) << i;
        EXPECT_NEAR(card.targetDrawScale, 0.7125f, 0.0001f) << i;
    }
    fight.player().hoveredCard = hand.cards[3];
    for (int i = 0; i < 2; ++i) hand.layoutHand(); // as cards come and go
    EXPECT_NEAR(hand.cards[4]->targetX, x[4] + 84, 0.1f);
}

// Notes whether a card was still in the hand when the power was told of its exhaustion.
struct Mourner final : PowerOf<Mourner> {
    static constexpr PowerRow row{.id = "Mourner", .icon = "vulnerable"};
    using PowerOf::PowerOf;
    void whenCardExhausted(AbstractCard& card) override {
        wasInHand = AbstractDungeon::player->hand.holdsCard(&card);
    }
    bool wasInHand = false;
};

TEST(Piles, ACardIsMournedBeforeItLeavesTheHand) {
    Fight fight{.hand = {"Wound", "Bash"}};
    AbstractPlayer& player = fight.player();
    const auto mourner = make<Mourner>(&player);
    player.addPowerInstance(mourner.get());
    const Ref<AbstractCard> wound = player.hand.cards[0];
    player.hoveredCard = wound; // the player holds the card and has to let go
    player.hand.sendToExhaust(wound);
    EXPECT_TRUE(mourner->wasInHand);
    EXPECT_EQ(player.exhaustPile.topCard(), wound.get());
    EXPECT_THAT(player.hand.idList(), ElementsAre("Bash"));
    EXPECT_FALSE(player.hoveredCard);
}

TEST(CardTexts, AStarMakesAWordGoldenAndIsNotShown) {
    Fight fight;
    const Ref<AbstractCard> card = fight.card("Bash");
    card->describe("*Rust+.");
    const DescriptionWord& word = card->lines().at(0).at(0);
    EXPECT_EQ(word.kind, DescriptionWord::KEYWORD);
    EXPECT_EQ(word.text, "Rust+");
    EXPECT_TRUE(card->tipKeywords().empty());
}

} // namespace
