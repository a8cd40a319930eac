#pragma once
// Block, energy, gold, hit points, items.
#include "game/actions/AbstractGameAction.h"
#include "game/cards/AbstractCard.h"

namespace quillmarn {

class GainBlockAction final : public AbstractGameAction {
public:
    GainBlockAction(AbstractCreature* target, int amount, bool superFast = false);
    GainBlockAction(AbstractCreature* target, AbstractCreature* source, int amount, bool superFast = false);
    void frameUpdate() override;
    bool survivesEndOfFight() const override { return true; }
};

class LoseBlockAction final : public AbstractGameAction {
public:
    LoseBlockAction(AbstractCreature* target, AbstractCreature* source, int amount);
    void frameUpdate() override;
};

class RemoveAllBlockAction final : public AbstractGameAction {
public:
    RemoveAllBlockAction(AbstractCreature* target, AbstractCreature* source);
    void frameUpdate() override;
};

class GainEnergyAction final : public AbstractGameAction {
public:
    explicit GainEnergyAction(int amount);
    void frameUpdate() override;

private:
    int energyGain;
};

class GainEnergyAndEnableControlsAction final : public AbstractGameAction {
public:
    explicit GainEnergyAndEnableControlsAction(int amount);
    void frameUpdate() override;

private:
    int energyGain;
};

class GainGoldAction final : public AbstractGameAction {
public:
    explicit GainGoldAction(int amount);
    void frameUpdate() override;
};

class HealAction final : public AbstractGameAction {
public:
    HealAction(AbstractCreature* target, AbstractCreature* source, int amount);
    HealAction(AbstractCreature* target, AbstractCreature* source, int amount, float seconds);
    void frameUpdate() override;
    bool survivesEndOfFight() const override { return true; }
};

class ObtainPotionAction final : public AbstractGameAction {
public:
    explicit ObtainPotionAction(Ref<AbstractPotion> potion);
    void frameUpdate() override;

private:
    Ref<AbstractPotion> potion;
};

class RelicAboveCreatureAction final : public AbstractGameAction {
public:
    RelicAboveCreatureAction(AbstractCreature* creature, AbstractRelic* relic);
    void frameUpdate() override;

private:
    Ref<AbstractRelic> relic;
};

// Change the base number of every copy of a card in the fight.
class ModifyBlockAction final : public AbstractGameAction {
public:
    ModifyBlockAction(const InstanceId& id, int amount);
    void frameUpdate() override;

private:
    InstanceId id;
};

class ModifyDamageAction final : public AbstractGameAction {
public:
    ModifyDamageAction(const InstanceId& id, int amount);
    void frameUpdate() override;

private:
    InstanceId id;
};

} // namespace quillmarn
