// The Auctioneer, a boss who jeers, rages below half of his hit points, and announces his double blow.
#include <algorithm>

#include "game/content/monsters/MonsterOf.h"
#include "game/content/powers/ArmorPowers.h"
#include "game/content/vfx/FireEffects.h"
#include "game/content/vfx/MonsterEffects.h"
#include "game/run/characters/AbstractPlayer.h"

namespace quillmarn {

namespace {

struct Champ final : MonsterOf<Champ> {
    enum : int8_t { SLASH = 1, GUARD, DOUBLE_HIT, SLAP, STRENGTHEN, JEER, CHARGE };
    enum Line : int { JEERS = 0, RAGES = 4, CALLS = 6, ABOUT_THE_BELT = 8 }; // the first line of each kind
    static constexpr Scaled BLOCK{15, {9, 18}, {19, 20}}, METAL{5, {9, 6}, {19, 7}},
        STRENGTH{2, {4, 3}, {19, 4}}, GUARDS_UP_TO{15, {19, 30}};
    static constexpr Move MOVES[] = {
        {.id = SLASH, .intent = Intent::ATTACK, .damage = {16, {4, 18}}},
        {.id = GUARD, .intent = Intent::DEFEND_BUFF, .name = 0},
        {.id = DOUBLE_HIT, .intent = Intent::ATTACK, .damage = 10, .hits = 2, .name = 1},
        {.id = SLAP, .intent = Intent::ATTACK_DEBUFF, .damage = {12, {4, 14}}, .name = 2},
        {.id = STRENGTHEN, .intent = Intent::BUFF},
        {.id = JEER, .intent = Intent::DEBUFF},
        {.id = CHARGE, .intent = Intent::BUFF}};
    static constexpr MonsterRow row{.id = "Champ",
                                    .figure = "durAriv/champ",
                                    .idle = "Idle",
                                    .hp = {{420, {9, 440}}, {420, {9, 440}}},
                                    .box = {0, -15, 400, 410},
                                    .moves = MOVES,
                                    .kind = EnemyType::BOSS,
                                    .speech = {-100, 10},
                                    .place = {-90, 0},
                                    .pace = 0.8f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    static size_t oneLine(Line first, Line end) {
        return size_t(MathUtils::randomIntBetween(first, end - 1));
    }

    void openingSetup() override {
        startBossMusic("BOSS_CITY");
        noteBossSeen("CHAMP");
    }

    void pickMove(int roll) override {
        const bool isEnraged = hasChosen(CHARGE);
        ++choicesSinceJeer;
        if (!isEnraged && currentHp < maxHp / 2) {
            chooseMove(CHARGE);
        } else if (isEnraged && !previousMoveIs(DOUBLE_HIT) && !secondPreviousMoveIs(DOUBLE_HIT)) {
            queueFirst<TalkAction>(this, texts.DIALOG[oneLine(CALLS, ABOUT_THE_BELT)]);
            chooseMove(DOUBLE_HIT);
        } else if (!isEnraged && choicesSinceJeer == 4) {
            choicesSinceJeer = 0;
            chooseMove(JEER);
        } else {
            chooseMove(everydayMove(roll));
        }
    }

    int8_t everydayMove(int roll) const {
        if (!previousMoveIs(GUARD)) {
            if (roll <= GUARDS_UP_TO && std::ranges::count(pastMoves, GUARD) < 2) return GUARD;
            if (roll <= 30 && !previousMoveIs(STRENGTHEN)) return STRENGTHEN;
        }
        return (roll <= 55 && !previousMoveIs(SLAP)) || previousMoveIs(SLASH) ? SLAP : SLASH;
    }

    void act(int8_t moveId) override {
        if (std::exchange(isFirstTurn, false) && AbstractDungeon::player->holdsRelic("Champion Belt"))
            talk(ABOUT_THE_BELT, 0.5f);
        switch (moveId) {
        case SLASH:
            animate("Attack", 0.4f);
            hammer(SLASH, -60);
            break;
        case GUARD:
            gainBlock(BLOCK);
            gain<MetallicizePower>(METAL);
            break;
        case DOUBLE_HIT:
            animate("Attack_2");
            queueLast<AnimateJumpAction>(this);
            wait(0.5f);
            hammer(DOUBLE_HIT, -60);
            hammer(DOUBLE_HIT, 60);
            break;
        case SLAP:
            sound("MONSTER_CHAMP_SLAP");
            lungeFast();
            attack(SLAP, BLUNT_LIGHT);
            inflict<FrailPower>(2);
            inflict<VulnerablePower>(2);
            break;
        case STRENGTHEN: gain<StrengthPower>(STRENGTH); break;
        case JEER:
            sound("VO_CHAMP_2A");
            talk(oneLine(JEERS, RAGES));
            inflict<WeakPower>(2);
            inflict<VulnerablePower>(2);
            break;
        default: rage();
        }
        rollNextMove();
    }

    void hammer(int8_t moveId, float offset) {
        const Hitbox& target = player()->hitbox;
        effect<GoldenSlashEffect>(pace(0, 0.1f), target.cX + offset * Settings::scale, target.cY,
                                  moveId == DOUBLE_HIT);
        hit(moveId, NO_EFFECT);
    }

    void rage() {
        animate("Rage");
        sound("MONSTER_CHAMP_CHARGE");
        shout(oneLine(RAGES, CALLS), 2);
        for (int count = 0; count < 3; ++count) effect<InflameEffect>(0.25f, *this);
        queueLast<RemoveDebuffsAction>(this);
        queueLast<RemoveSpecificPowerAction>(this, this, GainStrengthPower::row.id);
        gain<StrengthPower>(3 * STRENGTH);
    }

    void perish() override {
        soundNow(voiceOf("CHAMP", '3', 2));
        perishAsBoss("CHAMP", "CHAMP");
    }

    int choicesSinceJeer = 0;
    bool isFirstTurn = true;
};

} // namespace

MonsterList cityChamp() { return monstersOf<Champ>(); }

} // namespace quillmarn
