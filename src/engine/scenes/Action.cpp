#include "engine/scenes/Action.h"

namespace engine {

using Values = ActorProperty::Values;

constinit const ActorProperty ActorProperty::POSITION{
    "MoveTo", "MoveBy",
    [](const Actor& actor, int align) {
        return Values{actor.getX(align), actor.getY(align)};
    },
    [](Actor& actor, const Values& v, int align) { actor.setPosition(v[0], v[1], align); }};
constinit const ActorProperty ActorProperty::ROTATION{
    "RotateTo", "RotateBy", [](const Actor& actor, int) { return Values{actor.getRotation()}; },
    [](Actor& actor, const Values& v, int) { actor.setRotation(v[0]); }};
constinit const ActorProperty ActorProperty::SCALE{"ScaleTo", "ScaleBy",
                                                   [](const Actor& actor, int) {
                                                       return Values{actor.scaleX, actor.scaleY};
                                                   },
                                                   [](Actor& actor, const Values& v, int) {
                                                       actor.scaleX = v[0];
                                                       actor.scaleY = v[1];
                                                   }};
constinit const ActorProperty ActorProperty::SIZE{
    "SizeTo", "SizeBy",
    [](const Actor& actor, int) {
        return Values{actor.getWidth(), actor.getHeight()};
    },
    [](Actor& actor, const Values& v, int) { actor.setSize(v[0], v[1]); }};

void Action::setActor(Actor* newActor) {
    actor = newActor;
    if (!getTarget()) setTarget(actor);
    if (!actor && pool) pool->free(this);
}
void Action::reset() {
    actor = nullptr;
    target.reset();
    pool = nullptr;
    restart();
}

void TemporalAction::restart() {
    time = 0;
    began = complete = false;
}
void TemporalAction::reset() {
    Action::reset();
    reverse = false;
    interpolation = nullptr;
}
void TintAction::reset() {
    TemporalAction::reset();
    color = nullptr;
}
void ToAction::reset() {
    TemporalAction::reset();
    alignment = Align::bottomLeft;
}

void ToAction::update(float percent) {
    Values now;
    for (size_t i = 0; i < now.size(); ++i) now[i] = start[i] + (goal[i] - start[i]) * percent;
    property.write(*getTarget(), now, alignment);
}

void ByAction::update(float percent) {
    Values now = property.read(*getTarget(), Align::bottomLeft);
    for (size_t i = 0; i < now.size(); ++i) now[i] += amount[i] * (percent - lastPercent);
    lastPercent = percent;
    property.write(*getTarget(), now, Align::bottomLeft);
}

void ParallelAction::addAction(Action* action) {
    actions.add(action);
    if (actor) action->setActor(actor);
}
void ParallelAction::setActor(Actor* newActor) {
    const auto all = actions.items();
    // Actions that go back to a pool leave the list: from then on they are somebody else's.
    if (!newActor) std::erase_if(actions.items(), [](const auto& action) { return action->pool != nullptr; });
    for (const auto& action : all) action->setActor(newActor);
    Action::setActor(newActor);
}
void ParallelAction::restart() {
    complete = false;
    for (const auto& action : actions) action->restart();
}
void ParallelAction::reset() {
    Action::reset();
    actions.clear();
}
std::string ParallelAction::describe(const char* kind) const {
    return std::string(kind) + "(" + actions.toString(", ") + ")";
}

void DelegateAction::setActor(Actor* newActor) {
    if (const compat::Ref<Action> wrapped = action) {
        if (!newActor && wrapped->pool) action = nullptr;
        wrapped->setActor(newActor);
    }
    Action::setActor(newActor);
}
void DelegateAction::setTarget(Actor* newTarget) {
    if (action) action->setTarget(newTarget);
    Action::setTarget(newTarget);
}
void DelegateAction::restart() {
    if (action) action->restart();
}
void DelegateAction::reset() {
    Action::reset();
    action = nullptr;
}
std::string DelegateAction::describe(const char* kind) const {
    return action ? std::string(kind) + "(" + action->toString() + ")" : kind;
}

void AfterAction::setTarget(Actor* newTarget) {
    if (newTarget)
        for (const auto& running : newTarget->getActions()) waitForActions.push_back(running);
    DelegateAction::setTarget(newTarget);
}

} // namespace engine
