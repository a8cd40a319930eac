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
constinit const ActorProperty ActorProperty::ALPHA{
    "Alpha", "AlphaBy", [](const Actor& actor, int) { return Values{actor.color.a}; },
    [](Actor& actor, const Values& v, int) { actor.color.a = v[0]; }};
constinit const ActorProperty ActorProperty::COLOR{
    "Color", "ColorBy",
    [](const Actor& actor, int) {
        return Values{actor.color.r, actor.color.g, actor.color.b, actor.color.a};
    },
    [](Actor& actor, const Values& v, int) { actor.color.setComponents(v[0], v[1], v[2], v[3]); }};

void Action::setActor(Actor* newActor) {
    actor = newActor;
    if (!actor) {
        target = nullptr;
        restart();
    } else if (!target) {
        setTarget(actor);
    }
}

void ToAction::update(float percent) {
    Values now;
    for (size_t i = 0; i < now.size(); ++i) now[i] = start[i] + (goal[i] - start[i]) * percent;
    property.write(*target, now, alignment);
}

void ByAction::update(float percent) {
    Values now = property.read(*target, Align::bottomLeft);
    for (size_t i = 0; i < now.size(); ++i) now[i] += amount[i] * (percent - lastPercent);
    lastPercent = percent;
    property.write(*target, now, Align::bottomLeft);
}

void ParallelAction::addAction(Action* action) {
    actions.add(action);
    if (actor) action->setActor(actor);
}
void ParallelAction::setActor(Actor* newActor) {
    for (const auto& action : actions) action->setActor(newActor);
    Action::setActor(newActor);
}
void ParallelAction::restart() {
    for (const auto& action : actions) action->restart();
}
std::string ParallelAction::describe(const char* kind) const {
    std::string text;
    for (const auto& action : actions) text += (text.empty() ? "" : ", ") + action->toString();
    return std::string(kind) + "(" + text + ")";
}

void DelegateAction::setActor(Actor* newActor) {
    if (action) action->setActor(newActor);
    Action::setActor(newActor);
}
void DelegateAction::setTarget(Actor* newTarget) {
    if (action) action->setTarget(newTarget);
    Action::setTarget(newTarget);
}
void DelegateAction::restart() {
    if (action) action->restart();
}
std::string DelegateAction::describe(const char* kind) const {
    return action ? std::string(kind) + "(" + action->toString() + ")" : kind;
}

void AfterAction::setTarget(Actor* newTarget) {
    if (newTarget) waitForActions = newTarget->getActions().items();
    DelegateAction::setTarget(newTarget);
}

} // namespace engine
