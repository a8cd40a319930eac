// A boss that is two monsters: while one of them attacks, the other helps both.
#include "game/content/cards/statuses.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/content/powers/ArmorPowers.h"

namespace quillmarn {

namespace {

class Firedog : public MonsterVerbs {
public:
    enum : int8_t { BEAM, SUPPORT = 2 };
    static constexpr Scaled HP{250, {9, 265}}, BEAM_DAMAGE{10, {4, 12}};

    void openingSetup() override { gain<ArtifactPower>(isHard() ? 3 : 2); }

    void act(int8_t moveId) override {
        if (moveId == BEAM) {
            animate("Attack_2", 0.5f);
            attack(BEAM, FIRE);
            afterBeam();
        } else {
            for (AbstractMonster* monster : standing()) support(monster);
        }
        isSecondTurn = !isSecondTurn;
        rollNextMove();
    }

    void perish() override {
        if (standing().size() > 1) return MonsterVerbs::perish();
        perishAsBoss("DONUT", "SHAPES");
        checkFinalVictoryAchievements();
    }

protected:
    using MonsterVerbs::MonsterVerbs;
    virtual void afterBeam() {}
    virtual void support(AbstractMonster* monster) = 0;

    bool isSecondTurn = false; // both dogs repeat a plan of two turns
};

// Attacks, or gives all monsters Block.
struct Deca final : MonsterOf<Deca, Firedog> {
    static constexpr Move MOVES[] = {
        {.id = BEAM, .intent = Intent::ATTACK_DEBUFF, .damage = BEAM_DAMAGE, .hits = 2},
        {.id = SUPPORT, .intent = Intent::DEFEND}};
    static constexpr MonsterRow row{.id = "Deca",
                                    .figure = "theForest/deca",
                                    .idle = "Idle",
                                    .hp = {HP, HP},
                                    .box = {0, -26, 390, 390},
                                    .moves = MOVES,
                                    .kind = EnemyType::BOSS,
                                    .speech = {-200, 10},
                                    .place = {-350, 30},
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void openingSetup() override {
        startBossMusic("BOSS_BEYOND");
        Firedog::openingSetup();
        noteBossSeen("DONUT");
    }

    void pickMove(int) override {
        isSecondTurn ? chooseMove(SUPPORT, isHard() ? Intent::DEFEND_BUFF : Intent::DEFEND)
                     : chooseMove(BEAM);
    }

    void afterBeam() override { addToDiscardPile(make<Dazed>(), 2); }
    void support(AbstractMonster* monster) override {
        giveBlock(monster, 16);
        if (isHard()) apply<PlatedArmorPower>(monster, 3);
    }
};

// Attacks, or gives all monsters Strength.
struct Donu final : MonsterOf<Donu, Firedog> {
    static constexpr Move MOVES[] = {{.id = BEAM, .intent = Intent::ATTACK, .damage = BEAM_DAMAGE, .hits = 2},
                                     {.id = SUPPORT, .intent = Intent::BUFF, .name = 0}};
    static constexpr MonsterRow row{.id = "Donu",
                                    .figure = "theForest/donu",
                                    .idle = "Idle",
                                    .hp = {HP, HP},
                                    .box = {0, -20, 390, 390},
                                    .moves = MOVES,
                                    .kind = EnemyType::BOSS,
                                    .speech = {-200, 10},
                                    .place = {100, 20},
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void pickMove(int) override { chooseMove(isSecondTurn ? BEAM : SUPPORT); }

    void support(AbstractMonster* monster) override {
        sound("MONSTER_DONU_DEFENSE");
        apply<StrengthPower>(monster, 3);
    }
};

} // namespace

MonsterList beyondFiredogs() { return monstersOf<Deca, Donu>(); }

} // namespace quillmarn
