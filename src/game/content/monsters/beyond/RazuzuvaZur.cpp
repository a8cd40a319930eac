// The Twice-Crowned, a boss with two lives: its fire goes out, and is lit again.
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/content/cards/statuses.h"
#include "game/content/monsters/beyond/Relit.h"
#include "game/content/powers/GrowthPowers.h"
#include "game/content/powers/LifePowers.h"
#include "game/content/vfx/CardOwnEffects.h"
#include "game/content/vfx/IntenseZoomEffect.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/powers/MarkerPowers.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

namespace {

// A glint in the shape of a cross.
class AwakenedEyeParticle final : public Particle {
public:
    AwakenedEyeParticle(float x, float y)
        : Particle({.image = Images::SHINE_2,
                    .life = between(0.5f, 1),
                    .x = x,
                    .y = y,
                    .size = between(0.5f, 1),
                    .color = {between(0.8f, 1), between(0.5f, 0.7f), between(0.1f, 0.3f), 0.5f},
                    .alpha = smoothly,
                    .glows = true}) {}

private:
    void draw(SpriteBatch& batch) override {
        rotation = around(1);
        stamp(batch, now.image, between(6, 12), between(0.7f, 0.8f));
        stamp(batch, now.image, between(0.2f, 0.5f), between(2, 3));
    }
};

// One tongue of the wings of fire, which RazuzuvaZur draws together with its own figure.
class AwakenedWingParticle final : public AbstractGameEffect {
public:
    AwakenedWingParticle() {
        static constexpr struct Tuft {
            float left, right, low, high, largest;
        } TUFTS[] = {{-185, -15, 10, 50, 0.5f}, {-65, 135, -10, 20, 0.5f}, {-115, 95, 0, 30, 0.7f}};
        const Tuft& tuft = anyOf(TUFTS);
        offsetX = scaled(between(tuft.left, tuft.right));
        offsetY = scaled(between(tuft.low, tuft.high));
        size = between(0.4f, tuft.largest);
        duration = 2;
        scale = 0.01f;
        rotation = between(25, 85);
        drawBehind = MathUtils::randomChance(0.2f);
        color = {0.9f, between(0.3f, 0.45f), 0.15f, between(0.5f, 0.9f)};
    }

    void update() override {
        duration -= frameTime();
        done = duration <= 0;
        if (duration > 1) scale = scaled(Interpolation::bounceIn.easeBetween(size, 0.01f, duration - 1));
        if (duration < 0.2f) color.a = 0.5f * Interpolation::fade.ease(5 * duration);
    }

    void render(SpriteBatch&) override {}
    void renderAt(SpriteBatch& batch, float x, float y) override {
        const engine::AtlasRegion* const region = Images::COMBAT_SPIKE_2;
        if (!region) return;
        const auto width = float(region->packedWidth), height = float(region->packedHeight);
        const float turn = rotation + between(3, 5);
        const auto draw = [&](const Color& tint, float length, float thickness, float angle) {
            batch.setTint(tint);
            batch.drawRegionTransformed(region, x + offsetX - width / 2, y + offsetY - height / 2,
                                        width * 0.08f, height / 2, width, height, scale * length,
                                        scale * thickness, angle);
        };
        drawGlowing(batch, [&] { draw({1, 0.8f, 0.3f, color.a / 2}, between(1.1f, 1.25f), 1, turn); });
        draw(color, 1, 1, turn);
        draw({0, 0, 0, color.a / 5}, 0.7f, 0.7f, turn - 40);
    }

private:
    float offsetX, offsetY, size;
};

struct RazuzuvaZur final : MonsterOf<RazuzuvaZur, Relit> {
    enum : int8_t { POUNCE = 1, FIRE_BARRAGE, REBIRTH, SHOCKWAVE_SMASH = 5, VOID_SPLASH, TRIPLE_RUSH = 8 };
    enum Line : size_t { GOING_OUT, LAST_WORDS };
    static constexpr Scaled HP{300, {9, 320}}, REGENERATION{10, {19, 15}}, STRENGTH{0, {4, 2}};
    static constexpr Move MOVES[] = {
        {.id = POUNCE, .intent = Intent::ATTACK, .damage = 20},
        {.id = FIRE_BARRAGE, .intent = Intent::ATTACK, .damage = 6, .hits = 4, .name = 0},
        {.id = REBIRTH, .intent = Intent::UNKNOWN},
        {.id = SHOCKWAVE_SMASH, .intent = Intent::ATTACK, .damage = 40, .name = 1},
        {.id = VOID_SPLASH, .intent = Intent::ATTACK_DEBUFF, .damage = 18, .name = 2},
        {.id = TRIPLE_RUSH, .intent = Intent::ATTACK, .damage = 10, .hits = 3}};
    static constexpr MonsterRow row{.id = "RazuzuvaZur",
                                    .figure = "theForest/razuzuvaZur",
                                    .idle = "Idle_1",
                                    .hp = {HP, HP},
                                    .box = {40, -30, 460, 250},
                                    .moves = MOVES,
                                    .kind = EnemyType::BOSS,
                                    .speech = {-240, 0},
                                    .flinch = "Hit"};
    // The horns stand to one side, so the intent can stay low beside them.
    RazuzuvaZur(float x, float y) : MonsterOf(x, y) { heightShare = 0.72f; }

