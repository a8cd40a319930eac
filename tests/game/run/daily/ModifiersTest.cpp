#include "game/QuillmarnGame.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/daily/CustomTrial.h"
#include "game/run/daily/DailyRun.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/daily/SeedHelper.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/events/EventHelper.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/Metrics.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/DungeonTransitionScreen.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/ui/campfire/CampfireOptions.h"
#include "game/run/ui/panels/ModBar.h"
#include "support/Run.h"
#include "support/gridChoice.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>
#include <tuple>

using namespace quillmarn;
using Dungeon = AbstractDungeon;
using Game = QuillmarnGame;
using Ids = std::vector<std::string>;
using Climb = support::Run;

namespace {

// Starts a run from the menu and goes past the blessing into the first fight.
void setOut(Climb& run, const std::function<void()>& choose) {
    Game::leaveRun();
    Game::chosenCharacter = run.character;
    Settings::seed = run.seed;
    choose();
    run.character = Game::chosenCharacter;
    Game::startRun();
    Game::dungeonTransitionScreen->isComplete = true;
    run.frames();
    ASSERT_TRUE(run.room().event) << "nobody deals the deck";
    run.room().event->handleOption(0);
    GridCardSelectScreen& grid = *Dungeon::gridSelectScreen;
    for (int asked = 0; asked < 30; ++asked) {
        run.frames(3);
        if (Dungeon::screen == CurrentScreen::CARD_REWARD)
            Dungeon::cardRewardScreen->take(*Dungeon::cardRewardScreen->cards.front());
        else if (Dungeon::screen == CurrentScreen::GRID)
            grid.shownCards().cardCount() == 30 ? support::chooseFromGrid() : grid.confirm();
    }
    run.goOn();
}

template <class Value> int inDeck(Value AbstractCard::*field, std::type_identity_t<Value> value) {
    return int(std::ranges::count_if(Dungeon::player->masterDeck.cards,
                                     [&](const auto& card) { return (*card).*field == value; }));
}
int deckSize() { return Dungeon::player->masterDeck.cardCount(); }
bool isDealt(int cards) {
    return deckSize() == cards && inDeck(&AbstractCard::rarity, CardRarity::BASIC) == 0;
}
bool holds(const char* card) { return inDeck(&AbstractCard::cardId, card) == 1; }
bool turnsUp(CardColor color) {
    return std::ranges::any_of(Dungeon::uncommonCardPool.cards,
                               [&](auto& card) { return card->color == color; });
}
Ids relics() {
    Ids ids;
    for (const auto& relic : Dungeon::player->relics) ids.push_back(relic->relicId);
    return ids;
}
AbstractMonster& enemy(Climb& run) { return *run.room().monsters->monsters.front(); }
int bonusOn(int gold) { return make<RewardItem>(RewardType::GOLD, gold)->bonusGold; }

struct Rule {
    const char* id;
    const char* word;      // typed as a seed, starts a trial with the modifier
    bool (*shows)(Climb&); // whether the modifier is at work, after `setOut`
    PlayerClass character = PlayerClass::ZEZAZUZI;
};
using enum CardColor;
const Rule RULES[] = {
    {"Cursed Run", "Hexxed",
     [](Climb& run) {
         run.goToBoss(), run.winFight(), run.frames(100);
         return relics() == Ids{"Cursed Key", "Darkstone Periapt", "Du-Vu Doll"} &&
                inDeck(&AbstractCard::color, CURSE) == 1;
     }},
    {"Draft", "Pluck", [](Climb&) { return isDealt(10); }},
    {"Heirloom", {}, [](Climb& run) { return run.player().relics.back()->tier == RelicTier::RARE; }},
    {"SealedDeck", {}, [](Climb&) { return isDealt(10); }},
    {"Insanity", {}, [](Climb&) { return isDealt(50); }},
    {"Specialized",
     {},
     [](Climb& run) {
         return deckSize() == 15 &&
                inDeck(&AbstractCard::cardId, run.player().masterDeck.topCard()->cardId) == 5;
     }},
    {"Allstar", {}, [](Climb&) { return inDeck(&AbstractCard::color, COLORLESS) == 5; }},
    {"Shiny", {}, [](Climb&) { return isDealt(Dungeon::rareCardPool.cardCount()); }},
    {"Chimera",
     {},
     [](Climb& run) { return holds("Zap") && holds("Eruption") && run.player().masterMaxOrbs == 1; }},
    {"Diverse", "HugePluck", [](Climb&) { return turnsUp(GREEN) && turnsUp(BLUE); }},
    {"Flight", {}, [](Climb&) { return Dungeon::currMapNode->reachableByFlight(*Dungeon::actMap[1][6]); }},
    {"Red Cards", {}, [](Climb&) { return turnsUp(RED); }, PlayerClass::THE_SILENT},
    {"Green Cards", {}, [](Climb&) { return turnsUp(GREEN) && !turnsUp(BLUE); }},
    {"Blue Cards", {}, [](Climb& run) { return turnsUp(BLUE) && run.player().orbs.size() == 1; }},
    {"Purple Cards", {}, [](Climb&) { return turnsUp(PURPLE); }},
    {"Colorless Cards", {}, [](Climb&) { return turnsUp(COLORLESS); }},
    {"Time Dilation", "DawdleDawdle", [](Climb& run) { return enemy(run).holdsPower("Slow"); }},
    {"Uncertain Future",
     {},
     [](Climb&) { return nodesOnWays(Dungeon::actMap).size() == Dungeon::actMap.size(); }},
    {"ControlledChaos", {}, [](Climb&) { return relics().back() == "Frozen Eye"; }},
    {"Vintage",
     {},
     [](Climb& run) {
         run.winFight();
         return std::ranges::any_of(run.room().rewards,
                                    [](const auto& reward) { return bool(reward->relic); });
     }},
    {"Hoarder", "ExtraHand",
     [](Climb& run) {
         run.winFight();
         run.room().souls->obtain(Dungeon::rollCardReward().front(), true);
         return deckSize() == 13;
     }},
    {"Midas", {}, [](Climb&) { return bonusOn(10) == 20; }},
    {"Elite Swarm",
     {},
     [](Climb& run) {
         run.enter(RoomKind::ELITE);
         return std::ranges::all_of(Dungeon::rollCardReward(),
                                    [](auto& card) { return card->rarity == CardRarity::RARE; });
     }},
    {"Lethality",
     {},
     [](Climb& run) { return run.player().holdsPower("Strength") && enemy(run).holdsPower("Strength"); }},
    {"Binary", {}, [](Climb&) { return Dungeon::rollCardReward().size() == 2; }},
    {"Night Terrors", "Dwindler",
     [](Climb& run) {
         run.enter(RoomKind::REST);
         const int before = run.player().maxHp;
         run.player().currentHp = 1;
         RestOption().useOption();
         run.frames(100);
         return run.player().maxHp == before - 5 && run.player().currentHp == before - 5;
     }},
    {"Terminal", "Dwindler",
     [](Climb& run) { return run.player().maxHp == 79 && run.player().holdsPower("Plated Armor"); }},
    {"DeadlyEvents",
     {},
     [](Climb&) {
         Dungeon::floorNum = 6;
         for (int roll = 0; roll < 20; ++roll)
             if (EventHelper::rollUnknownRoom(*Dungeon::eventRng) == RoomKind::ELITE) return true;
         return false;
     }},
    // This modifier has no effect to look for.
    {"Brewmaster", {}, [](Climb&) { return ModHelper::isModActive("Brewmaster"); }},
    {"MonsterHunter", {}, [](Climb&) { return bonusOn(10) == 15; }},

    {"Daily Mods", "PickSundry",
     [](Climb& run) {
         return ModHelper::activeModIds() == ModHelper::modsOfSeed(*Settings::seed, run.character);
     }},
    {"The Ending",
     {},
     [](Climb&) { return std::ranges::any_of(nodesOnWays(Dungeon::actMap), &MapRoomNode::holdsEmeraldKey); }},
    {"Endless",
     {},
     [](Climb& run) {
         run.beginAct("VerOvidev");
         make<TreasureRoomBoss>()->enterRoom();
         return Game::nextDungeon == "Vadidova";
     }},
    {"Blight Chests", {}, [](Climb&) { return Dungeon::actNum = 4, TreasureRoomBoss::holdsBlights(); }},
    {"Praise Snecko", "HonorLizards", [](Climb&) { return relics() == Ids{"Deriri Ruz"}; }},
    {"Inception", "Whirligig", [](Climb&) { return relics() == Ids{"Unceasing Top"}; }},
    {"My True Form", "InnerGuise", [](Climb&) { return deckSize() == 14 && holds("DevaForm"); }},
    {"One Hit Wonder", "1TapMarvel",
     [](Climb& run) { return run.player().maxHp == 1 && run.player().currentHp == 1; }},
    {"Starter Deck", "PlainHandle",
     [](Climb&) {
         return Dungeon::rollCardReward().empty() && !RelicLibrary::relicById("Orrery")->canAppearNow();
     }},
};

struct EveryRule : testing::TestWithParam<Rule> {};

TEST_P(EveryRule, HoldsInAContinuedRunAndNotInTheNext) {
    const Rule& rule = GetParam();
    Climb run{.seed = 3, .character = rule.character, .frameLength = 0.05f};
    EXPECT_FALSE(LocalizedStrings::getRunModStrings(rule.id).NAME.starts_with("[MISSING"));

    setOut(run, [&] { Game::trial = CustomTrial({rule.id}).forRun(); });
    ASSERT_TRUE(run.reload());
    EXPECT_TRUE(rule.shows(run));
    EXPECT_FALSE(Settings::isStandardRun());
    Ids remembered;
    compat::readJson(Metrics::gatherAllData(false, false, 0, 0)["daily_mods"], remembered);
    EXPECT_EQ(std::ranges::count(remembered, rule.id), 1);
    if (rule.word) {
        setOut(run, [&] { Settings::specialSeed = SeedHelper::textToSeed(rule.word); });
        ASSERT_TRUE(run.reload());
        EXPECT_TRUE(rule.shows(run)) << rule.word;
    }

    run.restart(3);
    run.goOn();
    EXPECT_FALSE(rule.shows(run));
    EXPECT_TRUE(Settings::isStandardRun());
}

INSTANTIATE_TEST_SUITE_P(Modifiers, EveryRule, testing::ValuesIn(RULES), [](const auto& each) {
    std::string name = each.param.id;
    std::erase(name, ' ');
    return name;
});

TEST(Modifiers, EachHasACaseAbove) {
    for (const AbstractDailyMod& mod : ModHelper::allMods())
        EXPECT_EQ(std::ranges::count(RULES, std::string_view(mod.id), &Rule::id), 1) << mod.id;
}

TEST(Modifiers, ASeedDrawsOneOfEachKindAndNeverTheClimbersOwnColour) {
    EXPECT_EQ(ModHelper::modsOfSeed(18262, PlayerClass::ZEZAZUZI),
              (Ids{"Allstar", "Uncertain Future", "Lethality"}));
    EXPECT_EQ(ModHelper::modsOfSeed(18262, PlayerClass::DEFECT),
              (Ids{"Allstar", "ControlledChaos", "Lethality"}));
    EXPECT_EQ(ModHelper::modsOfSeed(-1, PlayerClass::ZEZAZUZI),
              (Ids{"Cursed Run", "Flight", "DeadlyEvents"}));
    std::set<std::string> drawn;
    for (int day = 20'000; day < 21'000; ++day)
        for (const std::string& id : ModHelper::modsOfSeed(day, PlayerClass::DEFECT)) drawn.insert(id);
    EXPECT_EQ(drawn.size(), 27u);
    for (const char* id : {"Blue Cards", "Brewmaster", "MonsterHunter"})
        EXPECT_FALSE(drawn.contains(id)) << id;
}

TEST(Modifiers, ChoicesAddUpAndWhatIsNoModifierIsLeftOut) {
    Climb run{.frameLength = 0.05f};
    setOut(run, [] {
        Game::trial = CustomTrial({"Endless", "ControlledChaos", "Praise Snecko", "Inception", "Binary",
                                   "One Hit Wonder", "Terminal", "Starter Deck"})
                          .forRun();
        Dungeon::ascensionLevel = 20;
    });
    EXPECT_EQ(ModHelper::activeModIds(), (Ids{"ControlledChaos", "Binary", "Terminal"}));
    EXPECT_EQ(relics(), (Ids{"Frozen Eye", "Deriri Ruz", "Unceasing Top", "Busted Crown"}));
    EXPECT_LT(run.player().relics.at(0)->currentX, run.player().relics.at(1)->currentX);
    EXPECT_EQ(run.player().currentHp, 1) << "neither the level nor the first step takes the last one";
}

TEST(Modifiers, HoweverManyTheirIconsKeepApartAndNoneIsLost) {
    Climb run{};
    Ids ids;
    for (const AbstractDailyMod& mod : ModHelper::allMods()) {
        ids.emplace_back(mod.id);
        ModHelper::setMods(ids);
        ModBar bar;
        bar.layOut(1000, 1300, 500);
        Ids shown;
        for (const ModBar::Place& place : bar.places) {
            const Hitbox& box = place.hitbox;
            shown.insert(shown.end(), place.ids.begin(), place.ids.end());
            EXPECT_TRUE(box.x >= 1000 && box.x + box.width <= 1300) << ids.size();
            const auto covers = [&box](const ModBar::Place& other) {
                return std::max(std::abs(other.hitbox.cX - box.cX), std::abs(other.hitbox.cY - box.cY)) < 30;
            };
            EXPECT_EQ(std::ranges::count_if(bar.places, covers), 1) << ids.size();
        }
        EXPECT_EQ(shown, ids);
    }
}

TEST(Modifiers, TheStreamsOfARunWithRandomOnesComeFromItsOwnSeed) {
    Climb run{.frameLength = 0.05f};
    setOut(run, [] { Settings::specialSeed = SeedHelper::textToSeed("sunupRULE"); });
    EXPECT_NE(Settings::seed, run.seed);
    Random again(*Settings::seed, Dungeon::cardRng->counter);
    EXPECT_EQ(Dungeon::cardRng->randomLong(), again.randomLong());
}

TEST(Modifiers, ADayIsTheSameRunForEverybody) {
    Climb run{.frameLength = 0.05f};
    const auto climbOn = [&](int64_t day) {
        setOut(run, [&] { Dungeon::ascensionLevel = 7, DailyRun(day).prepare(); });
        EXPECT_TRUE(run.reload());
        EXPECT_TRUE(Settings::isDailyRun && !Settings::isTrial);
        EXPECT_EQ(Settings::dailyDate, day);
        EXPECT_EQ(Dungeon::ascensionLevel, 0);
        EXPECT_EQ(ModHelper::activeModIds(), ModHelper::modsOfSeed(day, run.character));
        return std::tuple(*Settings::seed, run.character, run.player().masterDeck.idList(), enemy(run).id);
    };
    const auto first = climbOn(20'000);
    EXPECT_NE(climbOn(20'001), first);
    EXPECT_EQ(climbOn(20'000), first);
}

} // namespace
