#pragma once
#include <vector>

#include "game/actions/AbstractGameAction.h"
#include "game/cards/DamageInfo.h"

namespace quillmarn {

// A hit: its effect first, the damage a moment later, from the info as it is then.
class DamageAction final : public AbstractGameAction {
public:
    DamageAction(AbstractCreature* target, Ref<DamageInfo> info, AttackEffect effect = AttackEffect::NONE,
                 bool skipWait = false, bool muteSfx = false);
    static Ref<DamageAction> stealingGold(AbstractCreature* target, Ref<DamageInfo> info, int gold);
    void frameUpdate() override;

private:
    Ref<DamageInfo> info;
    int goldAmount = 0;
    bool skipWait, muteSfx;
};

// One number for each monster of the room, by position; monsters without one are not hit.
class DamageAllEnemiesAction final : public AbstractGameAction {
public:
    DamageAllEnemiesAction(AbstractCreature* source, std::vector<int> damage, DamageType type,
                           AttackEffect effect, bool isFast = false);
    void frameUpdate() override;

private:
    std::vector<int> damage;
};

class DamageRandomEnemyAction final : public AbstractGameAction {
public:
    DamageRandomEnemyAction(Ref<DamageInfo> info, AttackEffect effect);
    void frameUpdate() override;

private:
    Ref<DamageInfo> info;
};

// Computes the card's damage against the monster that it picks.
class AttackDamageRandomEnemyAction final : public AbstractGameAction {
public:
    explicit AttackDamageRandomEnemyAction(AbstractCard* card, AttackEffect effect = AttackEffect::NONE);
    void frameUpdate() override;

private:
    Ref<AbstractCard> card;
};

class PummelDamageAction final : public AbstractGameAction {
public:
    PummelDamageAction(AbstractCreature* target, Ref<DamageInfo> info);
    void frameUpdate() override;

private:
    Ref<DamageInfo> info;
};

// Hits the monster with the fewest hit points.
class DarkOrbEvokeAction final : public AbstractGameAction {
public:
    DarkOrbEvokeAction(Ref<DamageInfo> info, AttackEffect effect);
    void frameUpdate() override;

private:
    Ref<DamageInfo> info;
};

class LoseHPAction final : public AbstractGameAction {
public:
    LoseHPAction(AbstractCreature* target, AbstractCreature* source, int amount,
                 AttackEffect effect = AttackEffect::NONE);
    void frameUpdate() override;
};

class InstantKillAction final : public AbstractGameAction {
public:
    explicit InstantKillAction(AbstractCreature* target);
    void frameUpdate() override;
};

} // namespace quillmarn