    void openingSetup() override {
        startBossMusic("BOSS_BEYOND");
        holdFightOpen(true);
        gain<RegenerateMonsterPower>(REGENERATION);
        gain<CuriosityPower>(isHard() ? 2 : 1);
        gain<UnawakenedPower>();
        if (STRENGTH > 0) gain<StrengthPower>(STRENGTH);
        noteBossSeen("CROW");
    }

    void pickMove(int roll) override {
        if (isFirstMove()) return chooseMove(POUNCE);
        if (inFirstForm)
            return chooseMove((roll < 25 ? !previousMoveIs(FIRE_BARRAGE) : previousTwoMovesAre(POUNCE))
                                  ? FIRE_BARRAGE
                                  : POUNCE);
        if (!hasSmashed) return chooseMove(SHOCKWAVE_SMASH);
        chooseOfTwo(roll < 50, VOID_SPLASH, TRIPLE_RUSH);
    }

    void act(int8_t moveId) override {
        constexpr auto CHAOTIC = ShockWaveEffect::ShockWaveType::CHAOTIC;
        switch (moveId) {
        case POUNCE:
            sound("MONSTER_AWAKENED_POUNCE");
            animate("Attack_1", 0.3f);
            attack(POUNCE, SLASH_DIAGONAL);
            break;
        case FIRE_BARRAGE:
            lungeFast();
            attack(FIRE_BARRAGE, FIRE);
            break;
        case REBIRTH:
            sound("VO_RAZUZUVAZUR_1");
            queueLast<VFXAction>(make<IntenseZoomEffect>(hitbox.cX, hitbox.cY, true), 0.05f, true);
            queueLast<ChangeStateAction>(this, "REBIRTH");
            break;
        case SHOCKWAVE_SMASH:
            hasSmashed = true;
            animate("Attack_2", 0.1f);
            sound("VO_RAZUZUVAZUR_3");
            effectOn<ShockWaveEffect>(this, 0.3f, Color(0.1f, 0, 0.2f, 1), CHAOTIC);
            effectOn<ShockWaveEffect>(this, 1, Color(0.3f, 0.2f, 0.4f, 1), CHAOTIC);
            attack(SHOCKWAVE_SMASH, SMASH);
            break;
        case VOID_SPLASH:
            animate("Attack_2", 0.3f);
            attack(VOID_SPLASH, POISON);
            shuffleIntoDrawPile(make<VoidCard>());
            break;
        default:
            sound("MONSTER_AWAKENED_ATTACK");
            for (int count = 0; count < 3; ++count) {
                lungeFast();
                wait(0.06f);
                hit(TRIPLE_RUSH, FIRE, true);
            }
        }
        rollNextMove();
    }

    void takeHit(DamageInfo& info) override {
        MonsterOf::takeHit(info);
        if (!hasJustGoneOut()) return;
        goOut(UnawakenedPower::row.id);
        inFirstForm = false;
        queueFirst<ClearCardQueueAction>();
        std::erase_if(powers, [](const auto& power) {
            return power->type == PowerType::DEBUFF || power->id == CuriosityPower::row.id ||
                   power->id == UnawakenedPower::row.id;
        });
        changeMindNow(REBIRTH);
        shout(GOING_OUT);
        setNextMove(REBIRTH); // or a roll that waits in the queue would replace it
        refreshDamage();
        if (GameActionManager::turn <= 1) UnlockTracker::grantAchievement("YOU_ARE_NOTHING");
    }

    void switchState(std::string_view key) override {
        if (key != "REBIRTH") return;
        maxHp = engine::toInt(blightFactor() * float(HP));
        lightAgain("Idle_2", 1);
        queueLast<HealAction>(this, this, maxHp);
        queueLast<CanLoseAction>();
    }

    void perish() override {
        if (isFightHeldOpen()) return;
        perishAsBoss("CROW", "CROW");
        checkFinalVictoryAchievements();
        soundNow("VO_RAZUZUVAZUR_2");
        sayNow(LAST_WORDS, 2.5f);
        for (AbstractMonster* monster : standing())
            if (monster->id == "Cultist") queueLast<EscapeAction>(monster);
    }

    void updateMonster() override {
        MonsterOf::updateMonster();
        if (!inFirstForm && !isGoneFromFight() && isDue(fireTimer, 0.1f)) {
            burnAt<AwakenedEyeParticle>("Eye");
            wings.push_back(make<AwakenedWingParticle>());
        }
        updateEffects(wings);
    }

    void draw(SpriteBatch& batch) override {
        const auto drawWings = [&](bool behind) {
            if (isOutOfSight()) return;
            const auto [x, y] = placeOf("Hips");
            for (const auto& tongue : wings)
                if (tongue->drawBehind == behind) tongue->renderAt(batch, x, y);
        };
        drawWings(true);
        MonsterOf::draw(batch);
        drawWings(false);
    }

    bool inFirstForm = true, hasSmashed = false;
    float fireTimer = 0;
    std::vector<Ref<AbstractGameEffect>> wings;
};

} // namespace

MonsterList beyondTwiceCrowned() { return monstersOf<RazuzuvaZur>(); }

} // namespace quillmarn
