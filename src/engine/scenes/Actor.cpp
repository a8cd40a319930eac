#include "engine/scenes/Actor.h"

#include "engine/scenes/Action.h"

#include <utility>

namespace engine {

using compat::Ref;

Actor::Actor() = default;
Actor::~Actor() { clearActions(); }

// Compared with `==`, a not-a-number always counts as a change.
void Actor::setPosition(float newX, float newY, int align) {
    newX -= width * share(align, Align::left, Align::right);
    newY -= height * share(align, Align::bottom, Align::top);
    if (newX == x && newY == y) return;
    x = newX;
    y = newY;
    positionChanged();
}
void Actor::setSize(float newWidth, float newHeight) {
    if (newWidth == width && newHeight == height) return;
    width = newWidth;
    height = newHeight;
    sizeChanged();
}
void Actor::setRotation(float degrees) {
    if (degrees == rotation) return;
    rotation = degrees;
    rotationChanged();
}

static EventListener* existing(EventListener* listener) {
    if (!listener) throw std::invalid_argument("listener cannot be null.");
    return listener;
}
bool Actor::addListener(EventListener* listener) {
    if (listeners.contains(existing(listener))) return false;
    listeners.add(listener);
    return true;
}
bool Actor::removeListener(EventListener* listener) { return listeners.removeValue(existing(listener)); }

void Actor::addAction(Action* action) {
    const Ref<Action> held = action;
    // Bound before it is in the list: an action that waits for the others must not see itself.
    action->setActor(this);
    actions.add(held);
}
void Actor::clearActions() {
    const Array<Ref<Action>> unbound = std::exchange(actions, {});
    for (int32_t i = unbound.size() - 1; i >= 0; --i) unbound[i]->setActor(nullptr);
}
void Actor::clearListeners() {
    listeners.clear();
    captureListeners.clear();
}

void Actor::clear() {
    clearActions();
    clearListeners();
}

void Group::addActor(Actor* child) {
    children.add(child);
    child->parent = this;
    child->setStage(getStage());
    childrenChanged();
}
void Group::clearChildren() {
    children.walk([](const Ref<Actor>& child) {
        child->setStage(nullptr);
        child->parent = nullptr;
    });
    children.clear();
    childrenChanged();
}
void Group::clear() {
    Actor::clear();
    clearChildren();
}
void Group::setStage(Stage* newStage) {
    Actor::setStage(newStage);
    for (const Ref<Actor>& child : getChildren()) child->setStage(newStage);
}

std::string Group::toString() const {
    std::string text;
    describe(text, 0);
    return text;
}
void Group::describe(std::string& text, int depth) const {
    text += name.empty() ? "Group" : name;
    for (const Ref<Actor>& child : getChildren()) {
        text += '\n';
        for (int i = 0; i <= depth; ++i) text += "|  ";
        if (const auto* group = dynamic_cast<const Group*>(child.get()))
            group->describe(text, depth + 1);
        else
            text += child->toString();
    }
}

} // namespace engine
