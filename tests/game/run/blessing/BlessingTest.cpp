#include "game/QuillmarnGame.h"
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/Prefs.h"
#include "game/run/blessing/ZereEvent.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/events/EventDialog.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "support/Run.h"
#include "support/gridChoice.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using Dungeon = AbstractDungeon;
using Ids = std::vector<std::string>;
using enum ZereRewardType;
using enum ZereRewardDrawback;

namespace {

struct Blessing : testing::Test {
    ZereEvent& zere() { return dynamic_cast<ZereEvent&>(*run.room().event); }
    CardGroup& deck() { return run.player().masterDeck; }

    void greetAfterALongRun(int64_t seed) {
        QuillmarnGame::playerPrefs->writeInt(nameOf(run.character) + std::string("_SPIRITS"), 1);
        run.restart(seed);
        zere().handleOption(0);
    }
    // Answers every question with its first cards, until nothing more is asked.
    void answer() {
        for (int asked = 0; asked < 30; ++asked) {
            run.frames(3);
            if (Dungeon::screen == CurrentScreen::CARD_REWARD)
                Dungeon::cardRewardScreen->take(*Dungeon::cardRewardScreen->cards.front());
            else if (Dungeon::screen == CurrentScreen::GRID)
                support::chooseFromGrid();
        }
    }

    support::Run run{.isBlessed = true, .frameLength = 0.05f};
};

TEST_F(Blessing, ASeedDecidesTheOffer) {
    const struct {
        int64_t seed;
        std::vector<ZereRewardType> types;
        ZereRewardDrawback drawback;
    } CASES[] = {
        {1, {RANDOM_COLORLESS, THREE_SMALL_POTIONS, RANDOM_COLORLESS_2, BOSS_RELIC}, TEN_PERCENT_HP_LOSS},
        {2, {ONE_RANDOM_RARE_CARD, THREE_SMALL_POTIONS, TWENTY_PERCENT_HP_BONUS, BOSS_RELIC}, CURSE},
        {3, {THREE_CARDS, HUNDRED_GOLD, TWO_FIFTY_GOLD, BOSS_RELIC}, PERCENT_DAMAGE},
        {12345, {THREE_CARDS, TEN_PERCENT_HP_BONUS, TWENTY_PERCENT_HP_BONUS, BOSS_RELIC}, CURSE}};
    for (const auto& each : CASES) {
        greetAfterALongRun(each.seed);
        std::vector<ZereRewardType> types;
        for (const ZereReward& reward : zere().rewards) types.push_back(reward.type);
        ASSERT_EQ(types, each.types) << each.seed;
        EXPECT_EQ(zere().rewards[2].drawback, each.drawback);
        EXPECT_EQ(zere().rng.counter, 5);
    }
}

TEST_F(Blessing, HerCardsComeFromHerOwnStream) {
    greetAfterALongRun(3);
    for (CardGroup* pool : {&Dungeon::commonCardPool, &Dungeon::uncommonCardPool}) pool->cards.resize(10);
    const Ids common = Dungeon::commonCardPool.idList(), uncommon = Dungeon::uncommonCardPool.idList();
    zere().handleOption(0);
    Ids offer;
    for (const auto& card : Dungeon::cardRewardScreen->cards) offer.push_back(card->cardId);
    EXPECT_EQ(offer, (Ids{uncommon[7], common[2], uncommon[0]}));
    EXPECT_EQ(zere().rng.counter, 11);

    greetAfterALongRun(2);
    Dungeon::rareCardPool.cards.resize(10);
    const Ids rare = Dungeon::rareCardPool.idList();
    zere().handleOption(0);
    run.frames(60);
    EXPECT_EQ(deck().topCard()->cardId, rare[6]);
}

TEST_F(Blessing, AfterAShortRunTheOfferIsSmall) {
    zere().handleOption(0);
    ASSERT_EQ(zere().dialog->options.size(), 2u);
    zere().handleOption(0);
    EXPECT_TRUE(run.player().holdsRelic("DazudIzazader"));
    zere().handleOption(0);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::MAP);
}

