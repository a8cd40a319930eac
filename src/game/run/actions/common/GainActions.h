#pragma once
// Actions that give Block, hit points, energy, gold or a potion, or that take Block away.
#include "game/run/actions/AbstractGameAction.h"
#include "game/run/cards/AbstractCard.h"

namespace quillmarn {

struct GainBlockAction final : AbstractGameAction {
    GainBlockAction(Ref<AbstractCreature> target, int amount, bool superFast = false);
    GainBlockAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount,
                    bool superFast = false);
    bool survivesEndOfFight() const override { return true; }

private:
    void act() override;
};

struct LoseBlockAction final : AbstractGameAction {
    LoseBlockAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount);

private:
    void act() override;
};

struct RemoveAllBlockAction final : AbstractGameAction {
    RemoveAllBlockAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source);

private:
    void act() override;
};

struct HealAction final : AbstractGameAction {
    HealAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount);
    HealAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount, float seconds);
    bool survivesEndOfFight() const override { return true; }

private:
    void act() override;
};

struct GainEnergyAction final : CallAction {
    explicit GainEnergyAction(int amount);
};
struct GainEnergyAndEnableControlsAction final : CallAction { // the first energy of a fight
    explicit GainEnergyAndEnableControlsAction(int amount);
};
struct GainGoldAction final : CallAction {
    explicit GainGoldAction(int amount);
};
struct ObtainPotionAction final : CallAction {
    explicit ObtainPotionAction(Ref<AbstractPotion> potion);
    bool survivesEndOfFight() const override { return true; }
};

// Changes the base Block of one card and of its copies in the fight.
struct ModifyBlockAction final : CallAction {
    ModifyBlockAction(const InstanceId& id, int amount);
};
// Changes the base damage of one card and of its copies in the fight.
struct ModifyDamageAction final : CallAction {
    ModifyDamageAction(const InstanceId& id, int amount);
};

} // namespace quillmarn
