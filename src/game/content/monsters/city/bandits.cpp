// The robbers of the Drowned Market: three bandits in one gang, and the Mugger.
#include <algorithm>

#include "game/content/monsters/MonsterOf.h"
#include "game/content/monsters/Thief.h"

namespace quillmarn {

namespace {

// Its hug takes Dexterity. The other bandits comment on its death.
struct BanditBear final : MonsterOf<BanditBear> {
    enum : int8_t { MAUL = 1, HUG, LUNGE };
    static constexpr Scaled DEXTERITY{-2, {17, -4}};
    static constexpr Move MOVES[] = {{.id = MAUL, .intent = Intent::ATTACK, .damage = {18, {2, 20}}},
                                     {.id = HUG, .intent = Intent::DEBUFF},
                                     {.id = LUNGE, .intent = Intent::ATTACK_DEFEND, .damage = {9, {2, 10}}}};
    static constexpr MonsterRow row{.id = "BanditBear",
                                    .figure = "durAriv/bear",
                                    .idle = "Idle",
                                    .hp = {{38, {7, 40}}, {42, {7, 44}}},
                                    .box = {-5, -4, 180, 280},
                                    .moves = MOVES,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void pickMove(int) override { chooseMove(HUG); }

    void act(int8_t moveId) override {
        switch (moveId) {
        case MAUL:
            animate("Attack", 0.3f);
            attack(MAUL, BLUNT_HEAVY);
            break;
        case HUG:
            animate("Hug");
            lunge();
            inflict<DexterityPower>(DEXTERITY);
            break;
        default:
            lunge();
            attack(LUNGE, SLASH_DIAGONAL);
            gainBlock(9);
        }
        setNextMove(moveId == LUNGE ? MAUL : LUNGE);
    }

    void perish() override {
        MonsterOf::perish();
        for (AbstractMonster* other : standing()) other->startEscape();
    }
};

// Talks in its first turn, then attacks with its sword cane.
struct BanditLeader final : MonsterOf<BanditLeader> {
    enum : int8_t { SLASH = 1, TALK, WEAK_SLASH };
    enum Line : size_t { ORDER, ORDER_TO_NOBODY, BEAR_FELL };
    static constexpr Scaled WEAK{2, {17, 3}};
    static constexpr Move MOVES[] = {
        {.id = SLASH, .intent = Intent::ATTACK, .damage = {15, {2, 17}}},
        {.id = TALK, .intent = Intent::UNKNOWN},
        {.id = WEAK_SLASH, .intent = Intent::ATTACK_DEBUFF, .damage = {10, {2, 12}}}};
    static constexpr MonsterRow row{.id = "BanditLeader",
                                    .figure = "durAriv/romeo",
                                    .idle = "Idle",
                                    .hp = {{35, {7, 37}}, {39, {7, 41}}},
                                    .box = {-10, -7, 180, 285},
                                    .moves = MOVES,
                                    .speech = {0, 50},
                                    .pace = 0.8f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void pickMove(int) override { chooseMove(TALK); }

    void act(int8_t moveId) override {
        if (moveId == TALK) {
            const AbstractMonster* bear = AbstractDungeon::monstersInRoom()->findMonster(BanditBear::row.id);
            talk(bear && bear->dying ? ORDER_TO_NOBODY : ORDER);
            return setNextMove(WEAK_SLASH);
        }
        animate("Attack", 0.5f);
        attack(moveId, SLASH_DIAGONAL);
        if (moveId == WEAK_SLASH) inflict<WeakPower>(WEAK);
        setNextMove(moveId == WEAK_SLASH || (isHard() && !previousTwoMovesAre(SLASH)) ? SLASH : WEAK_SLASH);
    }

    void startEscape() override {
        if (!isGoneFromFight()) talk(BEAR_FELL);
    }
};

// Stabs you twice each turn.
struct BanditPointy final : MonsterOf<BanditPointy> {
    static constexpr int8_t DOUBLE_SLASH = 1;
    static constexpr Move MOVES[] = {
        {.id = DOUBLE_SLASH, .intent = Intent::ATTACK, .damage = {5, {2, 6}}, .hits = 2}};
    static constexpr MonsterRow row{.id = "BanditChild",
                                    .figure = "durAriv/pointy",
                                    .idle = "Idle",
                                    .hp = {{30, {7, 34}}, {30, {7, 34}}},
                                    .box = {-5, -4, 190, 180},
                                    .moves = MOVES,
                                    .speech = {0, 50},
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void pickMove(int) override { chooseMove(DOUBLE_SLASH); }

    void act(int8_t) override {
        animate("Attack", 0.4f);
        hit(DOUBLE_SLASH, SLASH_VERTICAL);
        hit(DOUBLE_SLASH, SLASH_HORIZONTAL);
        setNextMove(DOUBLE_SLASH);
    }

    void startEscape() override {
        if (!isGoneFromFight()) talk(0);
    }
};

// Robs as the Looter does, but its HEAVY_MUG hits harder.
struct Mugger final : MonsterOf<Mugger, Thief> {
    enum Line : size_t { DEMAND, GONE };
    static constexpr Scaled BLOCK{11, {17, 17}};
    static constexpr Move MOVES[] = {
        {.id = MUG, .intent = Intent::ATTACK, .damage = {10, {2, 11}}},
        {.id = HEAVY_MUG, .intent = Intent::ATTACK, .damage = {16, {2, 18}}, .name = 0},
        {.id = GUARD, .intent = Intent::DEFEND},
        {.id = ESCAPE, .intent = Intent::ESCAPE}};
    static constexpr MonsterRow row{.id = "Mugger",
                                    .figure = "durAriv/looterAlt",
                                    .idle = "idle",
                                    .hp = {{48, {7, 50}}, {52, {7, 54}}},
                                    .box = {0, 0, 200, 220},
                                    .moves = MOVES,
                                    .speech = {-30, 50}};
    using MonsterOf::MonsterOf;

    // Unlike other monsters' voices, the Mugger's is drawn from `aiRng`: seeded runs depend on it.
    static std::string voice(const char* occasion) {
        return std::string("VO_MUGGER_") + occasion + (rollBetween(0, 2) == 0 ? 'A' : 'B');
    }

    void act(int8_t moveId) override {
        if (moveId == GUARD) return guard(BLOCK);
        if (moveId == ESCAPE) return talk(GONE), digOff();
        sound(voice("1"));
        if (robberies == 1 && chance(0.6f)) talk(DEMAND);
        rob(moveId);
    }

    void perish() override {
        soundNow(voice("2"));
        MonsterOf::perish();
    }
};

} // namespace

MonsterList cityBandits() { return monstersOf<BanditBear, BanditLeader, BanditPointy, Mugger>(); }

} // namespace quillmarn
