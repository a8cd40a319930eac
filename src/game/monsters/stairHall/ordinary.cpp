/*
 * Sets up the ordinary monsters of the Stair Hall, each with a table of moves, a row with looks
 * and hit points, and its own habits. openingSetup gives some of them a power to start with,
 * pickMove plans a move from the roll and the latest moves, and act adds the powers that go with a
 * move. Damage and block stand in the tables, so act speaks only of moves that do something more.
 * The spills share one set of move ids, and the runners share ids, table and choice.
 */
#include "game/actions/GameActionManager.h"
#include "game/actions/common/PowerActions.h"
#include "game/monsters/stairHall/StairHall.h"
#include "game/powers/CommonPowers.h"
#include "game/powers/FoePowers.h"

namespace quillmarn {

using enum Intent;
using AttackEffect::BLUNT_HEAVY, AttackEffect::FIRE, AttackEffect::SLASH_DIAGONAL;

namespace kettleback {
// In the order of MOVES, like the other ids below; a move inserted in one place has to be inserted
// in the other too.
enum : int8_t { SIMMER, SNIP, BOIL_OVER };
constexpr Move MOVES[] = {
    {.intent = DEFEND_BUFF, .block = 6, .animation = "tailslam"},
    {.intent = ATTACK, .damage = {3, 4}, .effect = SLASH_DIAGONAL, .animation = "chomp"},
    {.intent = ATTACK, .damage = {8, 10}, .effect = FIRE, .animation = "tailslam"}};
} // namespace kettleback
const MonsterRow Kettleback::row{.id = "Kettleback",
                                 .figure = "stairHall/kettleback",
                                 .idle = "idle",
                                 .minHp = {38, 41},
                                 .maxHp = {44, 47},
                                 .width = 270,
                                 .height = 250,
                                 .moves = kettleback::MOVES};

void Kettleback::pickMove(int roll) {
    using namespace kettleback;
    // Comes before the roll, so that enough Pressure leads to BOIL_OVER whatever was rolled. Two
    // gains of 4 just reach the 8.
    if (powerAmount("Pressure") >= 8) return chooseMove(BOIL_OVER);
    // After one SIMMER a roll below 60 snips, and after two in a row it snips in any case. After
    // SNIP or BOIL_OVER it simmers, whatever the roll.
    const bool snips = previousTwoMovesAre(SIMMER) || (previousMoveIs(SIMMER) && roll < 60);
    chooseMove(snips ? SNIP : SIMMER);
}

void Kettleback::act(int8_t moveId) {
    using namespace kettleback;
    if (moveId == SIMMER) gain<PressurePower>({4, 5});
    // Pressure has to go, or pickMove would find it at 8 or more again and choose nothing but
    // BOIL_OVER.
    if (moveId == BOIL_OVER) queueLast<RemoveSpecificPowerAction>(this, this, "Pressure");
}

namespace snuffer {
enum : int8_t { BOTTLE, POKE, SNUFF };
constexpr Move MOVES[] = {{.intent = BUFF},
                          {.intent = ATTACK, .damage = {6, 7}},
                          {.intent = ATTACK_DEBUFF, .damage = {4, 5}, .effect = BLUNT_HEAVY}};
} // namespace snuffer
const MonsterRow Snuffer::row{.id = "Snuffer",
                              .figure = "stairHall/snuffer",
                              .idle = "waving",
                              .minHp = {46, 49},
                              .maxHp = {52, 55},
                              .width = 200,
                              .height = 320,
                              .moves = snuffer::MOVES};

void Snuffer::pickMove(int roll) {
    using namespace snuffer;
    // The first move is fixed, so that a flame is bottled before any blow falls.
    if (pastMoves.empty()) return chooseMove(BOTTLE);
    // Below 30 means BOTTLE, 30 to 69 POKE, and 70 or more SNUFF.
    const int8_t wanted = roll < 30 ? BOTTLE : roll < 70 ? POKE : SNUFF;
    // Keeps a move from coming twice running. After POKE a roll of 50 turns into SNUFF; after
    // BOTTLE a roll of 10 turns into POKE, as does a roll of 80 after SNUFF.
    const int8_t instead = wanted == POKE ? SNUFF : POKE;
    chooseMove(previousMoveIs(wanted) ? instead : wanted);
}

void Snuffer::act(int8_t moveId) {
    using namespace snuffer;
    if (moveId == BOTTLE) gain<JarredFlamesPower>({1, 2});
    if (moveId == SNUFF) inflict<WindedPower>(2);
}

namespace sackBoar {
enum : int8_t { ROOT, TRAMPLE };
constexpr Move MOVES[] = {{.intent = ATTACK, .damage = {6, 7}, .animation = "Attack"},
                          {.intent = ATTACK, .damage = {3, 4}, .hits = 2, .animation = "Attack"}};
} // namespace sackBoar
const MonsterRow SackBoar::row{.id = "Sack Boar",
                               .figure = "stairHall/sack-boar",
                               .idle = "Idle",
                               .minHp = {24, 26},
                               .maxHp = {29, 31},
                               .width = 240,
                               .height = 185,
                               .moves = sackBoar::MOVES};

void SackBoar::openingSetup() { gain<SproutingPower>({4, 5}); }

void SackBoar::pickMove(int roll) {
    using namespace sackBoar;
    const int8_t wanted = roll < 55 ? ROOT : TRAMPLE;
    // The same move may come twice but not three times in a row. TRAMPLE - wanted swaps the two, 1
    // - 0 = 1 and 1 - 1 = 0, which works only while the ids are 0 and 1.
    chooseMove(previousTwoMovesAre(wanted) ? int8_t(TRAMPLE - wanted) : int8_t(wanted));
}

// ---- spills

namespace spill {
// Shared by the three tables below. SPLASH is a plain attack in each, while OTHER is a debuff for
// the gravy drop, an attack with a debuff for the puddle, and block for the custard.
enum : int8_t { SPLASH, OTHER };
constexpr Move GRAVY_DROP[] = {{.intent = ATTACK, .damage = {4, 5}}, {.intent = DEBUFF}};
constexpr Move GRAVY_PUDDLE[] = {{.intent = ATTACK, .damage = {8, 9}, .effect = BLUNT_HEAVY},
                                 {.intent = ATTACK_DEBUFF, .damage = {5, 6}}};
constexpr Move CUSTARD_DROP[] = {{.intent = ATTACK, .damage = {5, 6}}, {.intent = DEFEND, .block = {6, 8}}};
} // namespace spill
const MonsterRow GravyDrop::row{.id = "Gravy Drop",
                                .figure = "stairHall/gravy-drop",
                                .idle = "idle",
                                .minHp = {11, 12},
                                .maxHp = {14, 15},
                                .width = 120,
                                .height = 105,
                                .moves = spill::GRAVY_DROP};
const MonsterRow GravyPuddle::row{.id = "Gravy Puddle",
                                  .figure = "stairHall/gravy-puddle",
                                  .idle = "idle",
                                  .minHp = {28, 30},
                                  .maxHp = {33, 35},
                                  .width = 190,
                                  .height = 140,
                                  .moves = spill::GRAVY_PUDDLE};
const MonsterRow CustardDrop::row{.id = "Custard Drop",
                                  .figure = "stairHall/custard-drop",
                                  .idle = "idle",
                                  .minHp = {12, 13},
                                  .maxHp = {15, 16},
                                  .width = 120,
                                  .height = 110,
                                  .moves = spill::CUSTARD_DROP};

void GravyDrop::openingSetup() { gain<SoaksInPower>(4); }
void GravyDrop::pickMove(int roll) {
    // OTHER needs a roll of 65 or more and cannot follow itself: a roll of 80 gives OTHER, and the
    // same roll right after it gives SPLASH.
    chooseMove(roll < 65 || previousMoveIs(spill::OTHER) ? spill::SPLASH : spill::OTHER);
}
void GravyDrop::act(int8_t moveId) {
    if (moveId == spill::OTHER) inflict<SlipperyPower>({2, 3});
}

void GravyPuddle::openingSetup() { gain<SoaksInPower>(6); }
// Ignores the roll and alternates. Whatever is not preceded by SPLASH is a SPLASH.
void GravyPuddle::pickMove(int) { chooseMove(previousMoveIs(spill::SPLASH) ? spill::OTHER : spill::SPLASH); }
void GravyPuddle::act(int8_t moveId) {
    if (moveId == spill::OTHER) inflict<SlipperyPower>({2, 3});
}

// Custard has no act of its own, since its second move is nothing but the block in the table.
void CustardDrop::openingSetup() { gain<SoaksInPower>(4); }
void CustardDrop::pickMove(int roll) {
    // Half the range of the gravy drop's rule turned round: here the low rolls, below 50, give
    // OTHER, again not twice running.
    chooseMove(roll < 50 && !previousMoveIs(spill::OTHER) ? spill::OTHER : spill::SPLASH);
}

// ---- runners

namespace runner {
enum : int8_t { FLAP, FLUFF };
// FLUFF has block as well, but its intent is DEBUFF, so the picture is that of a plain debuff.
constexpr Move MOVES[] = {{.intent = ATTACK, .damage = {5, 6}, .animation = "rear"},
                          {.intent = DEBUFF, .block = 4}};
} // namespace runner
const MonsterRow RedRunner::row{.id = "Red Runner",
                                .figure = "stairHall/red-runner",
                                .idle = "idle",
                                .minHp = {17, 18},
                                .maxHp = {21, 22},
                                .width = 190,
                                .height = 140,
                                .moves = runner::MOVES};
const MonsterRow GreenRunner::row{.id = "Green Runner",
                                  .figure = "stairHall/green-runner",
                                  .idle = "idle",
                                  .minHp = {15, 16},
                                  .maxHp = {19, 20},
                                  .width = 190,
                                  .height = 140,
                                  .moves = runner::MOVES};

// One rule for both runners, which is why it takes the base class. FLUFF comes on a roll below 30,
// unless it was the last move; a roll of 10 right after FLUFF gives FLAP.
static int8_t runnersMove(const AbstractMonster& it, int roll) {
    return roll < 30 && !it.previousMoveIs(runner::FLUFF) ? runner::FLUFF : runner::FLAP;
}
void RedRunner::openingSetup() { gain<UnderfootPower>({4, 5}); }
void RedRunner::pickMove(int roll) { chooseMove(runnersMove(*this, roll)); }
void RedRunner::act(int8_t moveId) {
    // The runners share their table, so the power given here is what sets one FLUFF apart from the
    // other.
    if (moveId == runner::FLUFF) inflict<ChippedPower>({2, 3});
}
// Starts with less Underfoot than the red runner, and has fewer hit points too.
void GreenRunner::openingSetup() { gain<UnderfootPower>({2, 3}); }
void GreenRunner::pickMove(int roll) { chooseMove(runnersMove(*this, roll)); }
void GreenRunner::act(int8_t moveId) {
    if (moveId == runner::FLUFF) inflict<WindedPower>({2, 3});
}

namespace starcher {
enum : int8_t { STARCH, PROD, PRESS };
constexpr Move MOVES[] = {{.intent = DEBUFF},
                          {.intent = ATTACK, .damage = {10, 12}, .effect = BLUNT_HEAVY},
                          {.intent = ATTACK_DEFEND, .damage = {6, 7}, .block = 6, .effect = FIRE}};
} // namespace starcher
const MonsterRow Starcher::row{.id = "Starcher",
                               .figure = "stairHall/starcher",
                               .idle = "idle",
                               .minHp = {42, 45},
                               .maxHp = {48, 51},
                               .width = 220,
                               .height = 245,
                               .moves = starcher::MOVES};

void Starcher::pickMove(int roll) {
    using namespace starcher;
    // The low rolls are for STARCH, but not twice running. After STARCH even a roll of 10 falls
    // through to the next line and gives PROD.
    if (!previousMoveIs(STARCH) && roll < 35) return chooseMove(STARCH);
    // Without STARCH the two attacks take turns: PRESS follows PROD, and PROD follows either of
    // the others.
    chooseMove(previousMoveIs(PROD) ? PRESS : PROD);
}

void Starcher::act(int8_t moveId) {
    // PROD and PRESS need nothing here, as their damage and block come from the table.
    if (moveId == starcher::STARCH) inflict<SlipperyPower>({4, 5});
}

} // namespace quillmarn
