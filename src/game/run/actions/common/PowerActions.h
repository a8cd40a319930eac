#pragma once
#include <string>

#include "game/run/actions/AbstractGameAction.h"

namespace quillmarn {

// The power is built for its target. One of the same id there takes the amount; this object is then dropped.
class ApplyPowerAction final : public AbstractGameAction {
public:
    // Without an amount: the power's own.
    ApplyPowerAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, Ref<AbstractPower> power);
    ApplyPowerAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, Ref<AbstractPower> power,
                     int amount, bool isFast = false, AttackEffect effect = AttackEffect::NONE);

private:
    void act() override;
    void tellListeners();
    bool isRefused();
    bool isNegated();
    bool stackOntoHeldPower();
    void addPower();

    const Ref<AbstractPower> powerToApply;
};

class ApplyPowerToRandomEnemyAction final : public CallAction {
public:
    ApplyPowerToRandomEnemyAction(Ref<AbstractCreature> source, Ref<AbstractPower> power, int amount,
                                  bool isFast = false, AttackEffect effect = AttackEffect::NONE);
};

// This and RemoveSpecificPowerAction take a power by its id, or the very object.
class ReducePowerAction final : public AbstractGameAction {
public:
    ReducePowerAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, std::string powerId,
                      int amount);
    ReducePowerAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, Ref<AbstractPower> power,
                      int amount);

private:
    void act() override;

    const std::string powerId;
    const Ref<AbstractPower> powerInstance;
};

class RemoveSpecificPowerAction final : public AbstractGameAction {
public:
    RemoveSpecificPowerAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source,
                              std::string powerId);
    RemoveSpecificPowerAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source,
                              Ref<AbstractPower> power);

private:
    void act() override;

    const std::string powerId;
    const Ref<AbstractPower> powerInstance;
};

struct RemoveDebuffsAction final : CallAction {
    explicit RemoveDebuffsAction(Ref<AbstractCreature> creature);
};

} // namespace quillmarn
