#include "game/QuillmarnGame.h"
#include "game/base/core/Settings.h"
#include "game/base/prefs/TipTracker.h"
#include "support/Menu.h"
#include "support/Run.h"
#include "support/RunPlayer.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using support::RunPlayer;

namespace {

// The game, of whose frames only every so many are drawn.
struct SeldomDrawn final : engine::ApplicationListener {
    void create() override { game.create(); }
    void render() override { ++frame % 50 == 0 ? game.render() : game.update(); }
    void dispose() override { game.dispose(); }

    QuillmarnGame game;
    int frame = 0;
};

// QUILLMARN_SEED tries other runs.
int64_t firstSeed() {
    const char* const seed = std::getenv("QUILLMARN_SEED");
    return seed ? std::atoll(seed) : 1;
}

class WholeRuns : public testing::TestWithParam<PlayerClass> {
protected:
    WholeRuns() {
        support::reachMenu(driver);
        driver.type("Ann");
        driver.frameLength = 0.05f;
        TipTracker::retireEveryTip();
    }

    void play(int64_t seed, RunPlayer::Way way) {
        support::startBelowMap(seed, GetParam());
        Settings::isFinalActAvailable = true;
        RunPlayer player(driver, seed, way);
        ASSERT_TRUE(player.playToTheEnd()) << "seed " << seed << " is stuck on " << player.whereabouts();
        ending = player.whereabouts();
        std::cout << "Seed " << seed << " ends on " << ending << std::endl;
    }

    SeldomDrawn game;
    support::GameDriver driver{game};
    std::string ending;
};

} // namespace

TEST_P(WholeRuns, WithHelpLeadThroughFourActsToTheTrueEnding) {
    play(firstSeed() + int(GetParam()), RunPlayer::Way::HELPED);
    EXPECT_EQ(AbstractDungeon::screen, CurrentScreen::VICTORY) << ending;
    EXPECT_EQ(AbstractDungeon::actNum, 4);
}

TEST_P(WholeRuns, OfSomebodyWhoPlaysAtRandomEndInDeath) {
    for (int i = 0; i < 2; ++i) {
        play(firstSeed() + 10 * int(GetParam()) + i, RunPlayer::Way::HONEST);
        EXPECT_TRUE(AbstractDungeon::player->dead) << ending;
    }
}

INSTANTIATE_TEST_SUITE_P(, WholeRuns,
                         testing::Values(PlayerClass::ZEZAZUZI, PlayerClass::THE_SILENT, PlayerClass::DEFECT,
                                         PlayerClass::WATCHER),
                         [](const auto& each) { return std::string(nameOf(each.param)); });
