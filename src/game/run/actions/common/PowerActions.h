#pragma once
#include <string>

#include "game/run/actions/AbstractGameAction.h"

namespace quillmarn {

// Gives `target` a power that was built for it. If it has one of the same id, that one takes the amount, and
// the new object is dropped.
class ApplyPowerAction final : public AbstractGameAction {
public:
    // Applies the power's own amount.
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

// Lowers the amount of a power, given by its id or as the object itself. At zero the power is removed.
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
