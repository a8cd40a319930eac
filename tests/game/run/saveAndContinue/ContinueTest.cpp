#include "game/QuillmarnGame.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/events/EventHelper.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterHelper.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/rooms/EventRoom.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/SaveFile.h"
#include "game/run/shop/RemovalCost.h"
#include "game/run/unlock/UnlockTracker.h"
#include "support/Fight.h"
#include "support/PlayerFolder.h"
#include "support/Run.h"

#include <gmock/gmock.h>

#include "support/regex.h"
#include <filesystem>
#include <tuple>

using namespace quillmarn;
using SaveType = SaveFile::SaveType;

namespace {

struct ContinueTest : testing::Test {
    support::PlayerFolder folder;
    support::Fight fight{.seed = 5};
    AbstractPlayer& player = fight.player();

    ~ContinueTest() override {
        Settings::hasRubyKey = Settings::seedSet = Settings::isDailyRun = false;
        AbstractDungeon::ascensionLevel = 0;
        QuillmarnGame::resetRunScoreCounters();
    }
    void saveAs(const SaveFile& file) {
        SaveAndContinue::save(file);
        AsyncSaver::flushAndWait();
    }
};

TEST_F(ContinueTest, ARunGoesOnAsItWasLeft) {
    player.currentHp = 41;
    player.gold = 230;
    player.energy.baseEnergy = 4;
    player.masterHandSize = 6;
    player.masterDeck.putOnTop(CardLibrary::cardFromSave({"Bash", 1, 7}));
    player.relics.front()->counter = 3;
    player.setPotionSlots(4);
    player.putPotionInSlot(2, PotionHelper::potionById("Block Potion"));
    Settings::hasRubyKey = Settings::seedSet = Settings::isDailyRun = true;
    QuillmarnGame::combo = QuillmarnGame::overkill = QuillmarnGame::stopClock = true;
    QuillmarnGame::playtime = 77;
    QuillmarnGame::monstersSlain = 9;
    QuillmarnGame::metricData->path_taken = {"M", "?"};
    AbstractDungeon::ascensionLevel = 12;
    const SaveFile left(SaveType::POST_ZERE);
    saveAs(left);

    player.currentHp = player.maxHp = player.gold = 1;
    player.energy = EnergyManager();
    player.masterHandSize = 5;
    player.masterDeck.emptyGroup();
    player.relics.clear();
    player.setPotionSlots(0);
    Settings::hasRubyKey = Settings::seedSet = Settings::isDailyRun = false;
    QuillmarnGame::resetRunScoreCounters();
    QuillmarnGame::metricData->clear();
    AbstractDungeon::ascensionLevel = 0;
    ASSERT_TRUE(QuillmarnGame::loadPlayerSave(player));
    EXPECT_EQ(saveText(SaveFile(SaveType::POST_ZERE)), saveText(left));
}

TEST_F(ContinueTest, ABottleHoldsItsCardOrTheLastOfThatName) {
    const struct {
        CardSave bottled;
        int expected; // the bottled card's place in the deck
        const char* relic = "Bottled Flame";
    } CASES[] = {{{"Bash", 1, 0}, 1},
                 {{"Bash", 0, 0}, 0},
                 {{"Bash", 5, 0}, 2},
                 {{"Anger", 0, 0}, -1},
                 {{"Bash", 1, 0}, -1, "Anchor"}};
    for (const auto& [bottled, expected, relic] : CASES) {
        SaveFile save(SaveType::POST_ZERE);
        save.cards = {{"Bash", 0, 0}, {"Bash", 1, 0}, {"Bash", 1, 3}, {"Strike_R", 5, 0}};
        save.bottled_flame = BottleSave{bottled};
        save.relics = {relic};
        saveAs(save);
        ASSERT_TRUE(QuillmarnGame::loadPlayerSave(player));
        for (int i = 0; i < 4; ++i)
            EXPECT_EQ(player.masterDeck.cards[size_t(i)]->inBottleFlame, i == expected) << bottled.upgrades;
    }
}

TEST_F(ContinueTest, OfTwoLikeCardsTheSameOneStaysInTheBottle) {
    SaveFile save(SaveType::POST_ZERE);
    save.cards = {{"Bash", 0, 0}, {"Bash", 1, 0}, {"Bash", 0, 0}};
    save.relics = {"Bottled Flame"};
    saveAs(save);
    ASSERT_TRUE(QuillmarnGame::loadPlayerSave(player));
    player.masterDeck.cards[2]->inBottleFlame = true;

    saveAs(SaveFile(SaveType::POST_ZERE));
    ASSERT_TRUE(QuillmarnGame::loadPlayerSave(player));
    EXPECT_FALSE(player.masterDeck.cards[0]->inBottleFlame);
    EXPECT_TRUE(player.masterDeck.cards[2]->inBottleFlame);
}

TEST_F(ContinueTest, SavesFromElsewhereDoNoHarm) {
    SaveFile save(SaveType::POST_ZERE);
    save.relics = {"Burning Blood", "No Such Relic"};
    save.relic_counters = {1, 2, 3, 4};
    save.potions = {"Block Potion", "No Such Potion", "", "Block Potion", "Block Potion"};
    save.potion_slots = 0;
    save.cards = {{"No Such Card", 0, 0}};
    saveAs(save);
    ASSERT_TRUE(QuillmarnGame::loadPlayerSave(player));
    EXPECT_EQ(player.potionSlots(), 3);
    EXPECT_EQ(player.relics.size(), 2u);
    EXPECT_EQ(player.masterDeck.cardCount(), 1);

    SaveAndContinue::deleteSave(player.chosenClass);
    EXPECT_FALSE(QuillmarnGame::loadPlayerSave(player));
}

// ---- a run that is played, left and taken up again

struct RunOnDisk : testing::Test, support::Run {
    RunOnDisk() { goOn(); }

