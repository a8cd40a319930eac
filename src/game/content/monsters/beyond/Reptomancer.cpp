// The Knife Grinder and the knives that it summons.
#include <array>

#include "game/base/core/Random.h"
#include "game/content/cards/statuses.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/run/powers/MarkerPowers.h"

namespace quillmarn {

namespace {

// Stabs once, then dives into you and dies.
struct SnakeDagger final : MonsterOf<SnakeDagger> {
    enum : int8_t { WOUNDING_STAB = 1, SACRIFICE };
    static constexpr Move MOVES[] = {{.id = WOUNDING_STAB, .intent = Intent::ATTACK_DEBUFF, .damage = 9},
                                     {.id = SACRIFICE, .intent = Intent::ATTACK, .damage = 25}};
    static constexpr MonsterRow row{.id = "Dagger",
                                    .figure = "theForest/mage_dagger",
                                    .idle = "Idle",
                                    .hp = nominalHp(20),
                                    .box = {0, -50, 140, 130},
                                    .moves = MOVES,
                                    .flinch = "Hurt"};
    SnakeDagger(float x, float y) : MonsterOf(x, y) {
        setNominalHp(AbstractDungeon::monsterHpRng->random(20, 25));
        // The intent stands beside the knife, as another knife may fly above.
        intentShiftX = (x < 0 ? -170 : 140) * Settings::scale;
        intentShiftY = -120 * Settings::scale;
    }

    void pickMove(int) override { chooseMove(isFirstMove() ? WOUNDING_STAB : SACRIFICE); }

    void act(int8_t moveId) override {
        if (moveId == WOUNDING_STAB) {
            animate("Attack", 0.3f);
            attack(WOUNDING_STAB, SLASH_HORIZONTAL);
            addToDiscardPile(make<Wound>());
        } else {
            flinch = nullptr; // the knife stays where it sticks
            animate("Attack2", 0.4f);
            attack(SACRIFICE, SLASH_HEAVY);
            queueLast<LoseHPAction>(this, this, currentHp);
        }
        rollNextMove();
    }
};

// Summons knives, of which up to four fight at a time. They die with it.
struct Reptomancer final : MonsterOf<Reptomancer> {
    enum : int8_t { VENOM_BITES = 1, SUMMON_DAGGERS, GREAT_BITE };
    static constexpr engine::Vector2 PLACES[] = {{210, 75}, {-220, 115}, {180, 345}, {-250, 335}};
    static constexpr Move MOVES[] = {
        {.id = VENOM_BITES, .intent = Intent::ATTACK_DEBUFF, .damage = {13, {3, 16}}, .hits = 2},
        {.id = SUMMON_DAGGERS, .intent = Intent::UNKNOWN},
        {.id = GREAT_BITE, .intent = Intent::ATTACK, .damage = {30, {3, 34}}}};
    static constexpr MonsterRow row{.id = "Reptomancer",
                                    .figure = "theForest/mage",
                                    .idle = "Idle",
                                    .hp = {{180, {8, 190}}, {190, {8, 200}}},
                                    .box = {0, -30, 220, 320},
                                    .moves = MOVES,
                                    .kind = EnemyType::ELITE,
                                    .place = {-20, 10},
                                    .flinch = "Hurt"};
    Reptomancer(float x, float y) : MonsterOf(x, y) { rollHpAgain(); }

    void openingSetup() override {
        for (AbstractMonster* monster : standing()) {
            if (monster == this) continue;
            queueLast<ApplyPowerAction>(monster, monster, make<MinionPower>(monster));
            daggers[monster->drawX > drawX ? 0 : 1] = monster;
        }
    }

    void pickMove(int roll) override {
        if (isFirstMove()) return chooseMove(SUMMON_DAGGERS);
        if (roll < 33)
            return previousMoveIs(VENOM_BITES) ? pickMove(rollBetween(33, 99)) : chooseMove(VENOM_BITES);
        if (roll >= 66)
            return previousMoveIs(GREAT_BITE) ? pickMove(rollBetween(0, 65)) : chooseMove(GREAT_BITE);
        const bool canSummon = standing().size() <= daggers.size();
        chooseMove(canSummon && !previousTwoMovesAre(SUMMON_DAGGERS) ? SUMMON_DAGGERS : VENOM_BITES);
    }

    void summonDaggers(int count) {
        for (size_t i = 0; i < daggers.size() && count > 0; ++i) {
            if (daggers[i] && !daggers[i]->isGoneFromFight()) continue;
            daggers[i] = make<SnakeDagger>(PLACES[i].x, PLACES[i].y);
            summon(daggers[i]);
            --count;
        }
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case VENOM_BITES:
            animate("Attack", 0.3f);
            for (int count = 0; count < 2; ++count) {
                bite(0.1f, Color::ORANGE, 50);
                hit(VENOM_BITES, NO_EFFECT);
            }
            inflict<WeakPower>(1);
            break;
        case SUMMON_DAGGERS:
            animate("Sumon", 0.5f);
            summonDaggers(isHard() ? 2 : 1);
            break;
        default:
            lungeFast();
            bite(0.1f, Palette::POISON, 50);
            attack(GREAT_BITE, NO_EFFECT);
        }
        rollNextMove();
    }

    void perish() override {
        MonsterOf::perish();
        for (AbstractMonster* dagger : standing()) {
            queueFirst<HideHealthBarAction>(dagger);
            queueFirst<SuicideAction>(dagger);
        }
    }

    std::array<Ref<AbstractMonster>, std::size(PLACES)> daggers;
};

} // namespace

MonsterList beyondKnives() { return monstersOf<Reptomancer, SnakeDagger>(); }

} // namespace quillmarn
