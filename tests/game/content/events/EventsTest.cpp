#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/input/InputHelper.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/blights/BlightHelper.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/events/EventHelper.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "support/Visit.h"

#include <gmock/gmock.h>
#include <set>
#include <tuple>

using namespace quillmarn;
using compat::Json;
using support::allEventIds;
using support::Visit;
using testing::ContainsRegex;
using testing::Not;
using Dungeon = AbstractDungeon;

namespace {

using Path = std::vector<int>; // the options taken, page by page

void addCard(AbstractPlayer& player, const char* id) {
    player.masterDeck.putOnTop(CardLibrary::newCardCopy(id));
}

void addRelic(AbstractPlayer& player, const char* id) {
    RelicLibrary::relicById(id)->createCopy()->placeInRelicBarReplacing(player, int(player.relics.size()),
                                                                        false);
}

void fillBelt(AbstractPlayer& player, int potions) {
    for (int i = 0; i < potions; ++i) player.putPotionInSlot(i, PotionHelper::potionById("Block Potion"));
}

int sumOf(const Visit& visit, const char* key) {
    int sum = 0;
    for (const Json entry : visit.entries()) {
        int32_t number = 0;
        if (const auto* list = entry.find(key)->get<Json::List>())
            number = int(list->size());
        else if (!entry.find(key)->isNull())
            readJson(*entry.find(key), number);
        sum += number;
    }
    return sum;
}

std::vector<Json> choicesOf(const Visit& visit) {
    std::vector<Json> choices;
    for (const Json entry : visit.entries()) choices.push_back(*entry.find("player_choice"));
    return choices;
}

// Plays through what an option leads to, a choice of cards or a fight. False once the event is over.
bool goesOn(Visit& visit) {
    if (Dungeon::screen == CurrentScreen::GRID) visit.pick();
    if (Dungeon::inCombat()) {
        visit.settle();
        visit.winFight();
        visit.frames(2);
    }
    return !Dungeon::isScreenUp && !Dungeon::isFadingOut && !visit.player().dead;
}

void follow(Visit& visit, const Path& path) {
    for (int option : path) visit.take(option), goesOn(visit);
    visit.waitForCards();
}

// ---- every option

struct Climber {
    const char* name;
    int ascension;
    Visit::Preparation prepare;
};
const Climber CLIMBERS[] = {
    {"Rich", 0,
     [](AbstractPlayer& player) {
         player.gold = 999;
         addCard(player, "Regret"), addCard(player, "Bludgeon");
         addRelic(player, "Golden Idol"), addRelic(player, "Blood Vial");
         fillBelt(player, 1);
     }},
    {"Poor", 15,
     [](AbstractPlayer& player) {
         player.gold = 0;
         player.masterDeck.emptyGroup(), addCard(player, "AscendersBane");
         player.relics.clear();
         fillBelt(player, player.potionSlots());
     }},
    {"WithNoCardToGive", 0,
     [](AbstractPlayer& player) { player.masterDeck.emptyGroup(), addCard(player, "AscendersBane"); }},
    {"AtDeathsDoor", 15, [](AbstractPlayer& player) { player.currentHp = player.maxHp = 1; }},
};

class EveryOption : public testing::TestWithParam<Climber> {
protected:
    // Follows `path`, then takes the last option of each page. Options that are new start further paths.
    void walkToTheEnd(const std::string& id, Path path) {
        SCOPED_TRACE(id + " " + testing::PrintToString(path));
        Visit visit{id, GetParam().prepare, GetParam().ascension};
        const AbstractPlayer& player = visit.player();
        const int gold = player.gold, maxHp = player.maxHp, cards = player.masterDeck.cardCount();
        for (size_t page = 0; goesOn(visit); ++page) {
            ASSERT_LT(page, 12u) << "It does not end";
            EXPECT_THAT(visit.shownText(), Not(ContainsRegex("[{}~@]|#.#|MISSING")));
            EXPECT_GT(visit.dialog().words.back().y, visit.dialog().options[0].hitbox.cY + 80)
                << "The text is too long";
            ASSERT_TRUE(page < path.size() || branch(visit, path)) << "Nothing can be taken";
            visit.take(path[page]);
        }

        if (Dungeon::isFadingOut) {
            visit.settle();
            EXPECT_TRUE(visit.room().is<MonsterRoomBoss>());
        } else if (player.dead || id == "Drelt Heart") {
            EXPECT_EQ(Dungeon::screen, CurrentScreen::DEATH);
        } else {
            EXPECT_THAT(Dungeon::screen, testing::AnyOf(CurrentScreen::MAP, CurrentScreen::COMBAT_REWARD));
            EXPECT_EQ(visit.room().phase, RoomPhase::COMPLETE);
        }
        if (id == "Drelt Heart") return;

        const bool mayComeToNothing = id == "Addict" || gold == 0 || cards == 1;
        EXPECT_LE(visit.entries().size(), id == "Colosseum" ? 2u : 1u);
        EXPECT_TRUE(mayComeToNothing || !visit.entries().empty());
        if (visit.entries().empty()) return;
        visit.waitForCards();
        EXPECT_EQ(player.gold - gold, sumOf(visit, "gold_gain") - sumOf(visit, "gold_loss"));
        EXPECT_EQ(player.maxHp,
                  std::max(maxHp + sumOf(visit, "max_hp_gain") - sumOf(visit, "max_hp_loss"), 1));
        if (id == "Vampires") return; // the record leaves out the Strikes that are removed
        EXPECT_EQ(player.masterDeck.cardCount() - cards, sumOf(visit, "cards_obtained") -
                                                             sumOf(visit, "cards_removed") -
                                                             sumOf(visit, "cards_transformed"));
    }

