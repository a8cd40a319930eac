// What is special about single cards and their powers.
#include "game/content/actions/ChoiceActions.h"
#include "game/content/cards/colorless/generated.h"
#include "game/run/actions/common/OfferActions.h"
#include "game/run/cards/CardHelper.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "support/FightScript.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include <set>
#include <span>

using namespace quillmarn;
using namespace support;
using testing::ElementsAre;

namespace {

// A fight against a Cultist, who only chants in the first turn. `deck` lists the draw pile from its top.
struct Case {
    const char *what, *hand, *deck, *steps;
    Names facts;
};

// clang-format off
const Case CASES[] = {
    {"a new draw pile is shuffled",
     "Anger, Bash, Clash, Cleave, Defend_R, Flex, Havoc, Strike_R, Warcry, Wound", "", "end",
     {"hand Wound Clash Anger Cleave Strike_R"}},
    {"what an earlier turn discarded does not count",
     "Underhanded Strike, Wound", "", "end, Underhanded Strike",
     {"energy 1"}},
    {"skills stay free whatever sets their cost",
     "Corruption+, Strike_R, Impervious", "Wound", "Corruption+, Strike_R, !SneckoOil, Impervious",
     {"block 30"}},
    {"what is not an attack forbids it",
     "Clash, Defend_R, Strike_R", "", "Clash, Defend_R, Clash",
     {"dealt 14"}},
    {"a Vulnerable enemy pays it back",
     "Bash, Dropkick", "Wound", "Bash, Dropkick",
     {"dealt 15", "energy 1", "hand Wound"}},
    {"any other does not",
     "Heel Hook", "Wound", "Heel Hook",
     {"dealt 5", "energy 2", "hand"}},
    {"the hand burns first",
     "Fiend Fire, Feel No Pain, Wound, Bash", "", "Feel No Pain, Fiend Fire",
     {"dealt 14", "block 9", "hand"}},
    {"Block for each that goes",
     "Second Wind, Wound, Inflame, Bash", "", "Second Wind",
     {"block 10", "hand Bash", "exhausted Inflame Wound"}},
    {"the picked one comes back",
     "Defend_R, Strike_R, Headbutt", "Wound", "Defend_R, Strike_R, Headbutt, >Defend_R",
     {"draw Wound Defend_R"}},
    {"what cannot be upgraded waits aside",
     "Armaments, Wound, Bash, Strike_R, Anger+", "", "Armaments, >Bash",
     {"hand Strike_R Bash+1 Wound Anger+1"}},
    {"the only one is upgraded in its place",
     "Armaments, Bash, Wound", "", "Armaments",
     {"hand Bash+1 Wound"}},
    {"copies keep their upgrade",
     "Dual Wield+, Bash+, Inflame, Wound", "", "Dual Wield+, >Bash+",
     {"hand Inflame Bash+1 Wound Bash+1 Bash+1"}},
    {"a made card is upgraded once more, not twice",
     "MasterReality, Dual Wield, Searing Blow", "", "MasterReality, Dual Wield",
     {"hand Searing Blow Searing Blow+1"}},
    {"it never fetches its own kind",
     "Exhume+, Exhume+, Exhume+, Seeing Red", "", "Exhume+, Seeing Red, Exhume+, Exhume+",
     {"hand Seeing Red"}},
    {"the second draws nothing",
     "Battle Trance, Battle Trance", "Wound, Wound, Wound, Bash", "Battle Trance, Battle Trance",
     {"hand Wound Wound Wound"}},
    {"lent Strength is doubled, and half of it stays",
     "Flex, Limit Break", "", "Flex, Limit Break, end",
     {"Strength 2"}},
    {"not against one who only chants",
     "Spot Weakness", "", "Spot Weakness, end, Spot Weakness",
     {"Strength 3"}},
    {"it burns for one round",
     "Flame Barrier", "", "end, Flame Barrier, end, end",
     {"dealt 4", "hurt 9"}},
    {"Block for an attack, and damage for the Block",
     "Rage, Juggernaut, Anger", "", "Juggernaut, Rage, Anger",
     {"dealt 11", "block 3"}},
    {"each one adds a loss of HP, which makes stronger",
     "Combust, Combust+, Rupture", "", "Combust, Combust+, Rupture, end",
     {"dealt 12", "hurt 2", "Strength 1"}},
    {"skills are free and burn, which draws",
     "Corruption+, Dark Embrace+, Impervious, Entrench", "Bash, Wound", "Corruption+, Dark Embrace+, Impervious, Entrench",
     {"block 60", "energy 0", "hand Bash Wound"}},
    {"clutter draws more and burns",
     "Evolve, Fire Breathing, Shrug It Off", "Wound, Dazed, Injury, Bash", "Evolve, Fire Breathing, Shrug It Off",
     {"dealt 18", "hand Wound Dazed Injury"}},
    {"each turn brings energy, Strength and a loss",
     "Berserk, Brutality, Demon Form", "", "Berserk, Brutality, Demon Form, end",
     {"energy 4", "Strength 2", "hurt 1"}},
    {"it heals what gets through",
     "Hemokinesis, Offering, Reaper", "", "Hemokinesis, Offering, Reaper",
     {"dealt 19", "hurt 4"}},
    {"Poison is tripled, and doubles a hit",
     "Deadly Poison, Catalyst+, Bane", "", "Deadly Poison, Catalyst+, Bane",
     {"dealt 14", "enemy Poison 15"}},
    {"each hit that gets through poisons",
     "Envenom+, Riddle With Holes", "", "Envenom+, Riddle With Holes",
     {"enemy Poison 5"}},
    {"it bounces on the only one there is",
     "Bouncing Flask+", "", "Bouncing Flask+",
     {"enemy Poison 12"}},
    {"later cards choke, until the turn ends",
     "Choke, Deflect, Deflect", "", "Choke, Deflect, end, Deflect",
     {"dealt 15"}},
    {"discards make it cheap, and are felt",
     "Concentrate, Tactician, Reflex, Wound, Eviscerate", "Bash, Anger", "Concentrate, >Tactician>Reflex>Wound, Eviscerate",
     {"dealt 21", "energy 6", "hand Bash Anger"}},
    {"it cannot be played",
     "Reflex", "Bash", "Reflex",
     {"hand Reflex"}},
    {"a discard pays it back",
     "Survivor, Underhanded Strike, Wound", "", "Survivor, >Wound, Underhanded Strike",
     {"energy 2"}},
    {"once for each earlier attack",
     "Slice, Slice, Deflect, Finisher", "", "Slice, Deflect, Slice, Finisher",
     {"dealt 24"}},
    {"once for each skill",
     "Flechettes, Deflect, Deflect, Slice", "", "Flechettes",
     {"dealt 8"}},
    {"only with nothing left to draw",
     "Grand Finale, Backflip", "Wound, Wound", "Grand Finale, Backflip, Grand Finale",
     {"dealt 50"}},
    {"it gets blunt",
     "Glass Knife", "", "Glass Knife, end, Glass Knife",
     {"dealt 28"}},
    {"its copy is not drawn",
     "Quick Slash", "Endless Agony", "Quick Slash",
     {"hand Endless Agony Endless Agony"}},
    {"old, new and upgraded ones are sharper",
     "Shiv, Accuracy, Storm of Steel+, Wound, Cloak And Dagger", "", "Accuracy, Shiv, Cloak And Dagger, Shiv, Storm of Steel+, Shiv+",
     {"dealt 26", "hand"}},
    {"the upgrade adds to an X of nothing",
     "Dash, Defend_R, Malaise+", "", "Dash, Defend_R, Malaise+",
     {"enemy Strength -1", "enemy Weakened 1"}},
    {"next turn has more of everything",
     "Flying Knee, Dodge and Roll, Doppelganger", "Slimed, Slimed, Slimed, Slimed, Slimed, Slimed, Slimed", "Flying Knee, Dodge and Roll, Doppelganger, end",
     {"energy 5", "block 4", "draw Slimed"}},
    {"Block stays once",
     "Blur", "Wound", "Blur, end",
     {"block 5"}},
    {"and then goes",
     "Blur+", "Wound", "Blur+, end, end",
     {"block 0"}},
    {"each brings its own card",
     "Night Terror+, Night Terror+, Adrenaline, Slice, Wound", "Slimed, Slimed, Slimed, Slimed, Slimed, Slimed, Slimed", "Adrenaline, Night Terror+, >Slice, Night Terror+, >Wound, end",
     {"hand Slice Slice Slice Wound Wound Wound Slimed Slimed Slimed Slimed"}},
    {"double damage next turn only",
     "Phantasmal Killer, Slice", "", "Phantasmal Killer, Slice, end, Slice, end, Slice",
     {"dealt 24"}},
    {"Strength comes back after the enemy's turn",
     "PiercingWail, Dark Shackles", "", "PiercingWail, Dark Shackles, end",
     {"enemy Strength 0"}},
    {"it is free once",
     "Setup, Bash", "Wound", "Setup, end, Bash",
     {"energy 3", "dealt 8"}},
    {"the kept card stays, the fleeting one goes",
     "Well Laid Plans+, Bash, Dazed, Wound", "Slimed, Slimed, Slimed, Slimed, Slimed", "Well Laid Plans+, end, >Bash>Dazed",
     {"hand Bash Slimed Slimed Slimed Slimed Slimed", "exhausted Dazed"}},
    {"two of them cost twice the Dexterity",
     "Wraith Form v2, Bullet Time, Wraith Form v2", "", "Bullet Time, Wraith Form v2, Wraith Form v2, end",
     {"Dexterity -2", "IntangiblePlayer 3"}},
    {"a skill drawn gives Block",
     "Escape Plan, Escape Plan", "Deflect, Slice", "Escape Plan, Escape Plan",
     {"block 3"}},
    {"it fills the hand up",
     "Expertise, Wound", "Slimed, Slimed, Slimed, Slimed, Slimed, Slimed", "Expertise",
     {"draw Slimed"}},
    {"the hand is swapped",
     "Calculated Gamble, Wound, Wound", "Slimed, Slimed, Bash", "Calculated Gamble",
     {"hand Slimed Slimed"}},
    {"the fifth card counts, with both amounts",
     "Panache, Panache+, Deflect, Deflect, Deflect, Deflect", "", "Panache, Panache+, Deflect, Deflect, Deflect, Deflect",
     {"dealt 24", "Panache 5"}},
    {"each has its own fuse",
     "The Bomb, The Bomb+", "", "The Bomb, end, The Bomb+, end, end",
     {"dealt 40", "TheBomb 1"}},
    {"no debuff, no damage",
     "Sadistic Nature, Dark Shackles, Trip+, Flex", "", "Sadistic Nature, Dark Shackles, Trip+, Flex",
     {"dealt 10"}},
    {"its own Block still counts",
     "PanicButton, Defend_R", "", "PanicButton, Defend_R",
     {"block 30"}},
    {"later Dexterity does not get around it",
     "PanicButton, Footwork, Defend_R", "", "PanicButton, Footwork, Defend_R",
     {"block 30"}},
    {"the draw pile counts",
     "Mind Blast", "Slimed, Slimed, Slimed", "Mind Blast",
     {"dealt 3"}},
    {"all piles are upgraded",
     "Apotheosis, Anger, Wound", "Bash", "Anger, Apotheosis",
     {"draw Bash+1", "discard Anger+1 Anger+1", "hand Wound"}},
    {"for this turn only",
     "Enlightenment, Bludgeon", "", "Enlightenment, Bludgeon, end, Bludgeon",
     {"dealt 64", "energy 0"}},
    {"it finds the one that costs",
     "Madness+, Anger, Wound, Bludgeon", "", "Madness+, Bludgeon, end, Bludgeon",
     {"dealt 64", "energy 3"}},
    {"an upgrade does not bring its price back",
     "Madness+, Eruption", "", "Madness+, !BlessingOfTheForge, end, Eruption+",
     {"dealt 9", "energy 3"}},
    {"they go under the pile in the order picked",
     "Forethought+, Bash, Anger", "Wound", "Forethought+, >Bash>Anger",
     {"draw Anger Bash Wound"}},
    {"it needs one to fetch",
     "Secret Weapon, Secret Technique", "Bash, Wound, Anger", "Secret Technique, Secret Weapon, >Anger",
     {"hand Secret Technique Anger"}},
    {"the top card plays itself after the draw",
     "Mayhem", "Bash, Slimed, Slimed, Slimed, Slimed, Slice", "Mayhem, end",
     {"dealt 6"}},
    {"from the egg to the rooster",
     "Beta, Finesse, Miracle+", "", "Beta, Finesse, Miracle+, Omega, end",
     {"dealt 50"}},
};

const Case ORB_CASES[] = {
    {"a full ring makes room, and each orb is a hit",
     "Turbo+, Turbo+, Zap+, Glacier, Fusion+, Barrage", "", "Turbo+, Turbo+, Zap+, Glacier, Fusion+, Barrage",
     {"orbs Frost Frost Plasma", "dealt 20", "block 7"}},
    {"a lock makes orbs strike harder",
     "Lockon, Zap, Dualcast", "", "Lockon, Zap, Dualcast",
     {"dealt 32", "orbs Empty Empty Empty"}},
    {"the same Dark comes back, grown",
     "Darkness+, Redo+, Dualcast+", "", "Darkness+, Redo+, Dualcast+",
     {"dealt 36"}},
    {"without an orb it takes no energy",
     "Multi-Cast, Zap, Multi-Cast+", "", "Multi-Cast, Zap, Multi-Cast+",
     {"dealt 24", "energy 0"}},
    {"orbs become energy and cards",
     "Rainbow, Fission+", "Wound, Wound, Wound, Bash", "Rainbow, Fission+",
     {"dealt 14", "block 5", "energy 4", "hand Wound Wound Wound"}},
    {"or just vanish",
     "Rainbow, Fission", "", "Rainbow, Fission",
     {"dealt 0", "energy 4", "orbs Empty Empty Empty"}},
    {"slots come and go",
     "Capacitor, Consume", "", "Capacitor, Consume",
     {"orbs Empty Empty Empty Empty", "Focus 2"}},
    {"orbs that have left count too",
     "Chill, Dualcast+, Coolheaded, Blizzard", "", "Chill, Dualcast+, Coolheaded, Blizzard",
     {"dealt 4"}},
    {"a hit for each Lightning",
     "Tempest, Turbo+, Thunder Strike", "", "Tempest, Turbo+, Thunder Strike",
     {"dealt 21"}},
    {"the front orb acts again, with a fading Focus",
     "Loop, Biased Cognition, Zap", "", "Loop, Biased Cognition, Zap, end",
     {"dealt 14", "Focus 3"}},
    {"Focus that is used up leaves no trace",
     "Defragment, Zap, Reprogram", "", "Defragment, Zap, Reprogram, end",
     {"dealt 3"}},
    {"later Powers bring Lightning and cards, and lower a price",
     "Storm, Heatsinks, Defragment, Force Field", "Wound", "Storm, Heatsinks, Defragment, Force Field",
     {"orbs Lightning Lightning Empty", "hand Force Field Wound"}},
    {"a hit that hurts channels",
     "Static Discharge+", "", "Static Discharge+, end, end",
     {"orbs Lightning Lightning Empty"}},
    {"only the first card echoes",
     "Echo Form+, Strike_B, Strike_B", "", "Echo Form+, end, Strike_B, Strike_B",
     {"dealt 18"}},
    {"a doubled Power draws twice as much",
     "Amplify, Machine Learning", "Leap, Leap, Leap, Leap, Leap, Leap, Leap, Wound", "Amplify, Machine Learning, end",
     {"Draw 2", "draw Wound"}},
    {"they sharpen each other, and come back for nothing",
     "Gash, Gash, All For One", "", "Gash, Gash, All For One, Gash",
     {"dealt 25", "hand Gash"}},
    {"it is the next card that rebounds",
     "Rebound, Leap, Strike_B", "Wound", "Rebound, Leap, Strike_B",
     {"draw Wound Leap", "discard Rebound Strike_B"}},
    {"what is free stays",
     "Scrape", "Leap, Gash, Wound, Turbo", "Scrape",
     {"hand Gash Turbo"}},
    {"the fourth card draws nothing",
     "FTL, FTL, FTL, FTL", "Wound, Wound, Wound, Wound", "FTL, FTL, FTL, FTL",
     {"hand Wound Wound Wound"}},
    {"hand and discard pile go back",
     "Leap, Leap, Reboot", "Leap", "Leap, Reboot",
     {"hand Leap Leap Leap", "discard", "draw"}},
    {"an X card is worth the energy there is",
     "Recycle, Tempest", "", "Recycle",
     {"energy 4", "exhausted Tempest"}},
    {"it counts the discard pile",
     "Turbo, Stack+", "", "Turbo, Stack+",
     {"block 5"}},
};

const Case STANCE_CASES[] = {
    {"out of Calm into Wrath: energy, Block, cards, and a flurry",
     "MentalFortress, Adaptation+, ClearTheMind+, FlurryOfBlows, Crescendo+", "Wound, Wound",
     "MentalFortress, Adaptation+, ClearTheMind+, FlurryOfBlows, Crescendo+, FlurryOfBlows",
     {"energy 4", "block 8", "dealt 12", "hand Wound Wound"}},
    {"Dexterity counts for both halves",
     "Footwork, Crescendo, Halt", "", "Footwork, Crescendo, Halt",
     {"block 16"}},
    {"the first enters, the second makes Vulnerable",
     "Indignation, Indignation, EmptyFist", "", "Indignation, Indignation, EmptyFist",
     {"dealt 27", "stance Neutral"}},
    {"Calm only before an attack",
     "FearNoEvil", "", "FearNoEvil",
     {"stance Neutral"}},
    {"and there it is",
     "FearNoEvil", "", "end, FearNoEvil",
     {"stance Calm"}},
    {"Mantra that is spent still shines",
     "Worship, Prostrate+, Pray, Brilliance", "", "Worship, Prostrate+, Pray, Brilliance",
     {"stance Divinity", "Mantra 1", "dealt 69"}},
    {"the card before decides",
     "FollowUp, FollowUp, CrushJoints, SashWhip", "", "FollowUp, FollowUp, CrushJoints, SashWhip",
     {"energy 0", "enemy Weakened 1", "dealt 30"}},
    {"what is scried away comes back",
     "Nirvana, ThirdEye", "Weave, Wound", "Nirvana, ThirdEye, >Weave",
     {"block 10", "hand Weave"}},
    {"the hand is kept, but for what is ethereal",
     "Undo, Wound, Dazed", "Bash, Bash, Bash, Bash, Bash", "Undo, end",
     {"discard Undo", "exhausted Dazed"}},
    {"kept cards grow and get cheaper",
     "Establishment, WindmillStrike, SandsOfTime", "", "Establishment, end, WindmillStrike, SandsOfTime",
     {"dealt 31", "energy 0"}},
    {"another attack forbids it",
     "SignatureMove, Consecrate", "", "SignatureMove, Consecrate, SignatureMove",
     {"dealt 35", "energy 1"}},
    {"Block for the hit, and for what gets through",
     "TalkToTheHand, Wallop", "", "TalkToTheHand, Wallop",
     {"block 11"}},
    {"marks add up",
     "PathToVictory, PathToVictory", "", "PathToVictory, PathToVictory",
     {"dealt 24"}},
    {"the enemy misses its attack",
     "Vault", "", "end, Vault",
     {"hurt 0", "energy 3"}},
    {"it comes back and stays",
     "Strike_P, Defend_P, Meditate", "Wound, Wound, Wound, Wound, Wound", "Strike_P, Defend_P, Meditate, >Strike_P",
     {"stance Calm", "hand Strike_P Wound Wound Wound Wound Wound"}},
    {"it is played twice, and once exhausted",
     "Omniscience+", "Wound, WheelKick", "Omniscience+, >WheelKick",
     {"dealt 30", "exhausted Omniscience+1 WheelKick", "discard"}},
    {"it makes way for what it brings, which is upgraded",
     "MasterReality, EmptyMind", "DeusExMachina", "MasterReality, EmptyMind",
     {"hand Miracle+1 Miracle+1", "exhausted DeusExMachina"}},
    {"an X of nothing makes one too",
     "DevaForm, ConjureBlade", "", "DevaForm, ConjureBlade",
     {"draw Expunger"}},
    {"the gift grows",
     "DevaForm", "", "DevaForm, end, end",
     {"energy 5"}},
    {"one attack is free",
     "Swivel, WheelKick, Strike_P", "", "Swivel, WheelKick, Strike_P",
     {"dealt 21", "energy 0"}},
    {"the options are upgraded with it",
     "Wish+", "", "Wish+, >BecomeAlmighty+",
     {"Strength 4"}},
    {"its price is paid next turn",
     "Blasphemy", "", "Blasphemy, end",
     {"hurt 72"}},
};
// clang-format on

void check(std::span<const Case> cases, PlayerClass character, const char* relic = "Circlet") {
    for (const Case& each : cases) {
        SCOPED_TRACE(fmt::format("{}: {}", each.steps, each.what));
        Fight fight{.character = character,
                    .hand = namesIn(each.hand),
                    .deck = namesIn(each.deck),
                    .relics = {relic},
                    .frameLength = 0.05f};
        EXPECT_THAT(playScript(fight, each.steps), testing::IsSupersetOf(each.facts));
    }
}

TEST(CardRules, Hold) { check(CASES, PlayerClass::ZEZAZUZI); }
TEST(CardRules, HoldForOrbs) { check(ORB_CASES, PlayerClass::DEFECT); }
TEST(CardRules, HoldForStances) { check(STANCE_CASES, PlayerClass::WATCHER); }

TEST(CardRules, SomeChangeTheDeckForGood) {
    Fight fight{.hand = {"Genetic Algorithm+", "LessonLearned"}};
    fight.play("Genetic Algorithm+");
    EXPECT_EQ(fight.player().block, 1);
    fight.monster().currentHp = 10;
    fight.play("LessonLearned");
    const CardGroup& deck = fight.player().masterDeck;
    EXPECT_THAT(deck.idListWithUpgrades(), testing::Contains("LessonLearned+1"));
    for (const CardSave& save : deck.savedForm())
        EXPECT_EQ(CardLibrary::cardFromSave(save)->baseBlock, save.id == "LessonLearned" ? -1 : 4);
}

TEST(CardRules, OnlyARealKillIsRewarded) {
    enum Victim { KILLED, HURT, MINION };
    for (const Victim victim : {KILLED, HURT, MINION}) {
        SCOPED_TRACE(victim);
        Fight fight{.hand = {"Feed", "HandOfGreed", "Seeing Red+", "RitualDagger"}, .monsters = "3 Cultists"};
        const AbstractPlayer& player = fight.player();
        const int maxHp = player.maxHp, gold = player.gold;
        fight.play("Seeing Red+");
        for (int i = 0; const char* card : {"Feed", "HandOfGreed", "RitualDagger"}) {
            AbstractMonster& monster = fight.monster(i);
            if (victim != HURT) monster.currentHp = 1;
            if (victim == MINION) monster.addPowerInstance(PowerLibrary::build("Minion", &monster, -1).get());
            fight.play(card, i++);
        }
        EXPECT_EQ(player.maxHp - maxHp, victim == KILLED ? 3 : 0);
        EXPECT_EQ(player.gold - gold, victim == KILLED ? 20 : 0);
        const CardSave dagger = player.masterDeck.savedForm().front();
        EXPECT_EQ(CardLibrary::cardFromSave(dagger)->baseDamage, victim == KILLED ? 18 : 15);
    }
}

TEST(CardRules, ACorpseTakesTheOthersAlong) {
    Fight fight{.hand = {"Corpse Explosion", "Slice"}, .monsters = "3 Cultists"};
    fight.monster(0).currentHp = 1;
    fight.monster(0).maxHp = 30;
    fight.play("Corpse Explosion");
    fight.play("Slice");
    for (const int other : {1, 2}) EXPECT_EQ(fight.monster(other).maxHp - fight.monster(other).currentHp, 30);
}

TEST(CardRules, TheSeedDecidesWhichCardsAreMade) {
    Fight fight{.seed = 1, .hand = {"Infernal Blade", "Infernal Blade"}};
    ASSERT_EQ(AbstractDungeon::floorNum, 1);
    for (CardGroup* pool : {&AbstractDungeon::srcCommonCardPool, &AbstractDungeon::srcRareCardPool})
        pool->emptyGroup();
    AbstractDungeon::srcUncommonCardPool.cards = {fight.card("Clash"), fight.card("Whirlwind"),
                                                  fight.card("Headbutt")};
    fight.play("Infernal Blade");
    fight.play("Infernal Blade");
    const CardGroup& hand = fight.player().hand;
    ASSERT_THAT(hand.idList(), ElementsAre("Whirlwind", "Headbutt"));
    EXPECT_EQ(hand.cards[0]->costForTurn, CardRow::X);
    EXPECT_EQ(hand.cards[1]->costForTurn, 0);
    EXPECT_EQ(hand.cards[1]->cost, 1);
}

TEST(CardRules, AnOfferHasThreeKindsAndNoMoreThanThereAre) {
    Fight fight{.hand = Names(9, "Wound")};
    CardRewardScreen& screen = *AbstractDungeon::cardRewardScreen;
    fight.run<DiscoveryAction>(CardType::POWER, 2);
    std::set<std::string> kinds;
    for (const auto& card : screen.cards)
        if (card->type == CardType::POWER) kinds.insert(card->cardId);
    ASSERT_EQ(kinds.size(), 3u);
    const std::string pick = *kinds.begin();
    fight.choose({pick});
    fight.frames(120);
    EXPECT_EQ(fight.player().hand.topCard()->cardId, pick);
    EXPECT_EQ(fight.player().hand.topCard()->costForTurn, 0);
    EXPECT_THAT(fight.player().discardPile.idList(), ElementsAre(pick)) << "the hand had room for one";

    AbstractDungeon::srcColorlessCardPool.cards = {fight.card("Trip"), fight.card("Bite"),
                                                   fight.card("Trip")};
    fight.run<DiscoveryAction>(true);
    EXPECT_EQ(screen.cards.size(), 1u);
}

TEST(CardRules, AnOfferShowsTheCardAsItWillCome) {
    Fight fight{.hand = {"MasterReality"}};
    // This one could be upgraded twice.
    AbstractDungeon::srcColorlessCardPool.cards = {fight.card("Searing Blow")};
    fight.play("MasterReality");
    fight.run<DiscoveryAction>(true);
    CardRewardScreen& screen = *AbstractDungeon::cardRewardScreen;
    EXPECT_EQ(screen.cards.front()->timesUpgraded, 1);
    screen.take(*screen.cards.front());
    fight.frames(120);
    EXPECT_EQ(fight.player().hand.topCard()->timesUpgraded, 1);
}

TEST(CardRules, AnOfferAtTheEndOfATurnShowsNoCostOfThatTurn) {
    Fight fight{.relics = {"Nilry's Codex"}};
    AbstractDungeon::srcCommonCardPool.cards = AbstractDungeon::srcUncommonCardPool.cards =
        AbstractDungeon::srcRareCardPool.cards = {fight.card("Eviscerate")};
    GameActionManager::discardsThisTurn = 2;
    fight.endTurn();
    EXPECT_EQ(AbstractDungeon::cardRewardScreen->cards.at(0)->costForTurn, 3);
}

TEST(CardRules, AnOfferOfAnyColourMakesDoWithWhatThereIs) {
    Fight fight{.hand = {"ForeignInfluence", "ForeignInfluence"}};
    const auto library = CardLibrary::cards;
    std::erase_if(CardLibrary::cards, [](const auto& entry) { return entry.second->cardId != "Bludgeon"; });
    const auto onlyOne = std::exchange(CardLibrary::cards, {});
    fight.play("ForeignInfluence");
    EXPECT_FALSE(AbstractDungeon::isScreenUp) << "with nothing to offer";
    CardLibrary::cards = onlyOne;
    fight.play("ForeignInfluence");
    CardLibrary::cards = library;
    EXPECT_EQ(AbstractDungeon::cardRewardScreen->cards.size(), 1u);
}

TEST(CardRules, XGrowsWithTheRelic) {
    const Case cases[] = {
        {"each hit feels Vulnerable", "Bash, Whirlwind", "", "Bash, Whirlwind", {"dealt 29", "energy 0"}},
        {"without energy", "Bludgeon, Skewer", "", "Bludgeon, Skewer", {"dealt 46"}},
        {"and with the upgrade", "Malaise+", "", "Malaise+", {"enemy Strength -6", "energy 0"}},
    };
    check(cases, PlayerClass::ZEZAZUZI, "Chemical X");
}

TEST(CardRules, SomeHangOnWhoFalls) {
    Fight fight{.hand = {"Sunder", "Judgement", "Judgement"}, .monsters = "3 Cultists"};
    for (int i = 0; const int hp : {24, 30, 31}) fight.monster(i++).currentHp = hp;
    fight.play("Sunder", 0);
    EXPECT_EQ(fight.energy(), 3);
    for (const int judged : {1, 2}) fight.play("Judgement", judged);
    EXPECT_TRUE(fight.monster(1).isGoneFromFight());
    EXPECT_EQ(fight.monster(2).currentHp, 31);
}

TEST(CardRules, OnlyHpThatWasThereIsDrained) {
    Fight fight{.hand = {"Reaper"}, .monsters = "3 Cultists"};
    fight.player().currentHp = 20;
    fight.monster(0).currentHp = 1;
    fight.play("Reaper");
    fight.frames(90);
    EXPECT_EQ(fight.player().currentHp, 20 + 1 + 4 + 4);
}

TEST(CardRules, SwappedCardsCountAsDiscarded) {
    Fight fight{.hand = {"Tactician", "Wound", "Bash"}, .deck = {"Anger", "Slice", "Wound"}};
    fight.run<GamblingChipAction>();
    fight.choose({"Tactician", "Wound"});
    EXPECT_THAT(fight.player().hand.idList(), ElementsAre("Bash", "Anger", "Slice"));
    EXPECT_EQ(fight.energy(), 4);
}

TEST(CardRules, AMadeCardKeepsItsHitCount) {
    Fight fight{.hand = {"Wound"}};
    const auto sting = make<Expunger>();
    sting->setHitCount(4);
    fight.run<MakeTempCardInHandAction>(sting.get());
    fight.frames(90);
    fight.play("Expunger");
    EXPECT_EQ(fight.monster().maxHp - fight.monster().currentHp, 4 * 9);
}

TEST(CardRules, CardsGlowAndCountInHand) {
    Fight fight{.hand = {"Finisher", "Heel Hook", "Neutralize"}};
    const Ref<AbstractCard> finisher = fight.player().hand.cards[0], hook = fight.player().hand.cards[1];
    EXPECT_EQ(hook->glowColor, AbstractCard::defaultGlowColor);
    fight.play("Neutralize");
    EXPECT_EQ(hook->glowColor, AbstractCard::goldGlowColor);
    EXPECT_THAT(finisher->rawDescription, testing::EndsWith("(So far: 1.)"));
    fight.play("Finisher");
    EXPECT_EQ(finisher->rawDescription, CardLibrary::cardById("Finisher")->rawDescription);
}

TEST(CardRules, WhatACardCountsIsForgottenWhereverItGoes) {
    // True Grit exhausts the card, Warcry puts it onto the draw pile, Survivor discards it.
    for (const char* sender : {"True Grit", "Warcry", "Survivor"}) {
        Fight fight{.hand = {"Body Slam", sender}};
        const Ref<AbstractCard> slam = fight.player().hand.cards[0];
        EXPECT_THAT(slam->rawDescription, testing::HasSubstr("!D!"));
        fight.play(sender);
        fight.frames(200);
        EXPECT_FALSE(fight.player().hand.holdsCard(slam.get())) << sender;
        EXPECT_EQ(slam->rawDescription, CardLibrary::cardById("Body Slam")->rawDescription) << sender;
    }
    Fight fight{.hand = {"Apotheosis"},
                .deck = {"Body Slam"}}; // Apotheosis computes what it upgrades in the draw pile, too
    fight.play("Apotheosis");
    const AbstractCard& slam = *fight.player().drawPile.topCard();
    EXPECT_TRUE(slam.upgraded);
    EXPECT_EQ(slam.rawDescription, CardLibrary::cardById("Body Slam")->rawDescription);
}

TEST(CardRules, BottledCardsCannotBeGivenAway) {
    Fight fight{.hand = {"Inflame", "Bash"}};
    fight.player().masterDeck.topCard()->inBottleTornado = true;
    EXPECT_TRUE(CardHelper::deckHasType(CardType::POWER));
    EXPECT_FALSE(CardHelper::purgeableHasType(CardType::POWER));
    EXPECT_FALSE(CardHelper::deckHasBigAttack());
    CardHelper::randomPurgeableOfType(CardType::ATTACK, *AbstractDungeon::miscRng)->applyUpgrade();
    EXPECT_TRUE(CardHelper::deckHasBigAttack());
}

} // namespace
