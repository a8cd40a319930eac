// Every card of the library, plain and upgraded, in each of some tight spots: the fight comes to rest, and no
// card is lost or doubled.
#include "game/content/powers/ReplayPowers.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/ui/panels/EnergyPanel.h"
#include "support/Fight.h"
#include "support/PileWatch.h"
#include "support/RandomMoves.h"

#include <gtest/gtest.h>

#include <stdexcept>

using namespace quillmarn;
using support::Fight;

namespace {

using Names = std::vector<std::string>;

struct Spot {
    const char* name;
    const char* monsters;
    Names hand = {}, deck = {}; // besides the card
    bool isPlayedByAnother = false, isPlayedTwice = false;
    int halfDead = 0; // so many of the monsters, from the left
    int hp = 900;     // of each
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
    fight.endTurn(); // for what it has left behind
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

} // namespace
