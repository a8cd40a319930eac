#pragma once
// Actions that make their change at once.
#include "engine/scenes/Action.h"
#include "engine/utils/EngineRuntimeException.h"

namespace engine {

struct RunnableAction : Action {
    std::function<void()> runnable;
    bool ran = false;

    explicit RunnableAction(std::function<void()> runnable = {}) : runnable(std::move(runnable)) {}
    void restart() override { ran = false; }
    void reset() override {
        Action::reset();
        runnable = nullptr;
    }
    std::string toString() const override { return "Runnable"; }
};

// Gives the target an action or a listener, or takes it away.
template <class Thing> struct HandOverAction : Action {
    compat::Ref<Thing> thing;

    void reset() override {
        Action::reset();
        thing = nullptr;
    }
};

struct AddAction : HandOverAction<Action> {
    void restart() override {
        if (thing) thing->restart();
    }
    std::string toString() const override { return "Add"; }
};
struct RemoveAction : HandOverAction<Action> {
    std::string toString() const override { return "Remove"; }
};
struct AddListenerAction : HandOverAction<EventListener> {
    std::string toString() const override { return "AddListener"; }
};
struct RemoveListenerAction : HandOverAction<EventListener> {
    std::string toString() const override { return "RemoveListener"; }
};

struct RemoveActorAction : Action {
    bool removed = false;

    void restart() override { removed = false; }
    std::string toString() const override { return "RemoveActor"; }
};

struct LayoutAction : Action {
    void setTarget(Actor* newTarget) override {
        if (newTarget && !dynamic_cast<Layout*>(newTarget))
            throw EngineRuntimeException("Actor must implement layout: " + newTarget->toString());
        Action::setTarget(newTarget);
    }
    std::string toString() const override { return "Layout"; }
};

struct TouchableAction : Action {
    Touchable touchable = Touchable::enabled;
    std::string toString() const override { return "Touchable"; }
};

struct VisibleAction : Action {
    bool visible = false;
    std::string toString() const override { return "Visible"; }
};

} // namespace engine
