// The elites of the Stair Hall.
#include "game/base/audio/MusicMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/content/cards/statuses.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/content/monsters/smallLaser.h"
#include "game/content/powers/ArmorPowers.h"
#include "game/content/powers/GrowthPowers.h"
#include "game/content/vfx/CardOwnEffects.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/scenes/AbstractScene.h"

namespace quillmarn {

namespace {

// Bellows, then charges. Each skill that you play makes it stronger.
struct GremlinNob final : MonsterOf<GremlinNob> {
    enum : int8_t { HEAVY_HIT = 1, EXPOSING_HIT, WAR_CRY };
    static constexpr Scaled ANGER{2, {18, 3}};
    static constexpr Move MOVES[] = {
        {.id = HEAVY_HIT, .intent = Intent::ATTACK, .damage = {14, {3, 16}}},
        {.id = EXPOSING_HIT, .intent = Intent::ATTACK_DEBUFF, .damage = {6, {3, 8}}, .name = 0},
        {.id = WAR_CRY, .intent = Intent::BUFF}};
    static constexpr MonsterRow row{.id = "GremlinNob",
                                    .figure = "theBottom/nobGremlin",
                                    .idle = "animation",
                                    .hp = {{82, {8, 85}}, {86, {8, 90}}},
                                    .box = {-70, -10, 270, 380},
                                    .moves = MOVES,
                                    .kind = EnemyType::ELITE,
                                    .speech = {-60, 50},
                                    .flinch = "Hit"};

    GremlinNob(float x, float y, bool appliesVulnerable = true)
        : MonsterOf(x, y), appliesVulnerable(appliesVulnerable) {
        intentShiftX = -30 * Settings::scale;
    }

    void pickMove(int roll) override {
        if (isFirstMove()) return chooseMove(WAR_CRY);
        const bool exposes = isHard() ? !previousMoveIs(EXPOSING_HIT) && !secondPreviousMoveIs(EXPOSING_HIT)
                                      : roll < 33 || previousTwoMovesAre(HEAVY_HIT);
        if (exposes && !appliesVulnerable)
            chooseMove(EXPOSING_HIT, Intent::ATTACK, damageOf(EXPOSING_HIT)->base);
        else
            chooseMove(exposes ? EXPOSING_HIT : HEAVY_HIT);
    }

    void act(int8_t moveId) override {
        if (moveId == WAR_CRY) {
            animate("Bellow");
            sound(voiceOf("GREMLINNOB", '1', 3));
            talk(0, 1, 3);
            gain<AngerPower>(ANGER);
        } else {
            animate("Attack");
            lunge();
            attack(moveId, BLUNT_HEAVY);
            if (moveId == EXPOSING_HIT && appliesVulnerable) inflict<VulnerablePower>(2);
        }
        rollNextMove();
    }

    const bool appliesVulnerable;
};

// Sleeps for three turns, or until it is hurt.
struct Lagavulin final : MonsterOf<Lagavulin> {
    enum : int8_t { DRAIN = 1, STRIKE = 3, STUNNED, SLEEP };
    enum Line : size_t { WAKING = 3 }; // the lines before this one are said asleep
    static constexpr Scaled DRAINED{-1, {18, -2}};
    static constexpr int SHUTTERS = 8;
    static constexpr Move MOVES[] = {{.id = DRAIN, .intent = Intent::STRONG_DEBUFF, .name = 0},
                                     {.id = STRIKE, .intent = Intent::ATTACK, .damage = {18, {3, 20}}},
                                     {.id = STUNNED, .intent = Intent::STUN},
                                     {.id = SLEEP, .intent = Intent::SLEEP}};
    static constexpr MonsterRow row{.id = "Lagavulin",
                                    .figure = "theBottom/lagavulin",
                                    .idle = "Idle_2",
                                    .hp = {{109, {8, 112}}, {111, {8, 115}}},
                                    .box = {0, -25, 320, 220},
                                    .moves = MOVES,
                                    .kind = EnemyType::ELITE,
                                    .speech = {-100, 0},
                                    .place = {0, 20},
                                    .flinch = "Hit"};

    Lagavulin(float x, float y, bool isAwake = false) : MonsterOf(x, y), isAwake(isAwake), isWaking(isAwake) {
        if (isAwake) realignHitbox(0, -25, 320, 370);
    }

    void loadFigure() override {
        if (isAwake) return MonsterOf::loadFigure();
        showFigure("skeleton", "Idle_1");
        flinch = nullptr;
        heightShare = 0.68f;
    }

