#include "support/AutoPlayer.h"
#include "support/complaints.h"

#include <gmock/gmock.h>

using namespace quillmarn;
using enum PlayerClass;
using support::Journal;
using support::Plan;

namespace {

class WholeRun : public testing::Test {
protected:
    Journal play(const Plan& plan) { return support::AutoPlayer(hands, plan).play(); }

    void SetUp() override { testing::internal::CaptureStdout(); }
    void TearDown() override {
        const std::string log = testing::internal::GetCapturedStdout();
        std::cout << log;
        if (!HasFailure()) {
            EXPECT_THAT(support::complaintsIn(log), testing::IsEmpty());
        }
    }

    support::Hands hands;
};

class WholeRuns : public WholeRun, public testing::WithParamInterface<PlayerClass> {
protected:
    const int64_t seed = 1 + int(GetParam());
};

TEST_P(WholeRuns, WithHelpLeadThroughFourActsToTheTrueEndingAndTheCredits) {
    const Journal journal =
        play({.seed = seed, .climber = GetParam(), .ascension = 6 * int(GetParam()), .isHelped = true});
    EXPECT_EQ(journal.ending, RunEnding::TRUE_VICTORY) << journal.lines.back();
    EXPECT_TRUE(journal.sawCredits);
}

TEST_P(WholeRuns, OfSomebodyWhoPlaysAtRandomEndInDeath) {
    const Journal journal =
        play({.seed = 10 + seed, .climber = GetParam(), .modifiers = int(GetParam()), .isRestless = true});
    EXPECT_EQ(journal.ending, RunEnding::DEATH);
    EXPECT_FALSE(journal.gaveUp || journal.sawCredits);
}

INSTANTIATE_TEST_SUITE_P(, WholeRuns, testing::ValuesIn(ALL_CLIMBERS),
                         [](const auto& each) { return std::string(nameOf(each.param)); });

TEST_F(WholeRun, OfQuickHandsIsNeverStuckAndLeadsToAVictory) {
    const Journal journal =
        play({.seed = 26, .climber = THE_SILENT, .isHelped = true, .hasQuickHands = true});
    EXPECT_NE(journal.ending, RunEnding::DEATH) << journal.lines.back();
}

void expectSameRun(const Journal& one, const Journal& other) {
    for (size_t i = 0; i < one.lines.size(); ++i) ASSERT_EQ(other.lines.at(i), one.lines[i]) << "save " << i;
    EXPECT_EQ(other.lines.size(), one.lines.size());
    EXPECT_EQ(other.ending, RunEnding::TRUE_VICTORY);
}

TEST_F(WholeRun, GoesTheSameWayWhenItIsDrawn) {
    Plan plan{.seed = 21, .climber = DEFECT, .isHelped = true};
    const Journal unseen = play(plan);
    plan.drawsEvery = 10;
    expectSameRun(unseen, play(plan));
}

TEST_F(WholeRun, GoesTheSameWayWhenItIsQuitAndContinuedAtEverySave) {
    Plan plan{.seed = 22, .climber = THE_SILENT, .ascension = 20, .isHelped = true};
    const Journal straight = play(plan);
    plan.quitsAtEverySave = true;
    const Journal interrupted = play(plan);
    expectSameRun(straight, interrupted);
    EXPECT_GT(interrupted.continues, interrupted.floor); // saved on entering each room and after each fight
}

TEST_F(WholeRun, OfANewcomerLeadsPastTheTipsToAVictoryAndUnlocks) {
    const Journal journal = play({.seed = 23, .isHelped = true, .isNewcomer = true});
    EXPECT_EQ(journal.ending, RunEnding::VICTORY);
    EXPECT_TRUE(journal.sawUnlock && journal.sawCredits);
}

} // namespace
