// The elites of the Drowned Market.
#include <algorithm>
#include <array>

#include "compat/LogManager.h"
#include "engine/math/Interpolation.h"
#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/content/cards/statuses.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/content/monsters/gangs.h"
#include "game/content/powers/ReactionPowers.h"
#include "game/run/powers/MarkerPowers.h"

namespace quillmarn {

namespace {

// Stabs once more each time. Every stab that hurts leaves a Wound.
struct BookOfStabbing final : MonsterOf<BookOfStabbing> {
    enum : int8_t { MULTI_STAB = 1, BIG_STAB };
    static constexpr Move MOVES[] = {{.id = MULTI_STAB, .intent = Intent::ATTACK, .damage = {6, {3, 7}}},
                                     {.id = BIG_STAB, .intent = Intent::ATTACK, .damage = {21, {3, 24}}}};
    static constexpr MonsterRow row{.id = "BookOfStabbing",
                                    .figure = "durAriv/stabBook",
                                    .idle = "Idle",
                                    .hp = {{160, {8, 168}}, {164, {8, 172}}},
                                    .box = {0, -10, 320, 420},
                                    .moves = MOVES,
                                    .kind = EnemyType::ELITE,
                                    .speech = {-70, 50},
                                    .place = {0, 5},
                                    .pace = 0.8f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void openingSetup() override { gain<PainfulStabsPower>(); }

    void pickMove(int roll) override {
        if (roll < 15 ? previousMoveIs(BIG_STAB) : !previousTwoMovesAre(MULTI_STAB))
            return chooseMoveHitting(MULTI_STAB, ++stabs);
        chooseMove(BIG_STAB);
        if (isHard()) ++stabs;
    }

    void act(int8_t moveId) override {
        if (moveId == BIG_STAB) {
            animate("Attack_2", 0.5f);
            attack(BIG_STAB, SLASH_VERTICAL);
        } else {
            animate("Attack", 0.5f);
            for (int count = stabs; count > 0; --count) {
                sound("MONSTER_BOOK_STAB_" + std::to_string(MathUtils::randomIntUpTo(3)));
                queueLast<DamageAction>(player(), damageOf(MULTI_STAB), SLASH_VERTICAL, false, true);
            }
        }
        rollNextMove();
    }

    void perish() override {
        MonsterOf::perish();
        soundNow("STAB_BOOK_DEATH");
    }

    int stabs = 1;
};

// Each blow leaves Wounds in your discard pile.
struct Taskmaster final : MonsterOf<Taskmaster> {
    static constexpr int8_t WHIP = 2;
    static constexpr Scaled WOUNDS{1, {3, 2}, {18, 3}};
    static constexpr Move MOVES[] = {{.id = WHIP, .intent = Intent::ATTACK_DEBUFF, .damage = 7}};
    static constexpr MonsterRow row{.id = "SlaverBoss",
                                    .figure = "durAriv/slaverMaster",
                                    .idle = "idle",
                                    .hp = {{54, {8, 57}}, {60, {8, 64}}},
                                    .box = {-10, -8, 200, 280},
                                    .moves = MOVES,
                                    .kind = EnemyType::ELITE,
                                    .flinch = "Hit"};
    Taskmaster(float x, float y) : MonsterOf(x, y) { rollHpAgain(); }

    void pickMove(int) override { chooseMove(WHIP); }

    void act(int8_t) override {
        sound(voiceOf("SLAVERLEADER", '1', 2));
        animate("Attack");
        lunge();
        attack(WHIP, SLASH_HEAVY);
        addToDiscardPile(make<Wound>(), WOUNDS);
        if (isHard()) gain<StrengthPower>(1);
        rollNextMove();
    }

    void perish() override {
        MonsterOf::perish();
        soundNow(voiceOf("SLAVERLEADER", '2', 2));
    }
};

using GremlinSlots = std::array<Ref<AbstractMonster>, std::size(GREMLIN_PLACES)>;

// A gremlin drops from above into the first free slot. It has that slot from the moment the action is built.
class SummonGremlinAction final : public AbstractGameAction {
public:
    explicit SummonGremlinAction(GremlinSlots& slots)
        : AbstractGameAction(ActionType::SPECIAL, Settings::fastMode ? 0.25f : 1) {
        const auto slot = std::ranges::find_if(slots, [](const auto& it) { return !it || it->dying; });
        if (slot == slots.end()) {
            compat::LogManager::obtainLogger().logError("INCORRECTLY ATTEMPTED TO CHANNEL GREMLIN.");
            return;
        }
        const auto [x, y] = GREMLIN_PLACES[slot - slots.begin()];
        const int kind = AbstractDungeon::aiRng->random(int(std::size(GREMLIN_BAG)) - 1);
        *slot = gremlin = MonsterLibrary::build(GREMLIN_BAG[kind], x, y);
        announceSpawn(*gremlin);
    }