    // Whatever decides how the fight goes on, as text.
    static std::string describeFight() {
        QuillmarnGame::playtime = 0; // the playtime is saved in whole seconds
        std::string story = saveText(SaveFile(SaveType::ENTER_ROOM));
        for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters)
            story += "\n" + monster->id + std::to_string(monster->currentHp) + monster->moveLabel;
        for (const auto& card : AbstractDungeon::player->hand.cards) story += " " + card->cardId;
        return story;
    }
};

TEST_F(RunOnDisk, AFightThatWasLeftBeginsAgain) {
    winFight();
    goOn();
    const std::string text = savedText();
    EXPECT_EQ(text, saveText(readSaveText(text)));
    EXPECT_NE(text.find(R"("floor_num":2,)"), text.npos);
    EXPECT_NE(text.find(R"("current_room":"com.vorthane.quillmarn.rooms.MonsterRoom")"), text.npos);
    const std::string left = describeFight();

    for (const bool isFileLost : {false, true}) { // somebody may delete the save while the game runs
        if (isFileLost) std::filesystem::remove(folder.path + SaveAndContinue::getSavePath(character));
        ASSERT_TRUE(reload());
        EXPECT_EQ(savedText(), text) << "it was saved anew";
        EXPECT_EQ(describeFight(), left);
    }
}

TEST_F(RunOnDisk, AFightThatWasWonStaysWon) {
    AbstractRoom& room = *AbstractDungeon::roomOfCurrentNode();
    room.addGivenRelicReward(RelicLibrary::relicById("Vajra")->createCopy().get());
    room.addPotionReward(PotionHelper::potionById("Fire Potion"));
    winFight();
    const std::string text = savedText();
    EXPECT_NE(text.find(R"("combat_rewards":[{"type":"RELIC","id":"Vajra","amount":0,"bonusGold":0},)"
                        R"({"type":"POTION","id":"Fire Potion","amount":0,"bonusGold":0},)"
                        R"({"type":"GOLD","amount":12,"bonusGold":0}])"),
              text.npos)
        << text;
    EXPECT_NE(text.find(R"("card_seed_count":0,"treasure_seed_count":1,)"), text.npos);
    EXPECT_NE(text.find(R"("potion_seed_count":1,)"), text.npos);

    ASSERT_TRUE(reload());
    const Ref<AbstractRoom> cleared = AbstractDungeon::roomOfCurrentNode();
    ASSERT_TRUE(framesUntil([&] { return cleared->phase == RoomPhase::COMPLETE; }));
    EXPECT_EQ(cleared->rewards.size(), 3u);
    EXPECT_EQ(savedText(), text);
    goOn();
    EXPECT_EQ(AbstractDungeon::floorNum, 2);
}

