// The monsters that one meets between the stalls of the Drowned Market.
#include "game/content/monsters/MonsterOf.h"
#include "game/content/powers/HindrancePowers.h"
#include "game/content/powers/ReactionPowers.h"
#include "game/content/vfx/CardOwnEffects.h"

namespace quillmarn {

namespace {

// Flies until it is hit often enough. Then it lies there, butts once, and takes off again.
struct Byrd final : MonsterOf<Byrd> {
    enum : int8_t { RAPID_HITS = 1, TAKE_OFF, DIVE, STUNNED, GROUND_HIT, CRY };
    static constexpr Scaled PECKS{5, {2, 6}}, FLIGHT{3, {17, 4}};
    static constexpr Move MOVES[] = {{.id = RAPID_HITS, .intent = Intent::ATTACK, .damage = 1, .hits = PECKS},
                                     {.id = DIVE, .intent = Intent::ATTACK, .damage = {12, {2, 14}}},
                                     {.id = GROUND_HIT, .intent = Intent::ATTACK, .damage = 3},
                                     {.id = TAKE_OFF, .intent = Intent::UNKNOWN},
                                     {.id = STUNNED, .intent = Intent::STUN},
                                     {.id = CRY, .intent = Intent::BUFF}};
    static constexpr MonsterRow row{.id = "Byrd",
                                    .figure = "durAriv/byrd",
                                    .idle = "idle_flap",
                                    .hp = {{25, {7, 26}}, {31, {7, 33}}},
                                    .box = {0, 50, 240, 180},
                                    .moves = MOVES};
    using MonsterOf::MonsterOf;

    void loadFigure() override { isFlying ? showFigure("flying", row.idle) : showFigure("grounded", "idle"); }
    void openingSetup() override { gain<FlightPower>(FLIGHT); }

    void pickMove(int roll) override {
        if (isFirstMove())
            chooseMove(chance(0.375f) ? CRY : RAPID_HITS);
        else if (!isFlying)
            chooseMove(GROUND_HIT);
        else if (roll < 50)
            chooseMove(!previousTwoMovesAre(RAPID_HITS) ? RAPID_HITS : chance(0.4f) ? DIVE : CRY);
        else if (roll < 70)
            chooseMove(!previousMoveIs(DIVE) ? DIVE : chance(0.375f) ? CRY : RAPID_HITS);
        else
            chooseMove(!previousMoveIs(CRY) ? CRY : chance(0.2857f) ? DIVE : RAPID_HITS);
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case RAPID_HITS:
            lungeFast();
            for (int count = PECKS; count > 0; --count) {
                sound("MONSTER_BYRD_ATTACK_" + std::to_string(MathUtils::randomIntUpTo(5)));
                hit(RAPID_HITS, BLUNT_LIGHT, true);
            }
            break;
        case DIVE:
            lunge();
            attack(DIVE, SLASH_HEAVY);
            break;
        case CRY:
            sound("BYRD_DEATH");
            talk(0, 1.2f, 1.2f);
            gain<StrengthPower>(1);
            break;
        case STUNNED:
            queueLast<SetAnimationAction>(this, "head_lift");
            showStunned();
            break;
        case GROUND_HIT:
            lunge();
            attack(GROUND_HIT, BLUNT_HEAVY);
            return chooseMove(TAKE_OFF);
        default:
            isFlying = true;
            queueLast<ChangeStateAction>(this, "FLYING");
            gain<FlightPower>(FLIGHT);
        }
        rollNextMove();
    }

    void switchState(std::string_view key) override {
        if (dying || (key != "FLYING" && key != "GROUNDED")) return;
        isFlying = key == "FLYING";
        if (!isFlying) changeMindNow(STUNNED);
        loadFigure();
        isFlying ? realignHitbox(0, 50, 240, 180) : realignHitbox(10, -25, 240, 180);
        animateRise();
    }

    void perish() override {
        MonsterOf::perish();
        soundNow("BYRD_DEATH");
    }

