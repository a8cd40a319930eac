// The monsters of the larder: food that has been on the shelf too long, and has grown legs.
#include "game/content/cards/statuses.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/content/powers/ArmorPowers.h"
#include "game/content/powers/LifePowers.h"

namespace quillmarn {

namespace {

// Explodes in its third turn.
struct Exploder final : MonsterOf<Exploder> {
    enum : int8_t { SLAM = 1, FUSE };
    static constexpr Move MOVES[] = {{.id = SLAM, .intent = Intent::ATTACK, .damage = {9, {2, 11}}},
                                     {.id = FUSE, .intent = Intent::UNKNOWN}};
    static constexpr MonsterRow row{.id = "Exploder",
                                    .figure = "theForest/exploder",
                                    .idle = "idle",
                                    .hp = {30, {30, {7, 35}}},
                                    .box = {-8, -10, 150, 150},
                                    .moves = MOVES,
                                    .place = {0, 10}};
    using MonsterOf::MonsterOf;

    void openingSetup() override { gain<ExplosivePower>(3); }

    void pickMove(int) override {
        if (turnsTaken < 2) return chooseMove(SLAM);
        chooseMove(FUSE);
        takePose("brimming");
    }

    void act(int8_t moveId) override {
        ++turnsTaken;
        if (moveId == SLAM) {
            lunge();
            attack(SLAM, FIRE);
        }
        rollNextMove();
    }

    int turnsTaken = 0;
};

// Mostly it shuffles Dazed into your draw pile.
struct Repulsor final : MonsterOf<Repulsor> {
    enum : int8_t { DAZE_BURST = 1, REPULSE_STRIKE };
    static constexpr Move MOVES[] = {
        {.id = DAZE_BURST, .intent = Intent::DEBUFF},
        {.id = REPULSE_STRIKE, .intent = Intent::ATTACK, .damage = {11, {2, 13}}}};
    static constexpr MonsterRow row{.id = "Repulsor",
                                    .figure = "theForest/repulser",
                                    .idle = "idle",
                                    .hp = {{29, {7, 31}}, {35, {7, 38}}},
                                    .box = {-8, -10, 150, 150},
                                    .moves = MOVES,
                                    .place = {0, 10}};
    using MonsterOf::MonsterOf;

    void pickMove(int roll) override {
        chooseMove(roll < 20 && !previousMoveIs(REPULSE_STRIKE) ? REPULSE_STRIKE : DAZE_BURST);
    }

    void act(int8_t moveId) override {
        if (moveId == DAZE_BURST) {
            shuffleIntoDrawPile(make<Dazed>(), 2);
        } else {
            lunge();
            attack(REPULSE_STRIKE, SLASH_HORIZONTAL);
        }
        rollNextMove();
    }
};

// Attacks, or grows more Thorns, up to six times.
struct Spiker final : MonsterOf<Spiker> {
    enum : int8_t { SPIKE_STRIKE = 1, GROW_SPIKES };
    static constexpr Scaled THORNS{3, {2, 4}, {17, 7}};
    static constexpr Move MOVES[] = {{.id = SPIKE_STRIKE, .intent = Intent::ATTACK, .damage = {7, {2, 9}}},
                                     {.id = GROW_SPIKES, .intent = Intent::BUFF}};
    static constexpr MonsterRow row{.id = "Spiker",
                                    .figure = "theForest/spiker",
                                    .idle = "idle",
                                    .hp = {{42, {7, 44}}, {56, {7, 60}}},
                                    .box = {-8, -10, 150, 150},
                                    .moves = MOVES,
                                    .place = {0, 10}};
    using MonsterOf::MonsterOf;

    void openingSetup() override { gain<ThornsPower>(THORNS); }

    void pickMove(int roll) override {
        chooseMove(growthsLeft > 0 && (roll >= 50 || previousMoveIs(SPIKE_STRIKE)) ? GROW_SPIKES
                                                                                   : SPIKE_STRIKE);
    }

    void act(int8_t moveId) override {
        if (moveId == GROW_SPIKES) {
            --growthsLeft;
            gain<ThornsPower>(2);
        } else {
            lunge();
            attack(SPIKE_STRIKE, SLASH_HORIZONTAL);
        }
        rollNextMove();
    }

    int growthsLeft = 6;
};

} // namespace

MonsterList beyondLarder() { return monstersOf<Exploder, Repulsor, Spiker>(); }

} // namespace quillmarn
