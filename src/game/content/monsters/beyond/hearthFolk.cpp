// The monsters of the Root Lofts with a glow inside.
#include <algorithm>

#include "game/base/core/Random.h"
#include "game/content/cards/statuses.h"
#include "game/content/monsters/beyond/Relit.h"
#include "game/content/powers/GrowthPowers.h"
#include "game/run/powers/MarkerPowers.h"

namespace quillmarn {

namespace {

// Goes out instead of dying, lies there for a turn and is lit again, as long as another Darkling still glows.
struct Darkling final : MonsterOf<Darkling, Relit> {
    enum : int8_t { DOUBLE_BITE = 1, HARDEN, SINGLE_BITE, COLLAPSED, REGROW };
    static constexpr Move MOVES[] = {
        {.id = DOUBLE_BITE, .intent = Intent::ATTACK, .damage = {8, {2, 9}}, .hits = 2},
        {.id = HARDEN, .intent = Intent::DEFEND},
        {.id = SINGLE_BITE, .intent = Intent::ATTACK, .damage = {7, {2, 9}}},
        {.id = COLLAPSED, .intent = Intent::UNKNOWN},
        {.id = REGROW, .intent = Intent::BUFF}};
    static constexpr MonsterRow row{.id = "Darkling",
                                    .figure = "theForest/darkling",
                                    .idle = "Idle",
                                    .hp = {{48, {7, 50}}, {56, {7, 59}}},
                                    .box = {0, -20, 260, 200},
                                    .moves = MOVES,
                                    .speech = {-50, 0},
                                    .place = {0, 20},
                                    .flinch = "Hit"};
    Darkling(float x, float y) : MonsterOf(x, y) {
        DamageInfo& bite = *damageOf(SINGLE_BITE);
        bite.output = bite.base = AbstractDungeon::monsterHpRng->random(bite.base, bite.base + 4);
    }
    void loadFigure() override {
        MonsterOf::loadFigure();
        loopAnimation(idle, MathUtils::randomFloatBetween(0.75f, 1));
    }

    static const auto& litter() { return AbstractDungeon::monstersInRoom()->monsters; }

    void openingSetup() override {
        holdFightOpen(true);
        gain<RegrowPower>();
    }

    void chooseHarden() { chooseMove(HARDEN, isHard() ? Intent::DEFEND_BUFF : Intent::DEFEND); }
    void pickMove(int roll) override {
        if (halfDead) return chooseMove(REGROW);
        if (isFirstMove()) return roll < 50 ? chooseHarden() : chooseMove(SINGLE_BITE);
        if (roll < 40)
            return !previousMoveIs(DOUBLE_BITE) && standsAtEvenPlace() ? chooseMove(DOUBLE_BITE)
                                                                       : pickMove(rollBetween(40, 99));
        if (roll < 70) return previousMoveIs(HARDEN) ? chooseMove(SINGLE_BITE) : chooseHarden();
        previousTwoMovesAre(SINGLE_BITE) ? pickMove(rollBetween(0, 99)) : chooseMove(SINGLE_BITE);
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case DOUBLE_BITE:
            animate("Attack", 0.5f);
            attack(DOUBLE_BITE, BLUNT_HEAVY);
            break;
        case HARDEN:
            gainBlock(12);
            if (isHard()) gain<StrengthPower>(2);
            break;
        case SINGLE_BITE:
            lungeFast();
            attack(SINGLE_BITE, BLUNT_LIGHT);
            break;
        case COLLAPSED: queueLast<TextAboveCreatureAction>(this, texts.DIALOG[0]); break;
        default:
            sound(MathUtils::randomBool() ? "DARKLING_REGROW_2" : "DARKLING_REGROW_1",
                  MathUtils::randomFloatBetween(-0.1f, 0.1f));
            queueLast<HealAction>(this, this, maxHp / 2);
            queueLast<ChangeStateAction>(this, "REVIVE");
            gain<RegrowPower>();
            walk(AbstractDungeon::player->relics,
                 [&](AbstractRelic& it) { it.reactToMonsterSpawned(*this); });
        }
        rollNextMove();
    }

    void switchState(std::string_view key) override {
        if (key == "REVIVE") lightAgain(row.idle, 0.4f);
    }

    void takeHit(DamageInfo& info) override {
        MonsterOf::takeHit(info);
        if (!hasJustGoneOut()) return;
        goOut(RegrowPower::row.id);
        powers.clear();
        const bool areAllOut =
            std::ranges::all_of(litter(), [&](const auto& it) { return it->id != id || it->halfDead; });
        logRun("All dead: {}", areAllOut ? "True" : "False");
        if (areAllOut) {
            holdFightOpen(false);
            halfDead = false;
            walk(litter(), [](AbstractMonster& it) { it.perish(); });
        } else if (plannedMove->moveId != COLLAPSED) {
            changeMindNow(COLLAPSED);
            setNextMove(COLLAPSED); // or a roll that waits in the queue would replace it
        }
    }

    void perish() override {
        if (!isFightHeldOpen()) MonsterOf::perish();
    }
};

// Gains Strength each round, and leaves Burns in your piles.
struct OrbWalker final : MonsterOf<OrbWalker> {
    enum : int8_t { BURNING_BEAM = 1, SWIPE };
    static constexpr Move MOVES[] = {
        {.id = BURNING_BEAM, .intent = Intent::ATTACK_DEBUFF, .damage = {10, {2, 11}}},
        {.id = SWIPE, .intent = Intent::ATTACK, .damage = {15, {2, 16}}}};
    static constexpr MonsterRow row{.id = "Orb Walker",
                                    .figure = "theForest/orbWalker",
                                    .idle = "Idle",
                                    .hp = {{90, {7, 92}}, {96, {7, 102}}},
                                    .box = {-20, -14, 280, 250},
                                    .moves = MOVES,
                                    .flinch = "Hit"};
    OrbWalker(float x, float y) : MonsterOf(x, y) { rollHpAgain(); }

    void openingSetup() override { gain<GenericStrengthUpPower>(texts.MOVES[0], isHard() ? 5 : 3); }

    void pickMove(int roll) override { chooseOfTwo(roll < 40, SWIPE, BURNING_BEAM); }

    void act(int8_t moveId) override {
        if (moveId == BURNING_BEAM) {
            animate("Attack", 0.4f);
            attack(BURNING_BEAM, FIRE);
            queueLast<MakeTempCardInDiscardAndDeckAction>(make<Burn>());
        } else {
            lunge();
            attack(SWIPE, SLASH_HEAVY);
        }
        rollNextMove();
    }
};

} // namespace

MonsterList beyondHearthFolk() { return monstersOf<Darkling, OrbWalker>(); }

} // namespace quillmarn
