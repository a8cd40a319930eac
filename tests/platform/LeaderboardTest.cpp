#include "compat/WorkerPool.h"
#include "engine/Engine.h"
#include "platform/console/PublisherIntegration.h"
#include "support/PlayerFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <mutex>
#include <utility>

using platform::GameService;
using platform::PublisherIntegration;

namespace {

struct LeaderboardTest : testing::Test, engine::Application {
    LeaderboardTest() { engine::Engine::app = this; }
    ~LeaderboardTest() override { engine::Engine::app = nullptr; }

    void requestExit() override {}
    void postRunnable(std::function<void()> task) override {
        const std::lock_guard guard(lock);
        posted.push_back(std::move(task));
    }

    static PublisherIntegration player(const std::string& name) {
        return PublisherIntegration({name, "id of " + name});
    }
    static void upload(const std::string& name, const std::string& board, int score) {
        player(name).uploadLeaderboardScore(board, score);
        compat::WorkerPool::finish();
    }

    // "rank name score", with a star for the player's own.
    using Rows = std::vector<std::string>;
    PublisherIntegration::Reply reply() {
        return [this](const auto& list) {
            shown.clear();
            for (const auto& row : list) {
                shown.push_back(std::to_string(row.rank) + (row.isPlayer ? " *" : " ") + row.name + " " +
                                std::to_string(row.score));
            }
        };
    }
    Rows answer() {
        compat::WorkerPool::finish();
        for (const auto& task : std::exchange(posted, {})) task();
        return std::exchange(shown, {"no answer"});
    }

    support::PlayerFolder folder;
    std::mutex lock;
    std::vector<std::function<void()>> posted;
    Rows shown{"no answer"};
};

TEST_F(LeaderboardTest, ProfilesCompeteWithTheirBestScore) {
    upload("Ann", "SILENT_HIGH_SCORE", 300);
    upload("[Bob]", "SILENT_HIGH_SCORE", 500);
    upload("Ann", "SILENT_HIGH_SCORE", 200);
    upload("Ann", "SILENT_FASTEST_WIN", 3000);
    upload("[Bob]", "SILENT_FASTEST_WIN", 4000);
    upload("[Bob]", "SILENT_FASTEST_WIN", 2000);

    player("Ann").getLeaderboardEntries(1, false, 0, 1, 20, false, reply());
    EXPECT_EQ(answer(), (Rows{"1 [[Bob] 500", "2 *Ann 300"}));
    player("Ann").getLeaderboardEntries(1, false, 1, 1, 20, false, reply());
    EXPECT_EQ(answer(), (Rows{"1 [[Bob] 2000", "2 *Ann 3000"}));
    player("Ann").getLeaderboardEntries(3, false, 0, 1, 20, false, reply());
    EXPECT_EQ(answer(), Rows{});
}

TEST_F(LeaderboardTest, PagesFollowOneAnother) {
    for (int i = 1; i <= 45; ++i) upload("P" + std::to_string(i), "DEFECT_HIGH_SCORE", 1000 - i);
    player("P30").getLeaderboardEntries(2, false, 0, 21, 40, false, reply());
    Rows rows = answer();
    EXPECT_EQ(rows.size(), 20u);
    EXPECT_EQ(rows.front(), "21 P21 979");
    player("P30").getLeaderboardEntries(2, false, 0, 1, 20, true, reply());
    rows = answer();
    EXPECT_EQ(rows.front(), "21 P21 979");
    EXPECT_EQ(rows.at(9), "30 *P30 970");
    player("P5").getLeaderboardEntries(2, false, 0, 1, 20, true, reply());
    EXPECT_EQ(answer().front(), "1 P1 999");
}

TEST_F(LeaderboardTest, OnlyTheNewestRequestIsAnswered) {
    upload("Ann", "DEFECT_HIGH_SCORE", 1);
    upload("Ann", "SILENT_HIGH_SCORE", 2);
    player("Ann").getLeaderboardEntries(1, false, 0, 1, 20, false, [](const auto&) { FAIL(); });
    player("Ann").getLeaderboardEntries(2, false, 0, 1, 20, false, reply());
    EXPECT_EQ(answer(), Rows{"1 *Ann 1"});
}

// A service that keeps the scores in `values`.
struct RecordingService : GameService {
    std::map<std::string, int64_t>& values;
    explicit RecordingService(std::map<std::string, int64_t>& values) : values(values) {}

    std::optional<Player> localPlayer() const override { return Player{"Ann", "1"}; }
    std::vector<Score> loadScores(const std::string& board, bool, int, int) override {
        return {{{"Ann", "1"}, values[board], 1}};
    }
    int rankOfPlayer(const std::string&) override { return 1; }
    void submitScore(const std::string& board, int64_t value) override { values[board] = value; }
};

TEST_F(LeaderboardTest, ADailyScoreShowsOnItsDayOnly) {
    std::map<std::string, int64_t> values;
    PublisherIntegration integration(std::make_unique<RecordingService>(values), "");
    integration.uploadDailyLeaderboardScore(20000, 1234);
    compat::WorkerPool::finish();
    integration.getDailyLeaderboardEntries(20000, 1, 20, false, reply());
    EXPECT_EQ(answer(), Rows{"1 *Ann 1234"});
    EXPECT_THAT(values, testing::ElementsAre(testing::Pair("grp.KDR.120", 5629499534213121234)));
    integration.getDailyLeaderboardEntries(20030, 1, 20, false, reply());
    EXPECT_EQ(answer(), Rows{});
}

TEST_F(LeaderboardTest, SignedOutNothingIsSentAndTheDeviceTellsTheTime) {
    PublisherIntegration nobody({"", ""}, "https://localhost:1/prod/time");
    EXPECT_FALSE(nobody.isSignedIn());
    EXPECT_TRUE(nobody.syncDailyClock().isOffline);
    nobody.uploadLeaderboardScore("DEFECT_HIGH_SCORE", 1);
    nobody.getLeaderboardEntries(2, false, 0, 1, 20, false, reply());
    EXPECT_EQ(answer(), Rows{});
}

TEST_F(LeaderboardTest, OnlyAMomentIsATime) {
    const auto read = PublisherIntegration::readServerTime;
    EXPECT_EQ(read(200, "1767225600.25\n"), 1767225600);
    for (const char* page : {"<html>Log in", "", "0", "12", "99999999999999999999"})
        EXPECT_EQ(read(200, page), std::nullopt) << page;
    EXPECT_EQ(read(503, "1767225600"), std::nullopt);
}

} // namespace
