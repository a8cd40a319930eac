#include "game/QuillmarnGame.h"
#include "game/base/core/RunFlags.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/unlock/UnlockTracker.h"
#include "support/Fight.h"
#include "support/PlayerFolder.h"

#include <gtest/gtest.h>

using namespace quillmarn;
using support::Fight;
using enum PlayerClass;

namespace {

// Plays cards that come out of nowhere and cost nothing.
void play(Fight& fight, const char* name, int times = 1) {
    for (; times > 0; --times) {
        const Ref<AbstractCard> card = fight.card(name);
        card->costForTurn = std::min(card->costForTurn, 0);
        fight.player().hand.putOnTop(card);
        fight.play(name);
    }
}

void weaken(Fight& fight) {
    for (const auto& monster : fight.room().monsters->monsters) monster->currentHp = 1, monster->block = 0;
}

void win(Fight& fight) {
    weaken(fight);
    play(fight, "Cleave");
    fight.frames(100);
}

// Doing `act` with `n` earns the achievement `key`; with one less it does not.
const struct Deed {
    const char* key;
    int n;
    void (*act)(Fight&, int n);
    const char* monsters = "Giant Head";
    PlayerClass climber = ZEZAZUZI;
} DEEDS[] = {
    {"INFINITY", 25, [](Fight& f, int n) { play(f, "Defend_R", n); }},
    {"NINJA", 10, [](Fight& f, int n) { play(f, "Shiv", n); }},
    {"THE_PACT", 20, [](Fight& f, int n) { play(f, "Intimidate", n); }},
    {"IMPERVIOUS", 99, [](Fight& f, int n) { f.player().block = n - 5, play(f, "Defend_R"); }},
    {"BARRICADED", 999, [](Fight& f, int n) { f.player().block = n - 5, play(f, "Defend_R"); }},
    {"JAXXED", 5, [](Fight& f, int n) { play(f, "Inflame+"), play(f, "Limit Break", n); }},
    {"FOCUSED", 5, [](Fight& f, int n) { play(f, "Biased Cognition+", n); }, "Giant Head", DEFECT},
    {"NEON", 9, [](Fight& f, int n) { play(f, "Fusion", n); }, "Giant Head", DEFECT},
    {"ADRENALINE", 3, [](Fight& f, int n) { play(f, "Seeing Red", n); }},
    {"CATALYST", 15, [](Fight& f, int n) { play(f, "Deadly Poison+", n); }, "Giant Head", THE_SILENT},
    {"POWERFUL", 10,
     [](Fight& f, int n) {
         for (const char* card : {"Inflame", "Footwork", "Barricade", "Demon Form", "Evolve", "Rupture",
                                  "Metallicize", "Caltrops", "Juggernaut", "Brutality"})
             play(f, card, n-- > 0);
     }},
    {"PLAGUE", 3,
     [](Fight& f, int n) {
         play(f, "Crippling Poison", 2);
         for (int i = 0; i < n; ++i) f.monster(i).currentHp = 1;
         f.endTurn();
     },
     "3 Cultists", THE_SILENT},
    {"PURITY", 4, [](Fight& f, int n) { AbstractDungeon::floorNum = n, play(f, "Intimidate"); }},
    {"SHRUG_IT_OFF", 1, [](Fight& f, int n) { f.player().currentHp = 2 - n, win(f); }},
    {"COME_AT_ME", 1,
     [](Fight& f, int n) {
         weaken(f), play(f, "Cleave", 1 - n), play(f, "Combust", n), f.endTurn(), f.frames(100);
     }},
    {"CROW", 2, [](Fight& f, int n) { win(f), f.endTurn(), n > 1 ? win(f) : void(); }, "Awakened One"},
    {"TRANSIENT", 1, [](Fight& f, int n) { n > 0 ? win(f) : f.endTurn(); }, "Transient"},
    {"DONUT", 1,
     [](Fight& f, int n) {
         f.monster(1).currentHp = 1, f.player().hand.putOnTop(f.card("Feed")), f.play("Feed", n);
     },
     "Donu and Deca"},
    {"YOU_ARE_NOTHING", 1, [](Fight& f, int n) { n > 0 ? void() : f.endTurn(), win(f); }, "Time Eater"},
    {"PERFECT", 1, [](Fight& f, int n) { f.player().block = 99 * n, f.endTurn(), win(f); }, "Donu and Deca"},
    {"SPEED_CLIMBER", 1, [](Fight& f, int n) { QuillmarnGame::playtime = float(1210 - 20 * n), win(f); },
     "Time Eater"},
    {"MINIMALIST", 1,
     [](Fight& f, int n) {
         f.player().masterDeck.emptyGroup();
         for (; n < 6; ++n) f.player().masterDeck.putOnTop(f.card("Bash"));
         win(f);
     },
     "Time Eater"},
    {"COMMON_SENSE", 1,
     [](Fight& f, int n) { f.player().masterDeck.putOnTop(f.card(n > 0 ? "Anger" : "Inflame")), win(f); },
     "Time Eater"},
    {"ONE_RELIC", 1, [](Fight& f, int n) { f.player().relics.resize(size_t(2 - n)), win(f); }, "Time Eater"},
    {"LUCKY_DAY", 1,
     [](Fight& f, int n) { Settings::isDailyRun = n > 0, win(f), Settings::isDailyRun = false; },
     "Time Eater"},
};

struct FightAchievement : testing::TestWithParam<Deed> {
    support::PlayerFolder folder;
};

TEST_P(FightAchievement, IsEarnedByItsDeedAndNotByLess) {
    const Deed& deed = GetParam();
    for (const int n : {deed.n - 1, deed.n}) {
        Fight fight{.character = deed.climber,
                    .hand = {"Wound"},
                    .relics = {"Strawberry", "Tiny Chest"},
                    .monsters = deed.monsters,
                    .frameLength = 0.1f};
        deed.act(fight, n);
        EXPECT_EQ(UnlockTracker::hasAchievement(deed.key), n == deed.n) << n;
    }
}

INSTANTIATE_TEST_SUITE_P(Achievements, FightAchievement, testing::ValuesIn(DEEDS),
                         [](const auto& each) { return std::string(each.param.key); });

} // namespace
