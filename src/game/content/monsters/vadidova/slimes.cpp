// The slimes, which were spilt on the stairs. Gravy makes you Weak, custard makes you Frail.
#include <algorithm>
#include <array>

#include "game/base/core/Random.h"
#include "game/content/cards/statuses.h"
#include "game/content/monsters/AnimationListeners.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/content/vfx/CardOwnEffects.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/powers/HealthPowers.h"
#include "game/run/powers/MarkerPowers.h"
#include "platform/skeleton/AnimationState.h"

namespace quillmarn {

namespace {

struct Slime : MonsterVerbs {
    using MonsterVerbs::MonsterVerbs;
    void init() override {
        MonsterVerbs::init();
        if (animState) animState->addListener(std::make_shared<SlimeAnimListener>());
    }
};

// A slime that may start with given hit points and with Poison.
template <class Monster, class Base> struct SlimeOf : MonsterOf<Monster, Base> {
    SlimeOf(float x, float y, int givenHp = 0, int poison = 0) : MonsterOf<Monster, Base>(x, y, givenHp) {
        if (poison > 0) this->powers.push_back(make<PoisonPower>(this, poison));
    }
};

// ---- those that part in two at half of their hit points

struct Divisible : Slime {
    static constexpr int8_t SPLIT = 3;
    using Halves = std::array<Ref<AbstractMonster>, 2>;

    Divisible(const MonsterRow& row, float x, float y, int givenHp)
        : Slime(row, x, y, givenHp),
          isLarge(std::ranges::find(row.moves, SPLIT, &Move::id) != row.moves.end()) {
        if (isLarge) powers.push_back(make<SplitPower>(this));
    }

    void takeHit(DamageInfo& info) override {
        Slime::takeHit(info);
        if (!isLarge || hasChosen(SPLIT) || dying || currentHp * 2 > maxHp) return;
        changeMindNow(SPLIT);
        queueLast<TextAboveCreatureAction>(this, TextAboveCreatureAction::TextType::INTERRUPTED);
        setNextMove(SPLIT); // or a roll that waits in the queue would replace it
    }

    void splitInto(const Halves& halves) {
        logRun("SPLIT");
        queueLast<CannotLoseAction>();
        queueLast<AnimateShakeAction>(this, 1, 0.1f);
        queueLast<HideHealthBarAction>(this);
        queueLast<SuicideAction>(this, false);
        wait(1);
        sound("SLIME_SPLIT");
        for (const auto& half : halves) {
            half->animateRise();
            queueLast<SpawnMonsterAction>(half, false);
        }
        queueLast<CanLoseAction>();
        chooseMove(SPLIT);
    }

    static bool othersCome() {
        return std::ranges::any_of(AbstractDungeon::actionManager->mainQueue, [](const auto& action) {
            return dynamic_cast<SpawnMonsterAction*>(action.get());
        });
    }

    const bool isLarge;
};

// A medium or large slime adds Slimed to your discard pile. Only the large ones split.
struct BigSlime : Divisible {
    enum : int8_t { SLIME = 1, SLAM, DEBUFF = 4 };

    BigSlime(const MonsterRow& row, float x, float y, int givenHp)
        : Divisible(row, x, y, givenHp), offsetX(x), offsetY(y) {}

    virtual void debuff() = 0;
    virtual Ref<AbstractMonster> half(float /*x*/, float /*y*/) const { return nullptr; }

    void act(int8_t moveId) override {
        if (moveId == SPLIT) return split();
        lunge();
        switch (moveId) {
        case SLIME: slime(); break;
        case SLAM: attack(SLAM, BLUNT_HEAVY); break;
        case DEBUFF: debuff(); break;
        default: break;
        }
        rollNextMove();
    }
    virtual void slime() {
        attack(SLIME, BLUNT_HEAVY);
        addToDiscardPile(make<Slimed>(), isLarge ? 2 : 1);
    }

    // Each half gets all the hit points that are left.
    virtual void split() {
        const auto beside = [&](float side) {
            return half(offsetX + side, offsetY + MathUtils::randomFloatBetween(-4, 4));
        };
        splitInto({beside(-134), beside(134)});
    }

    // In a boss's room the last slime to fall counts as the boss.
    void perish() override {
        Slime::perish();
        if (!othersCome() && standing().empty() && isInBossRoom()) countAsBoss("SLIME", "SLIME_BOSS");
    }

