#include "engine/Input_Keys.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Settings.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/ui/campfire/CampfireUI.h"
#include "support/PlayedRoom.h"
#include "support/gridChoice.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using Dungeon = AbstractDungeon;
using Ids = std::vector<std::string>;
using Keys = engine::Input_Keys;

namespace {

CampfireUI& fire() { return *Dungeon::currentRoom<RestRoom>()->campfireUI; }

void sitDown(support::Run& run, const Ids& relics = {}) {
    for (const std::string& id : relics) run.giveRelic(id);
    run.enter(RoomKind::REST);
}

// Chooses the option and waits until the visit is over or a screen asks something.
template <class Option> void use(support::Run& run) {
    for (const auto& option : fire().options)
        if (option->template is<Option>()) fire().choose(*option);
    ASSERT_TRUE(
        run.framesUntil([&] { return run.room().phase == RoomPhase::COMPLETE || Dungeon::isScreenUp; }));
}

std::string record() {
    std::string text;
    for (const auto& choice : QuillmarnGame::metricData->campfire_choices)
        text += compat::JSONWriter::toJson(choice);
    return text;
}

TEST(RestSite, OffersWhatRelicsAndTheKeyAddAndGreysOutWhatTheyForbid) {
    const struct {
        Ids relics, mods;
        bool hasFinalAct;
        const char* usable;
    } CASES[] = {{{}, {}, false, "11"},
                 {{}, {"Midas"}, false, "10"},
                 {{"Shovel", "Coffee Dripper", "Rudid", "Peace Pipe"}, {}, true, "011111"},
                 {{"Coffee Dripper", "Fusion Hammer"}, {}, true, "001"},
                 {{"Coffee Dripper", "Fusion Hammer"}, {}, false, "00"}};
    for (const auto& each : CASES) {
        support::Run run{.mods = each.mods, .hasFinalAct = each.hasFinalAct};
        sitDown(run, each.relics);
        std::string usable;
        for (const auto& option : fire().options) usable += option->usable ? '1' : '0';
        EXPECT_EQ(usable, each.usable);
        EXPECT_EQ(run.room().phase == RoomPhase::COMPLETE, usable == "00") << usable;
    }
}

TEST(RestSite, RestingHealsOnceHoweverLongTheFramesAre) {
    const struct {
        Ids relics, mods;
        float frameLength;
        int maxHp, hpAfter, maxHpAfter, promised;
    } CASES[] = {{{}, {}, 1 / 60.f, 31, 10, 31, 9},
                 {{"Zorav Odeziv"}, {}, 2, 51, 31, 51, 15},
                 {{"Zorav Odeziv", "Mark of the Bloom"}, {}, 2, 51, 1, 51, 0},
                 {{}, {"Night Terrors"}, 0.1f, 80, 75, 75, 80}};
    for (const auto& each : CASES) {
        support::Run run{.mods = each.mods, .frameLength = each.frameLength};
        run.player().maxHp = each.maxHp;
        run.player().currentHp = 1;
        sitDown(run, each.relics);
        const std::string text = fire().options.front()->describe();
        EXPECT_EQ(std::stoi(text.substr(text.find_first_of("0123456789"))), each.promised);
        use<RestOption>(run);
        use<RestOption>(run);
        run.frames(200);
        EXPECT_EQ(run.player().currentHp, each.hpAfter);
        EXPECT_EQ(run.player().maxHp, each.maxHpAfter);
        EXPECT_EQ(QuillmarnGame::metricData->campfire_rested, 1);
    }
}

TEST(RestSite, ACancelledChoiceCostsNothingAndDoesNotEndTheNextOne) {
    support::Run run;
    sitDown(run, {"Peace Pipe"});
    const Ids deck = run.player().masterDeck.idListWithUpgrades();
    use<TokeOption>(run);
    Dungeon::gridSelectScreen->cancel();
    run.frames();
    EXPECT_EQ(run.player().masterDeck.idListWithUpgrades(), deck);
    EXPECT_EQ(record(), "");

    use<SmithOption>(run);
    ASSERT_EQ(Dungeon::screen, CurrentScreen::GRID);
    Dungeon::gridSelectScreen->cancel();
    run.frames(200);
    EXPECT_EQ(run.room().phase, RoomPhase::INCOMPLETE);

    use<SmithOption>(run);
    support::chooseFromGrid();
    run.frames(100);
    EXPECT_EQ(run.player().masterDeck.idListWithUpgrades().front(), deck.front() + "+1");
    EXPECT_EQ(record(), R"({"floor":1,"key":"SMITH","data":")" + deck.front() + "\"}");
    EXPECT_EQ(run.room().phase, RoomPhase::COMPLETE);
}

