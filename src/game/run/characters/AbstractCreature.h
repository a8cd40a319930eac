#pragma once
// A combatant: hit points, block, powers, and where and how its body stands on the screen.
// Sources: AbstractCreature.cpp (rules), CreatureBars.cpp (health bar, tips, reticle), CreatureBody.cpp.
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"
#include "game/base/drawing/TintEffect.h"
#include "game/base/input/Hitbox.h"
#include "game/base/widgets/PowerTip.h"
#include "platform/skeleton/Figure.h"

namespace quillmarn {

class AbstractCreature : public Shared, public platform::Figure {
public:
    ~AbstractCreature() override;

    // ---- hit points, block, gold
    virtual void takeHit(DamageInfo& info) = 0;
    int absorbWithBlock(const DamageInfo& info, int damage); // returns what is left of the damage
    void raiseMaxHp(int amount);                             // also heals as much
    void lowerMaxHp(int amount);
    void restoreHp(int amount, bool showEffect = true);
    void gainBlock(int amount);
    void loseBlockAmount(int amount, bool noEffect = false);
    void loseAllBlock(bool noEffect = false) { loseBlockAmount(block, noEffect); }
    virtual void spendGold(int amount);
    virtual void addGold(int amount);
    bool isGoneFromFight() const { return dying || halfDead || (!isPlayer && escaping); }

    // ---- powers
    void addPowerInstance(Ref<AbstractPower> power); // stacks onto one of the same id, or appends
    AbstractPower* findPower(std::string_view powerId) const;
    bool holdsPower(std::string_view powerId) const { return findPower(powerId) != nullptr; }
    int powerAmount(std::string_view powerId) const; // 0 without that power
    // For callers that include the power's class: unlike an id, it cannot be misspelt.
    template <class Power> Power* find() const { return static_cast<Power*>(findPower(Power::row.id)); }
    template <class Power> bool holds() const { return holdsPower(Power::row.id); }
    template <class Power> int amountOf() const { return powerAmount(Power::row.id); }
    void sortPowers();                     // by priority; equal ones keep their order
    void checkPowerfulAchievement() const; // called after each new power
    void runTurnStartPowers();
    void runOwnTurnPowers();
    void runPostDrawPowers();
    void runTurnEndPowers();

    // ---- health bar, tips, reticle
    void restartHealthBarFade(); // the bar fades in
    void hideHealthBar() { bar.alpha = 0; }
    void refreshHealthBarTarget(); // after a change of hit points
    void stepBars();
    void scanPowers(); // per frame: updates the powers' icons
    void drawHealthBar(SpriteBatch& batch);
    virtual void collectPowerTips();
    void drawTargetReticle(SpriteBatch& batch) { drawTargetReticleAround(batch, hitbox); }
    void drawTargetReticleAround(SpriteBatch& batch, const Hitbox& box);
    void fadeTargetReticle(); // per frame; the reticle is gone as soon as nobody draws it

    // ---- body
    virtual void draw(SpriteBatch& batch) = 0;
    // Without a window, or without the figure's files, there is no skeleton, and the animations do nothing.
    void loadSkeleton(const std::string& atlasPath, const std::string& skeletonPath, float shrink = 1);
    void loopAnimation(std::string_view name, float timeScale = 1); // starts at a random moment
    void playAnimation(std::string_view name, std::string_view thenLoop, float timeScale = 1, float from = 0);
    void drawSkeleton(SpriteBatch& batch); // advances the animation by a frame and draws the figure
    bool isSeenAt(float x, float y) const; // its figure may reach out of its hitbox
    virtual void repositionHitboxes();     // to where the body is now
    // The whole body moves for a moment.
    void animateAttackFast() { startMovement(Movement::ATTACK, 0.4f); }
    void animateAttackSlow() { startMovement(Movement::ATTACK, 1); }
    void animateHop() { leap(300); }
    void animateJump() { leap(500); }
    void animateStagger();
    void animateRise() { stretch.at = -0.7f; } // the body rises from a puddle and wobbles for a while
    void animateFastShake(float duration) { shake(duration, 4); }
    void animateShake(float duration) { shake(duration, 8); }
    void stepAnimation(); // per frame

    std::string name, id;
    std::vector<Ref<AbstractPower>> powers; // in the order in which their hooks run
    bool isPlayer = false;
    int currentHp = 0, maxHp = 0, block = 0, gold = 0;
    bool bloodied = false; // the player has half of the hit points or less
    bool dying = false, dead = false, halfDead = false, escaping = false;
    float escapeTimer = 0;
    int lastDamageTaken = 0;

    float drawX = 0, drawY = 0;             // where the feet stand
    float animOffsetX = 0, animOffsetY = 0; // the body's shift while it moves
    float speechX = 0, speechY = 0;         // start of speech bubbles; a monster's from its hitbox's centre
    bool flipX = false, flipY = false;
    Hitbox hitbox{0, 0, Hitbox::Guard::NONE}, healthHitbox{0, 0, Hitbox::Guard::NONE};
    float hitboxOffsetX = 0, hitboxOffsetY = 0, hitboxWidth = 0, hitboxHeight = 0;
    TintEffect tint;

protected:
    AbstractCreature();
    void breakBlock();
    void showBlockBroken();
    void queueTipsBeside(std::vector<PowerTip> tips) const; // followed by the powers' tips
    void poseSkeleton();                                    // advances the animation by a frame

private:
    enum class Movement : int8_t { NONE, ATTACK, SHAKE, STAGGER, LEAP };

    void startMovement(Movement kind, float duration);
    void shake(float duration, float distance);
    void leap(float speed);
    void flashBlockText(const Color& color);
    void bendSkeleton();

    Movement movement = Movement::NONE;
    float movementTimer = 0, shakeDistance = 0, leapSpeed = 0;
    bool shakeRight = true;
    float loopSpeed = 1; // of the animation that the body returns to
    struct Spring {
        void pull(float target);
        float at = 0, speed = 0;
    } lean, stretch; // the body gives way to its movements, and swings back

    struct {
        float width = 0, targetWidth = 0;             // after a loss, width follows a moment later
        float showTimer = 0, lagTimer = 0, alpha = 0; // alpha: of the whole bar
        float emptyFade = 1;                          // fades out a bar that has run empty
        float offsetY = 0, textAlpha = 0;
        float blockTimer = 0, blockOffsetY = 0, blockAlpha = 0, blockTextScale = 1;
        Color blockTextColor{0.9f, 0.9f, 0.9f, 0};
    } bar;
    struct {
        bool shown = false;
        float alpha = 0, timer = 0, offset = 0;
    } reticle;
};

} // namespace quillmarn
