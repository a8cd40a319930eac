/*
 * Sets up the elites and the boss of the Stair Hall: for each a table of moves, a row with looks
 * and hit points, and the rules for its turns. pickMove plans a move from the roll or from the
 * moves already made, and act adds the powers that the table does not hold. NewelGoat and Rolltop
 * can also have a plan changed after it was made, when switchState is called with the right key.
 * The move ids follow the order of the MOVES tables, so both must be changed together.
 */
#include <algorithm>

#include "game/actions/GameActionManager.h"
#include "game/actions/common/PowerActions.h"
#include "game/monsters/stairHall/StairHall.h"
#include "game/powers/CommonPowers.h"
#include "game/powers/FoePowers.h"

namespace quillmarn {

using enum Intent;
using AttackEffect::BLUNT_HEAVY, AttackEffect::FIRE, AttackEffect::SLASH_HORIZONTAL,
    AttackEffect::SLASH_VERTICAL;

namespace newelGoat {
enum : int8_t { PAW, CHARGE, STUCK };
constexpr Move MOVES[] = {{.intent = DEFEND_BUFF, .block = {8, 10}},
                          {.intent = ATTACK, .damage = {12, 14}, .effect = BLUNT_HEAVY},
                          {.intent = STUN}};
} // namespace newelGoat
const MonsterRow NewelGoat::row{.id = "Newel Goat",
                                .figure = "stairHall/newel-goat",
                                .idle = "animation",
                                .minHp = {82, 86},
                                .maxHp = {88, 92},
                                .width = 330,
                                .height = 370,
                                .moves = newelGoat::MOVES,
                                .kind = EnemyType::ELITE};

void NewelGoat::pickMove(int) {
    using namespace newelGoat;
    // Anything but PAW leads back to PAW, so after CHARGE or STUCK the run-up starts anew.
    chooseMove(previousMoveIs(PAW) ? CHARGE : PAW);
}

void NewelGoat::act(int8_t moveId) {
    if (moveId == newelGoat::PAW) gain<RunUpPower>({5, 6}); // each time more, until it hits the wall
}

void NewelGoat::switchState(std::string_view key) {
    if (key != "STUCK") return;
    // Replaces the move already planned. buildIntent has to come after it, or the picture would
    // still show the old move.
    chooseMove(newelGoat::STUCK);
    buildIntent();
    // Without this the goat would keep the Run-Up it had gathered and carry it into its next
    // CHARGE.
    queueLast<RemoveSpecificPowerAction>(this, this, "Run-Up");
    gain<ChippedPower>(6);
}

namespace mirrorHeron {
enum : int8_t { BEAM, DAZZLE };
constexpr Move MOVES[] = {{.intent = ATTACK, .damage = {11, 12}, .effect = FIRE, .animation = "attack"},
                          {.intent = DEBUFF, .animation = "attack"}};
} // namespace mirrorHeron
const MonsterRow MirrorHeron::row{.id = "Mirror Heron",
                                  .figure = "stairHall/mirror-heron",
                                  .idle = "idle",
                                  .minHp = {42, 44},
                                  .maxHp = {46, 48},
                                  .width = 180,
                                  .height = 310,
                                  .moves = mirrorHeron::MOVES,
                                  .kind = EnemyType::ELITE};

void MirrorHeron::openingSetup() { gain<GlarePower>({4, 5}); }

void MirrorHeron::pickMove(int roll) {
    using namespace mirrorHeron;
    // The roll decides the first move only, with BEAM below 50. From then on the two moves
    // alternate: DAZZLE is followed by BEAM, and BEAM by DAZZLE.
    const bool beams = pastMoves.empty() ? roll < 50 : previousMoveIs(DAZZLE);
    chooseMove(beams ? BEAM : DAZZLE);
}

void MirrorHeron::act(int8_t moveId) {
    if (moveId == mirrorHeron::DAZZLE) inflict<WindedPower>({3, 4});
}

namespace nightPorter {
enum : int8_t { CHECK, LOCK_UP, EVICT };
constexpr Move MOVES[] = {
    {.intent = ATTACK_DEBUFF, .damage = {8, 9}, .animation = "Attack"},
    {.intent = DEFEND_BUFF, .block = {12, 14}, .animation = "Debuff"},
    {.intent = ATTACK, .damage = {18, 20}, .effect = BLUNT_HEAVY, .animation = "Attack"}};
} // namespace nightPorter
const MonsterRow NightPorter::row{.id = "Night Porter",
                                  .figure = "stairHall/night-porter",
                                  .idle = "Idle_2",
                                  .minHp = {96, 100},
                                  .maxHp = {102, 106},
                                  .width = 380,
                                  .height = 380,
                                  .moves = nightPorter::MOVES,
                                  .kind = EnemyType::ELITE};

void NightPorter::openingSetup() { gain<CurfewPower>({10, 12}); }

// The number of past moves sets the step: 0, 1 and 2 give CHECK, LOCK_UP and EVICT, and 3 starts
// over with CHECK. This relies on the ids being 0 to 2 in this order.
void NightPorter::pickMove(int) { chooseMove(int8_t(pastMoves.size() % 3)); }

void NightPorter::act(int8_t moveId) {
    if (moveId == nightPorter::CHECK) inflict<ChippedPower>({3, 4});
    if (moveId == nightPorter::LOCK_UP) gain<HeftPower>({2, 3});
}

namespace rolltop {
// AUDIT has no hits in its table entry, because they are set from the Ledger once it is planned.
enum : int8_t { PAPER_CUTS, FILE_AWAY, AUDIT };
constexpr int MOST_HITS = 12;
constexpr Move MOVES[] = {{.intent = ATTACK, .damage = {4, 5}, .hits = 3, .effect = SLASH_HORIZONTAL},
                          {.intent = DEFEND_DEBUFF, .block = {14, 17}},
                          {.intent = ATTACK, .damage = {3, 4}, .effect = SLASH_VERTICAL}};
} // namespace rolltop
const MonsterRow Rolltop::row{.id = "The Rolltop",
                              .figure = "stairHall/rolltop",
                              .idle = "idle",
                              .minHp = {215, 230},
                              .maxHp = {215, 230},
                              .width = 430,
                              .height = 360,
                              .moves = rolltop::MOVES,
                              .kind = EnemyType::BOSS};

// The lower bound keeps the audit at one hit or more, and the upper one holds it at 12: a Ledger
// of 15 still gives 12.
int Rolltop::entries() const { return std::clamp(powerAmount("Ledger"), 1, rolltop::MOST_HITS); }

void Rolltop::openingSetup() { gain<LedgerPower>(1); } // your name

void Rolltop::pickMove(int) {
    chooseMove(int8_t(pastMoves.size() % 3));
    // Gives a freshly planned AUDIT its hits at once, through the same path that a later "ENTRY"
    // takes.
    switchState("ENTRY");
}

void Rolltop::switchState(std::string_view key) {
    // The other moves are left alone, so PAPER_CUTS keeps its three hits however full the Ledger
    // is.
    if (key == "ENTRY" && plannedMove && plannedMove->moveId == rolltop::AUDIT) changeHits(entries());
}

void Rolltop::act(int8_t moveId) {
    if (moveId == rolltop::FILE_AWAY) inflict<SlipperyPower>({3, 4});
    // Takes off all but one entry: a Ledger of 9 is reduced by 8. The amount is read here, when
    // the action is queued, and not when it runs.
    if (moveId == rolltop::AUDIT) // a new page
        queueLast<ReducePowerAction>(this, this, "Ledger", powerAmount("Ledger") - 1);
}

} // namespace quillmarn