    bool isFlying = true;
};

// Hexes you, then hinders and hits by turns.
struct Chosen final : MonsterOf<Chosen> {
    enum : int8_t { BURN_HIT = 1, SIPHON, CRIPPLE, HEX, TWIN_STAB };
    static constexpr Move MOVES[] = {
        {.id = BURN_HIT, .intent = Intent::ATTACK, .damage = {18, {2, 21}}},
        {.id = SIPHON, .intent = Intent::DEBUFF},
        {.id = CRIPPLE, .intent = Intent::ATTACK_DEBUFF, .damage = {10, {2, 12}}},
        {.id = HEX, .intent = Intent::STRONG_DEBUFF},
        {.id = TWIN_STAB, .intent = Intent::ATTACK, .damage = {5, {2, 6}}, .hits = 2}};
    static constexpr MonsterRow row{.id = "Chosen",
                                    .figure = "durAriv/chosen",
                                    .idle = "Idle",
                                    .hp = {{95, {7, 98}}, {99, {7, 103}}},
                                    .box = {5, -10, 200, 280},
                                    .moves = MOVES,
                                    .speech = {-30, 50},
                                    .place = {0, -20},
                                    .pace = 0.8f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void pickMove(int roll) override {
        if (isFirstMove() && !isHard())
            chooseMove(TWIN_STAB);
        else if (!hasChosen(HEX))
            chooseMove(HEX);
        else if (previousMoveIs(CRIPPLE) || previousMoveIs(SIPHON))
            chooseMove(roll < 40 ? BURN_HIT : TWIN_STAB);
        else
            chooseMove(roll < 50 ? CRIPPLE : SIPHON);
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case BURN_HIT:
            queueLast<FastShakeAction>(this, 0.3f, 0.5f);
            attack(BURN_HIT, FIRE);
            break;
        case SIPHON:
            inflict<WeakPower>(3);
            gain<StrengthPower>(3);
            break;
        case CRIPPLE:
            lunge();
            attack(CRIPPLE, SLASH_HEAVY);
            inflict<VulnerablePower>(2);
            break;
        case HEX:
            talk(0);
            animate("Attack", 0.2f);
            inflict<HexPower>(1);
            break;
        default:
            lunge();
            hit(TWIN_STAB, SLASH_HORIZONTAL);
            hit(TWIN_STAB, SLASH_VERTICAL);
        }
        rollNextMove();
    }

    void perish() override {
        MonsterOf::perish();
        soundNow("CHOSEN_DEATH");
    }
};

// Bites three times, and gains Block whenever an attack hurts it.
struct SnakePlant final : MonsterOf<SnakePlant> {
    enum : int8_t { TRIPLE_BITE = 1, ENFEEBLE };
    static constexpr Move MOVES[] = {
        {.id = TRIPLE_BITE, .intent = Intent::ATTACK, .damage = {7, {2, 8}}, .hits = 3},
        {.id = ENFEEBLE, .intent = Intent::STRONG_DEBUFF, .name = 0}};
    static constexpr MonsterRow row{.id = "SnakePlant",
                                    .figure = "durAriv/snakePlant",
                                    .idle = "Idle",
                                    .hp = {{75, {7, 78}}, {79, {7, 82}}},
                                    .box = {0, -44, 350, 360},
                                    .moves = MOVES,
                                    .place = {0, 50},
                                    .pace = 0.8f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void openingSetup() override { gain<MalleablePower>(3); }

    void pickMove(int roll) override {
        const bool bites = roll < 65
                               ? !previousTwoMovesAre(TRIPLE_BITE)
                               : previousMoveIs(ENFEEBLE) || (isHard() && secondPreviousMoveIs(ENFEEBLE));
        chooseMove(bites ? TRIPLE_BITE : ENFEEBLE);
    }

    void act(int8_t moveId) override {
        if (moveId == TRIPLE_BITE) {
            animate("Attack", 0.5f);
            for (int count = moveOf(moveId).hits; count > 0; --count) {
                bite(0.2f, Palette::POISON, 50);
                hit(TRIPLE_BITE, NO_EFFECT, true);
            }
        } else {
            inflict<FrailPower>(2);
            inflict<WeakPower>(2);
        }
        rollNextMove();
    }
};

// Its glare makes the cards that you draw cost anything from 0 to 3.
struct Snecko final : MonsterOf<Snecko> {
    enum : int8_t { GLARE = 1, BITE, TAIL_WHIP };
    static constexpr Move MOVES[] = {
        {.id = GLARE, .intent = Intent::STRONG_DEBUFF, .name = 0},
        {.id = BITE, .intent = Intent::ATTACK, .damage = {15, {2, 18}}, .name = 2},
        {.id = TAIL_WHIP, .intent = Intent::ATTACK_DEBUFF, .damage = {8, {2, 10}}, .name = 1}};
    static constexpr MonsterRow row{.id = "Snecko",
                                    .figure = "durAriv/reptile",
                                    .idle = "Idle",
                                    .hp = {{114, {7, 120}}, {120, {7, 125}}},
                                    .box = {-30, -20, 310, 305},
                                    .moves = MOVES,
                                    .pace = 0.8f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void pickMove(int roll) override {
        chooseMove(isFirstMove() ? GLARE : roll < 40 || previousTwoMovesAre(BITE) ? TAIL_WHIP : BITE);
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case GLARE:
            animate("Attack");
            sound("MONSTER_SNECKO_GLARE");
            effectOn<IntimidateEffect>(this, 0.5f);
            queueLast<FastShakeAction>(player(), 1.f, 1.f);
            apply<ConfusionPower>(player());
            break;
        case BITE:
            animate("Attack_2", 0.3f);
            bite(0.3f, Palette::POISON, 50);
            attack(BITE, NO_EFFECT);
            break;
        default:
            lungeFast();
            attack(TAIL_WHIP, SLASH_DIAGONAL);
            if (isHard()) inflict<WeakPower>(2);
            inflict<VulnerablePower>(2);
        }
        rollNextMove();
    }

