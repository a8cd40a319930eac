// What a frame of a screen costs: long grids of cards and the map while they scroll, and the shop. Each
// should take less than a millisecond.
#include "game/QuillmarnGame.h"
#include "game/menus/compendium/CardLibraryScreen.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/screens/views/MasterDeckViewScreen.h"
#include "game/run/shop/ShopScreen.h"
#include "game/run/unlock/UnlockTracker.h"
#include "support/Menu.h"
#include "support/Run.h"
#include "support/paint.h"

#include <benchmark/benchmark.h>

using namespace quillmarn;

namespace {

void scroll(benchmark::State& state, support::GameDriver& driver) {
    constexpr int FRAMES_OF_A_DRAG = 8;
    for (int drags = 0; state.KeepRunningBatch(FRAMES_OF_A_DRAG); ++drags) {
        drags % 16 < 8 ? driver.drag(200, 400, 200, 900) : driver.drag(200, 900, 200, 400);
        driver.recordingGL.clear();
    }
}

void startRun(support::GameDriver& driver) {
    support::signInWithoutTips(driver);
    support::startBelowMap(1);
}

void frameOfTheLibrary(benchmark::State& state) {
    QuillmarnGame game;
    support::GameDriver driver(game);
    support::reachMenu(driver);
    driver.type("Ann");
    driver.frames(60);
    for (const auto& [hash, card] : CardLibrary::cards) UnlockTracker::noteCardSeen(card->cardId);
    QuillmarnGame::mainMenuScreen->open(CurScreen::CARD_LIBRARY);
    AbstractCard::showUpgrades = true;
    scroll(state, driver);
}
BENCHMARK(frameOfTheLibrary)->Unit(benchmark::kMillisecond)->Iterations(640);

void frameOfADeckOf300(benchmark::State& state) {
    QuillmarnGame game;
    support::GameDriver driver(game);
    startRun(driver);
    CardGroup& deck = AbstractDungeon::player->masterDeck;
    for (const auto& [hash, card] : CardLibrary::cards)
        if (deck.cardCount() < 300) deck.cards.push_back(card->freshCopy());
    driver.frames(180);
    AbstractDungeon::deckViewScreen->open();
    scroll(state, driver);
}
BENCHMARK(frameOfADeckOf300)->Unit(benchmark::kMillisecond)->Iterations(640);

void frameOfTheMap(benchmark::State& state) {
    QuillmarnGame game;
    support::GameDriver driver(game);
    startRun(driver);
    AbstractDungeon::dungeonMapScreen->open(false);
    driver.frames(180);
    scroll(state, driver);
    if (AbstractDungeon::screen != CurrentScreen::MAP) state.SkipWithError("The map is not open");
}
BENCHMARK(frameOfTheMap)->Unit(benchmark::kMillisecond)->Iterations(640);

void frameOfTheShop(benchmark::State& state) {
    QuillmarnGame game;
    support::GameDriver driver(game);
    startRun(driver);
    support::enterRoom(makeRoom(RoomKind::SHOP));
    AbstractDungeon::shopScreen->open();
    driver.frames(180);
    for (auto _ : state) {
        driver.recordingGL.clear();
        driver.frames();
    }
    if (AbstractDungeon::screen != CurrentScreen::SHOP) state.SkipWithError("The shop is not open");
}
BENCHMARK(frameOfTheShop)->Unit(benchmark::kMillisecond)->Iterations(640);

// How many times over a frame of each view paints the screen. PaintTest has the limits.
void paintOfEachView(benchmark::State& state) {
    const support::RecordedCanvases canvases;
    QuillmarnGame game;
    support::GameDriver driver(game);
    support::signInWithoutTips(driver);
    for (auto _ : state)
        for (const support::View& view : support::views())
            state.counters[std::string(view.name)] = support::paintOf(driver, view);
}
BENCHMARK(paintOfEachView)->Unit(benchmark::kSecond)->Iterations(1);

} // namespace
