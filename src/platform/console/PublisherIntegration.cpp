#include "platform/console/PublisherIntegration.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <charconv>
#include <chrono>
#include <mutex>

#include "compat/Json.h"
#include "compat/LogManager.h"
#include "compat/WorkerPool.h"
#include "compat/escapeMarkup.h"
#include "engine/Engine.h"
#include "platform/console/ConsoleSave.h"

namespace platform {

using compat::Json;
using compat::LogManager;
using compat::WorkerPool;

namespace {

constexpr int PAGE = 20, DAILY_BOARDS = 30, DAY_SHIFT = 48;

// ---- the boards as a file: {"board":{"player's id":{"name":"...","value":1}}}

class LocalGameService final : public GameService {
public:
    LocalGameService(std::string folder, Player player, WriteText write)
        : path(std::move(folder) + "/leaderboards"), player(std::move(player)),
          write(write ? std::move(write) : ConsoleSave::writeFile) {}

    std::optional<Player> localPlayer() const override {
        return player.id.empty() || player.name.empty() ? std::nullopt : std::optional(player);
    }

    std::vector<Score> loadScores(const std::string& board, bool /*friendsOnly*/, int first,
                                  int last) override {
        std::vector<Score> scores = ranked(board);
        std::erase_if(scores, [&](const Score& score) { return score.rank < first || score.rank > last; });
        return scores;
    }

    int rankOfPlayer(const std::string& board) override {
        for (const Score& score : ranked(board)) {
            if (score.player.id == player.id) return score.rank;
        }
        return 0;
    }

    void submitScore(const std::string& board, int64_t value) override {
        const std::lock_guard guard(lock);
        Json::Map boards = read();
        Json::Map scores;
        readJson(boards[board], scores);
        if (const Json* held = scores.find(player.id)) {
            int64_t best = value;
            readJson(*held, "value", best);
            value = isTime(board) ? std::min(value, best) : std::max(value, best);
        }
        scores[player.id] = Json::Map{{"name", player.name}, {"value", value}};
        boards[board] = scores;
        write(path, compat::JSONWriter::toJson(boards));
    }

private:
    static bool isTime(const std::string& board) { return board.ends_with("_FASTEST_WIN"); }

    Json::Map read() const {
        Json::Map boards;
        bool damaged;
        readJson(compat::JSONParser::recover(ConsoleSave::readFileText(path).value_or("{}"), damaged),
                 boards);
        return boards;
    }

    std::vector<Score> ranked(const std::string& board) const {
        const std::lock_guard guard(lock);
        std::vector<Score> scores;
        Json::Map entries;
        readJson(read()[board], entries);
        for (const auto& [id, entry] : entries) {
            Score score{{"", id}};
            readJson(entry, "name", score.player.name);
            readJson(entry, "value", score.value);
            scores.push_back(score);
        }
        std::stable_sort(scores.begin(), scores.end(), [&](const Score& a, const Score& b) {
            return isTime(board) ? a.value < b.value : a.value > b.value;
        });
        for (Score& score : scores) score.rank = int(&score - scores.data()) + 1;
        return scores;
    }

    static inline std::mutex lock;
    const std::string path;
    const Player player;
    const WriteText write;
};

// ---- the time server

int64_t deviceSeconds() {
    return std::chrono::system_clock::now().time_since_epoch() / std::chrono::seconds(1);
}

std::atomic<int64_t> serverIsAheadBy = 0;

void fetchServerTime(const std::string& address) {
    std::string body;
    const auto append = +[](char* data, size_t, size_t size, void* to) -> size_t {
        std::string& text = *static_cast<std::string*>(to);
        text.append(data, size);
        return text.size() < 1000 ? size : 0; // more than a number: give up
    };
    const std::unique_ptr<CURL, void (*)(CURL*)> curl(curl_easy_init(), curl_easy_cleanup);
    curl_easy_setopt(curl.get(), CURLOPT_URL, address.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_PROTOCOLS_STR, "https");
    curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT, 5L);
    curl_easy_setopt(curl.get(), CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, append);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &body);
    long status = 0;
    if (curl_easy_perform(curl.get()) == CURLE_OK)
        curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);

    const std::optional<int64_t> seconds = PublisherIntegration::readServerTime(status, body);
    if (seconds) serverIsAheadBy = *seconds - deviceSeconds();
    LogManager::obtainLogger().logPlain(fmt::format(
        "SecondsSince1970 {} = {}", seconds ? "currentMillis" : "NSDate", seconds.value_or(deviceSeconds())));
}

} // namespace

std::unique_ptr<GameService> localGameService(std::string folder, GameService::Player player,
                                              WriteText write) {
    return std::make_unique<LocalGameService>(std::move(folder), std::move(player), std::move(write));
}

PublisherIntegration::PublisherIntegration(GameService::Player player, std::string timeServer,
                                           WriteText writeBoards)
    : PublisherIntegration(
          localGameService(ConsoleSave::documentsRoot() + "cloud", std::move(player), std::move(writeBoards)),
          std::move(timeServer)) {}

