#pragma once
// One step of a fight. The action manager updates it once a frame until it is done.
#include "game/core/Types.h"

namespace quillmarn {

class AbstractGameAction : public Shared {
public:
    virtual void frameUpdate() = 0;
    // Whether the action still runs when the last monster has died.
    virtual bool survivesEndOfFight() const { return actionType == ActionType::DAMAGE; }

    float duration = 0, startDuration = 0;
    ActionType actionType = ActionType::BLOCK;
    AttackEffect attackEffect = AttackEffect::NONE;
    DamageType damageType = DamageType::NORMAL;
    bool isDone = false;
    int amount = 0;
    // Creatures outlive the actions: queues are emptied before a room goes.
    AbstractCreature* target = nullptr;
    AbstractCreature* source = nullptr;

protected:
    void initFromDamageInfo(AbstractCreature* target, const DamageInfo& info);
    void initTargetSourceAmount(AbstractCreature* target, AbstractCreature* source, int amount);
    void initTargetSource(AbstractCreature* target, AbstractCreature* source) {
        initTargetSourceAmount(target, source, 0);
    }
    void enqueueLastFromAction(Ref<AbstractGameAction> action);
    void enqueueFirstFromAction(Ref<AbstractGameAction> action);
    void countDownDuration();
    bool shouldAbandon() const; // the target has left the fight, or the source is dying
    // True in the first update only, whatever the frame time.
    bool firstUpdate() { return !std::exchange(started, true); }

private:
    bool started = false;
};

} // namespace quillmarn