    bool branch(const Visit& visit, Path& path) {
        std::optional<int> last;
        const auto& options = visit.dialog().options;
        for (int i = int(options.size()) - 1; i >= 0; --i) {
            if (options[i].isDisabled) continue;
            const bool isNew = labelsSeen.insert(options[i].text.substr(0, options[i].text.find(']'))).second;
            if (!last)
                last = i;
            else if (isNew)
                paths.emplace_back(path).push_back(i);
        }
        if (last) path.push_back(*last);
        return last.has_value();
    }

    std::vector<Path> paths;
    std::set<std::string> labelsSeen;
};

TEST_P(EveryOption, LeadsOutOfItsEventAndIsRecorded) {
    const std::vector<std::string> ids = allEventIds();
    ASSERT_FALSE(ids.empty());
    for (const std::string& id : ids) {
        labelsSeen.clear();
        paths = {{}};
        for (size_t i = 0; i < paths.size(); ++i) walkToTheEnd(id, paths[i]);
    }
}

INSTANTIATE_TEST_SUITE_P(Events, EveryOption, testing::ValuesIn(CLIMBERS),
                         [](const auto& info) { return info.param.name; });

TEST(Events, EveryActNamesOnlyThoseThatExist) {
    support::Run run;
    for (const char* act : {"Vadidova", "DurAriv", "VerOvidev"}) {
        if (act != Dungeon::actId) run.beginAct(act);
        for (const auto* list :
             {&Dungeon::eventList, &Dungeon::shrineList, &Dungeon::specialOneTimeEventList})
            for (const std::string& id : *list) EXPECT_NE(EventHelper::eventNameById(id), "") << id;
    }
    EXPECT_EQ(EventHelper::eventNameById("Small Fish"), "");
    EXPECT_EQ(EventHelper::eventById("Small Fish"), nullptr);
}

// ---- what they cost and give

TEST(Events, CostAndGiveWhatTheySay) {
    struct Change { // of a climber with 200 gold and 40 of 80 HP
        int gold = 0, hp = 0, maxHp = 0, cards = 0, upgraded = 0, relics = 0;
        auto all() const { return std::tuple(gold, hp, maxHp, cards, upgraded, relics); }
    };
    const struct {
        const char* id;
        Path path;
        Change change;
        std::optional<Change> fromAscension15 = {};
    } rows[] = {
        {"Big Fish", {0}, {.hp = 26}},
        {"Big Fish", {1}, {.hp = 5, .maxHp = 5}},
        {"Big Fish", {2}, {.cards = 1, .relics = 1}},
        {"The Cleric", {0}, {.gold = -35, .hp = 20}},
        {"The Cleric", {1}, {.gold = -50, .cards = -1}, {{.gold = -75, .cards = -1}}},
        {"Golden Idol", {0, 0}, {.cards = 1, .relics = 1}},
        {"Golden Idol", {0, 1}, {.hp = -20, .relics = 1}, {{.hp = -28, .relics = 1}}},
        {"Golden Idol", {0, 2}, {.maxHp = -6, .relics = 1}, {{.maxHp = -8, .relics = 1}}},
        {"Golden Wing", {0, 0}, {.hp = -7, .cards = -1}},
        {"World of Goop", {0}, {.gold = 75, .hp = -11}},
        {"World of Goop", {1}, {.gold = -44}},
        {"Living Wall", {2}, {.upgraded = 1}},
        {"Mushrooms", {1}, {.hp = 20, .cards = 1}},
        {"Shining Light", {0}, {.hp = -16, .upgraded = 2}, {{.hp = -24, .upgraded = 2}}},
        {"Liars Game", {0, 0}, {.gold = 175, .cards = 1}, {{.gold = 150, .cards = 1}}},
        {"Addict", {0}, {.gold = -85, .relics = 1}},
        {"Back to Basics", {1}, {.upgraded = 9}},
        {"Beggar", {0, 0}, {.gold = -75, .cards = -1}},
        {"Cursed Tome", {0, 0, 0, 0, 0}, {.hp = -16}, {{.hp = -21}}},
        {"Cursed Tome", {0, 0, 0, 0, 1}, {.hp = -9}},
        {"Forgotten Altar", {1}, {.hp = -15, .maxHp = 5}, {{.hp = -23, .maxHp = 5}}},
        {"Ghosts", {0}, {.maxHp = -40, .cards = 5}, {{.maxHp = -40, .cards = 3}}},
        {"Knowing Skull", {0, 1, 1, 2, 3}, {.gold = 180, .hp = -25, .cards = 1}},
        {"Masked Bandits", {0}, {.gold = -200}},
        {"Nest", {0, 0}, {.gold = 99}, {{.gold = 50}}},
        {"Nest", {0, 1}, {.hp = -6, .cards = 1}},
        {"The Library", {0}, {.cards = 1}},
        {"The Library", {1}, {.hp = 26}, {{.hp = 16}}},
        {"Vampires", {0}, {.maxHp = -24}},
        {"Falling", {1}, {.gold = -45}},
        {"Winding Halls", {0}, {.hp = -12, .upgraded = 2}},
        {"Winding Halls", {1}, {.hp = 40, .cards = 1}},
        {"The Moai Head", {1}, {.hp = 32}},
        {"MindBloom", {1}, {.hp = 25, .maxHp = 25, .relics = 1}},
        {"Golden Shrine", {1}, {.gold = 160, .maxHp = -5}},
        {"Bonfire Elementals", {0}, {.hp = 4, .maxHp = 4, .cards = -1}},
        {"Designer", {0}, {.gold = -75, .cards = -1, .upgraded = 1}},
        {"Duplicator", {0}, {.cards = 1}},
        {"Purifier", {0}, {.cards = -1}},
        {"Upgrade Shrine", {0}, {.upgraded = 1}},
    };
    for (const auto& row : rows)
        for (int ascension : {0, 15}) {
            if (ascension > 0 && !row.fromAscension15) continue;
            Visit visit{row.id, {}, ascension};
            const AbstractPlayer& player = visit.player();
            const int cards = player.masterDeck.cardCount();
            follow(visit, row.path);
            const Change change{
                player.gold - 200,
                player.currentHp - 40,
                player.maxHp - 80,
                player.masterDeck.cardCount() - cards,
                int(std::ranges::count(player.masterDeck.cards, true, &AbstractCard::upgraded)),
                int(player.relics.size()) - 1};
            EXPECT_EQ(change.all(), (ascension > 0 ? *row.fromAscension15 : row.change).all())
                << row.id << " at " << ascension;
        }
}

TEST(Events, PromiseNothingThatRelicsAndBurdensKeepBack) {
    for (const std::string& id : allEventIds()) {
        Visit visit{id, [](AbstractPlayer& player) {
                        for (const char* relic : {"Mark of the Bloom", "Ectoplasm", "Ruzo"})
                            addRelic(player, relic);
                        Settings::isEndless = true;
                        BlightHelper::blightById("FullBelly")->placeInBlightBarAt(player, 0, true);
                    }};
        EXPECT_THAT(visit.shownText(), Not(ContainsRegex("#g(Heal|Gain|Win) #g[1-9]|#gpotion"))) << id;
    }
}

TEST(Events, SharesOfHpAreTakenInSinglePrecision) {
    const struct {
        const char* id;
        int maxHp;
        Path path;
        int loss;
    } rows[] = {{"Golden Idol", 75, {0, 2}, 6}, {"Golden Idol", 12, {0, 2}, 1}, {"Vampires", 50, {0}, 16},
                {"Vampires", 100, {0}, 31},     {"Vampires", 10, {0}, 3},       {"Ghosts", 75, {0}, 38}};
    for (const auto& row : rows) {
        Visit visit{row.id, [&](AbstractPlayer& player) { player.currentHp = player.maxHp = row.maxHp; }};
        follow(visit, row.path);
        EXPECT_EQ(visit.player().maxHp, row.maxHp - row.loss) << row.id << " of " << row.maxHp;
    }
}

TEST(Events, ASeedDecidesWhatTheBurningGlassUpgrades) {
    Visit visit{"Shining Light"};
    *Dungeon::miscRng = Random(1 + 3); // of the third floor
    follow(visit, {0});
    const auto& deck = visit.player().masterDeck.cards;
    ASSERT_EQ(deck.size(), 10u);
    EXPECT_TRUE(deck[8]->upgraded && deck[5]->upgraded);
    EXPECT_EQ(Dungeon::miscRng->counter, 1);
}

TEST(Events, TheSofaCostsMoreWithEveryTryAndAddsItUp) {
    Visit visit{"Scrap Ooze", [](AbstractPlayer& player) { player.currentHp = 80; }, 0, 3};
    int tries = 0;
    for (; visit.entries().empty(); ++tries) visit.take(0);
    ASSERT_GT(tries, 1);
    EXPECT_EQ(80 - visit.player().currentHp, tries * (tries + 5) / 2);
    EXPECT_EQ(sumOf(visit, "damage_taken"), 80 - visit.player().currentHp);
    EXPECT_EQ(sumOf(visit, "relics_obtained"), 1);
}

TEST(Events, OnlyOneSideOfTheTubMatchPays) {
    std::set<std::pair<int, int>> purses;
    for (int seed = 1; seed <= 8; ++seed) {
        const auto purseAfterBetOn = [&](int side) {
            Visit visit{"The Joust", {}, 0, seed};
            follow(visit, {0, side, 0, 0});
            return visit.player().gold;
        };
        const int onFavourite = purseAfterBetOn(0);
        purses.emplace(onFavourite, purseAfterBetOn(1));
    }
    EXPECT_EQ(purses, (std::set<std::pair<int, int>>{{250, 150}, {150, 400}}));
}

TEST(Events, RelicsChangeHands) {
    using Ids = std::vector<std::string>;
    const struct {
        const char* id;
        int option;
        Ids before, after;
    } rows[] = {
        {"Forgotten Altar", 0, {"Golden Idol", "Anchor"}, {"Bloody Idol", "Anchor"}},
        {"Forgotten Altar", 0, {"Golden Idol", "Bloody Idol"}, {"Golden Idol", "Bloody Idol", "Circlet"}},
        {"Golden Idol", 0, {"Golden Idol"}, {"Golden Idol", "Circlet"}},
        {"Vampires", 1, {"Blood Vial", "Anchor"}, {"Anchor"}},
        {"N'loth", 0, {"Anchor", "Blood Vial"}, {"Anchor", "Nloth's Gift"}},
        {"Tomb of Lord Red Mask", 0, {"Red Mask"}, {"Red Mask"}},
        {"FaceTrader",
         0,
         {"CultistMask", "FaceOfCleric", "NlothsMask", "SsserpentHead"},
         {"CultistMask", "FaceOfCleric", "NlothsMask", "SsserpentHead", "GremlinMask"}},
    };
    for (const auto& row : rows) {
        Visit visit{row.id, [&](AbstractPlayer& player) {
                        player.relics.clear();
                        for (const std::string& id : row.before) addRelic(player, id.c_str());
                    }};
        follow(visit, {row.option});
        EXPECT_EQ(visit.player().listRelicIds(), row.after) << row.id;
    }
}

TEST(Events, ACurseThatStaysInTheDeckCannotBeGivenAway) {
    const auto grate = [](std::vector<const char*> curses) {
        return Visit{"Bonfire Elementals", [=](AbstractPlayer& player) {
                         for (const char* id : curses) addCard(player, id);
                     }};
    };
    EXPECT_TRUE(grate({"AscendersBane"}).dialog().options.at(2).isDisabled);
    Visit visit = grate({"AscendersBane", "Regret", "CurseOfTheBell"});
    follow(visit, {2});
    const CardGroup left = visit.player().masterDeck.filteredCopy(CardType::CURSE);
    EXPECT_THAT(left.idList(), testing::UnorderedElementsAre("AscendersBane", "CurseOfTheBell"));
}

TEST(Events, WhoMakesRoomOnTheBeltIsServed) {
    Visit visit{"The Woman in Blue", [](AbstractPlayer& player) { fillBelt(player, player.potionSlots()); }};
    EXPECT_TRUE(visit.dialog().options.at(0).isDisabled);
    visit.player().putPotionInSlot(1, nullptr);
    follow(visit, {0});
    EXPECT_EQ(visit.player().gold, 150);
    EXPECT_NE(visit.player().potions[1]->potionId, "Potion Slot");

    Visit wheel{"Wheel of Change", [](AbstractPlayer& player) { fillBelt(player, player.potionSlots()); }};
    const std::string withoutPotion = wheel.dialog().options.at(0).text;
    wheel.player().putPotionInSlot(1, nullptr);
    wheel.frames();
    EXPECT_NE(wheel.dialog().options.at(0).text, withoutPotion);
}

TEST(Events, ThePoorAreNotForcedIntoADeadlyJump) {
    Visit visit{"Falling", [](AbstractPlayer& player) { player.currentHp = 1, player.gold = 3; }};
    follow(visit, {1});
    EXPECT_EQ(visit.player().gold, 0);
}

TEST(Events, WhoDiesOfTheLastPageGetsNoBook) {
    Visit visit{"Cursed Tome", [](AbstractPlayer& player) { player.currentHp = 16; }};
    follow(visit, {0, 0, 0, 0, 0});
    EXPECT_EQ(Dungeon::screen, CurrentScreen::DEATH);
    EXPECT_TRUE(visit.room().rewards.empty());
    EXPECT_EQ(sumOf(visit, "damage_taken"), 16);
}

TEST(Events, WhoClosesTheMapAgainCannotChooseAgain) {
    Visit visit{"Colosseum"};
    follow(visit, {0, 0, 0});
    ASSERT_EQ(Dungeon::screen, CurrentScreen::MAP);
    Dungeon::closeCurrentScreen();
    ASSERT_EQ(visit.dialog().options.size(), 1u);
    visit.take(0);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::MAP);
    EXPECT_EQ(choicesOf(visit), (std::vector<Json>{"Fight", "Fled From Nobs"}));
}

