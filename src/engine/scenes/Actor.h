#pragma once
// A scene as a tree of actors. It keeps their places, listeners and actions; drawing and stepping them is up
// to whoever uses it.
#include "compat/Shared.h"
#include "engine/graphics/Color.h"
#include "engine/scenes/Event.h"
#include "engine/utils/Align.h"
#include "engine/utils/SnapshotArray.h"

#include <string>

namespace engine {

class Action;
class Group;

enum class Touchable { enabled, disabled, childrenOnly };

// Implemented by actors that arrange what they hold.
class Layout {
public:
    virtual ~Layout() = default;
    virtual void layout() = 0;
};

class Actor : public compat::Shared {
public:
    std::string name;
    Color color = Color::WHITE;
    float scaleX = 1, scaleY = 1;
    Group* parent = nullptr;
    DelayedRemovalArray<compat::Ref<EventListener>> listeners, captureListeners;

    Actor();
    ~Actor() override;

    // The corner, the middle of an edge or the centre that the alignment names.
    float getX(int align = Align::bottomLeft) const {
        return x + width * share(align, Align::left, Align::right);
    }
    float getY(int align = Align::bottomLeft) const {
        return y + height * share(align, Align::bottom, Align::top);
    }
    void setPosition(float newX, float newY, int align = Align::bottomLeft);
    void moveBy(float dx, float dy) { setPosition(x + dx, y + dy); }
    float getWidth() const { return width; }
    float getHeight() const { return height; }
    void setSize(float newWidth, float newHeight);
    void sizeBy(float dw, float dh) { setSize(width + dw, height + dh); }
    float getRotation() const { return rotation; }
    void setRotation(float degrees);
    void rotateBy(float degrees) { setRotation(rotation + degrees); }

    bool addListener(EventListener* listener); // false when it is there already
    bool removeListener(EventListener* listener);
    void addAction(Action* action);
    const Array<compat::Ref<Action>>& getActions() const { return actions; }
    void clearActions();
    void clearListeners();
    virtual void clear();

    Stage* getStage() const { return stage; }
    virtual void setStage(Stage* newStage) { stage = newStage; }
    virtual std::string toString() const { return name.empty() ? "Actor" : name; }
    // For those who may outlive the actor and must not keep it alive.
    std::weak_ptr<Actor> watch() const { return self; }

protected:
    virtual void positionChanged() {}
    virtual void sizeChanged() {}
    virtual void rotationChanged() {}

private:
    const std::shared_ptr<Actor> self{this, [](Actor*) {}};
    Stage* stage = nullptr;
    float x = 0, y = 0, width = 0, height = 0, rotation = 0;
    Array<compat::Ref<Action>> actions;

    static float share(int align, int low, int high) { return align & high ? 1 : align & low ? 0 : 0.5f; }
};

class Group : public Actor {
public:
    ~Group() override { clearChildren(); }

    const Array<compat::Ref<Actor>>& getChildren() const { return children.read(); }
    void addActor(Actor* child);
    void clearChildren();
    void clear() override;
    void setStage(Stage* newStage) override;
    std::string toString() const override; // with all that is below it, a line each

protected:
    virtual void childrenChanged() {}

private:
    SnapshotArray<compat::Ref<Actor>> children; // in drawing order

    void describe(std::string& text, int depth) const;
};

} // namespace engine
