#include "engine/scenes/Stage.h"

#include <limits>

namespace engine {

void Stage::cancelTouchFocusExcept(const EventListener* listener, const Actor* actor) {
    InputEvent event;
    event.stage = this;
    event.type = InputEvent::Type::touchUp;
    event.stageX = event.stageY = static_cast<float>(std::numeric_limits<int32_t>::min()); // nowhere
    touchFocuses.walk([&](const TouchFocus& focus) {
        if (focus.listener == listener && focus.listenerActor == actor) return;
        if (!touchFocuses.removeValue(focus)) return; // another listener has cancelled it meanwhile
        event.target = focus.target.get();
        event.listenerActor = focus.listenerActor.get();
        event.pointer = focus.pointer;
        event.button = focus.button;
        focus.listener->handle(event);
    });
}

void Stage::unfocusAll() {
    keyboardFocus = scrollFocus = nullptr;
    cancelTouchFocus();
}

void Stage::clear() {
    unfocusAll();
    root->clear();
}

} // namespace engine