// ---- fights

TEST(Events, NobodyPointsAtAMonsterThatWasLeftBehind) {
    Visit visit{"Colosseum"};
    visit.take(0), visit.take(0);
    visit.settle();
    const Hitbox& foe = visit.room().monsters->monsters.front()->hitbox;
    InputHelper::mX = int(foe.cX), InputHelper::mY = int(foe.cY);
    visit.frames();
    ASSERT_TRUE(visit.room().monsters->hoveredMonster && visit.player().hoveredMonster);
    PotionHelper::potionById("SmokeBomb")->applyPotionEffect(nullptr);
    ASSERT_TRUE(visit.framesUntil([] { return !Dungeon::inCombat(); }));
    EXPECT_FALSE(visit.room().monsters->hoveredMonster || visit.player().hoveredMonster);
}

TEST(Events, AWonFightIsContinuedAtItsRewards) {
    const auto rewardsShown = [] {
        std::vector<std::pair<RewardType, int>> rows;
        for (const auto& reward : Dungeon::combatRewardScreen->rewards)
            rows.emplace_back(reward->type, reward->goldAmount);
        return rows;
    };
    const struct {
        const char* id;
        Path path;
        int relics;
    } rows[] = {{"Mushrooms", {0, 0}, 1},
                {"Masked Bandits", {1}, 1},
                {"Colosseum", {0, 0, 1}, 2},
                {"MindBloom", {0}, 1}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.id);
        Visit visit{row.id};
        follow(visit, row.path);
        const auto won = rewardsShown();
        EXPECT_EQ(std::ranges::count(won, std::pair(RewardType::RELIC, 0)), row.relics);
        EXPECT_EQ(std::ranges::count(won, std::pair(RewardType::CARD, 0)), 1);

        ASSERT_TRUE(visit.reload());
        ASSERT_TRUE(visit.framesUntil([] { return Dungeon::screen == CurrentScreen::COMBAT_REWARD; }));
        EXPECT_EQ(rewardsShown(), won);
        Dungeon::combatRewardScreen->clear();
        Dungeon::closeCurrentScreen();
        visit.frames(30);
        EXPECT_FALSE(visit.dialog().isShown);
        EXPECT_TRUE(visit.room().event->endsWithRewards);
    }
}

