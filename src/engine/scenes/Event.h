#pragma once
#include "compat/Shared.h"

#include <cstdint>
#include <string>

namespace engine {

class Actor;
class Stage;

struct Event {
    Stage* stage = nullptr;
    Actor *target = nullptr, *listenerActor = nullptr;
    bool capture = false, bubbles = true;
    bool handled = false, stopped = false, cancelled = false;

    virtual ~Event() = default;
    void cancel() { handled = stopped = cancelled = true; }
    virtual void reset() { *this = Event(); }
};

struct InputEvent : Event {
    enum class Type {
        touchDown,
        touchUp,
        touchDragged,
        mouseMoved,
        enter,
        exit,
        scrolled,
        keyDown,
        keyUp,
        keyTyped
    };
    Type type = Type::touchDown;
    float stageX = 0, stageY = 0;
    int32_t pointer = 0, button = 0;
    Actor* relatedActor = nullptr;

    void reset() override {
        Event::reset();
        relatedActor = nullptr;
        button = -1;
    }
    std::string toString() const {
        constexpr const char* NAMES[] = {"touchDown", "touchUp",  "touchDragged", "mouseMoved", "enter",
                                         "exit",      "scrolled", "keyDown",      "keyUp",      "keyTyped"};
        return NAMES[int(type)];
    }
};

struct ChangeEvent : Event {};

struct FocusEvent : Event {
    enum class Type { keyboard, scroll };
    Type type = Type::keyboard;
    bool focused = false;
    Actor* relatedActor = nullptr;

    void reset() override {
        Event::reset();
        relatedActor = nullptr;
    }
};

class EventListener : public compat::Shared {
public:
    virtual bool handle(Event& event) = 0; // true when no other listener needs the event
};

class ChangeListener : public EventListener {
public:
    bool handle(Event& event) override {
        if (auto* change = dynamic_cast<ChangeEvent*>(&event)) changed(*change, event.target);
        return false;
    }
    virtual void changed(ChangeEvent& event, Actor* actor) = 0;
};

class FocusListener : public EventListener {
public:
    bool handle(Event& event) override {
        if (auto* focus = dynamic_cast<FocusEvent*>(&event)) {
            const bool isKeyboard = focus->type == FocusEvent::Type::keyboard;
            (this->*(isKeyboard ? &FocusListener::keyboardFocusChanged : &FocusListener::scrollFocusChanged))(
                *focus, event.target, focus->focused);
        }
        return false;
    }
    virtual void keyboardFocusChanged(FocusEvent&, Actor*, bool /*focused*/) {}
    virtual void scrollFocusChanged(FocusEvent&, Actor*, bool /*focused*/) {}
};

} // namespace engine