TEST(RestSite, EachAddedOptionGivesWhatItPromises) {
    support::Run run{.hasFinalAct = true};
    sitDown(run, {"Rudid", "Peace Pipe", "Shovel", "Dream Catcher"});
    use<LiftOption>(run);
    EXPECT_EQ(run.player().findRelic("Rudid")->counter, 1);

    sitDown(run);
    const int cards = run.player().masterDeck.cardCount();
    use<TokeOption>(run);
    support::chooseFromGrid();
    run.frames(100);
    EXPECT_EQ(run.player().masterDeck.cardCount(), cards - 1);

    sitDown(run);
    use<RecallOption>(run);
    sitDown(run); // at once, while the key still spins
    EXPECT_TRUE(Settings::hasRubyKey);
    EXPECT_EQ(fire().options.size(), 5u);

    use<RestOption>(run);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::CARD_REWARD);
    Dungeon::closeCurrentScreen();

    sitDown(run);
    use<DigOption>(run);
    ASSERT_EQ(Dungeon::combatRewardScreen->rewards.size(), 1u);
    EXPECT_EQ(Dungeon::combatRewardScreen->rewards[0]->type, RewardType::RELIC);
    EXPECT_EQ(QuillmarnGame::metricData->campfire_choices.size(), 5u);
}

TEST(RestSite, WithoutATouchScreenOneClickChooses) {
    support::PlayedRoom visit;
    visit.enter(make<RestRoom>());
    Settings::isTouchScreen = false;
    visit.tap(fire().options[0]->hitbox);
    Settings::isTouchScreen = true;
    EXPECT_EQ(QuillmarnGame::metricData->campfire_rested, 1);
}

TEST(RestSite, AFingerSelectsAndConfirmsAndKeysReachOptionsOutOfSight) {
    support::PlayedRoom visit;
    visit.enter(make<RestRoom>());
    visit.tap(fire().options[1]->hitbox);
    visit.driver.tap(100, 600);
    visit.tap(fire().confirmButton.hitbox);
    visit.tap(fire().options[1]->hitbox);
    visit.tap(fire().options[0]->hitbox);
    EXPECT_FALSE(fire().optionChosen);
    visit.tap(fire().confirmButton.hitbox);
    EXPECT_EQ(QuillmarnGame::metricData->campfire_rested, 1);

    visit.enter(make<RestRoom>());
    for (const int key : {Keys::LEFT, Keys::RIGHT, Keys::ENTER, Keys::ESCAPE, Keys::ENTER}) visit.press(key);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::GRID) << "whoever thinks again about Mend does not fall asleep";

    visit.enter(make<RestRoom>());
    for (int i = 0; i < 4; ++i) fire().options.push_back(std::make_unique<LiftOption>(false));
    fire().options.push_back(std::make_unique<DigOption>());
    visit.press(Keys::LEFT); // the first key only brings the focus
    visit.press(Keys::RIGHT);
    for (int i = 0; i < 3; ++i) visit.press(Keys::DOWN);
    visit.driver.frames(10);
    visit.press(Keys::ENTER);
    visit.driver.frames(15);
    EXPECT_EQ(Dungeon::screen, CurrentScreen::COMBAT_REWARD);
}

} // namespace
