// The monsters that one meets on the first floors.
#include "game/base/core/Options.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/content/powers/GrowthPowers.h"
#include "game/content/powers/LifePowers.h"
#include "game/content/vfx/SlashEffects.h"

namespace quillmarn {

namespace {

// Bites, hops at you, or gains Strength and Block.
struct JawWorm final : MonsterOf<JawWorm> {
    enum : int8_t { CHOMP = 1, BELLOW, HOP_ATTACK };
    static constexpr Scaled BELLOW_STRENGTH{3, {2, 4}, {17, 5}}, BELLOW_BLOCK{6, {17, 9}};
    static constexpr int HOP_BLOCK = 5;
    static constexpr Move MOVES[] = {{.id = CHOMP, .intent = Intent::ATTACK, .damage = {11, {2, 12}}},
                                     {.id = BELLOW, .intent = Intent::DEFEND_BUFF, .name = 0},
                                     {.id = HOP_ATTACK, .intent = Intent::ATTACK_DEFEND, .damage = 7}};
    static constexpr MonsterRow row{.id = "JawWorm",
                                    .figure = "theBottom/jawWorm",
                                    .idle = "idle",
                                    .hp = {{40, {7, 42}}, {44, {7, 46}}},
                                    .box = {0, -25, 260, 170},
                                    .moves = MOVES};

    // The variant "JawWorm, hard" has bellowed before the fight.
    JawWorm(float x, float y, bool hasBellowed = false) : MonsterOf(x, y), hasBellowed(hasBellowed) {}

    void openingSetup() override {
        if (hasBellowed) harden();
    }

    void pickMove(int roll) override {
        if (isFirstMove() && !hasBellowed)
            chooseMove(CHOMP);
        else if (roll < 25)
            chooseMove(!previousMoveIs(CHOMP) ? CHOMP : chance(0.5625f) ? BELLOW : HOP_ATTACK);
        else if (roll < 55)
            chooseMove(!previousTwoMovesAre(HOP_ATTACK) ? HOP_ATTACK : chance(0.357f) ? CHOMP : BELLOW);
        else
            chooseMove(!previousMoveIs(BELLOW) ? BELLOW : chance(0.416f) ? CHOMP : HOP_ATTACK);
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case CHOMP:
            queueLast<SetAnimationAction>(this, "chomp");
            effectOn<BiteEffect>(player(), 0.3f);
            attack(CHOMP, NO_EFFECT);
            break;
        case BELLOW:
            playAnimation("tailslam", "idle");
            sound("MONSTER_JAW_WORM_BELLOW");
            queueLast<ShakeScreenAction>(0.2f, ScreenShake::ShakeDur::SHORT,
                                         ScreenShake::ShakeIntensity::MED);
            wait(0.5f);
            harden();
            break;
        case HOP_ATTACK:
            queueLast<AnimateHopAction>(this);
            attack(HOP_ATTACK, BLUNT_LIGHT);
            gainBlock(HOP_BLOCK);
            break;
        default: break;
        }
        rollNextMove();
    }

    void perish() override {
        MonsterOf::perish();
        soundNow("JAW_WORM_DEATH");
    }

    void harden() {
        gain<StrengthPower>(BELLOW_STRENGTH);
        gainBlock(BELLOW_BLOCK);
    }

    const bool hasBellowed;
};

// Performs a ritual, and gains Strength every turn from then on.
struct Cultist final : MonsterOf<Cultist> {
    enum : int8_t { SLASH = 1, RITUAL = 3 };
    static constexpr Scaled RITUAL_AMOUNT{3, {2, 4}, {17, 5}};
    static constexpr Move MOVES[] = {{.id = SLASH, .intent = Intent::ATTACK, .damage = 6},
                                     {.id = RITUAL, .intent = Intent::BUFF, .name = 0}};
    static constexpr MonsterRow row{.id = "Cultist",
                                    .figure = "theBottom/cultist",
                                    .idle = "waving",
                                    .hp = {{48, {7, 50}}, {54, {7, 56}}},
                                    .box = {-8, 10, 230, 240},
                                    .moves = MOVES,
                                    .speech = {-50, 50}};

    Cultist(float x, float y, bool isTalky = true)
        : MonsterOf(x, y), isTalky(isTalky && !Settings::fastMode) {}

    void pickMove(int) override { chooseMove(isFirstMove() ? RITUAL : SLASH); }

    void act(int8_t moveId) override {
        if (moveId == SLASH) {
            lunge();
            attack(SLASH, SLASH_HORIZONTAL);
        } else {
            if (isTalky) chant();
            gain<RitualPower>(RITUAL_AMOUNT);
        }
        rollNextMove();
    }

    void chant() {
        sound(voiceOf("CULTIST", '1', 3));
        const int line = MathUtils::randomIntBetween(1, 10);
        if (line > 6) return;
        saidPower = line <= 3;
        talk(saidPower ? 0 : 1, 1, 2);
    }

    void perish() override {
        soundNow(voiceOf("CULTIST", '2', 3));
        shudderNow();
        if (saidPower) {
            sayNow(2, 2.5f);
            deathFadeTimer += 1.5f;
        }
        MonsterOf::perish();
    }

    const bool isTalky;
    bool saidPower = false;
};

// Attacks, or gains Strength. Makes you Vulnerable as it dies.
struct FungiBeast final : MonsterOf<FungiBeast> {
    enum : int8_t { STRIKE = 1, STRENGTHEN };
    static constexpr Scaled STRENGTH{3, {2, 4}, {17, 5}};
    static constexpr Move MOVES[] = {{.id = STRIKE, .intent = Intent::ATTACK, .damage = 6},
                                     {.id = STRENGTHEN, .intent = Intent::BUFF, .name = 0}};
    static constexpr MonsterRow row{.id = "FungiBeast",
                                    .figure = "theBottom/fungi",
                                    .idle = "Idle",
                                    .hp = {{22, {7, 24}}, 28},
                                    .box = {0, -16, 260, 170},
                                    .moves = MOVES,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void init() override {
        MonsterOf::init();
        loopAnimation(row.idle, MathUtils::randomFloatBetween(0.7f, 1));
    }

    void openingSetup() override { gain<SporeCloudPower>(2); }

    void pickMove(int roll) override {
        const bool strikes = roll < 60 ? !previousTwoMovesAre(STRIKE) : previousMoveIs(STRENGTHEN);
        chooseMove(strikes ? STRIKE : STRENGTHEN);
    }

    void act(int8_t moveId) override {
        if (moveId == STRIKE) {
            animate("Attack", 0.5f);
            attack(STRIKE, BLUNT_LIGHT);
        } else {
            gain<StrengthPower>(STRENGTH);
        }
        rollNextMove();
    }
};

} // namespace

MonsterList vadidovaWildlife() {
    return monstersOf<JawWorm, Cultist, FungiBeast>(
        {variantOf<JawWorm, true>(", hard"), variantOf<Cultist, false>(", silent")});
}

} // namespace quillmarn