    void perish() override {
        MonsterOf::perish();
        soundNow("SNECKO_DEATH");
    }
};

// Has few hit points and much Block, which it keeps from turn to turn.
struct SphericGuardian final : MonsterOf<SphericGuardian> {
    enum : int8_t { SLAM = 1, ACTIVATE, HARDEN, OPENING_STRIKE };
    static constexpr Scaled DAMAGE{10, {2, 11}}, FIRST_BLOCK{25, {17, 35}};
    static constexpr Move MOVES[] = {
        {.id = SLAM, .intent = Intent::ATTACK, .damage = DAMAGE, .hits = 2},
        {.id = ACTIVATE, .intent = Intent::DEFEND},
        {.id = HARDEN, .intent = Intent::ATTACK_DEFEND, .damage = DAMAGE},
        {.id = OPENING_STRIKE, .intent = Intent::ATTACK_DEBUFF, .damage = DAMAGE}};
    static constexpr MonsterRow row{.id = "SphericGuardian",
                                    .figure = "durAriv/sphere",
                                    .idle = "Idle",
                                    .hp = nominalHp(20),
                                    .box = {0, 10, 280, 280},
                                    .moves = MOVES,
                                    .pace = 0.8f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void openingSetup() override {
        gain<BarricadePower>();
        gain<ArtifactPower>(3);
        gainBlock(40);
    }

    void pickMove(int) override {
        chooseMove(isFirstMove()                ? ACTIVATE
                   : !hasChosen(OPENING_STRIKE) ? OPENING_STRIKE
                   : previousMoveIs(SLAM)       ? HARDEN
                                                : SLAM);
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case SLAM:
            animate("Attack", 0.4f);
            hit(SLAM, BLUNT_HEAVY, true);
            hit(SLAM, BLUNT_HEAVY);
            break;
        case ACTIVATE:
            gainBlock(FIRST_BLOCK);
            wait(0.2f);
            chirp();
            break;
        case HARDEN:
            gainBlock(15);
            lungeFast();
            attack(HARDEN, BLUNT_HEAVY);
            break;
        default:
            lunge();
            attack(OPENING_STRIKE, BLUNT_LIGHT);
            inflict<FrailPower>(5);
        }
        rollNextMove();
    }

    void chirp() { sound(MathUtils::randomBool() ? "SPHERE_DETECT_VO_1" : "SPHERE_DETECT_VO_2"); }

    void perish() override {
        MonsterOf::perish();
        chirp();
    }
};

} // namespace

MonsterList cityWildlife() { return monstersOf<Byrd, Chosen, SnakePlant, Snecko, SphericGuardian>(); }

} // namespace quillmarn
