// What the game holds and what a change of room takes, with real textures and real sounds. Where GL runs in
// software, its textures count as the process's memory.
#include "game/QuillmarnGame.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/audio/soundFiles.h"
#include "game/base/drawing/RunPages.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/dungeons/ActRow.h"
#include "game/run/monsters/MonsterHelper.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/shop/ShopScreen.h"
#include "platform/host/ConsoleAudio.h"
#include "support/AutoPlayer.h"
#include "support/Run.h"

#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <ctime>
#include <fstream>

using namespace quillmarn;
using Dungeon = AbstractDungeon;

namespace {

double megabytes(std::string_view field) {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (word == field) return status >> word, std::stod(word) / 1024;
    return 0;
}

// The processor time of this thread alone, which does the loading; a software GL paints in others.
double millisecondsOf(const std::function<void()>& step) {
    timespec start, end;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &start);
    step();
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &end);
    return double(end.tv_sec - start.tv_sec) * 1e3 + double(end.tv_nsec - start.tv_nsec) / 1e6;
}

// A game in which every sound has been heard, as after many hours.
struct OldGame {
    OldGame() {
        std::ofstream("/proc/self/clear_refs") << 5; // the memory's peak counts from now
        engine::Engine::audio = &audio;
        for (const std::string_view key : SOUND_KEYS)
            QuillmarnGame::sound->stopInstance(key, QuillmarnGame::sound->playSound(key));
    }

    platform::ConsoleAudio audio{[](std::span<const float>) {}};
    support::Hands hands{support::Screen::OFFSCREEN};
};

// The last act gets the encounters that no act lists: its own, and those of events.
bool isFoughtIn(const ActRow& act, const std::string& encounter) {
    const auto lists = [&](const auto& pool) {
        return std::ranges::count(pool, encounter, &MonsterInfo::name);
    };
    return lists(act.weak) || lists(act.strong) || lists(act.elites) ||
           std::ranges::count(act.bosses, encounter) || act.id == std::end(ACT_IDS)[-1];
}

// Visits each act's quiet rooms and then its encounters, with ten cards in hand out of a deck that has every
// card. tools/smoke holds the peak, "MB", against a limit. Each other counter stands for a kind of place: the
// most milliseconds that it took to enter one and to draw its first picture.
void everyRoomOfEveryAct(benchmark::State& state) {
    OldGame game;
    support::GameDriver& driver = game.hands.driver;
    driver.type("Ann");
    driver.frameLength = 0.1f;
    TipTracker::retireEveryTip();
    const auto visit = [&](const char* place, const std::function<void()>& goThere) {
        const double entering = millisecondsOf(goThere);
        driver.frames(40);
        if (Dungeon::inCombat())
            game.hands.waitFor("draw ten cards", [] { return Dungeon::player->hand.cardCount() == 10; });
        game.hands.drawsEvery = 1;
        const double drawing = millisecondsOf([&] { driver.frames(); });
        game.hands.drawsEvery = 0;
        state.counters[place] = std::max(state.counters[place].value, entering + drawing);
    };
    for (auto _ : state) {
        int climber = 0;
        std::vector<std::string> unmet = MonsterHelper::allKeys();
        for (const std::string_view act : ACT_IDS) {
            support::startBelowMap(1, PlayerClass(climber++));
            AbstractPlayer& player = *Dungeon::player;
            for (const auto& [hash, card] : CardLibrary::cards)
                player.masterDeck.cards.push_back(card->freshCopy());
            player.masterHandSize = 10;
            visit("act", [&] {
                RunPages::expect(); // in the game the act's title does this
                Dungeon::beginAct(QuillmarnGame::createDungeonForAct(act));
            });
            visit("map", [] { Dungeon::dungeonMapScreen->open(false); });
            visit("hearth", [] { support::enterRoom(makeRoom(RoomKind::REST)); });
            visit("chest", [] { support::enterRoom(makeRoom(RoomKind::TREASURE)); });
            visit("shop", [] { support::enterRoom(makeRoom(RoomKind::SHOP)), Dungeon::shopScreen->open(); });
            for (const std::string& encounter : std::exchange(unmet, {}))
                if (isFoughtIn(QuillmarnGame::dungeon->row, encounter))
                    visit("fight", [&] { support::enterFight(encounter); });
                else
                    unmet.push_back(encounter);
        }
    }
    state.counters["MB"] = megabytes("VmHWM:");
}
BENCHMARK(everyRoomOfEveryAct)->Unit(benchmark::kSecond)->Iterations(1);

// Megabytes at the title after each run. The tenth run has the seed of the first, to be compared with it.
void memoryAfterTenRuns(benchmark::State& state) {
    OldGame game;
    for (auto _ : state)
        for (int run = 1; run <= 10; ++run) {
            const int seed = run < 10 ? run : 1;
            support::AutoPlayer(
                game.hands,
                {.seed = seed, .climber = PlayerClass(seed % 4), .isHelped = true, .drawsEvery = 60})
                .play();
            state.counters[fmt::format("{:02}", run)] = megabytes("VmRSS:");
        }
    state.counters["peak"] = megabytes("VmHWM:");
}
BENCHMARK(memoryAfterTenRuns)->Unit(benchmark::kSecond)->Iterations(1);

} // namespace
