// The monsters of the Drowned Market that came with the water.
#include "game/content/monsters/MonsterOf.h"
#include "game/content/powers/ArmorPowers.h"

namespace quillmarn {

namespace {

// Attacks, or gives another monster Block. Alone, it hits three times instead.
struct Centurion final : MonsterOf<Centurion> {
    enum : int8_t { STRIKE = 1, GUARD_ALLY, FLURRY };
    static constexpr Scaled BLOCK{15, {17, 20}};
    static constexpr Move MOVES[] = {
        {.id = STRIKE, .intent = Intent::ATTACK, .damage = {12, {2, 14}}},
        {.id = GUARD_ALLY, .intent = Intent::DEFEND},
        {.id = FLURRY, .intent = Intent::ATTACK, .damage = {6, {2, 7}}, .hits = 3}};
    static constexpr MonsterRow row{.id = "Centurion",
                                    .figure = "durAriv/tank",
                                    .idle = "Idle",
                                    .hp = {{76, {7, 78}}, {80, {7, 83}}},
                                    .box = {-14, -20, 250, 330},
                                    .moves = MOVES,
                                    .pace = 0.8f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void pickMove(int roll) override {
        const bool guards =
            (roll >= 65 && !previousTwoMovesAre(GUARD_ALLY) && !previousTwoMovesAre(FLURRY)) ||
            previousTwoMovesAre(STRIKE);
        chooseMove(!guards ? STRIKE : standing().size() > 1 ? GUARD_ALLY : FLURRY);
    }

    void act(int8_t moveId) override {
        if (moveId == GUARD_ALLY) {
            animate("Guard", 0.25f);
            queueLast<GainBlockRandomMonsterAction>(this, BLOCK);
        } else {
            for (int count = moveOf(moveId).hits; count > 0; --count) {
                sound(voiceOf("TANK", '1', 2));
                animate("Attack", 0.3f);
                hit(moveId, moveId == STRIKE ? BLUNT_LIGHT : BLUNT_HEAVY);
            }
        }
        rollNextMove();
    }

    void perish() override {
        shudderNow();
        MonsterOf::perish();
    }
};

// Heals and strengthens all monsters.
struct Healer final : MonsterOf<Healer> {
    enum : int8_t { STAFF_STRIKE = 1, HEAL_ALL, STRENGTHEN_ALL };
    static constexpr Scaled STRENGTH{2, {2, 3}, {17, 4}}, HEALING{16, {17, 20}}, WORTH_HEALING{16, {17, 21}};
    static constexpr Move MOVES[] = {
        {.id = STAFF_STRIKE, .intent = Intent::ATTACK_DEBUFF, .damage = {8, {2, 9}}},
        {.id = HEAL_ALL, .intent = Intent::BUFF},
        {.id = STRENGTHEN_ALL, .intent = Intent::BUFF}};
    static constexpr MonsterRow row{.id = "Healer",
                                    .figure = "durAriv/healer",
                                    .idle = "Idle",
                                    .hp = {{48, {7, 50}}, {56, {7, 58}}},
                                    .box = {0, -20, 230, 250},
                                    .moves = MOVES,
                                    .pace = 0.8f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void pickMove(int roll) override {
        int missing = 0;
        for (const AbstractMonster* patient : standing()) missing += patient->maxHp - patient->currentHp;
        if (missing >= WORTH_HEALING && !previousTwoMovesAre(HEAL_ALL)) return chooseMove(HEAL_ALL);
        const bool hasStruck = isHard() ? previousMoveIs(STAFF_STRIKE) : previousTwoMovesAre(STAFF_STRIKE);
        chooseMove((roll >= 40 && !hasStruck) || previousTwoMovesAre(STRENGTHEN_ALL) ? STAFF_STRIKE
                                                                                     : STRENGTHEN_ALL);
    }

    void act(int8_t moveId) override {
        sound(voiceOf("HEALER", '1', 2));
        if (moveId == STAFF_STRIKE) {
            lunge();
            attack(STAFF_STRIKE, SLASH_DIAGONAL);
            inflict<FrailPower>(2);
        } else {
            animate("Attack", 0.25f);
            for (AbstractMonster* patient : standing())
                moveId == HEAL_ALL ? queueLast<HealAction>(patient, this, HEALING)
                                   : apply<StrengthPower>(patient, STRENGTH);
        }
        rollNextMove();
    }

    void perish() override {
        soundNow(voiceOf("HEALER", '2', 3));
        shudderNow();
        MonsterOf::perish();
    }
};

// Heals itself with its bite. When its Plated Armor has worn off, it is stunned for a turn.
struct ShelledParasite final : MonsterOf<ShelledParasite> {
    enum : int8_t { HEAVY_BLOW = 1, DOUBLE_STRIKE, DRAIN, STUNNED };
    static constexpr int BUCKET = 14;
    static constexpr Move MOVES[] = {
        {.id = DOUBLE_STRIKE, .intent = Intent::ATTACK, .damage = {6, {2, 7}}, .hits = 2},
        {.id = HEAVY_BLOW, .intent = Intent::ATTACK_DEBUFF, .damage = {18, {2, 21}}},
        {.id = DRAIN, .intent = Intent::ATTACK_BUFF, .damage = {10, {2, 12}}},
        {.id = STUNNED, .intent = Intent::STUN}};
    static constexpr MonsterRow row{.id = "Shelled Parasite",
                                    .figure = "durAriv/shellMonster",
                                    .idle = "Idle",
                                    .hp = {{68, {7, 70}}, {72, {7, 75}}},
                                    .box = {20, -6, 350, 260},
                                    .moves = MOVES,
                                    .speech = {-50, 0},
                                    .pace = 0.8f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void openingSetup() override {
        gain<PlatedArmorPower>(BUCKET);
        gainBlock(BUCKET);
    }

    void pickMove(int roll) override {
        if (isFirstMove())
            chooseMove(isHard() ? HEAVY_BLOW : flipCoin() ? DOUBLE_STRIKE : DRAIN);
        else if (roll < 20)
            previousMoveIs(HEAVY_BLOW) ? pickMove(rollBetween(20, 99)) : chooseMove(HEAVY_BLOW);
        else if (roll < 60)
            chooseMove(previousTwoMovesAre(DOUBLE_STRIKE) ? DRAIN : DOUBLE_STRIKE);
        else
            chooseMove(previousTwoMovesAre(DRAIN) ? DOUBLE_STRIKE : DRAIN);
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case HEAVY_BLOW:
            lunge();
            wait(0.3f);
            attack(HEAVY_BLOW, BLUNT_HEAVY);
            inflict<FrailPower>(2);
            break;
        case DOUBLE_STRIKE:
            for (int count = moveOf(moveId).hits; count > 0; --count) hop(0.2f), hit(moveId, BLUNT_LIGHT);
            break;
        case DRAIN:
            animate("Attack", 0.4f);
            bite(0, Color::GOLD, 25);
            queueLast<VampireDamageAction>(player(), damageOf(DRAIN), NO_EFFECT);
            break;
        default:
            chooseMove(HEAVY_BLOW); // only so that the next roll picks another move
            showStunned();
        }
        rollNextMove();
    }

    void hop(float thenWait) {
        queueLast<AnimateHopAction>(this);
        wait(thenWait);
    }

    void switchState(std::string_view key) override {
        if (key != "ARMOR_BREAK") return;
        hop(0.3f), hop(0.3f);
        queueLast<AnimateHopAction>(this);
        changeMindNow(STUNNED);
    }
};

} // namespace

MonsterList cityPondFolk() { return monstersOf<Centurion, Healer, ShelledParasite>(); }

} // namespace quillmarn
