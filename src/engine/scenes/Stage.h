#pragma once
#include "engine/scenes/Actor.h"
#include "engine/utils/Viewport.h"

namespace engine {

class Batch;

class Stage {
public:
    // A touch that a listener has claimed and is to hear the end of.
    struct TouchFocus {
        compat::Ref<EventListener> listener;
        compat::Ref<Actor> listenerActor, target;
        int32_t pointer = 0, button = 0;
        bool operator==(const TouchFocus&) const = default;
    };

    Viewport& viewport;
    const std::shared_ptr<Batch> batch;
    bool actionsRequestRendering = true;             // without effect where every frame is drawn
    compat::Ref<Group> root = compat::make<Group>(); // carries the stage's own actions and listeners
    compat::Ref<Actor> keyboardFocus, scrollFocus;
    SnapshotArray<TouchFocus> touchFocuses;

    explicit Stage(Viewport& viewport, std::shared_ptr<Batch> batch = {})
        : viewport(viewport), batch(std::move(batch)) {
        root->setStage(this);
    }
    ~Stage() {
        clear();
        root->setStage(nullptr);
    }
    Stage(const Stage&) = delete;

    float getWidth() const { return viewport.getWorldWidth(); }
    float getHeight() const { return viewport.getWorldHeight(); }
    void addAction(Action* action) { root->addAction(action); }
    bool addListener(EventListener* listener) { return root->addListener(listener); }
    bool removeListener(EventListener* listener) { return root->removeListener(listener); }

    void cancelTouchFocus() { cancelTouchFocusExcept(nullptr, nullptr); }
    void cancelTouchFocusExcept(const EventListener* listener, const Actor* actor);
    void unfocusAll();
    void clear();
};

} // namespace engine