    void openingSetup() override {
        if (isAwake) {
            makeWayForMusic();
            Services::music->startTemporaryTrackAtOnce("ELITE");
            chooseMove(DRAIN);
        } else {
            Services::music->preloadTemporaryTrack("ELITE");
            gainBlock(SHUTTERS);
            gain<MetallicizePower>(SHUTTERS);
        }
    }

    void pickMove(int) override {
        chooseMove(!isAwake ? SLEEP : strikes >= 2 || previousTwoMovesAre(STRIKE) ? DRAIN : STRIKE);
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case DRAIN:
            strikes = 0;
            animate("Debuff", 0.3f);
            inflict<DexterityPower>(DRAINED);
            inflict<StrengthPower>(DRAINED);
            break;
        case STRIKE:
            ++strikes;
            animate("Attack", 0.3f);
            attack(STRIKE, BLUNT_HEAVY);
            break;
        case STUNNED: showStunned(); break;
        default:
            if (++sleepTurns >= WAKING) {
                logRun("idle happened");
                wake();
                return setNextMove(STRIKE);
            }
            chooseMove(SLEEP);
            talk(sleepTurns, 0.5f);
        }
        rollNextMove();
    }

    void takeHit(DamageInfo& info) override {
        const int before = currentHp;
        MonsterOf::takeHit(info);
        if (currentHp == before || isWaking) return;
        changeMindNow(STUNNED);
        wake();
    }

    void wake() {
        isWaking = true;
        queueLast<ChangeStateAction>(this, "OPEN");
    }

    void switchState(std::string_view key) override {
        if (key != "OPEN" || dying) return;
        isAwake = true;
        flinch = row.flinch;
        heightShare = 1;
        realignHitbox(0, -25, 320, 360);
        talk(WAKING, 0.5f);
        queueLast<ReducePowerAction>(this, this, MetallicizePower::row.id, SHUTTERS);
        startPreloadedMusic();
        playAnimation("Coming_out", idle);
    }

    void perish() override {
        MonsterOf::perish();
        AbstractDungeon::scene->fadeAmbienceIn();
        Services::music->returnToMainTrack();
    }

    bool isAwake, isWaking;
    size_t sleepTurns = 0;
    int strikes = 0; // since it last drained
};

// Adds Dazed cards and attacks by turns. Its neighbours begin the other way round.
struct Sentry final : MonsterOf<Sentry> {
    enum : int8_t { DAZE_BOLT = 3, BEAM };
    static constexpr Scaled DAZED{2, {18, 3}};
    static constexpr Move MOVES[] = {{.id = DAZE_BOLT, .intent = Intent::DEBUFF},
                                     {.id = BEAM, .intent = Intent::ATTACK, .damage = {9, {3, 10}}}};
    static constexpr MonsterRow row{.id = "Sentry",
                                    .figure = "theBottom/sentry",
                                    .idle = "idle",
                                    .hp = {{38, {8, 39}}, {42, {8, 45}}},
                                    .box = {0, -5, 180, 310},
                                    .moves = MOVES,
                                    .kind = EnemyType::ELITE,
                                    .pace = 2,
                                    .flinch = "hit"};
    using MonsterOf::MonsterOf;

    void openingSetup() override { gain<ArtifactPower>(1); }

    void pickMove(int) override {
        const bool dazes = isFirstMove() ? standsAtEvenPlace() : previousMoveIs(BEAM);
        chooseMove(dazes ? DAZE_BOLT : BEAM);
    }

    void act(int8_t moveId) override {
        if (moveId == DAZE_BOLT) {
            animate("spaz1");
            sound("THUNDERCLAP");
            effectOn<ShockWaveEffect>(this, pace(0.1f, 0.5f), Color::ROYAL,
                                      ShockWaveEffect::ShockWaveType::ADDITIVE);
            queueLast<FastShakeAction>(player(), 0.6f, pace(0.15f, 0.2f));
            addToDiscardPile(make<Dazed>(), DAZED);
        } else {
            animate("attack");
            queueSmallLaser(*this, *player(), pace(0.1f, 0.3f));
            hit(BEAM, NO_EFFECT, Settings::fastMode);
        }
        rollNextMove();
    }
};

} // namespace

MonsterList vadidovaElites() {
    return monstersOf<GremlinNob, Lagavulin, Sentry>(
        {variantOf<GremlinNob, false>(", blunt"), variantOf<Lagavulin, true>(", awake")});
}

} // namespace quillmarn
