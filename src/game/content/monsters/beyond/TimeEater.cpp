// Maestro Undertow, a boss who ends your turn with every twelfth card that you play.
#include <algorithm>

#include "game/base/drawing/screenTools.h"
#include "game/content/cards/statuses.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/content/vfx/CardOwnEffects.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/vfx/Particle.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

// The icon of Time Warp swings up from the lower edge, spinning, and fades.
class TimeWarpTurnEndEffect final : public Particle {
public:
    explicit TimeWarpTurnEndEffect(const engine::AtlasRegion* icon)
        : Particle({.image = icon,
                    .life = 2,
                    .x = onScreenX(0.5f),
                    .y = 0,
                    .spin = -360,
                    .size = 3,
                    .alpha = [](float left) { return Interpolation::fade.ease(fadesLate(left)); }}) {}

private:
    void move(float delta) override {
        Particle::move(delta);
        now.y = Interpolation::swingIn.easeBetween(onScreenY(0.7f), 0, std::max(duration - 1, 0.f));
    }
};

// Counts the played cards across turns. Every twelfth ends the turn and makes the monsters stronger.
struct TimeWarpPower final : PowerOf<TimeWarpPower> {
    static constexpr int CARDS = 12, STRENGTH = 2;
    static constexpr PowerRow row{.id = "Time Warp", .icon = "time", .sound = "POWER_TIME_WARP"};
    explicit TimeWarpPower(AbstractCreature* owner) : PowerOf(owner, 0) {}

    void afterCardPlayed(AbstractCard&, UseCardAction&) override {
        flashIconQuietly();
        amount = (amount + 1) % CARDS;
        if (amount > 0) return;
        playAppliedSound();
        AbstractDungeon::actionManager->flushCardQueueToUse();
        playAppliedSound();
        queueEffect(make<BorderFlashEffect>(Color::GOLD));
        queueTopEffect(make<TimeWarpTurnEndEffect>(largeIcon()));
        for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters)
            queueLast<ApplyPowerAction>(monster, monster, make<StrengthPower>(monster.get(), STRENGTH));
    }
};

struct TimeEater final : MonsterOf<TimeEater> {
    enum : int8_t { SHOCK_VOLLEY = 2, GUARD_HEX, HEAVY_CRUSH, HALF_RECOVERY };
    enum Line : size_t { GREETING, FROM_THE_TOP, GREETING_FOR_BEES };
    static constexpr Scaled HP{456, {9, 480}};
    static constexpr Move MOVES[] = {
        {.id = SHOCK_VOLLEY, .intent = Intent::ATTACK, .damage = {7, {4, 8}}, .hits = 3},
        {.id = GUARD_HEX, .intent = Intent::DEFEND_DEBUFF},
        {.id = HEAVY_CRUSH, .intent = Intent::ATTACK_DEBUFF, .damage = {26, {4, 32}}},
        {.id = HALF_RECOVERY, .intent = Intent::BUFF}};
    static constexpr MonsterRow row{.id = "TimeEater",
                                    .figure = "theForest/timeEater",
                                    .idle = "Idle",
                                    .hp = {HP, HP},
                                    .box = {-10, -30, 476, 410},
                                    .moves = MOVES,
                                    .kind = EnemyType::BOSS,
                                    .speech = {-200, 10},
                                    .place = {-50, 30},
                                    .pace = 0.8f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void openingSetup() override {
        startBossMusic("BOSS_BEYOND");
        noteBossSeen("WIZARD");
        gain<TimeWarpPower>();
    }

    void pickMove(int roll) override {
        if (currentHp < maxHp / 2 && !hasChosen(HALF_RECOVERY)) return chooseMove(HALF_RECOVERY);
        if (roll < 45)
            return previousTwoMovesAre(SHOCK_VOLLEY) ? pickMove(rollBetween(50, 99))
                                                     : chooseMove(SHOCK_VOLLEY);
        if (roll < 80)
            return chooseMove(!previousMoveIs(HEAVY_CRUSH) ? HEAVY_CRUSH
                              : chance(0.66f)              ? SHOCK_VOLLEY
                                                           : GUARD_HEX);
        previousMoveIs(GUARD_HEX) ? pickMove(rollBetween(0, 74)) : chooseMove(GUARD_HEX);
    }

    void act(int8_t moveId) override {
        if (!std::exchange(hasGreeted, true))
            talk(AbstractDungeon::player->chosenClass == PlayerClass::WATCHER ? GREETING_FOR_BEES : GREETING,
                 0.5f);
        switch (moveId) {
        case SHOCK_VOLLEY:
            for (int count = 0; count < 3; ++count) {
                effectOn<ShockWaveEffect>(this, 0.75f, Color::SKY, ShockWaveEffect::ShockWaveType::CHAOTIC);
                hit(SHOCK_VOLLEY, FIRE);
            }
            break;
        case GUARD_HEX:
            gainBlock(20);
            inflict<VulnerablePower>(1);
            inflict<WeakPower>(1);
            if (isHard()) inflict<FrailPower>(1);
            break;
        case HEAVY_CRUSH:
            animate("Attack", 0.4f);
            attack(HEAVY_CRUSH, POISON);
            inflict<DrawReductionPower>(1);
            if (isHard()) addToDiscardPile(make<Slimed>(), 2);
            break;
        default:
            shout(FROM_THE_TOP, 0.5f, 2);
            queueLast<RemoveDebuffsAction>(this);
            queueLast<RemoveSpecificPowerAction>(this, this, GainStrengthPower::row.id);
            queueLast<HealAction>(this, this, std::max(0, maxHp / 2 - currentHp));
            if (isHard()) gainBlock(damageOf(HEAVY_CRUSH)->base);
        }
        rollNextMove();
    }

    void perish() override {
        if (isFightHeldOpen()) return;
        perishAsBoss("WIZARD", "TIME_EATER");
        checkFinalVictoryAchievements();
    }

    bool hasGreeted = false;
};

} // namespace

MonsterList beyondUndertow() { return monstersOf<TimeEater>(); }
PowerList undertowPowers() { return powersOf<TimeWarpPower>(); }

} // namespace quillmarn
