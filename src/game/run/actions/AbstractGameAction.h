#pragma once
// One step of a fight. The action manager updates it once a frame until it is done.
//
// Most actions act in their first update and then hold the queue for their duration. If an action asks the
// player, its duration begins when the screen has closed; run/screens/select/CardQuestion.h tells how to ask.
#include <functional>

#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractGameAction : public Shared {
public:
    ~AbstractGameAction() override;
    virtual void frameUpdate();
    virtual bool survivesEndOfFight() const { return actionType == ActionType::DAMAGE; }

    ActionType actionType;
    float duration; // seconds left
    Ref<AbstractCreature> target, source;
    int amount;
    AttackEffect attackEffect = AttackEffect::NONE;
    bool isDone = false;

protected:
    explicit AbstractGameAction(ActionType type = ActionType::BLOCK, float duration = 0);
    AbstractGameAction(ActionType type, float duration, Ref<AbstractCreature> target,
                       Ref<AbstractCreature> source = nullptr, int amount = 0);
    virtual void act() {}

    void countDownDuration();
    bool shouldAbandon() const; // the target has left the fight, or the source is dying
    // True in the first update only, whatever the frame time.
    bool firstUpdate() { return !std::exchange(started, true); }

private:
    bool started = false, isAsking = false;
};

// An action that is a single call, and perhaps a pause.
class CallAction : public AbstractGameAction {
protected:
    using Call = std::function<void()>;
    CallAction(ActionType type, float duration, Call call)
        : AbstractGameAction(type, duration), call(std::move(call)) {}
    explicit CallAction(Call call) : CallAction(ActionType::BLOCK, 0, std::move(call)) {}
    void act() override { call(); }

private:
    const Call call;
};

} // namespace quillmarn
