#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct _SDL_GameController;
union SDL_Event;

namespace platform {

class Controller;

class ControllerListener {
public:
    virtual ~ControllerListener() = default;
    // Axes: 0 left stick Y, 1 left stick X, 2 right stick Y, 3 right stick X, 4 and 5 the triggers; up and
    // left are negative.
    virtual void onAxisMoved(Controller& controller, int axis, float value) = 0;
    virtual void onButtonDown(Controller& controller, int code) = 0;
    virtual void onButtonUp(Controller& controller, int code) = 0;
};

class Controller {
public:
    static inline std::vector<std::unique_ptr<Controller>> controllers; // those connected when detect ran
    static void detect();
    static void pollAll(); // tells the listeners what changed since the last time

    std::string name() const;
    void addInputListener(ControllerListener* listener);
    void removeInputListener(ControllerListener* listener) { std::erase(listeners, listener); }

private:
    explicit Controller(_SDL_GameController* device) : device(device) {}
    static int note(void*, SDL_Event* event);
    void poll();

    _SDL_GameController* device;
    std::array<float, 6> axes{};
    uint32_t buttons = 0;
    // Since the last poll; it may be over by the next one.
    std::array<int, 6> furthest{};
    uint32_t pressed = 0;
    std::vector<ControllerListener*> listeners;
};

} // namespace platform
