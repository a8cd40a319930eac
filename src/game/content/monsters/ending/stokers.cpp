// The two who keep the boiler going. One stands before you, and one behind.
#include "game/content/cards/statuses.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/powers/MarkerPowers.h"

namespace quillmarn {

namespace {

class Stoker : public MonsterVerbs {
public:
    void openingSetup() override { gain<ArtifactPower>(isHard() ? 2 : 1); }

    void perish() override {
        MonsterVerbs::perish();
        for (AbstractMonster* other : standing()) {
            if (player()->holds<SurroundedPower>()) {
                player()->flipX = other->drawX < player()->drawX;
                queueLast<RemoveSpecificPowerAction>(player(), player(), SurroundedPower::row.id);
            }
            if (other->holds<BackAttackPower>())
                queueLast<RemoveSpecificPowerAction>(other, other, BackAttackPower::row.id);
        }
    }

protected:
    using MonsterVerbs::MonsterVerbs;
    size_t beat() const { return pastMoves.size() % 3; } // both stokers repeat a plan of three turns
};

struct DreltShield final : MonsterOf<DreltShield, Stoker> {
    enum : int8_t { SHIELD_BASH = 1, FORTIFY, SHIELD_SMASH };
    static constexpr Move MOVES[] = {
        {.id = SHIELD_BASH, .intent = Intent::ATTACK_DEBUFF, .damage = {12, {3, 14}}},
        {.id = FORTIFY, .intent = Intent::DEFEND},
        {.id = SHIELD_SMASH, .intent = Intent::ATTACK_DEFEND, .damage = {34, {3, 38}}}};
    static constexpr MonsterRow row{.id = "DreltShield",
                                    .figure = "duvAvuvir/shield",
                                    .idle = "Idle",
                                    .hp = {{110, {8, 125}}, {110, {8, 125}}},
                                    .box = {0, -20, 380, 290},
                                    .moves = MOVES,
                                    .kind = EnemyType::ELITE,
                                    .place = {-1000, 15},
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void openingSetup() override {
        apply<SurroundedPower>(player());
        Stoker::openingSetup();
    }

    void pickMove(int) override {
        if (beat() == 2) return chooseMove(SHIELD_SMASH);
        chooseMove((beat() == 0 ? flipCoin() : previousMoveIs(SHIELD_BASH)) ? FORTIFY : SHIELD_BASH);
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case SHIELD_BASH:
            animate("Attack", 0.35f);
            attack(SHIELD_BASH, BLUNT_HEAVY);
            !AbstractDungeon::player->orbs.empty() && flipCoin() ? inflict<FocusPower>(-1)
                                                                 : inflict<StrengthPower>(-1);
            break;
        case FORTIFY:
            for (AbstractMonster* monster : standing()) giveBlock(monster, 30);
            break;
        default:
            animate("old_attack", 0.5f);
            attack(SHIELD_SMASH, BLUNT_HEAVY);
            gainBlock(isHard() ? 99 : damageOf(SHIELD_SMASH)->output);
        }
        rollNextMove();
    }
};

struct DreltSpear final : MonsterOf<DreltSpear, Stoker> {
    enum : int8_t { BURN_STRIKE = 1, RALLY, SKEWER };
    static constexpr Scaled SKEWER_HITS{3, {3, 4}};
    static constexpr Move MOVES[] = {
        {.id = BURN_STRIKE, .intent = Intent::ATTACK_DEBUFF, .damage = {5, {3, 6}}, .hits = 2},
        {.id = RALLY, .intent = Intent::BUFF},
        {.id = SKEWER, .intent = Intent::ATTACK, .damage = 10}};
    static constexpr MonsterRow row{.id = "DreltSpear",
                                    .figure = "duvAvuvir/spear",
                                    .idle = "Idle",
                                    .hp = {{160, {8, 180}}, {160, {8, 180}}},
                                    .box = {0, -15, 380, 290},
                                    .moves = MOVES,
                                    .kind = EnemyType::ELITE,
                                    .place = {70, 10},
                                    .pace = 0.7f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void pickMove(int) override {
        if (beat() == 1) return chooseMoveHitting(SKEWER, SKEWER_HITS);
        chooseMove((beat() == 2 ? flipCoin() : previousMoveIs(BURN_STRIKE)) ? RALLY : BURN_STRIKE);
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case BURN_STRIKE:
            for (int count = 0; count < 2; ++count) {
                animate("Attack_2", 0.15f);
                hit(BURN_STRIKE, FIRE);
            }
            if (isHard())
                queueLast<MakeTempCardInDrawPileAction>(make<Burn>(), 2, false, true); // on top
            else
                addToDiscardPile(make<Burn>(), 2);
            break;
        case RALLY:
            for (AbstractMonster* monster : standing()) apply<StrengthPower>(monster, 2);
            break;
        default:
            for (int count = SKEWER_HITS; count > 0; --count) {
                animate("Attack_2", 0.05f);
                hit(SKEWER, SLASH_DIAGONAL, true);
            }
        }
        rollNextMove();
    }
};

} // namespace

MonsterList endingStokers() { return monstersOf<DreltShield, DreltSpear>(); }

} // namespace quillmarn
