// The Matchseller, a boss that strikes a new match when one goes out. The matches fight beside it.
#include <algorithm>
#include <array>

#include "game/content/monsters/MonsterOf.h"
#include "game/content/vfx/MonsterEffects.h"
#include "game/content/vfx/MonsterFire.h"

namespace quillmarn {

namespace {

struct TorchHead final : MonsterOf<TorchHead> {
    static constexpr int8_t BUTT = 1;
    static constexpr Move MOVES[] = {{.id = BUTT, .intent = Intent::ATTACK, .damage = 7}};
    static constexpr MonsterRow row{.id = "TorchHead",
                                    .figure = "durAriv/torchHead",
                                    .idle = "idle",
                                    .hp = {{38, {9, 40}}, {40, {9, 45}}},
                                    .box = {-5, -20, 145, 240},
                                    .moves = MOVES};
    TorchHead(float x, float y) : MonsterOf(x, y) { rollHpAgain(); }

    void pickMove(int) override { chooseMove(BUTT); }

    void act(int8_t) override {
        animate("Attack");
        lunge();
        attack(BUTT, BLUNT_LIGHT);
        setNextMove(BUTT);
    }

    void updateMonster() override {
        MonsterOf::updateMonster();
        if (!dying && isDue(fireTimer, 0.04f)) burnAt<TorchHeadFireEffect>("fireslot");
    }

    float fireTimer = 0;
};

struct DovIdediduvi final : MonsterOf<DovIdediduvi> {
    enum : int8_t { SUMMON = 1, SINGE, EMPOWER, CURSE, RESUMMON };
    static constexpr Scaled STRENGTH{3, {4, 4}, {19, 5}}, BLOCK{15, {9, 18}, {19, 23}}, CURSED{3, {19, 5}};
    static constexpr Move MOVES[] = {{.id = SUMMON, .intent = Intent::UNKNOWN},
                                     {.id = SINGE, .intent = Intent::ATTACK, .damage = {18, {4, 21}}},
                                     {.id = EMPOWER, .intent = Intent::DEFEND_BUFF},
                                     {.id = CURSE, .intent = Intent::STRONG_DEBUFF},
                                     {.id = RESUMMON, .intent = Intent::UNKNOWN}};
    static constexpr MonsterRow row{.id = "DovIdediduvi",
                                    .figure = "durAriv/collector",
                                    .idle = "idle",
                                    .hp = {{282, {9, 300}}, {282, {9, 300}}},
                                    .box = {15, -15, 300, 480},
                                    .moves = MOVES,
                                    .kind = EnemyType::BOSS,
                                    .speech = {-180, 10},
                                    .place = {60, 0},
                                    .flinch = "Hit"};
    DovIdediduvi(float x, float y) : MonsterOf(x, y) {
        intentShiftX = 275 * Settings::scale; // clear of the fire on its cap
    }

    void openingSetup() override {
        startBossMusic("BOSS_CITY");
        noteBossSeen("COLLECTOR");
    }

    void pickMove(int roll) override {
        const bool oneIsOut = std::ranges::any_of(torches, [](const auto& it) { return it && it->dying; });
        if (turns == 0)
            chooseMove(SUMMON);
        else if (turns >= 3 && !hasCursed)
            chooseMove(CURSE);
        else if (roll <= 25 && oneIsOut && !previousMoveIs(RESUMMON))
            chooseMove(RESUMMON);
        else
            chooseMove((roll <= 70 && !previousTwoMovesAre(SINGE)) || previousMoveIs(EMPOWER) ? SINGE
                                                                                              : EMPOWER);
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case SINGE:
            animate("Attack", 0.3f);
            attack(SINGE, FIRE);
            break;
        case EMPOWER:
            gainBlock(BLOCK);
            for (AbstractMonster* monster : standing()) apply<StrengthPower>(monster, STRENGTH);
            break;
        case CURSE: curse(); break;
        default: strikeMatches(moveId == SUMMON);
        }
        ++turns;
        rollNextMove();
    }

    void strikeMatches(bool isHeard) {
        animate("Call");
        for (size_t slot = 0; slot < torches.size(); ++slot) {
            if (torches[slot] && !torches[slot]->dying) continue;
            torches[slot] = make<TorchHead>(-285 - 185 * float(slot), MathUtils::randomFloatBetween(-5, 25));
            if (isHeard) sound("MONSTER_COLLECTOR_SUMMON");
            summon(torches[slot]);
        }
    }

    void curse() {
        talk(0);
        animate("Call");
        sound("MONSTER_COLLECTOR_DEBUFF");
        effectOn<CollectorCurseEffect>(player(), 2);
        inflict<WeakPower>(CURSED);
        inflict<VulnerablePower>(CURSED);
        inflict<FrailPower>(CURSED);
        hasCursed = true;
    }

    void updateMonster() override {
        MonsterOf::updateMonster();
        if (dying || !isDue(fireTimer, 0.07f)) return;
        burnAt<GlowyFireEyesEffect>("lefteyefireslot");
        burnAt<GlowyFireEyesEffect>("righteyefireslot");
        burnAt<StaffFireEffect>("fireslot");
    }

    void perish() override {
        deathFadeTimer += 1.5f;
        perishAsBoss("COLLECTOR", "COLLECTOR");
        takeMinionsAlong();
    }

    std::array<Ref<AbstractMonster>, 2> torches;
    int turns = 0;
    bool hasCursed = false;
    float fireTimer = 0;
};

} // namespace

MonsterList cityCollector() { return monstersOf<DovIdediduvi, TorchHead>(); }

} // namespace quillmarn
