#pragma once
// What the game gets from services (the leaderboards, and the time that sets the day of the daily run), and
// what it tells them of the climb. Achievements and statistics have no call here: no service takes them.
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// Knows the players and keeps the boards. Calls run on background threads and may take their time.
class GameService {
public:
    struct Player {
        std::string name, id;
    };
    struct Score {
        Player player;
        int64_t value = 0;
        int rank = 0;
    };
    struct Presence {
        int floor = 0, ascension = 0;
        std::string character;
    };

    virtual ~GameService() = default;
    virtual std::optional<Player> localPlayer() const = 0; // answers at once; none: signed out
    virtual std::vector<Score> loadScores(const std::string& board, bool friendsOnly, int first,
                                          int last) = 0;
    virtual int rankOfPlayer(const std::string& board) = 0; // 0: not on the board
    virtual void submitScore(const std::string& board, int64_t value) = 0;
    virtual void showPresence(const Presence&) {} // to the player's friends, if it knows any; returns at once
};

// Writes the file with the boards on which the profiles of this machine compete. It may do so later, as long
// as ConsoleSave::readFileText already knows the text.
using WriteText = std::function<void(const std::string& path, const std::string& text)>;
std::unique_ptr<GameService> localGameService(std::string folder, GameService::Player player,
                                              WriteText write = nullptr);

class PublisherIntegration {
public:
    struct LeaderboardRow {
        int rank = 0;
        std::string name; // with its markup escaped, so that it is drawn as typed
        int score = 0;
        bool isPlayer = false;
    };
    // Runs on the main thread in a later frame, for the newest request alone. The screen may be gone then.
    using Reply = std::function<void(std::vector<LeaderboardRow>)>;

    struct DailyClock {
        int64_t seconds = 0; // since 1970
        bool isOffline = true;
    };

    // The time server is an HTTPS address that answers with the seconds since 1970; none: the device's clock.
    PublisherIntegration(GameService::Player player, std::string timeServer = "",
                         WriteText writeBoards = nullptr);
    PublisherIntegration(std::unique_ptr<GameService> service, std::string timeServer);

    bool isSignedIn() const;
    DailyClock syncDailyClock() const; // never waits for the server

    // `first` and `last` count from 1. `aroundPlayer` gets 20 rows with the player in their middle instead.
    void getLeaderboardEntries(int character, bool friendsOnly, int kind, int first, int last,
                               bool aroundPlayer, Reply reply);
    void getDailyLeaderboardEntries(int64_t day, int first, int last, bool aroundPlayer, Reply reply);
    // Boards have names such as "ZEZAZUZI_HIGH_SCORE".
    void uploadLeaderboardScore(const std::string& board, int score);
    void uploadDailyLeaderboardScore(int64_t day, int score);

    void setRichPresenceFloor(int floor, std::string character);
    void setRichPresenceFloorAscension(int floor, int ascension, std::string character);

    // The seconds in the server's answer; none when it is no answer to that question, as a login page is.
    static std::optional<int64_t> readServerTime(long status, std::string_view body);

private:
    void request(std::string board, std::optional<int64_t> day, bool friendsOnly, int first, int last,
                 bool aroundPlayer, Reply reply);
    void submit(std::string board, int64_t value);

    std::shared_ptr<GameService> service; // shared with the tasks that still run
};

} // namespace platform
