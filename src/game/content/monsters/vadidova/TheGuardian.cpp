// The Rolltop, a desk that shuts for three turns when it is hurt enough. Pen nibs stick out meanwhile.
#include "game/content/monsters/MonsterOf.h"
#include "game/content/powers/ReactionPowers.h"
#include "game/content/vfx/CardOwnEffects.h"
#include "game/content/vfx/IntenseZoomEffect.h"
#include "game/run/powers/MarkerPowers.h"

namespace quillmarn {

namespace {

struct TheGuardian final : MonsterOf<TheGuardian> {
    enum : int8_t { SHELL_UP = 1, BIG_SLAM, ROLLING_HIT, DOUBLE_SLAM, SPIN_ATTACK, POWER_UP, STEAM_BLAST };
    enum Line : size_t { SHUT = 1, THREAT };
    static constexpr Scaled FIRST_THRESHOLD{30, {9, 35}, {19, 40}}, NIBS{3, {19, 4}};
    static constexpr Move MOVES[] = {
        {.id = SHELL_UP, .intent = Intent::BUFF, .name = 0},
        {.id = BIG_SLAM, .intent = Intent::ATTACK, .damage = {32, {4, 36}}, .name = 1},
        {.id = ROLLING_HIT, .intent = Intent::ATTACK, .damage = {9, {4, 10}}},
        {.id = DOUBLE_SLAM, .intent = Intent::ATTACK_BUFF, .damage = 8, .hits = 2, .name = 2},
        {.id = SPIN_ATTACK, .intent = Intent::ATTACK, .damage = 5, .hits = 4, .name = 3},
        {.id = POWER_UP, .intent = Intent::DEFEND, .name = 4},
        {.id = STEAM_BLAST, .intent = Intent::STRONG_DEBUFF, .name = 5}};
    static constexpr MonsterRow row{.id = "TheGuardian",
                                    .figure = "theBottom/boss/guardian",
                                    .idle = "idle",
                                    .hp = {{240, {9, 250}}, {240, {9, 250}}},
                                    .box = {0, 95, 440, 350},
                                    .moves = MOVES,
                                    .kind = EnemyType::BOSS,
                                    .speech = {-100, 50},
                                    .place = {-50, -100},
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void loadFigure() override { showFigure("skeleton", idle, 2); }

    void openingSetup() override {
        if (isInBossRoom()) startBossMusic("BOSS_BOTTOM");
        startCounting();
        noteBossSeen("GUARDIAN");
    }

    void pickMove(int) override { chooseMove(isOpen ? POWER_UP : ROLLING_HIT); }

    void act(int8_t moveId) override {
        switch (moveId) {
        case POWER_UP:
            gainBlock(9);
            sound("MONSTER_GUARDIAN_DESTROY");
            talk(THREAT, 1, 2.5f);
            return chooseMove(BIG_SLAM);
        case BIG_SLAM:
            animate("Attack");
            lunge();
            attack(BIG_SLAM, BLUNT_HEAVY);
            return chooseMove(STEAM_BLAST);
        case STEAM_BLAST:
            inflict<WeakPower>(2);
            inflict<VulnerablePower>(2);
            return chooseMove(SPIN_ATTACK);
        case SPIN_ATTACK: spin(); return chooseMove(POWER_UP);
        case SHELL_UP:
            queueLast<TextAboveCreatureAction>(this, texts.DIALOG[SHUT]);
            gain<SharpHidePower>(NIBS);
            return chooseMove(ROLLING_HIT);
        case ROLLING_HIT:
            lunge();
            attack(ROLLING_HIT, BLUNT_HEAVY);
            return chooseMove(DOUBLE_SLAM);
        default:
            queueLast<ChangeStateAction>(this, "Offensive Mode");
            attack(DOUBLE_SLAM, SLASH_HEAVY);
            queueLast<RemoveSpecificPowerAction>(this, this, SharpHidePower::row.id);
            return chooseMove(SPIN_ATTACK);
        }
    }

    void spin() {
        animate("Attack");
        lunge();
        sound("ATTACK_WHIRLWIND");
        for (int count = moveOf(SPIN_ATTACK).hits; count > 0; --count) {
            sound("ATTACK_HEAVY");
            effect<CleaveEffect>(0.15f, CleaveEffect::Side::PLAYER);
            hit(SPIN_ATTACK, NO_EFFECT, true);
        }
    }

    void takeHit(DamageInfo& info) override {
        const int before = currentHp;
        MonsterOf::takeHit(info);
        const int lost = before - currentHp;
        if (!isCounting || lost <= 0 || dying) return;
        damageTaken += lost;
        if (AbstractPower* shown = find<ModeShiftPower>()) {
            shown->amount -= lost;
            shown->refreshDescription();
        }
        if (damageTaken < threshold) return;
        damageTaken = 0;
        isCounting = false;
        queueLast<VFXAction>(make<IntenseZoomEffect>(hitbox.cX, hitbox.cY, false), 0.05f, true);
        queueLast<ChangeStateAction>(this, "Defensive Mode");
    }

    void switchState(std::string_view key) override {
        if (key == "Defensive Mode") shut();
        if (key == "Offensive Mode") open();
        if (key == "Reset Threshold") damageTaken = 0;
    }

    void shut() {
        queueLast<RemoveSpecificPowerAction>(this, this, ModeShiftPower::row.id);
        soundNow("GUARDIAN_ROLL_UP");
        gainBlock(20);
        threshold += 10;
        changeMindNow(SHELL_UP);
        takeShape(false);
        playAnimation("transition", idle);
    }

    void open() {
        startCounting();
        if (block > 0) queueLast<LoseBlockAction>(this, this, block);
        isCounting = true;
        takeShape(true);
        playAnimation("Attack", idle, 1, 0.3f); // the desk opens with the blow
    }

    void startCounting() {
        gain<ModeShiftPower>(threshold);
        queueLast<ChangeStateAction>(this, "Reset Threshold");
    }

    void takeShape(bool opens) {
        isOpen = opens;
        idle = isOpen ? row.idle : "defensive";
        flinch = isOpen ? row.flinch : nullptr;
        heightShare = isOpen ? 1 : 0.82f;
        realignHitbox(0, 95, 440, isOpen ? 350 : 250);
    }

    void perish() override { perishAsBoss("GUARDIAN", "GUARDIAN"); }

    int threshold = FIRST_THRESHOLD, damageTaken = 0;
    bool isOpen = true, isCounting = true;
};

} // namespace

MonsterList vadidovaGuardian() { return monstersOf<TheGuardian>(); }

} // namespace quillmarn
