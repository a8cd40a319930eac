#pragma once
// What an actor is to do. An action is bound to its actor and, unless told otherwise, changes that same one.
#include "compat/toInt.h"
#include "engine/math/Interpolation.h"
#include "engine/scenes/Actor.h"
#include "engine/utils/Pool.h"

#include <array>
#include <functional>
#include <string>
#include <vector>

namespace engine {

class Action;
using ActionPool = Pool<Action, compat::Ref<Action>>;

class Action : public compat::Shared {
public:
    ActionPool* pool = nullptr; // where the action goes when it is unbound

    virtual void setActor(Actor* newActor); // the first actor becomes the target too
    virtual void setTarget(Actor* newTarget) {
        target = newTarget ? newTarget->watch() : std::weak_ptr<Actor>();
    }
    Actor* getTarget() const { return target.lock().get(); } // none once the target is gone
    virtual void restart() {}
    virtual void reset(); // for another use: unbound, restarted, and holding nothing
    virtual std::string toString() const = 0;

protected:
    Actor* actor = nullptr;

private:
    std::weak_ptr<Actor> target;
};

// An action that takes time: `update` gets how far it has come, from 0 to 1.
class TemporalAction : public Action {
public:
    float duration = 0, time = 0;
    const Interpolation* interpolation = nullptr;
    bool reverse = false, began = false, complete = false;

    virtual void begin() {}
    virtual void update(float percent) = 0;
    virtual void end() {}
    void restart() override;
    void reset() override;
};

// What a tween reads from an actor and writes to it.
struct ActorProperty {
    using Values = std::array<float, 2>;
    const char *toName, *byName;
    Values (*read)(const Actor& actor, int align);
    void (*write)(Actor& actor, const Values& values, int align);

    static const ActorProperty POSITION, ROTATION, SCALE, SIZE;
};

// Takes a property from its value at the beginning to the goal.
class ToAction : public TemporalAction {
public:
    ActorProperty::Values goal;
    int alignment = Align::bottomLeft; // which point of the actor a position refers to

    ToAction(const ActorProperty& property, ActorProperty::Values goal) : goal(goal), property(property) {}
    void begin() override { start = property.read(*getTarget(), alignment); }
    void update(float percent) override;
    void reset() override;
    std::string toString() const override { return property.toName; }

private:
    const ActorProperty& property;
    ActorProperty::Values start{};
};

// Adds the amount to a property bit by bit, whatever else changes it meanwhile.
class ByAction : public TemporalAction {
public:
    ActorProperty::Values amount;

    ByAction(const ActorProperty& property, ActorProperty::Values amount)
        : amount(amount), property(property) {}
    void begin() override { lastPercent = 0; }
    void update(float percent) override;
    std::string toString() const override { return property.byName; }

private:
    const ActorProperty& property;
    float lastPercent = 0;
};

// Changes a colour in place.
class TintAction : public TemporalAction {
public:
    Color* color = nullptr; // none: changes the target's own colour

    void begin() override { start = changed(); }
    void reset() override;

protected:
    Color& changed() const { return color ? *color : getTarget()->color; }
    Color start;
};

struct AlphaAction : TintAction {
    float goal = 0;
    void update(float percent) override { changed().a = start.a + (goal - start.a) * percent; }
    std::string toString() const override { return "Alpha"; }
};

struct ColorAction : TintAction {
    Color goal;
    void update(float percent) override { changed() = start.cpy().lerp(goal, percent); }
    std::string toString() const override { return "Color"; }
};

// Runs `value` from one number to another, for others to read.
template <class Number> class NumberAction : public TemporalAction {
public:
    Number start, end, value{};

    explicit NumberAction(Number start = 0, Number end = 1) : start(start), end(end) {}
    void begin() override { value = start; }
    void update(float percent) override {
        const float now = static_cast<float>(start) + static_cast<float>(end - start) * percent;
        if constexpr (std::is_integral_v<Number>)
            value = compat::toInt(now);
        else
            value = now;
    }
    std::string toString() const override { return std::is_integral_v<Number> ? "Int" : "Float"; }
};
using FloatAction = NumberAction<float>;
using IntAction = NumberAction<int32_t>;

// Holds several actions, to run side by side or, as a SequenceAction, in turn.
class ParallelAction : public Action {
public:
    bool complete = false;

    ParallelAction(std::initializer_list<compat::Ref<Action>> actions = {}) : actions(actions) {}
    void addAction(Action* action);
    const Array<compat::Ref<Action>>& getActions() const { return actions; }

    void setActor(Actor* newActor) override;
    void restart() override;
    void reset() override;
    std::string toString() const override { return describe("Parallel"); }

protected:
    std::string describe(const char* kind) const;

private:
    Array<compat::Ref<Action>> actions;
};

class SequenceAction : public ParallelAction {
public:
    using ParallelAction::ParallelAction;
    int32_t index = 0;

    void restart() override {
        ParallelAction::restart();
        index = 0;
    }
    std::string toString() const override { return describe("Sequence"); }
};

// Runs another action under a condition of its own.
class DelegateAction : public Action {
public:
    compat::Ref<Action> action;

    explicit DelegateAction(Action* action = nullptr) : action(action) {}
    void setActor(Actor* newActor) override;
    void setTarget(Actor* newTarget) override;
    void restart() override;
    void reset() override;

protected:
    std::string describe(const char* kind) const;
};

class DelayAction : public DelegateAction {
public:
    float duration, time = 0;

    explicit DelayAction(float duration = 0, Action* action = nullptr)
        : DelegateAction(action), duration(duration) {}
    void restart() override {
        DelegateAction::restart();
        time = 0;
    }
    std::string toString() const override { return describe("Delay"); }
};

class RepeatAction : public DelegateAction {
public:
    int32_t repeatCount = 0, executionCount = 0;
    bool finished = false;

    using DelegateAction::DelegateAction;
    void restart() override {
        DelegateAction::restart();
        executionCount = 0;
        finished = false;
    }
    std::string toString() const override { return describe("Repeat"); }
};

class TimeScaleAction : public DelegateAction {
public:
    float scale = 1;

    using DelegateAction::DelegateAction;
    std::string toString() const override { return describe("TimeScale"); }
};

// Waits for all the actions that its target had when this one was added.
class AfterAction : public DelegateAction {
public:
    std::vector<compat::Ref<Action>> waitForActions;

    using DelegateAction::DelegateAction;
    void setTarget(Actor* newTarget) override;
    void restart() override {
        DelegateAction::restart();
        waitForActions.clear();
    }
    std::string toString() const override { return describe("After"); }
};

} // namespace engine
