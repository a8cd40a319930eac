// Every card of the library, plain and upgraded, in each of some tight spots: the fight comes to rest, and no
// card is lost or doubled. And where a card's sentences are simple, it does what they say.
#include "game/content/powers/ReplayPowers.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/ui/panels/EnergyPanel.h"
#include "support/Fight.h"
#include "support/PileWatch.h"
#include "support/RandomMoves.h"
#include "support/regex.h"

#include <gtest/gtest.h>

#include <map>
#include <optional>
#include <stdexcept>

using namespace quillmarn;
using support::Fight;

namespace {

using Names = std::vector<std::string>;

struct Spot {
    const char* name;
    const char* monsters;
    Names hand = {}, deck = {}; // besides the card that is tried
    bool isPlayedByAnother = false, isPlayedTwice = false;
    int halfDead = 0; // so many of the monsters, from the left
    int hp = 900;     // of each monster
};

const Names SOME{"Strike_R", "Defend_R", "Wound", "Inflame"};
const Names NINE{"Bash",  "Bash+",  "Defend_R", "Defend_R", "Whirlwind",
                 "Dazed", "Injury", "Inflame",  "Reflex"};

const Spot SPOTS[] = {
    {.name = "AloneWithEmptyPiles", .monsters = "Cultist"},
    {.name = "FromAFullHandAgainstSeveral",
     .monsters = "3 Cultists",
     .hand = NINE,
     .deck = NINE,
     .halfDead = 1},
    {.name = "TwiceAgainstOneAboutToFall",
     .monsters = "Cultist",
     .hand = SOME,
     .deck = SOME,
     .isPlayedTwice = true,
     .hp = 1},
    {.name = "ByAnotherCard",
     .monsters = "3 Cultists",
     .hand = SOME,
     .deck = SOME,
     .isPlayedByAnother = true,
     .hp = 5},
    {.name = "ByAnotherCardAgainstTheHalfDead",
     .monsters = "Cultist",
     .isPlayedByAnother = true,
     .halfDead = 1},
};

PlayerClass ownerOf(const AbstractCard& card) {
    return card.color <= CardColor::PURPLE ? PlayerClass(card.color) : PlayerClass::ZEZAZUZI;
}

void play(const std::string& name, PlayerClass character, Spot spot) {
    SCOPED_TRACE(name);
    const std::string first = spot.isPlayedByAnother ? "Havoc" : name;
    spot.hand.insert(spot.hand.begin(), first);
    if (spot.isPlayedByAnother) spot.deck.insert(spot.deck.begin(), name);
    Fight fight{.character = character,
                .hand = spot.hand,
                .deck = spot.deck,
                .relics = {"Strawberry"},
                .monsters = spot.monsters,
                .frameLength = 0.25f};
    fight.player().maxHp = fight.player().currentHp = 900;
    EnergyPanel::addEnergyCount(2);
    for (int i = 0; const auto& monster : fight.room().monsters->monsters) {
        monster->halfDead = i++ < spot.halfDead;
        monster->currentHp = monster->halfDead ? 0 : spot.hp;
    }
    if (spot.isPlayedTwice)
        fight.run<ApplyPowerAction>(&fight.player(), &fight.player(),
                                    make<DuplicationPower>(&fight.player(), 1));

    support::PileWatch piles;
    const auto goesOn = [&] {
        for (int questions = 0;
             AbstractDungeon::isScreenUp && AbstractDungeon::inCombat() && !fight.player().dead;
             ++questions) {
            if (questions == 20) throw std::logic_error(name + " does not stop asking");
            support::RandomMoves::answer();
            fight.settle();
        }
        if (!AbstractDungeon::inCombat() || fight.player().dead) return false;
        EXPECT_EQ(piles.findFault(), "");
        return true;
    };
    EXPECT_EQ(piles.findFault(), "");
    if (!first.starts_with("DeusExMachina")) // gone as soon as it is drawn
        fight.play(first, spot.halfDead);
    if (!goesOn()) return;
    fight.endTurn(); // the powers that the card has left behind act now
    goesOn();
}

class EveryCardPlayed : public testing::TestWithParam<Spot> {};

TEST_P(EveryCardPlayed, LeavesTheFightInOrder) {
    { const Fight loadsTheCards{}; }
    for (const auto& [hash, card] : CardLibrary::cards) {
        play(card->cardId, ownerOf(*card), GetParam());
        if (card->isUpgradable()) play(card->cardId + '+', ownerOf(*card), GetParam());
    }
}

INSTANTIATE_TEST_SUITE_P(, EveryCardPlayed, testing::ValuesIn(SPOTS),
                         [](const auto& info) { return info.param.name; });

using Amounts = std::map<std::string, int>; // of damage, Block, cards, Strength...
constexpr int ENEMIES = 3;

// The amounts that the card's text promises. None where a sentence is not simple.
std::optional<Amounts> promisesOf(const AbstractCard& card) {
    static const std::regex SIMPLE(
        "(?:Deal|Gain|Apply|Draw|Heal) (!D!|!B!|!M!|\\d) "
        "(damage|Block|card|energy|HP|Weak|Vulnerable|Poison|Strength|Dexterity|Focus|Thorns)s?"
        "( to all enemies)?( twice)?\\. ?|(?:Exhaust|Retain|Fleeting|Handy)\\. ?");
    Amounts amounts;
    std::string text = std::regex_replace(card.rawDescription, std::regex("NL "), "");
    for (std::smatch sentence; !text.empty(); text = sentence.suffix()) {
        if (!std::regex_search(text, sentence, SIMPLE, std::regex_constants::match_continuous)) return {};
        const std::string number = sentence[1];
        if (number.empty()) continue;
        const int amount = number == "!D!"   ? card.baseDamage
                           : number == "!B!" ? card.baseBlock
                           : number == "!M!" ? card.baseMagicNumber
                                             : std::stoi(number);
        amounts[sentence[2]] += amount * (sentence[3].matched ? ENEMIES : 1) * (sentence[4].matched ? 2 : 1);
    }
    return amounts;
}

Amounts playAlone(const AbstractCard& card) {
    constexpr int HP = 500, ENERGY = 9;
    const std::string name = card.cardId + (card.upgraded ? "+" : "");
    Fight fight{.character = ownerOf(card),
                .hand = {name},
                .deck = Names(9, "Wound"),
                .relics = {"Strawberry"},
                .monsters = "3 Cultists",
                .frameLength = 0.25f};
    std::vector<AbstractCreature*> creatures{&fight.player()};
    for (int i = 0; i < ENEMIES; ++i) creatures.push_back(&fight.monster(i));
    for (AbstractCreature* creature : creatures) creature->maxHp = 2 * HP, creature->currentHp = HP;
    EnergyPanel::addEnergyCount(ENERGY - fight.energy());
    fight.play(name);

    Amounts found{{"card", fight.player().hand.cardCount()}, {"energy", fight.energy() + card.cost - ENERGY}};
    for (const AbstractCreature* creature : creatures) {
        creature->isPlayer ? found["HP"] += creature->currentHp - HP
                           : found["damage"] += HP - creature->currentHp;
        found["Block"] += creature->block;
        for (const auto& power : creature->powers) found[power->name] += power->amount;
    }
    std::erase_if(found, [](const auto& amount) { return amount.second == 0; });
    return found;
}

TEST(SimpleCard, DoesWhatItSaysAndNothingElse) {
    { const Fight loadsTheCards{}; }
    int played = 0;
    for (const auto& [hash, registered] : CardLibrary::cards)
        for (const bool isUpgraded : {false, true}) {
            const Ref<AbstractCard> card = registered->freshCopy();
            if (card->cost < 0 || (isUpgraded && !card->isUpgradable())) continue;
            if (isUpgraded) card->applyUpgrade();
            const auto promises = promisesOf(*card);
            if (!promises) continue;
            EXPECT_EQ(playAlone(*card), *promises) << card->name << ": " << card->rawDescription;
            ++played;
        }
    EXPECT_GT(played, 50) << "cards are worded otherwise by now: so should SIMPLE be";
}

} // namespace