TEST_F(RunOnDisk, ADefeatLeavesARecordAndNothingToContinue) {
    const std::string foe = AbstractDungeon::lastCombatKey;
    AbstractDungeon::player->gold = 77;
    queueLast<LoseHPAction>(AbstractDungeon::player, nullptr, 999);
    ASSERT_TRUE(framesUntil([] { return AbstractDungeon::player->dead; }));
    EXPECT_EQ(savedText(), "(missing)");
    EXPECT_FALSE(reload());

    const std::filesystem::path runs = folder.path + "runs/ZEZAZUZI";
    ASSERT_TRUE(std::filesystem::exists(runs));
    const std::string name = std::filesystem::directory_iterator(runs)->path().filename();
    const std::string text = folder.read("runs/ZEZAZUZI/" + name);
    EXPECT_NE(text.find(R"("timestamp":)" + name.substr(0, name.find('.')) + ","), text.npos) << name;
    for (
        const std::string& part : std::initializer_list<std::string>{
            R"("seed_played":"1","chose_seed":false,)", R"("special_seed":null,"is_trial":false,)",
            R"("victory":false,"floor_reached":1,"score":10,)", R"("relics":["Burning Blood"],"gold":77,)",
            R"("current_hp_per_floor":[0],"max_hp_per_floor":[80],"gold_per_floor":[77],"path_per_floor":["M"],)",
            R"("items_purged_floors":[],"character_chosen":"ZEZAZUZI","card_choices":[],)",
            R"("damage_taken":[{"floor":1,"enemies":")" + foe + R"(","damage":)",
            R"("win_rate":0,"killed_by":")" + foe + R"("})"})
        EXPECT_NE(text.find(part), text.npos) << part << "\n" << text;
}

} // namespace

