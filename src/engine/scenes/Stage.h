#pragma once
#include "engine/scenes/Actor.h"

namespace engine {

class Stage {
public:
    // A touch that a listener has claimed and is to hear the end of.
    struct TouchFocus {
        compat::Ref<EventListener> listener;
        compat::Ref<Actor> listenerActor, target;
        int32_t pointer = 0, button = 0;
        bool operator==(const TouchFocus&) const = default;
    };

    compat::Ref<Group> root = compat::make<Group>(); // carries the stage's own actions and listeners
    compat::Ref<Actor> keyboardFocus, scrollFocus;
    SnapshotArray<TouchFocus> touchFocuses;

    Stage() { root->setStage(this); }
    ~Stage() {
        clear();
        root->setStage(nullptr);
    }
    Stage(const Stage&) = delete;

    void cancelTouchFocus() { cancelTouchFocusExcept(nullptr, nullptr); }
    void cancelTouchFocusExcept(const EventListener* listener, const Actor* actor);
    void unfocusAll();
    void clear();
};

} // namespace engine
