#pragma once
#include <string>

#include "game/actions/AbstractGameAction.h"

namespace quillmarn {

// The power is built for its target. One of the same id there takes the amount; this object is then dropped.
class ApplyPowerAction final : public AbstractGameAction {
public:
    ApplyPowerAction(AbstractCreature* target, AbstractCreature* source,
                     Ref<AbstractPower> power); // its own amount
    ApplyPowerAction(AbstractCreature* target, AbstractCreature* source, Ref<AbstractPower> power, int amount,
                     bool isFast = false, AttackEffect effect = AttackEffect::NONE);
    void frameUpdate() override;

private:
    Ref<AbstractPower> powerToApply;
};

class ApplyPowerToRandomEnemyAction final : public AbstractGameAction {
public:
    ApplyPowerToRandomEnemyAction(AbstractCreature* source, Ref<AbstractPower> power, int amount,
                                  bool isFast = false, AttackEffect effect = AttackEffect::NONE);
    void frameUpdate() override;

private:
    Ref<AbstractPower> powerToApply;
    bool isFast;
};

class ReducePowerAction final : public AbstractGameAction {
public:
    ReducePowerAction(AbstractCreature* target, AbstractCreature* source, std::string powerId, int amount);
    ReducePowerAction(AbstractCreature* target, AbstractCreature* source, AbstractPower* power, int amount);
    void frameUpdate() override;

private:
    std::string powerId;
    Ref<AbstractPower> powerInstance;
};

class RemoveSpecificPowerAction final : public AbstractGameAction {
public:
    RemoveSpecificPowerAction(AbstractCreature* target, AbstractCreature* source, std::string powerId);
    RemoveSpecificPowerAction(AbstractCreature* target, AbstractCreature* source, AbstractPower* power);
    void frameUpdate() override;

private:
    std::string powerId;
    Ref<AbstractPower> powerInstance;
};

} // namespace quillmarn
