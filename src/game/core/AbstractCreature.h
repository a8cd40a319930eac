#pragma once
// A combatant: hit points, block, powers, and where and how its body stands on the screen.
// Sources: AbstractCreature.cpp (rules), CreatureBars.cpp (health bar, reticle), CreatureAnimation.cpp
// (body).
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/core/Types.h"
#include "game/helpers/Hitbox.h"
#include "game/helpers/PowerTip.h"
#include "platform/skeleton/Figure.h"

namespace platform {
class SkeletonMeshRenderer;
}

namespace quillmarn {

class TintEffect;

class AbstractCreature : public Shared, public platform::Figure {
public:
    enum class CreatureAnimation : int8_t { FAST_SHAKE, SHAKE, ATTACK_FAST, ATTACK_SLOW, STAGGER, HOP, JUMP };

    ~AbstractCreature() override;

    // Taking and giving
    virtual void takeHit(DamageInfo& info) = 0;
    int absorbWithBlock(const DamageInfo& info, int damage);
    void raiseMaxHp(int amount, bool showEffect);
    void lowerMaxHp(int amount);
    void restoreHp(int amount, bool showEffect);
    virtual void restoreHpWithEffect(int amount) { restoreHp(amount, true); }
    void gainBlock(int amount);
    void loseBlockAmount(int amount, bool noEffect);
    void loseAllBlock() { loseBlockAmount(block, false); }
    void loseAllBlockNoFx(bool noEffect) { loseBlockAmount(block, noEffect); }
    void dropBlock(int amount) { loseBlockAmount(amount, false); }
    virtual void spendGold(int amount);
    virtual void addGold(int amount);

    // Powers
    void addPowerInstance(AbstractPower* power); // stacks onto one of the same id, or appends
    AbstractPower* findPower(std::string_view powerId) const;
    bool holdsPower(std::string_view powerId) const { return findPower(powerId) != nullptr; }
    int powerAmount(std::string_view powerId) const; // 0 without it
    void sortPowers();                               // by priority, stable
    void runTurnStartPowers();
    void runOwnTurnPowers();
    void runPostDrawPowers();
    void runTurnEndPowers();

    // Dying, half dead or (a monster) on its way out
    bool isGoneFromFight() const { return dying || halfDead || (!isPlayer && escaping); }

    // Bars, reticle, tips
    void restartHealthBarFade();
    void hideHealthBar() { hpBarAlpha = 0; }
    void refreshHealthBarTarget();
    void stepBars();
    void startBlockGainAnimation();
    void scanPowers(); // per frame: the powers' icons
    virtual void collectPowerTips();
    void drawTargetReticle(SpriteBatch& batch);
    void drawTargetReticleAround(SpriteBatch& batch, const Hitbox& box);
    void fadeTargetReticle();
    void drawHealthBar(SpriteBatch& batch);

    // Body
    virtual void draw(SpriteBatch& batch) = 0;
    void repositionHitboxes();
    void stepAnimation();
    void loadSkeleton(const std::string& atlasPath, const std::string& skeletonPath, float scale);
    void animateAttackFast();
    void animateAttackSlow();
    void animateHop();
    void animateJump();
    void animateStagger();
    void animateFastShake(float duration);
    void animateShake(float duration);
    static void initSkeletonRenderer();

    std::string name, id;
    std::vector<Ref<AbstractPower>> powers; // in the order in which their hooks run
    bool isPlayer = false, bloodied = false;
    int currentHp = 0, maxHp = 0, block = 0;
    int gold = 0, displayedGold = 0;
    bool dying = false, dead = false, halfDead = false, escaping = false;
    float escapeTimer = 0;
    int lastDamageTaken = 0;

    float drawX = 0, drawY = 0;     // the feet
    float speechX = 0, speechY = 0; // the player's: a point; a monster's: from the centre of its hitbox
    bool flipX = false, flipY = false;
    Hitbox hitbox{0, 0}, healthHitbox{0, 0};
    float hitboxOffsetX = 0, hitboxOffsetY = 0, hitboxWidth = 0, hitboxHeight = 0;
    std::vector<PowerTip> powerTips;

    Ref<TintEffect> tint;
    CreatureAnimation animation = CreatureAnimation::FAST_SHAKE;
    float animationTimer = 0, animOffsetX = 0, animOffsetY = 0, animVelocityY = 0;
    bool shakeRight = true;
    static std::unique_ptr<platform::SkeletonMeshRenderer> skeletonRenderer;

    float hpBarWidth = 0, hpBarTargetWidth = 0, hpBarShowTimer = 0, hpBarLagTimer = 0, hpBarAlpha = 0,
          hpBarOffsetY = 0;
    float hpTextAlpha = 0, blockAnimTimer = 0, blockIconOffset = 0, blockTextScale = 1;
    Color hpBarShadowColor{0, 0, 0, 0}, hpBarBackColor{0, 0, 0, 0}, blockIconColor{0.6f, 0.93f, 0.98f, 0},
        blockOutlineColor{0.6f, 0.93f, 0.98f, 0}, blockTextColor{0.9f, 0.9f, 0.9f, 0},
        hpTextColor{1, 1, 1, 0};
    Color hpBarRedColor{0.8f, 0.05f, 0.05f, 0}, hpBarPoisonColor{0x78 / 255.f, 0xc1 / 255.f, 0x3c / 255.f, 0},
        hpBarBlockColor{0x31 / 255.f, 0x56 / 255.f, 0x8c / 255.f, 0}, hpBarLagColor{1, 0.5f, 0, 0};

    float reticleAlpha = 0, reticleOffset = 0, reticleTimer = 0;
    bool reticleShown = false;
    Color reticleColor{1, 1, 1, 0}, reticleShadowColor{0, 0, 0, 0};

protected:
    AbstractCreature();
    void breakBlock();
};

} // namespace quillmarn
