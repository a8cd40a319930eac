// Fights played to the end by a player who takes whatever can be played, with decks of all kinds of cards.
#include "compat/Random.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "support/Fight.h"
#include "support/GameDriver.h"
#include "support/Menu.h"
#include "support/PileWatch.h"
#include "support/RandomMoves.h"
#include "support/Run.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using support::Fight;

namespace {

constexpr const char* ENCOUNTERS[] = {"Cultist", "Jaw Worm", "2 Fungi Beasts", "3 Cultists"};
constexpr PlayerClass CHARACTERS[] = {PlayerClass::ZEZAZUZI, PlayerClass::THE_SILENT, PlayerClass::DEFECT};
constexpr int CARDS = 24, TURNS = 25;

std::vector<std::string> randomDeck(compat::util::Random& dice) {
    std::vector<std::string> deck;
    for (int i = 0; i < CARDS; ++i) {
        const auto card = std::next(CardLibrary::cards.begin(), dice.nextInt(int(CardLibrary::cards.size())));
        deck.push_back(card->second->cardId +
                       (card->second->isUpgradable() && dice.nextInt(3) == 0 ? "+" : ""));
    }
    return deck;
}

std::string playFight(int64_t seed, float frameLength) {
    { const Fight loadsTheCards{}; }
    compat::util::Random dice(seed);
    Fight fight{.seed = seed,
                .character = CHARACTERS[seed % 3],
                .deck = randomDeck(dice),
                .monsters = ENCOUNTERS[seed / 4 % 4],
                .frameLength = frameLength};
    fight.player().maxHp = fight.player().currentHp = 900;
    support::RandomMoves player(seed);
    support::PileWatch piles;
    while (GameActionManager::turn < TURNS && player.update()) {
        fight.frames();
        EXPECT_EQ(piles.findFault(), "");
    }
    std::string report = player.report();
    for (const Random* stream :
         {&*AbstractDungeon::shuffleRng, &*AbstractDungeon::cardRandomRng, &*AbstractDungeon::aiRng,
          &*AbstractDungeon::miscRng, &*AbstractDungeon::monsterHpRng, &*AbstractDungeon::cardRng,
          &*AbstractDungeon::potionRng})
        report += " " + std::to_string(stream->counter);
    return report;
}

// Plays the first fight of a run in the whole game and returns the report of its moves.
std::string playFirstFight(support::Screen screen) {
    QuillmarnGame game;
    support::GameDriver driver(game, screen);
    driver.frameLength = 0.2f;
    support::reachMenu(driver);
    support::startInFirstFight(5);
    support::RandomMoves player(5);
    while (player.update()) driver.frames();
    return player.report();
}

} // namespace

TEST(WholeFights, NoCardIsLostAndTheSeedDecides) {
    for (int64_t seed = 1; seed <= 100; ++seed) {
        SCOPED_TRACE(seed);
        const std::string smooth = playFight(seed, 1 / 60.f);
        EXPECT_FALSE(smooth.empty());
        EXPECT_EQ(smooth, playFight(seed, 1 / 25.f)) << "a slower machine plays another fight";
        if (HasFailure()) return;
    }
}

TEST(WholeFights, GoTheSameWayWithoutParticles) {
    for (int64_t seed = 1; seed <= 24; ++seed) {
        Settings::disableParticles = true;
        const std::string plain = playFight(seed, 1 / 30.f);
        Settings::disableParticles = false;
        ASSERT_EQ(plain, playFight(seed, 1 / 30.f)) << seed;
    }
}

TEST(WholeFights, GoTheSameWayOnTheScreen) {
    const std::string unseen = playFirstFight(support::Screen::NONE);
    EXPECT_GT(unseen.size(), 100u);
    EXPECT_EQ(unseen, playFirstFight(support::Screen::OFFSCREEN));
}