TEST(Events, TheTextAcrossTheRoomSinksAwayWhenTheFightBegins) {
    Visit visit{"Masked Bandits"};
    visit.frames(300);
    const float before = visit.dialog().words.at(0).y;
    visit.take(1);
    visit.frames(60);
    ASSERT_TRUE(Dungeon::inCombat());
    EXPECT_LT(visit.dialog().words.at(0).y, before - 40);
}

TEST(Events, WhatThePostmanStillHoldsIsWonInTheFight) {
    for (int seed = 1; seed <= 6; ++seed) {
        Visit visit{"Dead Adventurer", {}, 0, seed};
        while (visit.entries().empty()) visit.take(0), goesOn(visit);
        int gold = sumOf(visit, "gold_gain"), relics = sumOf(visit, "relics_obtained");
        for (const auto& reward : visit.room().rewards)
            gold += reward->goldAmount, relics += reward->type == RewardType::RELIC;
        EXPECT_EQ(relics, 1);
        EXPECT_NEAR(gold, visit.room().countsAsElite ? 60 : 30, visit.room().countsAsElite ? 5 : 0);
    }
}

// ---- beyond the run

TEST(Events, ACardLeftInThePigeonholeWaitsForTheNextClimb) {
    Visit visit{"NoteForYourself", [](AbstractPlayer& player) {
                    player.masterDeck.emptyGroup(), addCard(player, "Bash");
                    player.masterDeck.cards[0]->applyUpgrade();
                }};
    follow(visit, {0, 0});
    visit.goOn();
    visit.restart(2);
    support::enterEvent("NoteForYourself");
    follow(visit, {0});
    EXPECT_EQ(visit.player().masterDeck.topCard()->idWithUpgradeCount(), "Bash+1");
}

TEST(Events, ThreeKeysOpenTheDoorBesideTheHeart) {
    for (bool hasAllKeys : {false, true}) {
        Visit visit{"Drelt Heart"};
        Settings::isFinalActAvailable = Settings::hasRubyKey = Settings::hasEmeraldKey = true;
        Settings::hasSapphireKey = hasAllKeys;
        for (int page = 0; page < 4; ++page) visit.take(0);
        EXPECT_EQ(Dungeon::screen, hasAllKeys ? CurrentScreen::DOOR_UNLOCK : CurrentScreen::DEATH);
        EXPECT_FALSE(visit.player().dead);
    }
}

} // namespace
