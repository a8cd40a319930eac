#pragma once
#include <vector>

#include "game/run/actions/AbstractGameAction.h"
#include "game/run/cards/DamageInfo.h"

namespace quillmarn {

// Shows a hit first and lands it a moment later.
class HitAction : public AbstractGameAction {
public:
    void frameUpdate() final;

protected:
    using AbstractGameAction::AbstractGameAction;
    virtual bool isCalledOff() const = 0; // asked in every update
    virtual void announce() = 0;
    virtual void land() = 0;
};

// Deals the damage that `info` holds when the hit lands.
class DamageAction : public HitAction {
public:
    DamageAction(Ref<AbstractCreature> target, Ref<DamageInfo> info, AttackEffect effect = AttackEffect::NONE,
                 bool skipWait = false, bool muteSfx = false);
    static Ref<DamageAction> stealingGold(Ref<AbstractCreature> target, Ref<DamageInfo> info, int gold);

protected:
    bool isCalledOff() const override;
    void announce() override;
    void land() override;

    const Ref<DamageInfo> info;

private:
    void stealGold();

    int goldAmount = 0;
    bool skipWait, muteSfx;
};

// Hits the monster with the fewest hit points, and harder if it has LockOnPower.
class DarkOrbEvokeAction final : public DamageAction {
public:
    DarkOrbEvokeAction(Ref<DamageInfo> info, AttackEffect effect);

private:
    void announce() override;
};

// Whoever strikes heals what the target loses.
class VampireDamageAction final : public HitAction {
public:
    VampireDamageAction(Ref<AbstractCreature> target, Ref<DamageInfo> info, AttackEffect effect);

private:
    bool isCalledOff() const override { return false; }
    void announce() override;
    void land() override;

    const Ref<DamageInfo> info;
};

// Hits at once. `reward` is called if that kills a monster for good, unless it was a minion.
class FatalHitAction : public CallAction {
protected:
    FatalHitAction(Ref<AbstractCreature> target, Ref<DamageInfo> info, AttackEffect effect, Call reward);
};

class PummelDamageAction final : public HitAction {
public:
    PummelDamageAction(Ref<AbstractCreature> target, Ref<DamageInfo> info);

private:
    bool isCalledOff() const override;
    void announce() override;
    void land() override;

    const Ref<DamageInfo> info;
};

class LoseHPAction final : public HitAction {
public:
    LoseHPAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount,
                 AttackEffect effect = AttackEffect::NONE);

private:
    bool isCalledOff() const override { return !target; }
    void announce() override;
    void land() override;
};

// `damage` holds a number for each monster that is in the room when the action is made, in their order.
class DamageAllEnemiesAction : public HitAction {
public:
    DamageAllEnemiesAction(Ref<AbstractCreature> source, std::vector<int> damage, DamageType type,
                           AttackEffect effect, bool isFast = false);

protected:
    virtual void afterHits(const std::vector<AbstractMonster*>& /*struck*/) {}

private:
    bool isCalledOff() const override { return false; }
    void announce() override;
    void land() override;

    const std::vector<int> damage;
    const std::vector<Ref<AbstractMonster>> monsters;
    const DamageType damageType;
};

struct DamageRandomEnemyAction final : CallAction {
    DamageRandomEnemyAction(Ref<DamageInfo> info, AttackEffect effect);
};

// Computes the card's damage against the monster that it picks.
struct AttackDamageRandomEnemyAction final : CallAction {
    explicit AttackDamageRandomEnemyAction(Ref<AbstractCard> card, AttackEffect effect = AttackEffect::NONE);
};

struct InstantKillAction final : CallAction {
    explicit InstantKillAction(Ref<AbstractCreature> target);
};

} // namespace quillmarn
