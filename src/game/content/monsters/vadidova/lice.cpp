// The lice: stair carpets that crawl.
#include "game/base/core/Random.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/content/powers/LifePowers.h"
#include "game/content/vfx/WebEffects.h"
#include "platform/skeleton/AnimationState.h"

namespace quillmarn {

namespace {

// A louse draws the damage of its bite once, and curls up at the first blow.
class Louse : public MonsterVerbs {
protected:
    enum : int8_t { BITE = 3, SPECIAL };

    Louse(const MonsterRow& row, float x, float y, int givenHp) : MonsterVerbs(row, x, y, givenHp) {
        constexpr Scaled WEAKEST{5, {2, 6}}, STRONGEST{7, {2, 8}};
        moveDamage[0]->base = AbstractDungeon::monsterHpRng->random(WEAKEST, STRONGEST);
    }

private:
    virtual void doSpecial() = 0;

    void openingSetup() override {
        constexpr Scaled LEAST{3, {7, 4}, {17, 9}}, MOST{7, {7, 8}, {17, 12}};
        gain<CurlUpPower>(AbstractDungeon::monsterHpRng->random(LEAST, MOST));
    }

    void pickMove(int roll) override {
        if (roll < 25)
            chooseMove((isHard() ? previousMoveIs(SPECIAL) : previousTwoMovesAre(SPECIAL)) ? BITE : SPECIAL);
        else
            chooseMove(previousTwoMovesAre(BITE) ? SPECIAL : BITE);
    }

    void act(int8_t moveId) override {
        if (moveId == BITE) {
            if (!isOpen) changePose("OPEN", 0.5f);
            lunge();
            attack(BITE, AttackEffect::BLUNT_LIGHT);
        } else {
            isOpen ? changePose("REAR_IDLE", 0.9f) : changePose("REAR", 1.2f);
            doSpecial();
        }
        rollNextMove();
    }

    void changePose(const char* key, float seconds) {
        queueLast<ChangeStateAction>(this, key);
        wait(seconds);
    }

    void switchState(std::string_view key) override {
        isOpen = key != "CLOSED";
        if (!isOpen) {
            playAnimation("transitiontoclosed", "idle closed");
        } else if (key == "REAR_IDLE") {
            playAnimation("rear", row.idle);
        } else if (key == "OPEN") {
            playAnimation("transitiontoopened", row.idle);
        } else if (animState) {
            animState->setAnimation(0, "transitiontoopened", false);
            animState->addAnimation(0, "rear", false);
            animState->addAnimation(0, row.idle, true);
        }
    }

    bool isOpen = true;
};

struct LouseNormal final : MonsterOf<LouseNormal, Louse> {
    static constexpr Scaled STRENGTH{3, {17, 4}};
    static constexpr Move MOVES[] = {{.id = BITE, .intent = Intent::ATTACK, .damage = 5},
                                     {.id = SPECIAL, .intent = Intent::BUFF, .name = 0}};
    static constexpr MonsterRow row{.id = "FuzzyLouseNormal",
                                    .figure = "theBottom/louseRed",
                                    .idle = "idle",
                                    .hp = {{10, {7, 11}}, {15, {7, 16}}},
                                    .box = {0, -5, 180, 140},
                                    .moves = MOVES};
    using MonsterOf::MonsterOf;
    void doSpecial() override { gain<StrengthPower>(STRENGTH); }
};

struct LouseDefensive final : MonsterOf<LouseDefensive, Louse> {
    static constexpr Move MOVES[] = {{.id = BITE, .intent = Intent::ATTACK, .damage = 5},
                                     {.id = SPECIAL, .intent = Intent::DEBUFF, .name = 0}};
    static constexpr MonsterRow row{.id = "FuzzyLouseDefensive",
                                    .figure = "theBottom/louseGreen",
                                    .idle = "idle",
                                    .hp = {{11, {7, 12}}, {17, {7, 18}}},
                                    .box = {0, -5, 180, 140},
                                    .moves = MOVES};
    using MonsterOf::MonsterOf;
    void doSpecial() override {
        queueLast<SFXAction>("ATTACK_MAGIC_FAST_3", MathUtils::randomFloatBetween(0.88f, 0.92f), true);
        effect<WebEffect>(0, *player(), hitbox.cX - 70 * Settings::scale, hitbox.cY + 10 * Settings::scale);
        inflict<WeakPower>(2);
    }
};

} // namespace

MonsterList vadidovaLice() { return monstersOf<LouseNormal, LouseDefensive>(); }

} // namespace quillmarn