    const float offsetX, offsetY;
};

// ---- gravy

// For a roll below `below` the slime chooses `move`, or, after `limit` times running, one of `others`.
struct Plan {
    int below;
    int8_t move;
    int limit;
    int8_t others[2];
    float firstShare; // the chance of others[0]; COIN: even, drawn by flipCoin
};
constexpr float COIN = 0;

struct AcidSlime : BigSlime {
    static constexpr Plan EASY[] = {{30, SLIME, 2, {SLAM, DEBUFF}, COIN},
                                    {70, SLAM, 1, {SLIME, DEBUFF}, 0.4f},
                                    {100, DEBUFF, 2, {SLIME, SLAM}, 0.4f}};
    using BigSlime::BigSlime;
    virtual std::span<const Plan> hardPlans() const = 0;

    void pickMove(int roll) override {
        const std::span<const Plan> plans = isHard() ? hardPlans() : EASY;
        const Plan& plan = *std::ranges::find_if(plans, [=](const Plan& it) { return roll < it.below; });
        if (!(plan.limit == 1 ? previousMoveIs(plan.move) : previousTwoMovesAre(plan.move)))
            return chooseMove(plan.move);
        const bool isFirst = plan.firstShare == COIN ? flipCoin() : chance(plan.firstShare);
        chooseMove(plan.others[isFirst ? 0 : 1]);
    }
};

struct AcidSlimeM final : SlimeOf<AcidSlimeM, AcidSlime> {
    static constexpr Plan HARD[] = {{40, SLIME, 2, {SLAM, DEBUFF}, COIN},
                                    {80, SLAM, 2, {SLIME, DEBUFF}, 0.5f},
                                    {100, DEBUFF, 1, {SLIME, SLAM}, 0.4f}};
    static constexpr Move MOVES[] = {
        {.id = SLIME, .intent = Intent::ATTACK_DEBUFF, .damage = {7, {2, 8}}, .name = 0},
        {.id = SLAM, .intent = Intent::ATTACK, .damage = {10, {2, 12}}},
        {.id = DEBUFF, .intent = Intent::DEBUFF, .name = 1}};
    static constexpr MonsterRow row{.id = "AcidSlime_M",
                                    .figure = "theBottom/slimeM",
                                    .idle = "idle",
                                    .hp = {{28, {7, 29}}, {32, {7, 34}}},
                                    .box = {0, 0, 170, 130},
                                    .moves = MOVES};
    using SlimeOf::SlimeOf;
    std::span<const Plan> hardPlans() const override { return HARD; }
    void debuff() override { inflict<WeakPower>(1); }
};

struct AcidSlimeL final : SlimeOf<AcidSlimeL, AcidSlime> {
    static constexpr Plan HARD[] = {{40, SLIME, 2, {SLAM, DEBUFF}, 0.6f},
                                    {70, SLAM, 2, {SLIME, DEBUFF}, 0.6f},
                                    {100, DEBUFF, 1, {SLIME, SLAM}, 0.4f}};
    static constexpr Move MOVES[] = {
        {.id = SLIME, .intent = Intent::ATTACK_DEBUFF, .damage = {11, {2, 12}}, .name = 0},
        {.id = SLAM, .intent = Intent::ATTACK, .damage = {16, {2, 18}}},
        {.id = SPLIT, .intent = Intent::UNKNOWN, .name = 1},
        {.id = DEBUFF, .intent = Intent::DEBUFF, .name = 2}};
    static constexpr MonsterRow row{.id = "AcidSlime_L",
                                    .figure = "theBottom/slimeL",
                                    .idle = "Idle",
                                    .hp = {{65, {7, 68}}, {69, {7, 72}}},
                                    .box = {0, 0, 300, 180},
                                    .moves = MOVES};
    using SlimeOf::SlimeOf;
    std::span<const Plan> hardPlans() const override { return HARD; }
    void slime() override {
        sound("MONSTER_SLIME_ATTACK");
        AcidSlime::slime();
    }
    void debuff() override { inflict<WeakPower>(2); }
    Ref<AbstractMonster> half(float x, float y) const override { return make<AcidSlimeM>(x, y, currentHp); }
};

// Begins with either move by chance, then alternates between them.
struct SmallAcidSlime : Slime {
    enum : int8_t { SLAM = 1, LICK };
    using Slime::Slime;
    void pickMove(int) override { chooseMove(flipCoin() ? SLAM : LICK); }
    void act(int8_t moveId) override {
        lunge();
        if (moveId == SLAM)
            attack(SLAM, BLUNT_HEAVY);
        else
            inflict<WeakPower>(1);
        chooseMove(moveId == SLAM ? LICK : SLAM);
    }
};

struct AcidSlimeS final : SlimeOf<AcidSlimeS, SmallAcidSlime> {
    static constexpr Move MOVES[] = {{.id = SLAM, .intent = Intent::ATTACK, .damage = {3, {2, 4}}},
                                     {.id = LICK, .intent = Intent::DEBUFF}};
    static constexpr MonsterRow row{.id = "AcidSlime_S",
                                    .figure = "theBottom/slimeS",
                                    .idle = "idle",
                                    .hp = {{8, {7, 9}}, {12, {7, 13}}},
                                    .box = {0, -4, 130, 100},
                                    .moves = MOVES};
    using SlimeOf::SlimeOf;
    void pickMove(int roll) override {
        isHard() ? chooseMove(previousTwoMovesAre(SLAM) ? SLAM : LICK) : SmallAcidSlime::pickMove(roll);
    }
};

// Stands in for an encounter that does not exist.
struct ApologySlime final : MonsterOf<ApologySlime, SmallAcidSlime> {
    static constexpr Move MOVES[] = {{.id = SLAM, .intent = Intent::ATTACK, .damage = 3},
                                     {.id = LICK, .intent = Intent::DEBUFF}};
    static constexpr MonsterRow row{.id = "Apology Slime",
                                    .figure = "theBottom/slimeS",
                                    .idle = "idle",
                                    .hp = nominalHp(8),
                                    .box = {0, -4, 130, 100},
                                    .moves = MOVES};
    explicit ApologySlime(float x = 0, float y = 0, int givenHp = 0) : MonsterOf(x, y, givenHp) {
        setNominalHp(AbstractDungeon::monsterHpRng->random(8, 12));
    }
    void openingSetup() override { talk(0, 4, 4); }
};

// ---- custard

struct SpikeSlime : BigSlime {
    using BigSlime::BigSlime;
    void init() override { MonsterVerbs::init(); } // no SlimeAnimListener: it blinks without a sound
    void pickMove(int roll) override {
        if (roll < 30)
            chooseMove(previousTwoMovesAre(SLIME) ? DEBUFF : SLIME);
        else
            chooseMove((isHard() ? previousMoveIs(DEBUFF) : previousTwoMovesAre(DEBUFF)) ? SLIME : DEBUFF);
    }
};

struct SpikeSlimeM final : SlimeOf<SpikeSlimeM, SpikeSlime> {
    static constexpr Move MOVES[] = {{.id = SLIME, .intent = Intent::ATTACK_DEBUFF, .damage = {8, {2, 10}}},
                                     {.id = DEBUFF, .intent = Intent::DEBUFF, .name = 0}};
    static constexpr MonsterRow row{.id = "SpikeSlime_M",
                                    .figure = "theBottom/slimeAltM",
                                    .idle = "idle",
                                    .hp = {{28, {7, 29}}, {32, {7, 34}}},
                                    .box = {0, -25, 170, 130},
                                    .moves = MOVES};
    using SlimeOf::SlimeOf;
    void debuff() override { inflict<FrailPower>(1); }
};

struct SpikeSlimeL final : SlimeOf<SpikeSlimeL, SpikeSlime> {
    static constexpr Scaled FRAIL{2, {17, 3}};
    static constexpr Move MOVES[] = {{.id = SLIME, .intent = Intent::ATTACK_DEBUFF, .damage = {16, {2, 18}}},
                                     {.id = SPLIT, .intent = Intent::UNKNOWN, .name = 1},
                                     {.id = DEBUFF, .intent = Intent::DEBUFF, .name = 0}};
    static constexpr MonsterRow row{.id = "SpikeSlime_L",
                                    .figure = "theBottom/slimeAltL",
                                    .idle = "idle",
                                    .hp = {{64, {7, 67}}, {70, {7, 73}}},
                                    .box = {0, -30, 300, 180},
                                    .moves = MOVES};
    using SlimeOf::SlimeOf;
    void debuff() override { inflict<FrailPower>(FRAIL); }
    Ref<AbstractMonster> half(float x, float y) const override { return make<SpikeSlimeM>(x, y, currentHp); }
    void split() override {
        SpikeSlime::split();
        rollNextMove(); // in vain, but seeded runs depend on the draw
    }
};

struct SpikeSlimeS final : SlimeOf<SpikeSlimeS, Slime> {
    static constexpr int8_t SLAM = 1;
    static constexpr Move MOVES[] = {{.id = SLAM, .intent = Intent::ATTACK, .damage = {5, {2, 6}}}};
    static constexpr MonsterRow row{.id = "SpikeSlime_S",
                                    .figure = "theBottom/slimeAltS",
                                    .idle = "idle",
                                    .hp = {{10, {7, 11}}, {14, {7, 15}}},
                                    .box = {0, -24, 130, 100},
                                    .moves = MOVES};
    using SlimeOf::SlimeOf;
    void pickMove(int) override { chooseMove(SLAM); }
    void act(int8_t) override {
        lungeFast();
        attack(SLAM, BLUNT_HEAVY);
        rollNextMove();
    }
};

// ---- the boss, with gravy and custard in it

// The Tureen adds Slimed cards, prepares, and slams. At half of its hit points it splits into large slimes.
struct SlimeBoss final : MonsterOf<SlimeBoss, Divisible> {
    enum : int8_t { SLAM = 1, PREPARE, SPRAY = 4 };
    static constexpr Scaled SLIMED{3, {19, 5}};
    static constexpr Move MOVES[] = {
        {.id = SLAM, .intent = Intent::ATTACK, .damage = {35, {4, 38}}, .name = 0},
        {.id = PREPARE, .intent = Intent::UNKNOWN, .name = 1},
        {.id = SPLIT, .intent = Intent::UNKNOWN, .name = 2},
        {.id = SPRAY, .intent = Intent::STRONG_DEBUFF, .name = 3}};
    static constexpr MonsterRow row{.id = "SlimeBoss",
                                    .figure = "theBottom/boss/slime",
                                    .idle = "idle",
                                    .hp = {{140, {9, 150}}, {140, {9, 150}}},
                                    .box = {0, -30, 400, 350},
                                    .moves = MOVES,
                                    .kind = EnemyType::BOSS,
                                    .speech = {-150, -70},
                                    .place = {0, 28},
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;
    void init() override { MonsterVerbs::init(); } // no SlimeAnimListener: it blinks without a sound

    void openingSetup() override {
        if (isInBossRoom()) startBossMusic("BOSS_BOTTOM");
        noteBossSeen("SLIME");
    }

    void pickMove(int) override {
        if (isFirstMove()) chooseMove(SPRAY);
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case SPRAY:
            animate("Spray");
            lunge();
            sound("MONSTER_SLIME_ATTACK");
            addToDiscardPile(make<Slimed>(), SLIMED);
            return chooseMove(PREPARE);
        case PREPARE:
            sound(voiceOf("SLIMEBOSS", '1', 2));
            shout(0, 1, 2);
            queueLast<ShakeScreenAction>(0.3f, ScreenShake::ShakeDur::LONG, ScreenShake::ShakeIntensity::LOW);
            return chooseMove(SLAM);
        case SLAM:
            animate("Attack");
            queueLast<AnimateJumpAction>(this);
            effectOn<WeightyImpactEffect>(player(), 0, Color(0.1f, 1, 0.1f, 0));
            wait(0.8f);
            attack(SLAM, POISON);
            return chooseMove(SPRAY);
        default: splitInto({make<SpikeSlimeL>(-385, 20, currentHp), make<AcidSlimeL>(120, -8, currentHp)});
        }
    }

    void perish() override {
        soundNow("VO_SLIMEBOSS_2A");
        othersCome() || currentHp > 0 ? MonsterOf::perish() : perishAsBoss("SLIME", "SLIME_BOSS");
    }
};

} // namespace

MonsterList vadidovaSlimes() {
    return monstersOf<AcidSlimeL, AcidSlimeM, AcidSlimeS, ApologySlime, SpikeSlimeL, SpikeSlimeM, SpikeSlimeS,
                      SlimeBoss>();
}

} // namespace quillmarn
