// What a run hands out.
#include "game/base/core/Random.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/events/EventHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "support/Run.h"

#include <gmock/gmock.h>

#include <deque>
#include <set>
#include <tuple>

using namespace quillmarn;
using testing::ElementsAre;
using Dungeon = AbstractDungeon;

namespace {

struct Draws : testing::Test, support::Run {
    // A stream whose next draw falls into the given one of a hundred slots.
    static Random streamFor(int slot) {
        int64_t seed = 0;
        while (int(Random(seed).random() * 100) != slot) ++seed;
        return Random(seed);
    }
    static char roll(int slot) {
        Random stream = streamFor(slot);
        return char(EventHelper::rollUnknownRoom(stream));
    }
    AbstractRelic& hold(const char* id) {
        struct StandIn final : AbstractRelic {
            explicit StandIn(const RelicRow& row) : AbstractRelic(row) {}
            Ref<AbstractRelic> createCopy() const override { return nullptr; }
        };
        rows.push_back({.id = id, .image = "", .tier = RelicTier::SPECIAL});
        player().relics.push_back(make<StandIn>(rows.back()));
        player().relics.back()->counter = 0;
        return *player().relics.back();
    }

    static inline std::deque<RelicRow> rows;
};

} // namespace

TEST_F(Draws, TheFirstRewardOfSeedOne) {
    const CardList reward = Dungeon::rollCardReward();
    std::vector<CardRarity> rarities;
    for (const auto& card : reward) rarities.push_back(card->rarity);
    EXPECT_THAT(rarities, ElementsAre(CardRarity::COMMON, CardRarity::COMMON, CardRarity::UNCOMMON));
    EXPECT_EQ(Dungeon::rareChanceOffset, 3);
    EXPECT_EQ(Dungeon::cardRng->counter, 9);
}

TEST_F(Draws, RewardsOfferDifferentCardsAndLaterActsUpgradeSome) {
    for (const auto& [act, level, share] : {std::tuple("Vadidova", 0, 0.f),
                                            {"DurAriv", 0, 0.25f},
                                            {"VerOvidev", 0, 0.5f},
                                            {"VerOvidev", 12, 0.25f}}) {
        Dungeon::ascensionLevel = level;
        beginAct(act);
        float upgraded = 0, notRare = 0;
        for (int i = 0; i < 200; ++i) {
            std::set<std::string> ids;
            for (const auto& card : Dungeon::rollCardReward()) {
                ids.insert(card->cardId);
                ASSERT_EQ(card->color, CardColor::RED);
                ASSERT_FALSE(card->rarity == CardRarity::RARE && card->upgraded);
                ASSERT_FALSE(CardLibrary::cardById(card->cardId)->upgraded);
                upgraded += card->upgraded;
                notRare += card->rarity != CardRarity::RARE;
            }
            ASSERT_EQ(ids.size(), 3u);
        }
        EXPECT_NEAR(upgraded / notRare, share, 0.06) << act << level;
        EXPECT_NEAR(1 - notRare / 600, 0.05, 0.02) << "after a rare card the next one is unlikely again";
    }
}

TEST_F(Draws, PoolsThatRunDryEndNoGame) {
    Dungeon::commonCardPool.cards.resize(1);
    Dungeon::uncommonCardPool.emptyGroup();
    Dungeon::rareCardPool.emptyGroup();
    EXPECT_EQ(Dungeon::rollCardReward().size(), 1u);
    EXPECT_EQ(Dungeon::getCardFromPool(CardRarity::UNCOMMON, CardType::POWER, true), nullptr);

    Dungeon::commonRelicPool = {"Whetstone", "FossilizedHelix"};
    Dungeon::uncommonRelicPool = {};
    Dungeon::rareRelicPool = {"Vajra"};
    for (const char* id : {"FossilizedHelix", "Vajra", "Circlet"})
        EXPECT_EQ(Dungeon::takeRelicForEvent(RelicTier::COMMON)->relicId, id);
}

TEST_F(Draws, ARelicThatMayNotAppearGivesWayToTheLastOfItsPool) {
    enter(RoomKind::SHOP);
    Dungeon::commonRelicPool = {"MawBank", "Vajra", "Anchor"};
    EXPECT_EQ(Dungeon::takeRelicIdFront(RelicTier::COMMON), "Anchor");
    EXPECT_THAT(Dungeon::commonRelicPool, ElementsAre("Vajra"));
    Dungeon::bossRelicPool = {"Black Star", "Busted Crown"};
    EXPECT_EQ(Dungeon::takeRelicIdBack(RelicTier::BOSS), "Black Star");
}

