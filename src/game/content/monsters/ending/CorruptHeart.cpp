// The Heart of Drelt: the boiler that every pipe on the stair leads to.
#include <algorithm>

#include "game/base/core/Services.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/screenTools.h"
#include "game/content/monsters/AnimationListeners.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/content/powers/ReactionPowers.h"
#include "game/content/vfx/HeartEffects.h"
#include "game/content/vfx/SmokeEffects.h"
#include "game/run/CurrentRun.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

// The owner can lose only so many hit points each turn.
struct InvinciblePower final : PowerOf<InvinciblePower> {
    static constexpr PowerRow row{.id = "Invincible", .icon = "heartDef", .priority = 99};
    InvinciblePower(AbstractCreature* owner, int amount) : PowerOf(owner, amount), maxAmount(amount) {}

    void refreshDescription() override { describe(amount <= 0); }
    int limitHpLoss(DamageInfo&, int damage) override {
        const int allowed = std::min(damage, amount);
        amount -= allowed;
        refreshDescription();
        return allowed;
    }
    void whenTurnBegins() override {
        amount = maxAmount;
        refreshDescription();
    }

    const int maxAmount;
};

// Hurts the player after each card.
struct BeatOfDeathPower final : PowerOf<BeatOfDeathPower> {
    static constexpr PowerRow row{.id = "BeatOfDeath", .icon = "beat"};
    using PowerOf::PowerOf;

    void afterCardPlayed(AbstractCard&, UseCardAction&) override {
        if (owner->dying) return; // the card has killed the owner
        flashIcon();
        queueLast<DamageAction>(AbstractDungeon::player, make<DamageInfo>(owner, amount, DamageType::THORNS),
                                AttackEffect::BLUNT_LIGHT);
    }
};

// Opens with MASS_AFFLICTION. Then it repeats three turns: both attacks in either order, and EMPOWER.
struct CorruptHeart final : MonsterOf<CorruptHeart> {
    enum : int8_t { BLOOD_SPRAY = 1, HEAVY_ECHO, MASS_AFFLICTION, EMPOWER };
    static constexpr Scaled HP{750, {9, 800}}, SPRAY_HITS{12, {4, 15}};
    static constexpr Move MOVES[] = {{.id = HEAVY_ECHO, .intent = Intent::ATTACK, .damage = {40, {4, 45}}},
                                     {.id = BLOOD_SPRAY, .intent = Intent::ATTACK, .damage = 2},
                                     {.id = MASS_AFFLICTION, .intent = Intent::STRONG_DEBUFF},
                                     {.id = EMPOWER, .intent = Intent::BUFF}};
    static constexpr MonsterRow row{.id = "CorruptHeart",
                                    .figure = "images/npcs/heart",
                                    .idle = "idle",
                                    .hp = {HP, HP},
                                    .box = {30, -30, 476, 410},
                                    .moves = MOVES,
                                    .kind = EnemyType::BOSS,
                                    .place = {-50, 30},
                                    .pace = 1.5f,
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void loadFigure() override {
        MonsterOf::loadFigure();
        if (animState) animState->addListener(beatListener);
    }

    void openingSetup() override {
        startBossMusic("BOSS_ENDING");
        gain<InvinciblePower>(isHard() ? 200 : 300);
        gain<BeatOfDeathPower>(isHard() ? 2 : 1);
    }

    void pickMove(int) override {
        if (isFirstMove()) return chooseMove(MASS_AFFLICTION);
        const size_t beat = pastMoves.size() % 3;
        if (beat == 0) return chooseMove(EMPOWER);
        const bool sprays = beat == 1 ? flipCoin() : previousMoveIs(HEAVY_ECHO);
        sprays ? chooseMoveHitting(BLOOD_SPRAY, SPRAY_HITS) : chooseMove(HEAVY_ECHO);
    }

    void afflict() {
        effect<HeartMegaDebuffEffect>(0);
        inflict<VulnerablePower>(2);
        inflict<WeakPower>(2);
        inflict<FrailPower>(2);
        float place = 0.05f;
        for (const char* status : {"Dazed", "Slimed", "Wound", "Burn", "Void"})
            queueLast<MakeTempCardInDrawPileAction>(CardLibrary::newCardCopy(status), 1, true, false, false,
                                                    onScreenX(place += 0.15f), onScreenY(0.5f));
    }

    void empower() {
        effect<BorderFlashEffect>(0, Color(0.8f, 0.5f, 1, 1));
        effectOn<HeartBuffEffect>(this, 0);
        gain<StrengthPower>(2 - std::min(0, amountOf<StrengthPower>()));
        switch (empowerCount++) {
        case 0: return gain<ArtifactPower>(2);
        case 1: return gain<BeatOfDeathPower>(1);
        case 2: return gain<PainfulStabsPower>();
        case 3: return gain<StrengthPower>(10);
        default: return gain<StrengthPower>(50);
        }
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case BLOOD_SPRAY:
            animate("Attack");
            effectOn<BloodShotEffect>(this, pace(0.25f, 0.6f), player()->hitbox.cX, player()->hitbox.cY,
                                      SPRAY_HITS);
            for (int count = SPRAY_HITS; count > 0; --count) hit(BLOOD_SPRAY, BLUNT_HEAVY, true);
            break;
        case HEAVY_ECHO:
            animate("Attack");
            effectOn<ViceCrushEffect>(player(), 0.5f);
            attack(HEAVY_ECHO, BLUNT_HEAVY);
            break;
        case MASS_AFFLICTION: afflict(); break;
        default: empower();
        }
        rollNextMove();
    }

    void perish() override {
        if (isFightHeldOpen()) return;
        MonsterOf::perish();
        deathFadeTimer += 1.5f; // time for the boiler to burst
        Services::screenShake->shake(ScreenShake::ShakeIntensity::HIGH, ScreenShake::ShakeDur::XLONG, false);
        if (animState) animState->removeListener(beatListener.get());
        handleBossDefeat();
        checkFinalVictoryAchievements();
        CurrentRun::stopClock = true;
    }

    void updateMonster() override {
        MonsterOf::updateMonster();
        if (dying && !dead && isDue(burstTimer, 0.2f))
            queueEffect(
                make<ExplosionSmallEffect>(hitbox.cX + scaled(around(180)), hitbox.cY + scaled(around(150))));
    }

    const std::shared_ptr<HeartAnimListener> beatListener = std::make_shared<HeartAnimListener>();
    int empowerCount = 0;
    float burstTimer = 0;
};

} // namespace

MonsterList endingHeart() { return monstersOf<CorruptHeart>(); }
PowerList heartPowers() { return powersOf<BeatOfDeathPower, InvinciblePower>(); }

} // namespace quillmarn
