// What was spilt on the stairs: gravy weakens, custard makes frail.
#include <algorithm>

#include "game/base/core/Random.h"
#include "game/content/cards/statuses.h"
#include "game/content/monsters/AnimationListeners.h"
#include "game/content/monsters/MonsterOf.h"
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

// ---- those that leave sticky cards behind. A large one parts in two at half of its hit points.

struct BigSlime : Slime {
    enum : int8_t { SLIME = 1, SLAM, SPLIT, DEBUFF };

    BigSlime(const MonsterRow& row, float x, float y, int givenHp)
        : Slime(row, x, y, givenHp),
          isLarge(std::ranges::find(row.moves, SPLIT, &Move::id) != row.moves.end()), offsetX(x), offsetY(y) {
        if (isLarge) powers.push_back(make<SplitPower>(this));
    }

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
        addToDiscardPile<Slimed>(isLarge ? 2 : 1);
    }

    void takeHit(DamageInfo& info) override {
        Slime::takeHit(info);
        if (!isLarge || willSplit || dying || currentHp * 2 > maxHp) return;
        willSplit = true;
        changeMindNow(SPLIT);
        queueLast<TextAboveCreatureAction>(this, TextAboveCreatureAction::TextType::INTERRUPTED);
        setNextMove(SPLIT); // whatever else is chosen meanwhile
    }
    // Either half has all the hit points that are left.
    virtual void split() {
        queueLast<CannotLoseAction>();
        queueLast<AnimateShakeAction>(this, 1, 0.1f);
        queueLast<HideHealthBarAction>(this);
        queueLast<SuicideAction>(this, false);
        wait(1);
        sound("SLIME_SPLIT");
        for (const float side : {-134, 134}) {
            const auto part = half(offsetX + side, offsetY + MathUtils::randomFloatBetween(-4, 4));
            part->animateRise();
            queueLast<SpawnMonsterAction>(part, false);
        }
        queueLast<CanLoseAction>();
        chooseMove(SPLIT);
    }

    // Whoever of them is the last to fall where a boss was has been the boss.
    void perish() override {
        Slime::perish();
        const bool othersCome =
            std::ranges::any_of(AbstractDungeon::actionManager->mainQueue, [](const auto& action) {
                return dynamic_cast<SpawnMonsterAction*>(action.get());
            });
        if (!othersCome && standing().empty() && isInBossRoom()) countAsBoss("SLIME", "SLIME_BOSS");
    }

    const bool isLarge;
    const float offsetX, offsetY;
    bool willSplit = false;
};

// ---- gravy

// For a roll below `below` this move, or, once it was made `limit` times running, one of two others.
struct Plan {
    int below;
    int8_t move;
    int limit;
    int8_t others[2];
    float firstShare; // of the two; COIN draws in its own way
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

struct AcidSlimeM final : MonsterOf<AcidSlimeM, AcidSlime> {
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
    using MonsterOf::MonsterOf;
    std::span<const Plan> hardPlans() const override { return HARD; }
    void debuff() override { inflict<WeakPower>(1); }
};

struct AcidSlimeL final : MonsterOf<AcidSlimeL, AcidSlime> {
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
    using MonsterOf::MonsterOf;
    std::span<const Plan> hardPlans() const override { return HARD; }
    void slime() override {
        sound("MONSTER_SLIME_ATTACK");
        AcidSlime::slime();
    }
    void debuff() override { inflict<WeakPower>(2); }
    Ref<AbstractMonster> half(float x, float y) const override { return make<AcidSlimeM>(x, y, currentHp); }
};

// Chooses once, then does the one and the other by turns.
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

struct AcidSlimeS final : MonsterOf<AcidSlimeS, SmallAcidSlime> {
    static constexpr Move MOVES[] = {{.id = SLAM, .intent = Intent::ATTACK, .damage = {3, {2, 4}}},
                                     {.id = LICK, .intent = Intent::DEBUFF}};
    static constexpr MonsterRow row{.id = "AcidSlime_S",
                                    .figure = "theBottom/slimeS",
                                    .idle = "idle",
                                    .hp = {{8, {7, 9}}, {12, {7, 13}}},
                                    .box = {0, -4, 130, 100},
                                    .moves = MOVES};
    using MonsterOf::MonsterOf;
    void pickMove(int roll) override {
        isHard() ? chooseMove(previousTwoMovesAre(SLAM) ? SLAM : LICK) : SmallAcidSlime::pickMove(roll);
    }
};

// Comes where nobody else was found.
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
    void init() override { MonsterVerbs::init(); } // its skin is thick: nobody hears it blink
    void pickMove(int roll) override {
        if (roll < 30)
            chooseMove(previousTwoMovesAre(SLIME) ? DEBUFF : SLIME);
        else
            chooseMove((isHard() ? previousMoveIs(DEBUFF) : previousTwoMovesAre(DEBUFF)) ? SLIME : DEBUFF);
    }
};

struct SpikeSlimeM final : MonsterOf<SpikeSlimeM, SpikeSlime> {
    static constexpr Move MOVES[] = {{.id = SLIME, .intent = Intent::ATTACK_DEBUFF, .damage = {8, {2, 10}}},
                                     {.id = DEBUFF, .intent = Intent::DEBUFF, .name = 0}};
    static constexpr MonsterRow row{.id = "SpikeSlime_M",
                                    .figure = "theBottom/slimeAltM",
                                    .idle = "idle",
                                    .hp = {{28, {7, 29}}, {32, {7, 34}}},
                                    .box = {0, -25, 170, 130},
                                    .moves = MOVES};
    using MonsterOf::MonsterOf;
    void debuff() override { inflict<FrailPower>(1); }
};

struct SpikeSlimeL final : MonsterOf<SpikeSlimeL, SpikeSlime> {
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
    using MonsterOf::MonsterOf;
    void debuff() override { inflict<FrailPower>(FRAIL); }
    Ref<AbstractMonster> half(float x, float y) const override { return make<SpikeSlimeM>(x, y, currentHp); }
    void split() override {
        SpikeSlime::split();
        rollNextMove(); // for nothing, but the draw counts
    }
};

struct SpikeSlimeS final : MonsterOf<SpikeSlimeS, Slime> {
    static constexpr int8_t SLAM = 1;
    static constexpr Move MOVES[] = {{.id = SLAM, .intent = Intent::ATTACK, .damage = {5, {2, 6}}}};
    static constexpr MonsterRow row{.id = "SpikeSlime_S",
                                    .figure = "theBottom/slimeAltS",
                                    .idle = "idle",
                                    .hp = {{10, {7, 11}}, {14, {7, 15}}},
                                    .box = {0, -24, 130, 100},
                                    .moves = MOVES};
    using MonsterOf::MonsterOf;
    void pickMove(int) override { chooseMove(SLAM); }
    void act(int8_t) override {
        lungeFast();
        attack(SLAM, BLUNT_HEAVY);
        rollNextMove();
    }
};

} // namespace

MonsterList vadidovaSlimes() {
    return monstersOf<AcidSlimeL, AcidSlimeM, AcidSlimeS, ApologySlime, SpikeSlimeL, SpikeSlimeM,
                      SpikeSlimeS>();
}

} // namespace quillmarn