    void frameUpdate() override {
        if (!gremlin) return void(isDone = true);
        if (firstUpdate()) {
            joinFight(*gremlin);
            queueLast<ApplyPowerAction>(gremlin, gremlin, make<MinionPower>(gremlin.get()));
        }
        countDownDuration();
        gremlin->animOffsetY =
            isDone ? 0 : engine::Interpolation::fade.easeBetween(0, 1200 * Settings::scale, duration);
        if (!isDone) return;
        gremlin->restartHealthBarFade();
        gremlin->openingSetup();
    }

private:
    Ref<AbstractMonster> gremlin;
};

// Calls gremlins and makes them stronger. Without it they run.
struct GremlinLeader final : MonsterOf<GremlinLeader> {
    enum : int8_t { CALL = 2, SHOUT, TRIPLE_SLASH };
    enum Line : size_t { FIRST_TO_RUN = 3, NEXT_TO_RUN }; // lines 0 to 2 are shouts
    static constexpr Scaled STRENGTH{3, {3, 4}, {18, 5}}, BLOCK{6, {18, 10}};
    static constexpr Move MOVES[] = {{.id = CALL, .intent = Intent::UNKNOWN, .name = 0},
                                     {.id = SHOUT, .intent = Intent::DEFEND_BUFF},
                                     {.id = TRIPLE_SLASH, .intent = Intent::ATTACK, .damage = 6, .hits = 3}};
    static constexpr MonsterRow row{.id = "GremlinLeader",
                                    .figure = "durAriv/gremlinleader",
                                    .idle = "Idle",
                                    .hp = {{140, {8, 145}}, {148, {8, 155}}},
                                    .box = {0, -15, 200, 310},
                                    .moves = MOVES,
                                    .kind = EnemyType::ELITE,
                                    .speech = {-80, 50},
                                    .place = {35, 0},
                                    .pace = 0.8f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    Monsters others() const {
        Monsters all = standing();
        std::erase(all, this);
        return all;
    }

    void openingSetup() override {
        const Monsters gang = others();
        for (size_t i = 0; i < std::min(gang.size(), slots.size()); ++i) {
            slots[i] = gang[i];
            queueLast<ApplyPowerAction>(gang[i], gang[i], make<MinionPower>(gang[i]));
        }
    }

    void pickMove(int roll) override {
        const auto unlessRepeated = [&](int8_t move, int8_t other) {
            chooseMove(previousMoveIs(move) ? other : move);
        };
        switch (others().size()) {
        case 0: return roll < 75 ? unlessRepeated(CALL, TRIPLE_SLASH) : unlessRepeated(TRIPLE_SLASH, CALL);
        case 1:
            if (roll < 50) return previousMoveIs(CALL) ? pickMove(rollBetween(50, 99)) : chooseMove(CALL);
            if (roll < 80) return unlessRepeated(SHOUT, TRIPLE_SLASH);
            return previousMoveIs(TRIPLE_SLASH) ? pickMove(rollBetween(0, 80)) : chooseMove(TRIPLE_SLASH);
        default: return roll < 66 ? unlessRepeated(SHOUT, TRIPLE_SLASH) : unlessRepeated(TRIPLE_SLASH, SHOUT);
        }
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case CALL:
            animate("Call");
            queueLast<SummonGremlinAction>(slots);
            queueLast<SummonGremlinAction>(slots);
            break;
        case SHOUT:
            shout(size_t(rollBetween(0, 2)));
            for (AbstractMonster* monster : standing()) {
                apply<StrengthPower>(monster, STRENGTH);
                if (monster != this) giveBlock(monster, BLOCK);
            }
            break;
        default:
            animate("Attack", 0.5f);
            hit(TRIPLE_SLASH, SLASH_HORIZONTAL, true);
            hit(TRIPLE_SLASH, SLASH_VERTICAL, true);
            hit(TRIPLE_SLASH, SLASH_HEAVY);
        }
        rollNextMove();
    }

    void perish() override {
        MonsterOf::perish();
        const Monsters gang = standing();
        for (AbstractMonster* gremlin : gang)
            queueLast<ShoutAction>(gremlin, texts.DIALOG[gremlin == gang[0] ? FIRST_TO_RUN : NEXT_TO_RUN],
                                   0.5f, 1.2f);
        for (AbstractMonster* gremlin : gang) queueLast<EscapeAction>(gremlin);
    }

    GremlinSlots slots;
};

} // namespace

MonsterList cityElites() { return monstersOf<BookOfStabbing, GremlinLeader, Taskmaster>(); }

} // namespace quillmarn
