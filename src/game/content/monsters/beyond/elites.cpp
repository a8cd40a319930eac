// The elites of the Root Lofts that fight alone.
#include <algorithm>
#include <cmath>

#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/content/cards/statuses.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/content/vfx/CardOwnEffects.h"
#include "game/run/powers/LimitPowers.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

namespace {

// Counts down aloud, then strikes harder every turn, up to a limit.
struct GiantHead final : MonsterOf<GiantHead> {
    enum : int8_t { WEAKEN = 1, DOOM_HIT, COUNTDOWN_HIT };
    static constexpr Scaled FIRST_DOOM{30, {3, 40}};
    static constexpr Move MOVES[] = {{.id = WEAKEN, .intent = Intent::DEBUFF},
                                     {.id = COUNTDOWN_HIT, .intent = Intent::ATTACK, .damage = 13},
                                     {.id = DOOM_HIT, .intent = Intent::ATTACK, .damage = FIRST_DOOM}};
    static constexpr MonsterRow row{.id = "GiantHead",
                                    .figure = "theForest/head",
                                    .idle = "idle_open",
                                    .hp = {{500, {8, 520}}, {500, {8, 520}}},
                                    .box = {0, -40, 460, 300},
                                    .moves = MOVES,
                                    .kind = EnemyType::ELITE,
                                    .speech = {-190, 0},
                                    .place = {-70, 40},
                                    .pace = 0.5f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void openingSetup() override {
        gain<SlowPower>(0);
        if (isHard()) --countdown;
    }

    void pickMove(int roll) override {
        countdown = std::max(countdown - 1, -6);
        if (countdown <= 0) return chooseMove(DOOM_HIT, Intent::ATTACK, FIRST_DOOM - 5 * countdown);
        chooseOfTwo(roll < 50, WEAKEN, COUNTDOWN_HIT);
    }

    void act(int8_t moveId) override {
        sound(voiceOf("GIANTHEAD", '1', 3));
        if (moveId == DOOM_HIT)
            shout(size_t(MathUtils::randomIntBetween(0, 3)), 1.7f, 2);
        else
            queueLast<ShoutAction>(this, "#r~" + std::to_string(countdown) + "...~", 1.7f, 1.7f);
        if (moveId == WEAKEN) {
            inflict<WeakPower>(1);
        } else {
            animate("Attack", 0.25f);
            hitAsPlanned(moveId == DOOM_HIT ? SMASH : FIRE);
        }
        rollNextMove();
    }

    void perish() override {
        MonsterOf::perish();
        soundNow(voiceOf("GIANTHEAD", '2', 3));
    }

    int countdown = 5;
};

struct NemesisFireParticle final : Particle {
    NemesisFireParticle(float x, float y)
        : Particle({.image = anyOf({Images::ENV_FIRE_1, Images::ENV_FIRE_2, Images::ENV_FIRE_3}),
                    .life = between(0.5f, 1),
                    .x = x,
                    .y = y,
                    .speedY = std::pow(scaled(between(1, 10)), 2.f),
                    .rotation = around(20),
                    .size = between(0.25f, 0.5f),
                    .color = {0.55f, 0.53f, 0.62f, 0.8f},
                    .alpha = smoothly}) {}
};

// Every other turn it is smoke, and Intangible.
struct Nemesis final : MonsterOf<Nemesis> {
    enum : int8_t { TRIPLE_FIRE = 2, BIG_SLASH, BURN_CURSE };
    static constexpr Move MOVES[] = {
        {.id = BIG_SLASH, .intent = Intent::ATTACK, .damage = 45},
        {.id = TRIPLE_FIRE, .intent = Intent::ATTACK, .damage = {6, {3, 7}}, .hits = 3},
        {.id = BURN_CURSE, .intent = Intent::DEBUFF}};
    static constexpr MonsterRow row{.id = "Nemesis",
                                    .figure = "theForest/nemesis",
                                    .idle = "Idle",
                                    .hp = {{185, {8, 200}}, {185, {8, 200}}},
                                    .box = {5, -10, 350, 440},
                                    .moves = MOVES,
                                    .kind = EnemyType::ELITE,
                                    .pace = 0.8f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    bool isSmoke() const { return holds<IntangiblePower>(); }

    int8_t moveFor(int roll) const {
        const bool maySlash = slashCooldown <= 0;
        if (isFirstMove()) return roll < 50 ? TRIPLE_FIRE : BURN_CURSE;
        if (roll < 30) {
            if (maySlash && !previousMoveIs(BIG_SLASH)) return BIG_SLASH;
            if (flipCoin()) return previousTwoMovesAre(TRIPLE_FIRE) ? BURN_CURSE : TRIPLE_FIRE;
            return previousMoveIs(BURN_CURSE) ? TRIPLE_FIRE : BURN_CURSE;
        }
        if (roll < 65) {
            if (!previousTwoMovesAre(TRIPLE_FIRE)) return TRIPLE_FIRE;
            return flipCoin() && maySlash ? BIG_SLASH : BURN_CURSE;
        }
        if (!previousMoveIs(BURN_CURSE)) return BURN_CURSE;
        return flipCoin() && maySlash ? BIG_SLASH : TRIPLE_FIRE;
    }
    void pickMove(int roll) override {
        --slashCooldown;
        chooseMove(moveFor(roll));
        if (previousMoveIs(BIG_SLASH)) slashCooldown = 2;
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case TRIPLE_FIRE:
            lungeFast();
            attack(TRIPLE_FIRE, FIRE);
            break;
        case BIG_SLASH:
            sound(voiceOf("NEMESIS", '1', 2));
            animate("Attack", 0.4f);
            attack(BIG_SLASH, SLASH_HEAVY);
            break;
        default:
            sound("VO_NEMESIS_1C");
            effectOn<ShockWaveEffect>(this, 1.5f, Settings::GREEN_TEXT_COLOR,
                                      ShockWaveEffect::ShockWaveType::CHAOTIC);
            addToDiscardPile(make<Burn>(), isHard() ? 5 : 3);
        }
        if (!isSmoke()) gain<IntangiblePower>(1);
        rollNextMove();
    }

    void takeHit(DamageInfo& info) override {
        if (isSmoke()) info.output = std::min(info.output, 1);
        MonsterOf::takeHit(info);
    }

    void perish() override {
        soundNow(voiceOf("NEMESIS", '2', 2));
        MonsterOf::perish();
    }

    void updateMonster() override {
        MonsterOf::updateMonster();
        if (dying) return;
        takePose(isSmoke() ? "Smoke" : row.idle);
        if (isDue(sootTimer, 0.05f))
            for (const char* pot : {"eye0", "eye1", "eye2"}) burnAt<NemesisFireParticle>(pot);
    }

    int slashCooldown = 0;
    float sootTimer = 0;
};

} // namespace

MonsterList beyondElites() { return monstersOf<GiantHead, Nemesis>(); }

} // namespace quillmarn
