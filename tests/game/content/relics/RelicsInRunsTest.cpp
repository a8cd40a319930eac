// Relics between fights, and from one session to the next.
#include "game/base/core/RunFlags.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/blights/BlightHelper.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rewards/Chests.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/ui/panels/EnergyPanel.h"
#include "support/RandomMoves.h"
#include "support/Run.h"

#include <gmock/gmock.h>

#include <tuple>

using namespace quillmarn;
using support::RandomMoves;
using Dungeon = AbstractDungeon;

namespace {

GridCardSelectScreen& grid() { return *Dungeon::gridSelectScreen; }

int countRewards(RewardType type) {
    return int(std::ranges::count(Dungeon::combatRewardScreen->rewards, type,
                                  [](const auto& each) { return each->type; }));
}

struct Climb : support::Run {
    Climb() : Run{.frameLength = 0.1f} {
        if (Dungeon::isScreenUp) Dungeon::closeCurrentScreen();
    }

    void choose(size_t count) { // takes so many cards of the grid, bottled ones first
        ASSERT_EQ(Dungeon::screen, CurrentScreen::GRID);
        auto shown = grid().shownCards().cards;
        std::stable_partition(shown.begin(), shown.end(), [](const auto& card) { return card->isBottled(); });
        grid().chosenCards.assign(shown.begin(), shown.begin() + ptrdiff_t(count));
        grid().confirm();
        frames(40);
    }
    void take(const std::string& id) { // also answers whatever the relic asks
        giveRelic(id);
        if (Dungeon::screen == CurrentScreen::GRID) choose(1);
        Dungeon::combatRewardScreen->clear();
        room().rewards.clear();
        room().rewardScreenShown = false;
        if (Dungeon::isScreenUp) Dungeon::closeCurrentScreen();
    }
    void fight() {
        player().currentHp = player().maxHp = 900;
        enter(RoomKind::MONSTER);
        RandomMoves hands(seed);
        for (int frame = 0; frame < 20000 && hands.update(); ++frame) frames();
        ASSERT_TRUE(framesUntil([&] { return room().phase == RoomPhase::COMPLETE; }));
    }
    std::vector<std::string> state() const {
        std::vector<std::string> facts = player().masterDeck.idListWithUpgrades();
        for (const auto& relic : player().relics)
            facts.push_back(relic->description + std::to_string(relic->counter) +
                            (relic->spent ? " spent" : ""));
        for (const int number : {player().energy.baseEnergy, player().masterHandSize, player().masterMaxOrbs,
                                 player().potionSlots(), player().maxHp})
            facts.push_back(std::to_string(number));
        return facts;
    }
    void expectToSurviveSaving() {
        const auto before = state();
        ASSERT_TRUE(reload());
        EXPECT_EQ(state(), before);
    }
};

std::vector<std::string> idsOf(int owner) {
    std::vector<std::string> ids;
    for (const auto& relic : RelicLibrary::relicsOf(PlayerClass(owner))) ids.push_back(relic->relicId);
    return ids;
}

std::vector<std::string> allIds() {
    std::vector<std::string> ids;
    for (int owner = -1; owner < 4; ++owner) std::ranges::copy(idsOf(owner), std::back_inserter(ids));
    return ids;
}

TEST(RelicsInRuns, EachGoesThroughAFightAndASave) {
    Climb run;
    for (const std::string& id : allIds()) {
        SCOPED_TRACE(id);
        run.restart(++run.seed);
        run.take(id);
        run.fight();
        run.expectToSurviveSaving();
    }
}

TEST(RelicsInRuns, AllAtOnceWithAnyCounters) {
    Climb run;
    const std::vector<std::string> ids = allIds();
    for (const std::string& id : ids) run.take(id);
    ASSERT_EQ(run.player().relics.size(), ids.size() + 1) << "with the character's own";
    for (const int counter : {-1, 0, 1'000'000, -1'000'000}) {
        SCOPED_TRACE(counter);
        for (const auto& relic : run.player().relics) relic->assignCounter(counter);
        run.fight();
        ASSERT_TRUE(run.reload());
    }
}

TEST(RelicsInRuns, EachGetsItsOwnAnswerFromTheGrid) {
    Climb run;
    const RoomPhase phase = run.room().phase;
    CardGroup& deck = run.player().masterDeck;
    AbstractRelic& bottle = run.giveRelic("Bottled Flame");
    run.giveRelic("DollysMirror");
    run.giveRelic("Empty Cage");
    run.frames(5);
    run.choose(1);
    EXPECT_THAT(bottle.description, testing::HasSubstr("#yClaw #yHammer"));
    run.choose(1);
    EXPECT_EQ(deck.cardCount(), 11);
    EXPECT_EQ(std::ranges::count_if(deck.cards, [](const auto& card) { return card->isBottled(); }), 1)
        << "not the copy";
    run.choose(2);
    EXPECT_EQ(deck.cardCount(), 9);
    EXPECT_THAT(bottle.description, testing::Not(testing::HasSubstr("#yClaw #yHammer")))
        << "its card has flown";
    EXPECT_FALSE(Dungeon::isScreenUp);
    EXPECT_EQ(run.room().phase, phase);
}

TEST(RelicsInRuns, NobodyIsAskedToChooseFromAnEmptyDeck) {
    Climb run;
    const RoomPhase phase = run.room().phase;
    run.player().masterDeck.emptyGroup();
    for (const char* id :
         {"Bottled Flame", "DollysMirror", "Empty Cage", "Astrolabe", "Pandora's Box", "Whetstone"}) {
        run.giveRelic(id);
        run.frames(5);
        EXPECT_FALSE(Dungeon::isScreenUp) << id;
        EXPECT_EQ(run.room().phase, phase) << id;
    }
}

TEST(RelicsInRuns, TheBoxAndTheEggsChangeTheDeck) {
    Climb run;
    for (const char* id : {"Molten Egg 2", "Toxic Egg 2", "Frozen Egg 2", "Pandora's Box"}) run.giveRelic(id);
    run.choose(0);
    const CardGroup& deck = run.player().masterDeck;
    EXPECT_EQ(deck.cardCount(), 10);
    for (const auto& card : deck.cards) EXPECT_EQ(card->upgraded, card->cardId != "Bash") << card->cardId;
}

TEST(RelicsInRuns, SomeOpenAListOfRewards) {
    for (const auto& [id, type, count, all] : {std::tuple{"Calling Bell", RewardType::RELIC, 3, 3u},
                                               {"Cauldron", RewardType::POTION, 5, 5u},
                                               {"Orrery", RewardType::CARD, 5, 5u},
                                               {"Tiny House", RewardType::GOLD, 1, 3u}}) {
        SCOPED_TRACE(id);
        Climb run;
        run.giveRelic(id);
        if (Dungeon::screen == CurrentScreen::GRID) run.choose(0);
        EXPECT_EQ(Dungeon::screen, CurrentScreen::COMBAT_REWARD);
        EXPECT_EQ(countRewards(type), count);
        EXPECT_EQ(Dungeon::combatRewardScreen->rewards.size(), all);
    }
}

TEST(RelicsInRuns, EachTrophyBringsItsCursesAndNoneComeWithAContinue) {
    Climb run;
    Settings::isEndless = true;
    const auto curses = [&] { return run.player().masterDeck.filteredCopy(CardType::CURSE).cardCount(); };
    for (const int expected : {3, 6}) {
        BlightHelper::blightById("GrotesqueTrophy")->obtain();
        ASSERT_TRUE(run.framesUntil([] { return Dungeon::screen == CurrentScreen::GRID; }));
        run.choose(0);
        EXPECT_EQ(curses(), expected);
    }
    run.enter(RoomKind::MONSTER);
    run.expectToSurviveSaving();
    ASSERT_EQ(run.player().blights.size(), 1u);
    EXPECT_EQ(run.player().blights[0]->counter, 2);
}

TEST(RelicsInRuns, ChestsUseUpTheirCharges) {
    Climb run;
    for (const char* id : {"Matryoshka", "NlothsMask", "Zozedor", "Cursed Key"}) run.giveRelic(id);
    for (const auto& [relics, cards] : {std::pair{1, 10}, {2, 10}, {1, 11}}) {
        run.enter(RoomKind::TREASURE);
        Dungeon::currentRoom<TreasureRoom>()->chest->open();
        run.frames(40);
        EXPECT_EQ(countRewards(RewardType::RELIC), relics);
        EXPECT_EQ(run.player().masterDeck.cardCount(), cards);
        run.fight();
        run.expectToSurviveSaving();
    }
}

TEST(RelicsInRuns, TheTeaKeepsOverASaveAndTheBankBreaksInAShop) {
    Climb run;
    run.giveRelic("Ancient Tea Set");
    run.giveRelic("MawBank");
    run.giveRelic("Pen Nib").assignCounter(9);
    const int gold = run.player().gold;
    run.enter(RoomKind::REST);
    run.player().spendGold(1);
    run.enter(RoomKind::SHOP);
    run.player().spendGold(1);
    run.enter(RoomKind::MONSTER);
    ASSERT_TRUE(run.reload());
    // After the reload the map is the seed's own again, so the room that is continued is no fight.
    run.enter(RoomKind::MONSTER);
    EXPECT_EQ(run.player().gold, gold + 2 * 11);
    EXPECT_EQ(EnergyPanel::totalCount, 5);
    EXPECT_TRUE(run.player().holdsPower("Pen Nib"));
}

TEST(RelicsInRuns, WingsAreSpentOnlyWhereNoWayLeads) {
    Climb run;
    const AbstractRelic& greaves = run.giveRelic("WingedGreaves");
    const auto leadsTo = [](const MapRoomNode* node) { return Dungeon::currMapNode->leadsTo(*node); };
    run.goOn();
    for (const bool flies : {false, true, false, true}) {
        const int before = greaves.counter;
        const auto next = run.nextNodes();
        const auto node =
            flies ? std::ranges::find_if_not(next, leadsTo) : std::ranges::find_if(next, leadsTo);
        ASSERT_NE(node, next.end());
        run.goTo((*node)->x);
        EXPECT_EQ(greaves.counter, before - flies);
    }
}

} // namespace