// Nothing is taken on the way, so the saves tell all that a closed game could have changed.
TEST(ContinuedRuns, ClosingTheGameOnEveryFloorChangesNothing) {
    support::Run run{.hasFinalAct = true, .frameLength = 0.1f};
    for (const char* boss : {"GUARDIAN", "GHOST", "SLIME"}) UnlockTracker::noteBossSeen(boss);
    const auto climb = [&](int64_t seed, bool closes) {
        run.restart(seed);
        std::vector<std::string> saves;
        for (bool isAtBoss = false; !isAtBoss;) {
            isAtBoss = AbstractDungeon::currMapNode->leadsToBoss();
            const auto next = run.nextNodes();
            const auto unknown =
                std::ranges::find_if(next, [](auto* it) { return it->isOfKind(RoomKind::EVENT); });
            unknown == next.end() ? run.goOn() : run.goTo((*unknown)->x);
            if (closes) run.reload();
            saves.push_back(run.room().mapSymbol +
                            std::regex_replace(run.savedText(), std::regex(R"(play_?time":\d+)"), ""));
            if (!AbstractDungeon::inCombat()) continue;
            run.winFight();
            if (closes) run.reload();
        }
        saves.push_back(testing::PrintToString(
            std::tuple(AbstractDungeon::bossList, QuillmarnGame::metricData->path_taken,
                       AbstractDungeon::cardRng->counter, run.room().rewards.size())));
        return saves;
    };
    for (const int64_t seed : {1, 2, 3}) {
        const std::vector<std::string> straight = climb(seed, false), interrupted = climb(seed, true);
        ASSERT_EQ(straight.size(), 17u);
        for (size_t floor = 0; floor < 17; ++floor)
            ASSERT_EQ(interrupted.at(floor), straight[floor]) << seed << " " << floor;
    }
}

TEST(ContinuedRuns, AFightInAnEventIsNotRolledIntoAnotherRoom) {
    support::Run run{.seed = 731};
    run.enter(RoomKind::EVENT);
    run.enter(RoomKind::EVENT); // if this room were rolled again, it would be a shop
    AbstractRoom& room = run.room();
    ASSERT_EQ(room.mapSymbol, "?");
    room.monsters = MonsterHelper::getEncounter("Cultist");
    room.phase = RoomPhase::COMBAT;
    room.addGoldReward(33);
    run.player().prepareForCombat();
    run.winFight();
    const auto chances = [] {
        return std::pair(EventHelper::chancesAsList(), AbstractDungeon::eventRng->counter);
    };
    const auto before = chances();

    ASSERT_TRUE(run.reload());
    EXPECT_EQ(run.room().mapSymbol, "?");
    EXPECT_EQ(run.room().rewards.at(0)->goldAmount, 33);
    EXPECT_EQ(chances(), before);
}

TEST(ContinuedRuns, AShrineOfThisActStaysVisitedAndRemovalsStayDear) {
    support::Run run;
    const auto visit = [&](const char* shrine) {
        run.goOn();
        QuillmarnGame::metricData->event_choices.push_back(
            {{"event_name", shrine}, {"floor", AbstractDungeon::floorNum}});
    };
    visit("Purifier");
    run.beginAct("DurAriv");
    visit("Golden Shrine");
    RemovalCost::purgeCost = 125;
    run.goOn();
    ASSERT_TRUE(run.reload());
    EXPECT_THAT(AbstractDungeon::shrineList, testing::Contains("Purifier"));
    EXPECT_THAT(AbstractDungeon::shrineList, testing::Not(testing::Contains("Golden Shrine")));
    EXPECT_EQ(RemovalCost::purgeCost, 125);
}

TEST(ContinuedRuns, TheGiftsBehindADealtDeckStayTheSame) {
    const auto gift = [](bool closesGame) {
        support::Run run{.mods = {"Insanity"}, .isBlessed = true};
        if (closesGame) run.reload();
        return AbstractDungeon::randomSourcePoolCard()->cardId;
    };
    const std::string straight = gift(false);
    EXPECT_EQ(gift(true), straight);
}

TEST(ContinuedRuns, EveryKindOfRoomIsFoundAgain) {
    support::Run run{.hasFinalAct = true, .frameLength = 0.1f};
    const auto staysAfterReload = [&](const std::string& name) {
        const auto where = [&] {
            return std::tuple(std::string(typeid(*AbstractDungeon::currMapNode->room.get()).name()),
                              AbstractDungeon::actId, AbstractDungeon::floorNum);
        };
        const auto before = where();
        EXPECT_TRUE(run.reload());
        EXPECT_EQ(where(), before);
        EXPECT_NE(run.savedText().find(R"("current_room":"com.vorthane.quillmarn.rooms.)" + name + '"'),
                  std::string::npos)
            << "who has saved a run in a " << name << " could not go on with it";
    };
    const auto goBeside = [&](Ref<AbstractRoom> room, const char* name) {
        AbstractDungeon::enterRoom(make<MapRoomNode>(-1, 15, room));
        staysAfterReload(name);
    };
    staysAfterReload("EmptyRoom"); // where a player's very first run begins
    run.beginAct("Vadidova");      // in an endless run this act comes again, with the blessing
    ASSERT_TRUE(run.room().is<ZereRoom>());
    staysAfterReload("ZereRoom");
    goBeside(make<TreasureRoomBoss>(), "TreasureRoomBoss");
    EXPECT_EQ(QuillmarnGame::nextDungeon, "DurAriv");
    run.beginAct("VerOvidev");
    goBeside(make<VictoryRoom>(VictoryRoom::EventType::HEART), "VictoryRoom");
    run.beginAct("DuvAvuvir");
    staysAfterReload("EmptyRoom");
    for (const auto& [symbol, name] : {std::pair("R", "RestRoom"),
                                       {"$", "ShopRoom"},
                                       {"E", "MonsterRoomElite"},
                                       {"B", "MonsterRoomBoss"}}) {
        run.goOn();
        EXPECT_EQ(run.room().mapSymbol, symbol);
        staysAfterReload(name);
    }
}