PublisherIntegration::PublisherIntegration(std::unique_ptr<GameService> gameService, std::string timeServer)
    : service(std::move(gameService)) {
    if (!isSignedIn()) LogManager::obtainLogger().logPlain("Player not authenticated");
    if (isSignedIn() && !timeServer.empty()) WorkerPool::run([timeServer] { fetchServerTime(timeServer); });
}

bool PublisherIntegration::isSignedIn() const { return service->localPlayer().has_value(); }

PublisherIntegration::DailyClock PublisherIntegration::syncDailyClock() const {
    return isSignedIn() ? DailyClock{deviceSeconds() + serverIsAheadBy, false}
                        : DailyClock{deviceSeconds(), true};
}

std::optional<int64_t> PublisherIntegration::readServerTime(long status, std::string_view body) {
    static constexpr int64_t YEAR = 31'556'952;
    int64_t seconds = 0;
    std::from_chars(body.data(), body.data() + body.size(), seconds);
    if (status != 200 || seconds < 50 * YEAR || seconds > 200 * YEAR) return {};
    return seconds;
}

void PublisherIntegration::getLeaderboardEntries(int character, bool friendsOnly, int kind, int first,
                                                 int last, bool aroundPlayer, Reply reply) {
    static constexpr const char* CHARACTERS[] = {"ZEZAZUZI", "SILENT", "DEFECT", "WATCHER"};
    static constexpr const char* KINDS[] = {"_HIGH_SCORE", "_FASTEST_WIN", "_CONSECUTIVE_WINS",
                                            "_AVG_FLOOR",  "_AVG_SCORE",   "_DRELT_LEVEL"};
    const auto part = [](const auto& names, int index) {
        return index >= 0 && index < int(std::size(names)) ? names[index] : "";
    };
    request(std::string(part(CHARACTERS, character)) + part(KINDS, kind), {}, friendsOnly, first, last,
            aroundPlayer, std::move(reply));
}

// Thirty boards take turns, one a day. The day in a score's upper bits sets it apart from last month's.
void PublisherIntegration::getDailyLeaderboardEntries(int64_t day, int first, int last, bool aroundPlayer,
                                                      Reply reply) {
    request(std::to_string(100 + day % DAILY_BOARDS), day, false, first, last, aroundPlayer,
            std::move(reply));
}
void PublisherIntegration::uploadDailyLeaderboardScore(int64_t day, int score) {
    submit(std::to_string(100 + day % DAILY_BOARDS), day << DAY_SHIFT | uint32_t(score));
}
void PublisherIntegration::uploadLeaderboardScore(const std::string& board, int score) {
    submit(board, score);
}

void PublisherIntegration::setRichPresenceFloor(int floor, std::string character) {
    setRichPresenceFloorAscension(floor, 0, std::move(character));
}

void PublisherIntegration::setRichPresenceFloorAscension(int floor, int ascension, std::string character) {
    if (isSignedIn()) service->showPresence({floor, ascension, std::move(character)});
}

void PublisherIntegration::request(std::string board, std::optional<int64_t> day, bool friendsOnly, int first,
                                   int last, bool aroundPlayer, Reply reply) {
    static std::atomic<int> newest = 0;
    const int number = ++newest;
    WorkerPool::run([=, service = service]() mutable {
        std::vector<LeaderboardRow> rows;
        try {
            const std::optional<GameService::Player> player = service->localPlayer();
            board = "grp.KDR." + board;
            if (aroundPlayer && player) {
                first = std::max(1, service->rankOfPlayer(board) - 9);
                last = first + PAGE - 1;
            }
            LogManager::obtainLogger().logInfo(fmt::format("Downloading {} entries: {} - {}",
                                                           friendsOnly ? "FRIEND" : "GLOBAL", first, last));
            if (player) {
                for (const GameService::Score& score : service->loadScores(board, friendsOnly, first, last)) {
                    if (day && score.value >> DAY_SHIFT != *day) continue;
                    rows.push_back({score.rank, compat::escapeMarkup(score.player.name), int(score.value),
                                    score.player.id == player->id});
                }
            }
            LogManager::obtainLogger().logInfo(
                fmt::format("{}Downloaded {} entries", day ? "[DAILY] " : "", rows.size()));
        } catch (const std::exception& error) {
            LogManager::obtainLogger().logErrorWithCause("Leaderboard: ", error);
        }
        engine::Engine::app->postRunnable([=] {
            if (number == newest) reply(rows);
        });
    });
}

void PublisherIntegration::submit(std::string board, int64_t value) {
    if (!isSignedIn()) return;
    WorkerPool::run([=, service = service] {
        service->submitScore("grp.KDR." + board, value);
        LogManager::obtainLogger().logInfo("Score submitted!!");
    });
}

} // namespace platform
