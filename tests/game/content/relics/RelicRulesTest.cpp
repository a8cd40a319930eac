// What is special about single relics in a fight.
#include "game/run/actions/common/GainActions.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "support/FightScript.h"

#include <gmock/gmock.h>

#include <tuple>

using namespace quillmarn;
using namespace support;

namespace {

// A fight against a Cultist, who chants in the first turn and then hits for 6, 9 and 12.
struct Case {
    const char *relics, *hand, *deck, *steps;
    Names facts;
};

// clang-format off
const Case CASES[] = {
    {"Akabeko", "Defend_R, Twin Strike, Strike_R", "", "Defend_R, Twin Strike, Strike_R", {"dealt 32"}},
    {"Ancient Tea Set, Lantern", "Wound", "", "", {"energy 4"}},
    {"Oddly Smooth Stone, DataDisk, Thread and Needle, Bronze Scales, ClockworkSouvenir", "Wound", "", "", {"Dexterity 1", "Focus 1", "Plated Armor 4", "Thorns 3", "Artifact 1"}},
    {"Melange", "Wound, Wound, Wound, Wound, Wound, Bash", "", "end, >Wound", {"discard Wound"}},
    {"Lantern, Art of War", "Anger", "", "Anger, end", {"energy 3"}},
    {"Art of War", "Defend_R", "", "Defend_R, end", {"energy 4"}},
    {"Happy Flower, Incense Burner", "Wound", "", "end, end", {"energy 4", "hurt 6"}},
    {"HornCleat, CaptainsWheel", "Wound", "", "end, end", {"block 18", "hurt 0"}},
    {"HornCleat, CaptainsWheel", "Wound", "", "end, end, end", {"block 0"}},
    {"Anchor, Calipers", "Impervious", "", "Impervious, end", {"block 25"}},
    {"Orichalcum", "Defend_R", "", "end, end", {"hurt 0"}},
    {"Orichalcum", "Defend_R", "", "end, Defend_R, end", {"hurt 1"}},
    {"Kunai, Shuriken, Ornamental Fan", "Anger, Anger, Anger", "", "Anger, Anger, Anger", {"Strength 1", "Dexterity 1", "block 4"}},
    {"Ornamental Fan", "Anger, Anger", "", "Anger, Anger, end, Anger", {"block 0"}},
    {"Letter Opener, Mercury Hourglass, Vajra, Bag of Marbles", "Defend_R, Defend_R, Defend_R", "", "Defend_R, Defend_R, Defend_R", {"dealt 5"}},
    {"Necronomicon", "Bludgeon, Seeing Red+, Bash, Wound", "", "Bludgeon, Seeing Red+, Bash", {"dealt 72"}},
    {"Necronomicon", "Strike_R, Whirlwind, Wound", "", "Strike_R, Whirlwind", {"dealt 26", "discard Strike_R Whirlwind"}},
    {"Chemical X", "Bludgeon, Whirlwind", "", "Bludgeon, Whirlwind", {"dealt 42"}},
    {"Mummified Hand", "Inflame, Anger, Bash", "", "Inflame, Bash", {"energy 2"}},
    {"Blue Candle, Medical Kit, Charon's Ashes", "Injury, Wound", "", "Injury, Wound", {"hurt 1", "dealt 6", "exhausted Injury Wound"}},
    {"Blue Candle, Centennial Puzzle", "Injury, Injury", "Bash, Bash, Bash, Anger", "Injury, Injury", {"hand Bash Bash Bash"}},
    {"Blue Candle, TungstenRod, Runic Cube", "Injury", "Bash", "Injury", {"hurt 0", "hand"}},
    {"Torii", "Defend_R", "", "end, end", {"hurt 6"}},
    {"Torii", "Defend_R", "", "end, end, Defend_R, end", {"hurt 7"}},
    {"Self Forming Clay", "Hemokinesis", "", "Hemokinesis, end", {"block 3"}},
    {"Boot, WristBlade, StrikeDummy", "Flying Knee, Neutralize, Strike_R", "", "Neutralize, Strike_R", {"dealt 16"}},
    {"Boot", "Neutralize", "", "Neutralize", {"dealt 5"}},
    {"Champion Belt, Paper Frog", "Bash, Strike_R", "", "Bash, Strike_R", {"dealt 18", "enemy Weakened 1"}},
    {"OrangePellets, GremlinMask", "Defend_R, Inflame, Strike_R, Anger", "", "Defend_R, Inflame, Strike_R, Anger", {"dealt 14"}},
    {"GremlinMask, Ginger", "Strike_R", "", "Strike_R", {"dealt 6"}},
    {"Unceasing Top", "Anger", "Bash, Wound", "Anger", {"hand Bash"}},
    {"Pocketwatch, Runic Pyramid", "Wound", "Bash, Bash, Bash, Bash, Bash, Bash, Bash, Bash, Anger", "end", {"draw Anger"}},
    {"HoveringKite, Tingsha, Tough Bandages", "Calculated Gamble, Calculated Gamble, Wound", "", "Calculated Gamble, end, Calculated Gamble", {"energy 4", "dealt 9", "block 3"}},
    {"Gambling Chip", "Wound, Bash", "Anger", ">Wound", {"hand Bash Anger"}},
    {"Velvet Choker", "Shiv, Shiv, Shiv, Shiv, Shiv, Shiv, Shiv", "", "Shiv, Shiv, Shiv, Shiv, Shiv, Shiv, Shiv", {"dealt 24", "energy 4"}},
    {"Philosopher's Stone, Brimstone", "Wound", "", "end", {"enemy Strength 3", "Strength 4"}},
    {"MutagenicStrength", "Strike_R", "", "Strike_R, end, Strike_R", {"dealt 15"}},
    {"Ice Cream, SlaversCollar", "Defend_R", "", "Defend_R, end", {"energy 5"}},
    {"StoneCalendar, Thread and Needle", "Impervious", "", "end, end, end, end, end, end, Impervious, end, end", {"dealt 52"}},
    {"Damaru, TeardropLocket, VioletLotus", "Wound", "", "end", {"Mantra 2", "energy 3"}},
    {"TeardropLocket, VioletLotus", "Eruption", "", "Eruption", {"energy 4"}},
    {"PrismaticShard, Cracked Core, Emotion Chip, Cables", "Hemokinesis", "", "Hemokinesis, end", {"dealt 27"}},
    {"GoldenEye", "ThirdEye", "Wound, Wound, Wound, Wound, Bash", "ThirdEye, >Bash", {"draw Wound Wound Wound Wound"}},
    {"PrismaticShard, Inserter, FrozenCore", "Wound", "", "end", {"orbs Frost Empty"}},
};
// clang-format on

TEST(RelicRules, Hold) {
    for (const Case& each : CASES) {
        SCOPED_TRACE(std::string(each.relics) + ": " + each.steps);
        Fight fight{.hand = namesIn(each.hand),
                    .deck = namesIn(each.deck),
                    .relics = namesIn(each.relics),
                    .frameLength = 0.05f};
        EXPECT_THAT(playScript(fight, each.steps), testing::IsSupersetOf(each.facts));
    }
}

TEST(RelicRules, AnAttackThatAPowerMakesFreeShowsWhatItWillDeal) {
    Fight fight{.hand = {"Swivel", "Strike_P"}, .relics = {"WristBlade"}};
    fight.play("Swivel");
    EXPECT_EQ(fight.player().hand.cards.at(0)->damage, 6 + 4);
}

TEST(RelicRules, TheTenthAttackIsDoubledWhateverCountWasSaved) {
    for (const auto& [saved, dealt, left] :
         {std::tuple{8, 18, 0}, {7, 12, 9}, {5000, 12, 1}, {-5000, 12, 2}}) {
        Fight fight{.hand = {"Anger", "Anger", "Defend_R"}, .relics = {"Pen Nib"}};
        AbstractRelic& pen = *fight.player().relics[0];
        pen.assignCounter(saved);
        EXPECT_THAT(playScript(fight, "Anger, Defend_R, Anger"),
                    testing::Contains("dealt " + std::to_string(dealt)))
            << saved;
        EXPECT_EQ(pen.counter, left) << saved;
    }
}

TEST(RelicRules, TheTailSavesOnceUnlessNothingHeals) {
    for (const bool hasScent : {false, true}) {
        Fight fight{.relics = {"Lizard Tail", hasScent ? "Mark of the Bloom" : "Circlet"}};
        DamageInfo blow(nullptr, 999, DamageType::HP_LOSS);
        fight.player().takeHit(blow);
        EXPECT_EQ(fight.player().currentHp, hasScent ? 0 : 40);
        if (!hasScent) fight.player().takeHit(blow);
        EXPECT_TRUE(fight.player().dead);
    }
}

TEST(RelicRules, ThePriceOfEnergyMayBeAllGoldOrAllPotionsToCome) {
    for (const auto& [relic, gold, hasPotion] : {std::tuple{"Ectoplasm", 0, true}, {"Ruzo", 10, false}}) {
        Fight fight{.relics = {relic}};
        AbstractPlayer& player = fight.player();
        player.gold = 0;
        player.addGold(10);
        fight.run<ObtainPotionAction>(PotionHelper::potionById("Fire Potion"));
        EXPECT_EQ(player.gold, gold) << relic;
        EXPECT_EQ(player.findPotion("Fire Potion") != nullptr, hasPotion) << relic;
    }
}

TEST(RelicRules, TheDeadLeaveTheirPoisonAndSomeEnergy) {
    Fight fight{.hand = {"Deadly Poison", "Anger"},
                .deck = {"Bash"},
                .relics = {"The Specimen", "Gremlin Horn"},
                .monsters = "3 Cultists"};
    fight.monster(0).currentHp = 1;
    fight.play("Deadly Poison");
    fight.play("Anger");
    EXPECT_EQ(fight.monster(1).powerAmount("Poison") + fight.monster(2).powerAmount("Poison"), 5);
    EXPECT_EQ(fight.energy(), 3);
    EXPECT_EQ(fight.player().hand.cardCount(), 1);
}

} // namespace