TEST_F(Blessing, EachGivesAndTakesWhatItSays) {
    struct Change {
        int cards = 0, upgrades = 0, relics = 0, gold = 0, hp = 0, maxHp = 0, rewards = 0;
        bool operator==(const Change&) const = default;
    };
    const struct {
        ZereRewardType type;
        ZereRewardDrawback drawback;
        Change change;
    } CASES[] = {{THREE_CARDS, NONE, {.cards = 1}},
                 {ONE_RANDOM_RARE_CARD, NONE, {.cards = 1}},
                 {REMOVE_CARD, NONE, {.cards = -1}},
                 {UPGRADE_CARD, NONE, {.upgrades = 1}},
                 {TRANSFORM_CARD, NONE, {}},
                 {RANDOM_COLORLESS, NONE, {.cards = 1}},
                 {THREE_SMALL_POTIONS, NONE, {.rewards = 3}},
                 {RANDOM_COMMON_RELIC, NONE, {.relics = 1}},
                 {TEN_PERCENT_HP_BONUS, NONE, {.hp = 7, .maxHp = 7}},
                 {HUNDRED_GOLD, NONE, {.gold = 100}},
                 {RANDOM_COLORLESS_2, TEN_PERCENT_HP_LOSS, {.cards = 1, .hp = -7, .maxHp = -7}},
                 {REMOVE_TWO, NO_GOLD, {.cards = -2, .gold = -99}},
                 {ONE_RARE_RELIC, CURSE, {.cards = 1, .relics = 1}},
                 {THREE_RARE_CARDS, CURSE, {.cards = 2}},
                 {TWO_FIFTY_GOLD, PERCENT_DAMAGE, {.gold = 250, .hp = -21}},
                 {TWENTY_PERCENT_HP_BONUS, NO_GOLD, {.gold = -99, .hp = 14, .maxHp = 14}},
                 {BOSS_RELIC, NONE, {}}};
    for (const auto& each : CASES) {
        run.restart(1);
        AbstractPlayer& player = run.player();
        player.currentHp = player.maxHp = 79;
        Dungeon::commonRelicPool = Dungeon::rareRelicPool = Dungeon::bossRelicPool = {"Anchor"};
        ZereReward reward(each.type, each.drawback, zere().rng);
        const std::string label = reward.option().text;
        EXPECT_EQ(label.find_first_of("{["), std::string::npos) << label;
        const int cards = deck().cardCount();
        reward.grant();
        answer();
        reward.finish();
        run.frames(60);
        const Change change{
            deck().cardCount() - cards,
            int(std::ranges::count_if(deck().cards, [](const auto& card) { return card->upgraded; })),
            int(player.relics.size()) - 1,
            player.gold - 99,
            player.currentHp - 79,
            player.maxHp - 79,
            int(Dungeon::combatRewardScreen->rewards.size())};
        EXPECT_TRUE(change == each.change) << label;
    }
}

TEST_F(Blessing, WhoeverQuitsHasAllOfItOrIsAskedAgain) {
    int kept = 0;
    for (const int frames : {0, 1, 10, 41, 44, 100}) {
        SCOPED_TRACE(frames);
        greetAfterALongRun(46);
        const Ids before = deck().idList();
        zere().handleOption(2);
        support::chooseFromGrid();
        run.frames(frames);
        if (frames > 0) zere().handleOption(0); // leaves for the map
        run.frames(frames);
        ASSERT_TRUE(run.reload());
        zere().handleOption(0);
        if (Dungeon::screen == CurrentScreen::MAP) {
            ++kept;
            EXPECT_EQ(Dungeon::bossCount, 0); // the last run's bosses do not count
            EXPECT_EQ(deck().cardCount(), int(before.size()) + 1);
            EXPECT_EQ(QuillmarnGame::metricData->zere_bonus, "TRANSFORM_TWO_CARDS");
            EXPECT_EQ(QuillmarnGame::metricData->zere_cost, "CURSE");
        } else {
            EXPECT_EQ(deck().idList(), before);
            EXPECT_EQ(zere().rewards.at(2).type, TRANSFORM_TWO_CARDS);
        }
    }
    EXPECT_GT(kept, 0);
}

TEST_F(Blessing, ASwappedRelicHasDoneAllItDoesBeforeTheRunIsSaved) {
    const struct {
        const char* id;
        bool isSaved; // false while the relic's rewards wait to be taken
    } CASES[] = {{"Empty Cage", true}, {"Astrolabe", true}, {"Calling Bell", false}, {"Tiny House", false}};
    for (const auto& each : CASES) {
        SCOPED_TRACE(each.id);
        greetAfterALongRun(1);
        const Ids before = deck().idList();
        Dungeon::bossRelicPool = {each.id};
        zere().handleOption(3);
        answer();
        run.frames(100);
        const Ids after = deck().idList();
        ASSERT_TRUE(run.reload());
        EXPECT_EQ(run.player().holdsRelic(each.id), each.isSaved);
        EXPECT_EQ(deck().idList(), each.isSaved ? after : before);
    }
}

TEST_F(Blessing, ACustomRunGetsWhatItsModifiersHandOut) {
    const struct {
        Ids mods;
        int shown, cards, relics;
    } CASES[] = {{{}, 0, 0, 1},
                 {{"Heirloom", "Allstar", "Specialized"}, 10, 0, 2},
                 {{"SealedDeck", "Allstar", "Specialized"}, 10, 10, 1},
                 {{"Draft", "Allstar"}, 0, 15, 1}};
    for (const auto& each : CASES) {
        run.mods = each.mods;
        run.restart(1);
        Settings::isTrial = true;
        run.room().enterRoom();
        const int before = deck().cardCount();
        zere().handleOption(0);
        run.frames();
        const CardGroup& shown = Dungeon::gridSelectScreen->shownCards();
        if (shown.cardCount() == 30) support::chooseFromGrid(), run.frames();
        EXPECT_EQ(shown.cardCount(), each.shown); // cards that the player is asked to confirm
        answer();
        run.frames(60);
        EXPECT_EQ(deck().cardCount() - before, each.cards);
        EXPECT_EQ(int(run.player().relics.size()), each.relics);
        Settings::isTrial = false;
    }
}

TEST_F(Blessing, EachRoundOfAnEndlessRunBringsMoreBlights) {
    Settings::isEndless = true;
    Dungeon::floorNum = 51;
    for (const size_t blights : {3, 4, 5, 6, 6}) {
        run.room().enterRoom();
        zere().handleOption(0);
        run.frames(60);
        EXPECT_EQ(run.player().blights.size(), blights);
    }
    EXPECT_EQ(run.player().findBlight("DeadlyEnemies")->counter, 5);
    Settings::isEndless = false;
}

} // namespace