TEST_F(Draws, AnEventsColorlessCardIsTheSameAfterAReload) {
    const auto draw = [] { return Dungeon::shuffledColorlessOfRarity(CardRarity::UNCOMMON)->cardId; };
    draw();
    goOn();
    const std::string straight = draw();
    ASSERT_TRUE(reload());
    EXPECT_EQ(draw(), straight);
}

TEST_F(Draws, ACardTurnsIntoAnotherOfItsKindAndAPreviewMovesNoStream) {
    for (const char* id : {"Anger", "Strike_R", "Swift Strike", "Regret"}) {
        const AbstractCard& card = *CardLibrary::cardById(id);
        for (int i = 0; i < 100; ++i) {
            Dungeon::transformCard(card, false, *Dungeon::miscRng);
            for (const auto& result :
                 {Dungeon::takeTransformedCard(), Dungeon::transformedCopyUnseeded(card)}) {
                ASSERT_NE(result->cardId, id);
                ASSERT_EQ(result->color, card.color);
                ASSERT_TRUE(result->canLeaveDeck());
            }
        }
    }
    EXPECT_EQ(Dungeon::cardRng->counter, 0);
}

TEST_F(Draws, NoCardThatAFightMakesHeals) {
    for (int i = 0; i < 200; ++i)
        for (const AbstractCard* card :
             {Dungeon::randomCombatCard(), Dungeon::randomCombatCardOfType(CardType::ATTACK),
              Dungeon::randomColorlessCombatCard()})
            ASSERT_FALSE(card->carriesTag(CardTags::HEALING)) << card->cardId;
}

TEST_F(Draws, UnknownRoomsGoByTheirChances) {
    const struct {
        std::vector<int> slots;
        std::string rooms;
        std::vector<std::string> mods = {};
        const char* relic = nullptr;
    } CASES[] = {{{9, 10, 12}, "M$M"},
                 {{13, 15, 17}, "TM$"},
                 {{15, 99, 99, 99, 63}, "????$"},
                 {{15, 99, 99, 99, 64}, "????T"}, // five float steps of 0.03 fill 14 shop slots, not 15
                 {{99, 99, 99, 0, 99}, "???T?", {}, "Tiny Chest"},
                 {{0, 10}, "?$", {}, "Juzu Bracelet"},
                 {{99, 19, 20}, "?EM", {"DeadlyEvents"}}};
    for (const auto& [slots, rooms, withMods, relic] : CASES) {
        restart(1);
        Dungeon::floorNum = 6;
        ModHelper::setMods(withMods);
        if (relic) hold(relic);
        std::string rolled;
        for (const int slot : slots) rolled += roll(slot);
        EXPECT_EQ(rolled, rooms);
    }
    restart(1);
    enter(RoomKind::SHOP);
    EXPECT_EQ(roll(10), 'T') << "no shop follows a shop";
}

TEST_F(Draws, ASeedHasItsEvents) {
    restart(731);
    Dungeon::eventList = {"Big Fish",    "The Cleric",    "Dead Adventurer", "Golden Idol",
                          "Golden Wing", "World of Goop", "Liars Game",      "Living Wall",
                          "Mushrooms",   "Scrap Ooze",    "Shining Light"};
    for (const auto& [floor, event] : {std::pair(3, "Liars Game"), {7, "Mushrooms"}}) {
        Dungeon::floorNum = floor;
        ASSERT_EQ(EventHelper::rollUnknownRoom(*Dungeon::eventRng), RoomKind::EVENT);
        Random stream = *Dungeon::eventRng;
        EXPECT_EQ(Dungeon::drawEventId(stream), event);
    }
    std::set<std::string> others;
    for (std::string id; !(id = Dungeon::drawEventId(*Dungeon::eventRng)).empty();)
        EXPECT_TRUE(others.insert(id).second) << id;
    EXPECT_TRUE(Dungeon::eventList.empty() && Dungeon::shrineList.empty());
    EXPECT_TRUE(others.contains("FaceTrader"));
    EXPECT_FALSE(others.contains("Duplicator")) << "it belongs to later acts";
}
